using System.Globalization;
using Shared.Extension;
using Shared.UI;

namespace SharedOutGame.LoginBonus;

/// <summary>One day of the calendar: its number, its reward, and a stamp if the player has received the reward.</summary>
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

    /// <summary>Null in an empty cell.</summary>
    public LoginBonusDay? RewardData => _data;

    /// <summary>Shows a day. Cells are reused, so it first hides what the previous day showed, except the animated stamp.</summary>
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

    /// <summary>Plays the animation in which today gets its stamp.</summary>
    public virtual Task PlayGetAnimation(CancellationToken cancellationToken) => StampAsync(_stampAnimator.PlayAsTask, cancellationToken);

    /// <summary>Jumps to the end of that animation, if the player has skipped it.</summary>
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
