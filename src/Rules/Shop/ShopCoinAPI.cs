namespace Ostra;

/// <summary>Like <see cref="ShopItemAPI"/>, for coins, which are sold only for money.</summary>
public static class ShopCoinAPI
{
    static List<PlayerShopCoinRecord> Rows => Player.PlayerShopCoinList;

    public static IReadOnlyList<PlayerShopCoinRecord> GetAll() => Rows;
    public static PlayerShopCoinRecord? Find(int shopCoinId) => Rows.Find(row => row.ShopCoinId == shopCoinId);
    public static long GetSaleEndTime(int shopCoinId) => Find(shopCoinId)?.SaleEndTime ?? 0;
    public static int GetPurchasedCount(int shopCoinId) => Find(shopCoinId)?.PurchasedCount ?? 0;

    public static void IncrementPurchasedCount(int shopCoinId) =>
        Store.Change(Find(shopCoinId) ?? new() { Id = Store.NextId<PlayerShopCoinRecord>(), ShopCoinId = shopCoinId }, row => row.PurchasedCount++);

    /// <summary>Adds records of offers that the player can see for the first time. For coins, conditions on the team's rank are ignored.</summary>
    public static void InitializeNewCoins(IEnumerable<CountryShopCoin> coins) => Store.AddList(
    [
        .. from coin in coins.Select(coin => coin.ShopCoin).DistinctBy(coin => coin.ShopCoinId)
           where Find(coin.ShopCoinId) is null
           let condition = (ShopAppealCondition)coin.SaleConditionType
           let end = condition == ShopAppealCondition.DeckRankUp ? 0 : PersonalSales.Begin(condition, coin.SaleConditionParameter, coin.SaleTermSecond)
           where end is not null
           select new PlayerShopCoinRecord { ShopCoinId = coin.ShopCoinId, SaleEndTime = end.Value },
    ]);
}
