/*
 * Counts purchases per exchange in two classes that work alike, each on its own list and record
 * type. A row comes into being with the first AddBuyCount, and until then GetBuyCount gives 0.
 * Neither limits nor the end of a period are checked here: the caller decides which ids start over
 * and passes them to ResetBuyCounts, which zeroes the counts but keeps the rows.
 */
namespace Ostra;

/// <summary>How often the player has made each exchange in its period.</summary>
public static class ExchangeItemAPI
{
    static List<PlayerExchangeItemRecord> Rows => DataContainers.Instance.PlayerData.PlayerExchangeItemList;

    public static IReadOnlyList<PlayerExchangeItemRecord> GetAll() => Rows;
    public static PlayerExchangeItemRecord? Find(int exchangeItemId) => Rows.Find(row => row.ExchangeItemId == exchangeItemId);
    public static int GetBuyCount(int exchangeItemId) => Find(exchangeItemId)?.BuyCount ?? 0;

    public static void AddBuyCount(int exchangeItemId, int count)
    {
        // A new row starts with a count of 0, so the same addition serves both cases: adding 2 and
        // later 3 gives 5.
        var row = Find(exchangeItemId) ?? new() { Id = RecordStore.Instance.NextId<PlayerExchangeItemRecord>(), ExchangeItemId = exchangeItemId };
        (row.BuyCount, row.LastUpdate) = (row.BuyCount + count, TimeUtility.FormatDate(TimeUtility.NowSeconds));
        RecordStore.Instance.Save(row);
    }

    public static void ResetBuyCounts(IReadOnlyCollection<int> exchangeItemIds)
    {
        // Rows that are at 0 already are left out, so they aren't saved again and their LastUpdate
        // stays as it was.
        var bought = Rows.FindAll(row => row.BuyCount > 0 && exchangeItemIds.Contains(row.ExchangeItemId));
        foreach (var row in bought) (row.BuyCount, row.LastUpdate) = (0, TimeUtility.FormatDate(TimeUtility.NowSeconds));
        RecordStore.Instance.SaveList(bought);
    }
}

/// <summary>The same for the exchange of limited time.</summary>
public static class LimitedExchangeItemAPI
{
    /// <summary>
    /// As this list is separate, an id that also occurs among the ordinary exchanges has a count of
    /// its own here.
    /// </summary>
    static List<PlayerLimitedExchangeItemRecord> Rows => DataContainers.Instance.PlayerData.PlayerLimitedExchangeItemList;

    public static IReadOnlyList<PlayerLimitedExchangeItemRecord> GetAll() => Rows;
    public static PlayerLimitedExchangeItemRecord? Find(int limitedExchangeItemId) => Rows.Find(row => row.LimitedExchangeItemId == limitedExchangeItemId);
    public static int GetBuyCount(int limitedExchangeItemId) => Find(limitedExchangeItemId)?.BuyCount ?? 0;

    public static void AddBuyCount(int limitedExchangeItemId, int count)
    {
        // NextId is only asked for when there is no row yet; otherwise the existing row is changed
        // in place.
        var row = Find(limitedExchangeItemId) ?? new() { Id = RecordStore.Instance.NextId<PlayerLimitedExchangeItemRecord>(), LimitedExchangeItemId = limitedExchangeItemId };
        (row.BuyCount, row.LastUpdate) = (row.BuyCount + count, TimeUtility.FormatDate(TimeUtility.NowSeconds));
        RecordStore.Instance.Save(row);
    }

    public static void ResetBuyCounts(IReadOnlyCollection<int> limitedExchangeItemIds)
    {
        // An id that was never bought has no row and needs none, since a missing row reads as 0
        // too.
        var bought = Rows.FindAll(row => row.BuyCount > 0 && limitedExchangeItemIds.Contains(row.LimitedExchangeItemId));
        foreach (var row in bought) (row.BuyCount, row.LastUpdate) = (0, TimeUtility.FormatDate(TimeUtility.NowSeconds));
        RecordStore.Instance.SaveList(bought);
    }
}
