namespace Ostra.OutGame.Character;

public sealed class LimitBreakUpgradeConfirmPopup : UpgradeConfirmPopup
{
    public void Setup(SupportCardLimitBreakDto target, IReadOnlyList<UseItemDto> items) =>
        Open(target.CurrentLimitBreakCount < 1 ? null : $"+{target.CurrentLimitBreakCount}", $"+{target.NextLimitBreakCount}", items);
}
