namespace Ostra;

/// <summary>The skills of raid enemies. The fewer hit points an enemy has left, the later in its list is the skill that it uses.</summary>
public static class RaidEnemySkillMasterAPI
{
    static RaidMasterContainer Rows => DataContainers.Instance.Raid;

    public static IReadOnlyList<RaidEnemySkillPatternEntity> GetPatterns() => Rows.RaidEnemySkillPatternList.OrEmpty();
    public static IReadOnlyList<RaidEnemySkillDetailEntity> GetDetails() => Rows.RaidEnemySkillDetailList.OrEmpty();

    /// <summary>Draws one skill for each threshold of the pattern.</summary>
    public static List<(int Rate, RaidEnemySkillDetailEntity Skill)> DrawSkillPattern(int patternId)
    {
        var drawn = new List<(int, RaidEnemySkillDetailEntity)>();
        foreach (var row in GetPatterns().Where(row => row.RaidEnemySkillPatternId == patternId))
        {
            var details = GetDetails().Where(detail => detail.RaidEnemySkillDetailId == row.RaidEnemySkillDetailId).ToList();
            if (WeightedPick.PickOne(details, detail => detail.Weight) is { } skill) drawn.Add((row.LastTargetCountRate, skill));
        }
        return drawn;
    }

    /// <param name="percent">The hit points that the enemy has left, in percent.</param>
    /// <returns>The first skill whose threshold is reached; 0 for none.</returns>
    public static (int EnemySkillId,
        string? AttackVoiceFileName) SelectSkill(IEnumerable<(int Rate, RaidEnemySkillDetailEntity Skill)> pattern, int percent)
    {
        foreach (var (rate, skill) in pattern)
            if (rate <= percent) return (skill.EnemySkillId, skill.AttackVoiceFileName);
        return (0, null);
    }
}
