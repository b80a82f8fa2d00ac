using System.Globalization;
using Shared.Extension;
using Shared.UI;

namespace SharedOutGame.LoginBonus;

/// <summary>One day of the calendar: its number, its reward, and the stamp once the player has been there.</summary>
public class LoginBonusInnerCellView : SelectableScrollGridListView.RowCellView<LoginBonusDay, LoginBonusInnerCellView>
{
    const string ShowStamp = "ShowStamp";

    protected ClipPlayer? _glitterAnimator;
    [States(ShowStamp)]
    protected ClipPlayer _stampAnimator = null!;
    protected List<Node> _stampImages = [];
    protected Image _nextFrame = null!;
    protected Text _number = null!, _count = null!;
    protected Image _thumbnail = null!;

    /// <summary>None in an empty cell.</summary>
    public LoginBonusDay? RewardData => _data;

    /// <summary>Cells are used again: whatever the last day showed goes first. Only the stamp that lands stays as it is.</summary>
    public virtual void SetData(LoginBonusDay? day, ILoginBonusResourceProvider resourceProvider)
    {
        SetData(day);
        foreach (var stamp in _stampImages) stamp.Active = false;
        _nextFrame.Node.Active = false;
        ShowGlitter(false);
        _thumbnail.Sprite = null;
        if (day is null) return;
        _number.Value = day.Number.ToString(CultureInfo.InvariantCulture);
        _count.Value = day.Reward.Amount.ToString(CultureInfo.InvariantCulture);
        _thumbnail.Sprite = resourceProvider.GetRewardSprite(day.Reward);
        foreach (var stamp in _stampImages) stamp.Active = day.IsRecieved;
        ShowGlitter(day.IsCoreReward);
    }

    /// <summary>The stamp comes down on today.</summary>
    public virtual Task PlayGetAnimation(CancellationToken cancellationToken) => StampAsync(_stampAnimator.PlayAsTask, cancellationToken);

    /// <summary>For players in a hurry: it has come down already.</summary>
    public virtual Task PlayGetAnimationEndFrame(CancellationToken cancellationToken) =>
        StampAsync(_stampAnimator.PlayEndFrame, cancellationToken);

    public virtual void ShowNextFrameAnimation() => _nextFrame.Node.Active = true;

    async Task StampAsync(Func<string, CancellationToken, Task> play, CancellationToken cancellationToken)
    {
        _stampAnimator.Node.Active = true;
        await play(ShowStamp, cancellationToken);
        ShowGlitter(false);
    }

    void ShowGlitter(bool shown)
    {
        if (_glitterAnimator is null) return;
        _glitterAnimator.Node.Active = shown;
        if (shown) _glitterAnimator.Play();
        else _glitterAnimator.Stop();
    }
}
