/*
 * Shows a skill's levels as cells, and marks those between two levels as a preview or as newly
 * acquired. Setup has to run first, because Mark pairs the cells with the effects of the skill
 * that it stored.
 */
namespace Ostra.OutGame.Character;

/// <summary>What each level of a skill gives: those that are reached are lit, those that could be reached pulse.</summary>
public sealed class SkillLevelEffectListView : Component
{
    Text _skillName = null!, _currentLevel = null!, _maxLevel = null!;
    SkillLevelCellView[] _skillLevelCellViewList = [];
    SkillLevelDetailDto? _skill;

    public void Setup(SkillLevelDetailDto skill)
    {
        _skill = skill;
        _skillName.Value = skill.Skill.Name;
        _currentLevel.Value = $"{skill.Skill.Level}";
        _maxLevel.Value = $"{skill.Skill.MaxLevel}";
        SkillLevelCellView.ShowAll(_skillLevelCellViewList, skill);
    }

    public void Preview(int fromLevel, int toLevel) => Mark(fromLevel, toLevel, cell => cell.Preview());

    public void Acquire(int fromLevel, int toLevel)
    {
        _currentLevel.Value = $"{toLevel}";
        Mark(fromLevel, toLevel, cell => cell.AcquireAnime());
    }

    void Mark(int fromLevel, int toLevel, Action<SkillLevelCellView> mark)
    {
        // Zip stops at the shorter list, so surplus cells aren't touched. From level 2 to 4, cells
        // 3 and 4 are marked, and the rest return to their current status.
        foreach (var (cell, effect) in _skillLevelCellViewList.Zip(_skill?.LevelEffects ?? []))
            if (fromLevel < effect.Level && effect.Level <= toLevel) mark(cell);
            else cell.PlayCurrentStatus();
    }
}
