namespace Ostra;

/// <summary>Counts how often the player has received each item from the exchanges in the current period.</summary>
public static class ExchangeItemAPI
{
    static List<PlayerExchangeItemRecord> Rows => Player.PlayerExchangeItemList;

    public static IReadOnlyList<PlayerExchangeItemRecord> GetAll() => Rows;
    public static PlayerExchangeItemRecord? Find(int exchangeItemId) => Rows.Find(row => row.ExchangeItemId == exchangeItemId);
    public static int GetBuyCount(int exchangeItemId) => Find(exchangeItemId)?.BuyCount ?? 0;

    public static void AddBuyCount(int exchangeItemId, int count) => Store.Change(
        Find(exchangeItemId) ?? new() { Id = Store.NextId<PlayerExchangeItemRecord>(), ExchangeItemId = exchangeItemId },
        row => (row.BuyCount, row.LastUpdate) = (row.BuyCount + count, NowText));

    public static void ResetBuyCounts(IReadOnlyCollection<int> exchangeItemIds) =>
        Store.ChangeList(Rows.FindAll(row => row.BuyCount > 0 && exchangeItemIds.Contains(row.ExchangeItemId)),
            row => (row.BuyCount, row.LastUpdate) = (0, NowText));
}

/// <summary>Like <see cref="ExchangeItemAPI"/>, for the exchange that is only open for a limited time.</summary>
public static class LimitedExchangeItemAPI
{
    static List<PlayerLimitedExchangeItemRecord> Rows => Player.PlayerLimitedExchangeItemList;

    public static IReadOnlyList<PlayerLimitedExchangeItemRecord> GetAll() => Rows;
    public static PlayerLimitedExchangeItemRecord? Find(int limitedExchangeItemId) =>
        Rows.Find(row => row.LimitedExchangeItemId == limitedExchangeItemId);
    public static int GetBuyCount(int limitedExchangeItemId) => Find(limitedExchangeItemId)?.BuyCount ?? 0;

    public static void AddBuyCount(int limitedExchangeItemId, int count) => Store.Change(
        Find(limitedExchangeItemId)
            ?? new() { Id = Store.NextId<PlayerLimitedExchangeItemRecord>(), LimitedExchangeItemId = limitedExchangeItemId },
        row => (row.BuyCount, row.LastUpdate) = (row.BuyCount + count, NowText));

    public static void ResetBuyCounts(IReadOnlyCollection<int> limitedExchangeItemIds) =>
        Store.ChangeList(Rows.FindAll(row => row.BuyCount > 0 && limitedExchangeItemIds.Contains(row.LimitedExchangeItemId)),
            row => (row.BuyCount, row.LastUpdate) = (0, NowText));
}
