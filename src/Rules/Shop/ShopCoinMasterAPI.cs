namespace Ostra;

/// <summary>The coins that are sold for real money.</summary>
public static class ShopCoinMasterAPI
{
    static List<ShopCoinEntity>? Rows => DataContainers.Instance.Outgame.ShopCoinList;

    public static IReadOnlyList<ShopCoinEntity> GetRows() => Rows.OrEmpty();
    public static List<ShopCoinEntity> GetValidCoins() => [.. GetRows().Where(row => row.IsOpen())];
    public static List<ShopCoinEntity> GetCoinsOnSale() =>
        [.. GetRows().Where(row => row.IsOpen() && IsOnSale(row)).OrderByDescending(row => row.DisplayOrder)];

    static bool IsOnSale(ShopCoinEntity coin)
    {
        var condition = (ShopAppealCondition)coin.SaleConditionType;
        if (ShopCoinAPI.Find(coin.ShopCoinId) is not { } record || !SaleConditions.HasLeft(coin.LimitCount, record.PurchasedCount)) return false;
        if (condition.IsTimed()) return TimeUtility.NowSeconds < record.SaleEndTime;
        return condition == ShopAppealCondition.DeckRankUp || condition.IsMet(0);
    }

    /// <summary>Returns the picture of the product whose number of coins is closest to the given one.</summary>
    public static string GetImageNameFor(int coins) => GetRows().MinBy(row => Math.Abs(CoinsOf(row) - coins))?.ImageName ?? "";

    static int CoinsOf(ShopCoinEntity coin) =>
        IapProductAPI.GetProduct(coin.IapId) is { } product ? product.PaidCoins + product.FreeCoins : 0;

    public static int GetIapId(int shopCoinId) => Rows?.Find(row => row.ShopCoinId == shopCoinId)?.IapId ?? 0;
    public static int GetShopCoinIdByIapId(int iapId) => Rows?.Find(row => row.IapId == iapId)?.ShopCoinId ?? 0;

    /// <summary>Returns the end of the sale by the game clock, or 0 if it has none.</summary>
    public static long GetSaleEndTime(ShopCoinEntity coin) => (ShopAppealCondition)coin.SaleConditionType switch
    {
        ShopAppealCondition.None or ShopAppealCondition.SaleTerm or ShopAppealCondition.HavePurchased
            or ShopAppealCondition.NeverPurchased => TimeUtility.ParseToSeconds(coin.EndDate),
        var condition => condition.IsTimed() ? ShopCoinAPI.GetSaleEndTime(coin.ShopCoinId) : 0,
    };
}
