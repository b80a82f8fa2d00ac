namespace Ostra;

/// <summary>Like <see cref="ShopItemAPI"/>, for coins, which are sold only for money.</summary>
public static class ShopCoinAPI
{
    static List<PlayerShopCoinRecord> Rows => Player.PlayerShopCoinList;

    public static IReadOnlyList<PlayerShopCoinRecord> GetAll() => Rows;
    public static PlayerShopCoinRecord? Find(int shopCoinId) => Rows.Find(row => row.ShopCoinId == shopCoinId);
    public static long GetSaleEndTime(int shopCoinId) => Find(shopCoinId)?.SaleEndTime ?? 0;
    public static int GetPurchasedCount(int shopCoinId) => Find(shopCoinId)?.PurchasedCount ?? 0;

    static PlayerShopCoinRecord FindOrNew(int shopCoinId) =>
        Find(shopCoinId) ?? new() { Id = Store.NextId<PlayerShopCoinRecord>(), ShopCoinId = shopCoinId };

    public static void IncrementPurchasedCount(int shopCoinId) => Store.Change(FindOrNew(shopCoinId), row => row.PurchasedCount++);

    /// <summary>Adds records of offers that the player can see for the first time. For coins, conditions on the team's rank are ignored.</summary>
    public static void InitializeNewCoins(IEnumerable<CountryShopCoin> coins)
    {
        List<PlayerShopCoinRecord> records = [];
        foreach (var coin in coins.Select(coin => coin.ShopCoin).DistinctBy(coin => coin.ShopCoinId))
        {
            if (Find(coin.ShopCoinId) is not null) continue;
            var condition = (ShopAppealCondition)coin.SaleConditionType;
            var end = condition == ShopAppealCondition.DeckRankUp ? 0
                : PersonalSales.Begin(condition, coin.SaleConditionParameter, coin.SaleTermSecond);
            if (end is not null) records.Add(new() { ShopCoinId = coin.ShopCoinId, SaleEndTime = end.Value });
        }
        Store.AddList(records);
    }
}
