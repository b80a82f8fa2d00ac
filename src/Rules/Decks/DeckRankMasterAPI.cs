namespace Ostra;

/// <summary>The rank that a team's power gives it.</summary>
public static class DeckRankMasterAPI
{
    public static IReadOnlyList<DeckRankEntity> GetDeckRankEntities() => DataContainers.Instance.Outgame.DeckRankList.OrEmpty();

    /// <summary>The highest rank that the power reaches; below all of them, the lowest.</summary>
    public static DeckRankEntity? GetDeckRankEntityOfPower(int power)
    {
        var ranks = GetDeckRankEntities().OrderByDescending(row => row.DeckRankPower).ToList();
        return ranks.Find(row => row.DeckRankPower <= power) ?? ranks.LastOrDefault();
    }

    /// <summary>The ranks that a team passes on its way up; the first rank is nobody's achievement.</summary>
    public static List<DeckRankEntity> GetDeckRankEntitiesBetween(int fromType, int toType) =>
        [.. GetDeckRankEntities().Where(row => row.DeckRankType != 1 && row.DeckRankType > fromType && row.DeckRankType <= toType)];
}
