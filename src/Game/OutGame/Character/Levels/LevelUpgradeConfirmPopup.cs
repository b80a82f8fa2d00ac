/*
 * Passes null as the next level when the upgrade adds experience without reaching a higher level.
 */
namespace Ostra.OutGame.Character;

public sealed class LevelUpgradeConfirmPopup : UpgradeConfirmPopup
{
    public void Setup(LevelUpgradeConfirmDto upgrade, IReadOnlyList<UseItemDto> items) =>
        Open(TextFormat.Level(upgrade.CurrentLevel), upgrade.CurrentLevel < upgrade.NextLevel ? TextFormat.Level(upgrade.NextLevel) : null, items,
            upgrade.NeedOstraCoin, upgrade.OwnedOstraCoin);
}
