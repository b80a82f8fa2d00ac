namespace Ostra;

/// <summary>What raising a courier's skill costs, step by step.</summary>
public static class SkillLevelUpCostMasterAPI
{
    public static IReadOnlyList<SkillLevelConditionEntity> GetCosts() => DataContainers.Instance.Outgame.SkillLevelConditionList.OrEmpty();

    /// <summary>The costs of every step from the current level to the chosen one.</summary>
    public static SkillLevelConditionEntity[] GetCostsBetween(int pieceColorType, int rarity, int currentLevel, int selectedLevel) =>
    [
        .. GetCosts()
            .Where(row => row.PieceColorType == pieceColorType && row.Rarity == rarity
                && row.SkillLevel > currentLevel && row.SkillLevel <= selectedLevel),
    ];
}
