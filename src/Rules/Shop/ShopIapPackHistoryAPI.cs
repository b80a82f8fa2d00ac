/*
 * Keeps one row for each item that came out of a pack, so a pack with three items adds three rows
 * that share its ShopPackId.
 */
namespace Ostra;

/// <summary>What came out of the packs that were bought with money.</summary>
public static class ShopIapPackHistoryAPI
{
    public static IReadOnlyList<PlayerShopIapPackHistoryRecord> GetAll() => Player.PlayerShopIapPackHistoryList;

    public static void AddHistory(int shopPackId, IReadOnlyList<ItemAmount> items)
    {
        // The id is read once and counted up here, because the rows are only stored together
        // afterwards: from 7, three items get 7, 8 and 9.
        var id = Store.NextId<PlayerShopIapPackHistoryRecord>();
        Store.AddList(items.Select(item => new PlayerShopIapPackHistoryRecord
        {
            HistoryId = id++, ShopPackId = shopPackId, ItemType = (int)item.Type,
            ItemId = item.Id,
            ItemVal = item.Amount, CreatedTime = TimeUtility.NowSeconds,
        }).ToList());
    }

    /// <summary>
    /// The count limits rows, not purchases, so the oldest purchase in the result can be cut off.
    /// </summary>
    public static List<PlayerShopIapPackHistoryRecord> GetLatest(int count) =>
        [.. Player.PlayerShopIapPackHistoryList.OrderByDescending(row => row.CreatedTime).Take(count)];
}
