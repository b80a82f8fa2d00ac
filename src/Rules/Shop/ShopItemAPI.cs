namespace Ostra;

/// <summary>
/// What the player has bought of the shop's goods, until when they are on sale for this player, and whether they are new to the player.
/// </summary>
public static class ShopItemAPI
{
    static List<PlayerShopItemRecord> Rows => Player.PlayerShopItemList;

    public static IReadOnlyList<PlayerShopItemRecord> GetAll() => Rows;
    public static PlayerShopItemRecord? Find(int shopItemId) => Rows.Find(row => row.ShopItemId == shopItemId);
    public static long GetSaleEndTime(int shopItemId) => Find(shopItemId)?.SaleEndTime ?? 0;
    public static int GetBuyCount(int shopItemId) => Find(shopItemId)?.BuyCount ?? 0;

    static PlayerShopItemRecord FindOrNew(int shopItemId) =>
        Find(shopItemId) ?? new() { Id = Store.NextId<PlayerShopItemRecord>(), ShopItemId = shopItemId };

    /// <summary>Adds records of goods that the player can see for the first time.</summary>
    public static void InitializeNewItems(IEnumerable<CountryShopItem> items)
    {
        List<PlayerShopItemRecord> records = [];
        foreach (var item in items.Select(item => item.ShopItem).DistinctBy(item => item.ShopItemId))
        {
            if (Find(item.ShopItemId) is not null) continue;
            var end = PersonalSales.Begin((ShopAppealCondition)item.SaleConditionType, item.SaleConditionParameter, item.SaleTermSecond);
            if (end is not null) records.Add(new() { ShopItemId = item.ShopItemId, SaleEndTime = end.Value, IsNew = true });
        }
        Store.AddList(records);
    }

    public static void AddBuyCount(int shopItemId, int count) => Store.Change(FindOrNew(shopItemId), row => row.BuyCount += count);

    /// <summary>
    /// Records when the player received the goods for watching an ad. Only counts a purchase
    /// if there is no record of the goods yet: otherwise, the caller has already counted it.
    /// </summary>
    public static void RecordAdReward(int shopItemId)
    {
        var isFirst = Find(shopItemId) is null;
        Store.Change(FindOrNew(shopItemId), row =>
        {
            if (isFirst) row.BuyCount = 1;
            row.LastAdRewardTime = TimeUtility.NowSeconds;
        });
    }

    /// <summary>
    /// Whether the player can get one more for watching an ad, which can be possible several times
    /// a day. If none is counted as used, the last one must also have been on an earlier day.
    /// </summary>
    public static bool IsAdRewardAvailable(int shopItemId, int remaining, int maximum)
    {
        if (remaining == 0) return false;
        if (remaining != maximum) return true;
        return Find(shopItemId) is not { } row || TimeUtility.HasDayChangedSince(row.LastAdRewardTime);
    }

    public static bool HasNewAmong(IReadOnlyCollection<int> shopItemIds) =>
        Rows.Exists(row => row.IsNew && shopItemIds.Contains(row.ShopItemId));
    public static void SetNew(IReadOnlyCollection<int> shopItemIds) =>
        Store.ChangeList(Rows.FindAll(row => !row.IsNew && shopItemIds.Contains(row.ShopItemId)), row => row.IsNew = true);
    public static void ClearNewAmong(IReadOnlyCollection<int> shopItemIds) =>
        Store.ChangeList(Rows.FindAll(row => row.IsNew && shopItemIds.Contains(row.ShopItemId)), row => row.IsNew = false);
    public static void ResetBuyCounts(IReadOnlyCollection<int> shopItemIds) =>
        Store.ChangeList(Rows.FindAll(row => row.BuyCount > 0 && shopItemIds.Contains(row.ShopItemId)), row => row.BuyCount = 0);
}
