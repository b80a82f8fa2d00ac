namespace Ostra;

/// <summary>The items that break a limit, by rarity.</summary>
public static class RarityItemAPI
{
    public static IReadOnlyList<LimitBreakConditionEntity> GetEntities() =>
        DataContainers.Instance.Outgame.LimitBreakConditionList.OrEmpty();

    /// <param name="targetType">1 for a courier, 2 for a card.</param>
    public static LimitBreakConditionEntity[] GetItems(int targetType, int rarity) =>
        [.. GetEntities().Where(row => row.TargetType == targetType && row.Rarity == rarity)];
}

/// <summary>The items that break the limit of one particular courier or card, as far as they are valid now.</summary>
public static class TargetItemAPI
{
    public static IReadOnlyList<LimitBreakPersonalConditionEntity> GetEntities() =>
        DataContainers.Instance.Outgame.LimitBreakPersonalConditionList.OrEmpty();

    public static LimitBreakPersonalConditionEntity[] GetItems(int targetType, int uniqId) => [.. Find(targetType, uniqId)];
    public static bool HasItems(int targetType, int uniqId) => Find(targetType, uniqId).Any();

    static IEnumerable<LimitBreakPersonalConditionEntity> Find(int targetType, int uniqId) =>
        GetEntities().Where(row => row.TargetType == targetType && row.UniqId == uniqId && row.IsOpen());
}
