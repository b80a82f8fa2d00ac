using Shared.Audio;
using SharedOutGame.LoginBonus;

namespace Ostra.OutGame.LoginBonus;

/// <summary>A day of the game's own calendar, which marks today as well.</summary>
public sealed class OstraLoginBonusInnerCellView : LoginBonusInnerCellView
{
    Node _todayBase = null!;

    public override void SetData(LoginBonusDay? day, ILoginBonusResourceProvider resourceProvider)
    {
        base.SetData(day, resourceProvider);
        if (day is null) return;
        _count.Value = $"x{day.Reward.Amount:N0}";
        _todayBase.Active = day.IsGotNow;
    }

    public override Task PlayGetAnimation(CancellationToken cancellationToken)
    {
        AudioMixerOperator.PlaySe(SoundCatalogue.Se.Stamp);
        return base.PlayGetAnimation(cancellationToken);
    }
}
