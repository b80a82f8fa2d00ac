namespace Ostra;

/// <summary>Counts how often the player has received each item from the exchanges in the current period.</summary>
public static class ExchangeItemAPI
{
    static List<PlayerExchangeItemRecord> Rows => Player.PlayerExchangeItemList;

    public static IReadOnlyList<PlayerExchangeItemRecord> GetAll() => Rows;
    public static PlayerExchangeItemRecord? Find(int exchangeItemId) => Rows.Find(row => row.ExchangeItemId == exchangeItemId);
    public static int GetBuyCount(int exchangeItemId) => Find(exchangeItemId)?.BuyCount ?? 0;

    public static void AddBuyCount(int exchangeItemId, int count)
    {
        var item = Find(exchangeItemId) ?? new() { Id = Store.NextId<PlayerExchangeItemRecord>(), ExchangeItemId = exchangeItemId };
        Store.Change(item, row =>
        {
            row.BuyCount += count;
            row.LastUpdate = NowText;
        });
    }

    public static void ResetBuyCounts(IReadOnlyCollection<int> exchangeItemIds)
    {
        var bought = Rows.FindAll(row => row.BuyCount > 0 && exchangeItemIds.Contains(row.ExchangeItemId));
        Store.ChangeList(bought, row =>
        {
            row.BuyCount = 0;
            row.LastUpdate = NowText;
        });
    }
}

/// <summary>Like <see cref="ExchangeItemAPI"/>, for the exchange that is only open for a limited time.</summary>
public static class LimitedExchangeItemAPI
{
    static List<PlayerLimitedExchangeItemRecord> Rows => Player.PlayerLimitedExchangeItemList;

    public static IReadOnlyList<PlayerLimitedExchangeItemRecord> GetAll() => Rows;
    public static PlayerLimitedExchangeItemRecord? Find(int limitedExchangeItemId) =>
        Rows.Find(row => row.LimitedExchangeItemId == limitedExchangeItemId);
    public static int GetBuyCount(int limitedExchangeItemId) => Find(limitedExchangeItemId)?.BuyCount ?? 0;

    public static void AddBuyCount(int limitedExchangeItemId, int count)
    {
        var item = Find(limitedExchangeItemId)
            ?? new() { Id = Store.NextId<PlayerLimitedExchangeItemRecord>(), LimitedExchangeItemId = limitedExchangeItemId };
        Store.Change(item, row =>
        {
            row.BuyCount += count;
            row.LastUpdate = NowText;
        });
    }

    public static void ResetBuyCounts(IReadOnlyCollection<int> limitedExchangeItemIds)
    {
        var bought = Rows.FindAll(row => row.BuyCount > 0 && limitedExchangeItemIds.Contains(row.LimitedExchangeItemId));
        Store.ChangeList(bought, row =>
        {
            row.BuyCount = 0;
            row.LastUpdate = NowText;
        });
    }
}
