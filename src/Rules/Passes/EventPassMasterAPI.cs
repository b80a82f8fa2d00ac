/*
 * Answers questions about event passes from the loaded master data, without changing it or
 * touching the player's records. The lookups filter the lists again at each call, by period, by
 * pass id or by play count. Single lookups return null when nothing fits, which callers must
 * handle.
 */
namespace Ostra;

/// <summary>The reward tracks that run beside events. Each play advances them.</summary>
public static class EventPassMasterAPI
{
    /// <summary>
    /// Fetched at each use instead of being kept, so the current container is the one that is read.
    /// </summary>
    static EventPassMasterContainer Rows => DataContainers.Instance.EventPass;

    public static IReadOnlyList<EventPassBaseEntity> GetEventPassEntities() => Rows.EventPassBaseList.OrEmpty();
    public static IReadOnlyList<PremiumEventPassEntity> GetEventPassPremiumEntities() => Rows.PremiumEventPassList.OrEmpty();
    public static IReadOnlyList<EventPassRewardEntity> GetEventPassRewardEntities() => Rows.EventPassRewardList.OrEmpty();
    public static IReadOnlyList<EventPassLevelTableEntity> GetEventPassLevelEntities() => Rows.EventPassLevelTableList.OrEmpty();

    /// <summary>
    /// If periods overlap, the first row in list order wins.
    /// </summary>
    public static EventPassBaseEntity? GetOpenEventPassEntity() =>
        GetEventPassEntities().FirstOrDefault(row => TimeUtility.IsWithinPeriod(row.StartDate, row.EndDate));
    public static EventPassBaseEntity? GetEventPassEntity(int eventPassId) =>
        GetEventPassEntities().FirstOrDefault(row => row.EventPassId == eventPassId);

    /// <summary>Also true if the pass is no longer in the master data. False if it hasn't begun yet.</summary>
    public static bool HasEnded(int eventPassId) =>
        GetEventPassEntity(eventPassId) is not { } pass || TimeUtility.SecondsUntil(pass.EndDate) < 0;

    /// <summary>The price of the premium track.</summary>
    public static PremiumEventPassEntity? GetEventPassPremiumEntity() => GetEventPassPremiumEntities() is [var first, ..] ? first : null;
    public static List<EventPassRewardEntity> GetEventPassRewardEntitiesOf(int eventPassId) =>
        [.. GetEventPassRewardEntities().Where(row => row.EventPassId == eventPassId)];

    /// <summary>
    /// Each row's PlayCount is the number of plays it needs. With rows at 10 and 30, 12 plays give
    /// the row for 10, and 9 plays give null.
    /// </summary>
    public static EventPassLevelTableEntity? GetLevelEntityOfPlayCount(int playCount) =>
        GetEventPassLevelEntities().Where(row => row.PlayCount <= playCount).MaxBy(row => row.PlayCount);
    /// <summary>
    /// With the same rows, 12 plays give the row for 30; from 30 on there is no next level and the
    /// result is null.
    /// </summary>
    public static EventPassLevelTableEntity? GetNextLevelEntityOfPlayCount(int playCount) =>
        GetEventPassLevelEntities().Where(row => row.PlayCount > playCount).MinBy(row => row.PlayCount);
}
