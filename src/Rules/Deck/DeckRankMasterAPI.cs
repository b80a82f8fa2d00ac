namespace Ostra;

/// <summary>The rank that a team's power gives it.</summary>
public static class DeckRankMasterAPI
{
    public static IReadOnlyList<DeckRankEntity> GetDeckRankEntities() => DataContainers.Instance.Outgame.DeckRankList.OrEmpty();

    /// <summary>The highest rank that the power reaches; below all of them, the lowest.</summary>
    public static DeckRankEntity? GetDeckRankEntityOfPower(int power)
    {
        DeckRankEntity? reached = null, lowest = null;
        foreach (var row in GetDeckRankEntities())
        {
            if (row.DeckRankPower <= power && (reached is null || row.DeckRankPower > reached.DeckRankPower)) reached = row;
            if (lowest is null || row.DeckRankPower <= lowest.DeckRankPower) lowest = row;
        }
        return reached ?? lowest;
    }

    /// <summary>Returns the ranks after the first one given, up to the second. The very first rank is left out, as every team has it.</summary>
    public static List<DeckRankEntity> GetDeckRankEntitiesBetween(int fromType, int toType) =>
        [.. GetDeckRankEntities().Where(row => row.DeckRankType != 1 && row.DeckRankType > fromType && row.DeckRankType <= toType)];

    /// <summary>Returns the thumbnail of the reward for reaching the rank.</summary>
    public static ThumbnailDto GetReward(DeckRankEntity rank) =>
        RewardLookup.BuildDisplayRecord((ItemType)rank.RewardItemType, NumberText.OrZero(rank.OptionId));
}
