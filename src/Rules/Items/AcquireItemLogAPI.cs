namespace Ostra;

/// <summary>The last hundred items that the player received, for the history list.</summary>
public static class AcquireItemLogAPI
{
    const int KeptCount = 100;

    static List<PlayerAcquireItemLogRecord> Rows => Player.PlayerAcquireItemLogList.FindAll(row => !row.IsLogicalDeleted);

    public static void AddLogs(IReadOnlyList<AcquisitionHistoryEntry> entries) => Store.InTransaction(() =>
    {
        Store.AddList(entries.Select(entry => new PlayerAcquireItemLogRecord
        {
            ItemId = (int)entry.Item.Type, Amount = entry.Item.Amount, OptionalId = entry.Item.OptionId,
            RouteId = (int)entry.RewardRoute.Type, AcquisitionAt = TimeUtility.FormatDate(entry.AcquiredAt),
        }).ToList());
        var live = Rows;
        Store.ChangeList(live[..Math.Max(0, live.Count - KeptCount)], row => row.IsLogicalDeleted = true);
    });

    public static List<AcquisitionHistoryEntry> GetLogs() =>
    [
        .. Rows.Select(row => new AcquisitionHistoryEntry(
            new((ItemType)row.ItemId, row.Amount, row.OptionalId), new((RewardRoute)row.RouteId), TimeUtility.Parse(row.AcquisitionAt))),
    ];
}

/// <summary>The smallest and the largest number of an item that can be chosen at once.</summary>
public static class ValueRangeAPI
{
    public static (int Min, int Max) GetRange(int id) => (1, 50);
}
