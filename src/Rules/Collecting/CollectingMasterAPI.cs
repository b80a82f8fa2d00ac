/*
 * Looks up rows of the limited-edition master data by event, time, exchange, purchase or pass
 * type. The searches for a single row go through the list from its start and return the first
 * match, or null if there is none, so callers must be ready for a missing event or pass.
 */
namespace Ostra;

/// <summary>The collecting event, and the passes that let players collect more each day.</summary>
public static class CollectingMasterAPI
{
    static LimitedEditionMasterContainer Rows => DataContainers.Instance.LimitedEdition;

    public static IReadOnlyList<CollectingBaseEntity> GetCollectingEntities() => Rows.CollectingBaseList.OrEmpty();
    public static IReadOnlyList<CollectingVipTypeDetailEntity> GetCollectingVipPassEntities() => Rows.CollectingVipTypeDetailList.OrEmpty();

    /// <param name="seconds">Seconds since 1970 in the game's time zone, like <see cref="TimeUtility.NowSeconds"/>.</param>
    public static CollectingBaseEntity? GetCollectingEntityAt(long seconds)
    {
        var time = TimeUtility.FromSeconds(seconds);
        // If the periods of two events overlap, the one that comes first in the list wins.
        return GetCollectingEntities().FirstOrDefault(row => TimeUtility.IsWithinPeriod(row.StartDate, row.EndDate, time));
    }

    public static CollectingBaseEntity? GetCollectingEntity(int collectingId) =>
        GetCollectingEntities().FirstOrDefault(row => row.CollectingId == collectingId);
    public static CollectingBaseEntity? GetCollectingEntityOfExchange(int exchangeId) =>
        GetCollectingEntities().FirstOrDefault(row => row.ExchangeId == exchangeId);

    public static CollectingVipTypeDetailEntity? GetCollectingVipPassEntityOfIap(int iapId) =>
        GetCollectingVipPassEntities().FirstOrDefault(row => row.IapId == iapId);
    /// <summary>
    /// VipType is compared with the enum's number, so the values of VipPassType must keep matching
    /// the master data.
    /// </summary>
    public static CollectingVipTypeDetailEntity? GetCollectingVipPassEntity(int collectingId, VipPassType type) =>
        GetCollectingVipPassEntities().FirstOrDefault(row => row.CollectingId == collectingId && row.VipType == (int)type);
    /// <summary>
    /// Builds a new list, empty if the event has no passes, which the caller may reorder without
    /// touching the master data.
    /// </summary>
    public static List<CollectingVipTypeDetailEntity> GetCollectingVipPassEntitiesOf(int collectingId) =>
        [.. GetCollectingVipPassEntities().Where(row => row.CollectingId == collectingId)];
}
