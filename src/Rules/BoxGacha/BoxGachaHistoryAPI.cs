/*
 * Records the player's draws from prize boxes, lists them newest first and retires old ones.
 * AddDraws writes one row for each draw. CleanUpOld flags the rows that FindOld selects, which
 * depends on the event that used the box, and then has Player load the list again.
 */
namespace Ostra;

/// <summary>What the player has drawn from the prize boxes of events.</summary>
public static class BoxGachaHistoryAPI
{
    static List<PlayerBoxGachaHistoryRecord> Rows => Player.PlayerBoxGachaHistoryList;

    public static IReadOnlyList<PlayerBoxGachaHistoryRecord> GetAll() => Rows;

    /// <summary>Records draws. A prize that was converted into something else is recorded as it was before.</summary>
    public static void AddDraws(IReadOnlyList<BoxGachaResultItemDto> draws, int lap)
    {
        // The ID is fetched once and counted up in the loop, because the new rows are not stored
        // until all are built. Three draws starting at 41 get 41, 42 and 43.
        var id = Store.NextId<PlayerBoxGachaHistoryRecord>();
        Store.AddList(draws.Select(draw => new PlayerBoxGachaHistoryRecord
        {
            HistoryId = id++, GachaId = draw.GachaId, OptionalId = draw.ItemId, GachaLapCount = lap, CreatedTime = TimeUtility.NowSeconds,
            ItemType = draw.IsConverted ? draw.BeforeConvertItemType : draw.ItemType,
            ItemVal = draw.IsConverted ? draw.BeforeConvertAmount : draw.RewardVal,
        }).ToList());
    }

    public static List<PlayerBoxGachaHistoryRecord> GetRecent(int gachaId, int count) =>
        [.. NewestFirst(row => row.GachaId == gachaId).Take(count)];
    public static List<PlayerBoxGachaHistoryRecord> GetByLap(int gachaId, int lap) =>
        [.. NewestFirst(row => row.GachaId == gachaId && row.GachaLapCount == lap)];
    /// <summary>
    /// The sort is stable, so draws with the same CreatedTime stay in the order of the list.
    /// </summary>
    static IEnumerable<PlayerBoxGachaHistoryRecord> NewestFirst(Func<PlayerBoxGachaHistoryRecord, bool> fits) =>
        Rows.Where(fits).OrderByDescending(row => row.CreatedTime);

    /// <summary>Returns the draws from boxes whose events began more than two months ago and are over.</summary>
    public static List<PlayerBoxGachaHistoryRecord> FindOld()
    {
        var data = DataContainers.Instance;
        var ended = data.Gacha.BoxGachaBaseList.OrEmpty().Where(HasEnded).Select(box => box.BoxGachaId).ToHashSet();
        // Rows already flagged are left out, so a repeated clean-up does not change them again.
        return Rows.FindAll(row => !row.IsLogicalDeleted && ended.Contains(row.GachaId));

        bool HasEnded(BoxGachaBaseEntity box) => EndOfOldEvent(box) is { } end && EventAge.IsOver(end);

        // The end date is returned only for an event that uses this box and is old enough by its
        // start date. Boxes of other event kinds, or without such an event, yield null and so keep
        // their history.
        string? EndOfOldEvent(BoxGachaBaseEntity box) => (EventKind)box.GameEventType switch
        {
            EventKind.Marathon => data.Marathon.MarathonBaseList
                ?.Find(row => row.BoxGachaId == box.BoxGachaId && EventAge.IsOld(row.StartDate))?.ResultEndDate,
            EventKind.Raid => data.Raid.RaidBaseList
                ?.Find(row => row.BoxGachaId == box.BoxGachaId && EventAge.IsOld(row.StartDate))?.ResultEndDate,
            _ => null,
        };
    }

    public static void CleanUpOld()
    {
        // Rows are flagged, not removed. The list is loaded again only when ChangeList returns
        // true.
        if (Store.ChangeList(FindOld(), row => row.IsLogicalDeleted = true)) Player.LoadPlayerBoxGachaHistoryList();
    }
}
