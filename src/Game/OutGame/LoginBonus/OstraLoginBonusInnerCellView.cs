using System.Globalization;
using Shared.Audio;
using Shared.Extension;
using SharedOutGame.LoginBonus;

namespace Ostra.OutGame.LoginBonus;

/// <summary>One day of the calendar.</summary>
public sealed class OstraLoginBonusInnerCellView : Component
{
    [States("ShowStamp")]
    ClipPlayer _stampAnimator = null!;
    Node _doneBase = null!, _todayBase = null!, _nextFrame = null!, _glitter = null!;
    Text _number = null!, _count = null!;
    Image _thumbnail = null!;

    public void SetData(LoginBonusDay day, ILoginBonusResourceProvider resources)
    {
        _number.Value = day.Number.ToString(CultureInfo.InvariantCulture);
        _count.Value = string.Create(CultureInfo.InvariantCulture, $"x{day.Reward.Amount}");
        _thumbnail.Sprite = resources.GetRewardSprite(day.Reward);
        _doneBase.Active = _stampAnimator.Node.Active = day.IsRecieved;
        _todayBase.Active = day.IsGotNow;
        _glitter.Active = day is { IsCoreReward: true, IsRecieved: false };
    }

    /// <summary>The postmark comes down.</summary>
    public Task PlayGetAnimation(CancellationToken token)
    {
        _stampAnimator.Node.Active = true;
        AudioMixerOperator.Instance.PlayOneShot(SoundCatalogue.Group.Se.Root, SoundCatalogue.Se.Root + "se_stamp", bindOnScene: false);
        return _stampAnimator.PlayAsTask("ShowStamp", token);
    }

    public void ShowNextFrame() => _nextFrame.Active = true;
}
