namespace Ostra.OutGame.Character;

public sealed class LevelUpgradeConfirmPopup : UpgradeConfirmPopup
{
    public void Setup(LevelUpgradeConfirmDto upgrade, IReadOnlyList<UseItemDto> items) =>
        Open($"Lv.{upgrade.CurrentLevel}", upgrade.CurrentLevel < upgrade.NextLevel ? $"Lv.{upgrade.NextLevel}" : null, items,
            upgrade.NeedOstraCoin, upgrade.OwnedOstraCoin);
}
