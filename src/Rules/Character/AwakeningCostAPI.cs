namespace Ostra;

/// <summary>The items that an awakening uses up.</summary>
public static class AwakeningCostAPI
{
    public static IReadOnlyList<AwakeningConditionEntity> GetAwakeningCostEntities() =>
        DataContainers.Instance.Outgame.AwakeningConditionList.OrEmpty();

    /// <param name="rarity">The rarity after the awakening.</param>
    public static AwakeningConditionEntity[] GetAwakeningCosts(int rarity) =>
        [.. GetAwakeningCostEntities().Where(row => row.Rarity == rarity)];
}
