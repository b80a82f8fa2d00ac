using System.Globalization;

namespace Ostra;

/// <summary>The goods that the shop offers to this player for the game's own currencies.</summary>
public static class ShopItemMasterAPI
{
    static readonly MasterIndex<ShopItemEntity, int> Items = new(row => row.ShopItemId);

    static List<ShopItemEntity>? Rows => DataContainers.Instance.Outgame.ShopItemList;

    public static IReadOnlyList<ShopItemEntity> GetRows() => Rows.OrEmpty();
    public static ShopItemEntity? GetItem(int shopItemId) => Items.All(Rows, shopItemId).FirstOrDefault(row => row.IsOpen());
    public static List<ShopItemEntity> GetValidItems() => [.. GetRows().Where(row => row.IsOpen())];
    /// <summary>Includes goods that aren't offered now: when they return, their purchases must have been reset, too.</summary>
    public static List<ShopItemEntity> GetItemsByResetType(ResetPeriod period) =>
        [.. GetRows().Where(row => row.ResetBuyableCountType == (int)period)];

    public static List<ShopItemEntity> GetItemsOnSale() =>
        [.. GetRows().Where(row => row.IsOpen() && IsOnSale(row)).OrderByDescending(row => row.DisplayOrder)];
    public static List<ShopItemEntity> GetItemsOnSaleByTypes(IReadOnlyCollection<int> itemTypes) =>
        GetItemsOnSale().FindAll(row => itemTypes.Contains(row.ItemType));

    static bool IsOnSale(ShopItemEntity item)
    {
        var condition = (ShopAppealCondition)item.SaleConditionType;
        if (item.ResetBuyableCountType != (int)ResetPeriod.None) return condition.IsMet(item.SaleConditionParameter);
        if (ShopItemAPI.Find(item.ShopItemId) is not { } record || !SaleConditions.HasLeft(item.MaxBuyableCount, record.BuyCount)) return false;
        return condition.IsTimed() ? TimeUtility.NowSeconds < record.SaleEndTime : condition.IsMet(item.SaleConditionParameter);
    }

    /// <summary>The tickets of one raid.</summary>
    public static ShopItemEntity? GetRaidTicketItem(int raidId)
    {
        var option = raidId.ToString(CultureInfo.InvariantCulture);
        return GetRows().FirstOrDefault(row => row.ItemType == (int)ItemType.ChallengeTicket && row.OptionId == option && row.IsOpen());
    }

    /// <summary>Returns the end of the sale by the game clock, or 0 if it has none.</summary>
    public static long GetSaleEndTime(ShopItemEntity item) => (ShopAppealCondition)item.SaleConditionType switch
    {
        ShopAppealCondition.None or ShopAppealCondition.SaleTerm or ShopAppealCondition.HavePurchased
            or ShopAppealCondition.NeverPurchased => TimeUtility.ParseToSeconds(item.EndDate),
        var condition => condition.IsTimed() ? ShopItemAPI.GetSaleEndTime(item.ShopItemId) : 0,
    };

    public static bool HasNewItemOnSale(Func<ShopItemEntity, bool> isLeft) =>
        ShopItemAPI.HasNewAmong([.. GetItemsOnSale().Where(isLeft).Select(row => row.ShopItemId)]);
    /// <summary>Marks goods that have returned since the last visit as new. They keep their ids.</summary>
    public static void MarkReturnedAsNew(DateTime lastVisit) =>
        ShopItemAPI.SetNew([.. GetValidItems().Where(row => row.HasBegunSince(lastVisit)).Select(row => row.ShopItemId)]);
    public static int CountNewItems(IReadOnlyCollection<int> itemTypes, Func<ShopItemEntity, bool> isLeft) =>
        GetItemsOnSaleByTypes(itemTypes).Count(row => ShopItemAPI.Find(row.ShopItemId) is not { IsNew: false } && isLeft(row));
    public static void ClearNewItems(IReadOnlyCollection<int> itemTypes) =>
        ShopItemAPI.ClearNewAmong([.. GetItemsOnSaleByTypes(itemTypes).Select(row => row.ShopItemId)]);
}
