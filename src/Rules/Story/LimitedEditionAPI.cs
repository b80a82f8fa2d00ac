/*
 * Reads limited editions and limited stories from the master data and filters them by their
 * periods. Editions are tested against the current time, stories and their extras against a time
 * that the caller gives.
 */
namespace Ostra;

/// <summary>Limited editions change the game's design for a time. Limited stories can be played only for a time.</summary>
public static class LimitedEditionAPI
{
    static LimitedEditionMasterContainer Rows => DataContainers.Instance.LimitedEdition;

    public static IReadOnlyList<EditionBaseEntity> GetEditions() => Rows.EditionBaseList.OrEmpty();
    public static IReadOnlyList<LimitedStoryEntity> GetLimitedStories() => Rows.LimitedStoryList.OrEmpty();
    public static IReadOnlyList<ReplayLimitedOpListEntity> GetLimitedStoryExtras() => Rows.ReplayLimitedOpListList.OrEmpty();

    /// <summary>
    /// If periods overlap, the first row in table order wins. Null means that no edition is
    /// running.
    /// </summary>
    public static EditionBaseEntity? GetCurrentEdition() =>
        GetEditions().FirstOrDefault(row => TimeUtility.IsWithinPeriod(row.StartDate, row.EndDate));

    /// <summary>
    /// Both the stage type and the id must match, and the edition must be running now.
    /// </summary>
    public static EditionBaseEntity? GetCurrentEditionOf(StageType type, int limitedEditionId) => GetEditions().FirstOrDefault(row =>
        row.StageType == (int)type && row.LimitedEditionId == limitedEditionId && TimeUtility.IsWithinPeriod(row.StartDate, row.EndDate));

    /// <summary>Returns the edition even if it isn't running now.</summary>
    public static EditionBaseEntity? GetEdition(int limitedEditionId) =>
        Rows.EditionBaseList?.Find(row => row.LimitedEditionId == limitedEditionId);

    /// <summary>
    /// A story needs IsEnable as well as its period; the extras below have only the period.
    /// </summary>
    public static List<LimitedStoryEntity> GetLimitedStoriesAt(DateTime time) =>
        [.. GetLimitedStories().Where(row => row.IsEnable && TimeUtility.IsWithinPeriod(row.StartDate, row.EndDate, time))];

    public static List<ReplayLimitedOpListEntity> GetLimitedStoryExtrasAt(DateTime time) =>
        [.. GetLimitedStoryExtras().Where(row => TimeUtility.IsWithinPeriod(row.StartDate, row.EndDate, time))];
}
