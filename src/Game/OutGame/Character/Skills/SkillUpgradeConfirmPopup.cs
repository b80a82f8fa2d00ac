/*
 * Fills one cell for each level to be gained, then leaves the steps and the price to the base
 * popup.
 */
namespace Ostra.OutGame.Character;

/// <summary>Asks before a skill is upgraded, and shows what each new level gives.</summary>
public sealed class SkillUpgradeConfirmPopup : UpgradeConfirmPopup
{
    SkillLevelCellView[] _skillLevelCells = [];

    public void Setup(SkillUpgradeDto upgrade, IReadOnlyList<UseItemDto> items)
    {
        foreach (var (i, cell) in _skillLevelCells.Index())
        {
            // From level 2 to 4, the first two cells show 3 and 4, and the rest are hidden.
            var level = upgrade.CurrentLevel + 1 + i;
            cell.Node.Active = level <= upgrade.TargetLevel;
            if (cell.Node.Active)
                cell.Setup(level, upgrade.LevelEffects.FirstOrDefault(effect => effect.Level == level).Value, isActive: false);
        }
        Open(TextFormat.Level(upgrade.CurrentLevel), TextFormat.Level(upgrade.TargetLevel), items);
    }
}
