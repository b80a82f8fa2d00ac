/*
 * Reads the player's records of shop items, packs and coins, each kind from its own list and by
 * the offer's id. An offer without a record reads as never bought and with an end time of 0.
 * Purchases aren't counted here, only looked up. Rows are added here just for packs:
 * RegisterGachaGetCharaPacks starts a sale for this player, saves it and then has it shown, and
 * ClearNewAmong later takes away the mark that HasNewAmong looks for.
 */
namespace Ostra;

// What the player has bought of each offer, until when it is on sale for this player alone, and whether it was seen.

public static partial class ShopItemAPI
{
    static List<PlayerShopItemRecord> Rows => DataContainers.Instance.PlayerData.PlayerShopItemList;

    public static IReadOnlyList<PlayerShopItemRecord> GetAll() => Rows;
    public static PlayerShopItemRecord? Find(int shopItemId) => Rows.Find(row => row.ShopItemId == shopItemId);
    /// <summary>
    /// A result of 0 doesn't tell whether the record is missing or merely holds no end time; use
    /// Find where that matters.
    /// </summary>
    public static long GetSaleEndTime(int shopItemId) => Find(shopItemId)?.SaleEndTime ?? 0;
    public static int GetBuyCount(int shopItemId) => Find(shopItemId)?.BuyCount ?? 0;
    public static bool HasNewAmong(IReadOnlyCollection<int> shopItemIds) => Rows.Exists(row => row.IsNew && shopItemIds.Contains(row.ShopItemId));

    public static void ClearNewAmong(IReadOnlyCollection<int> shopItemIds)
    {
        // Only rows that still carry the mark are changed and saved, so calling this again for the
        // same ids changes no row.
        var seen = Rows.FindAll(row => row.IsNew && shopItemIds.Contains(row.ShopItemId));
        foreach (var row in seen) row.IsNew = false;
        RecordStore.Instance.SaveList(seen);
    }
}

public static partial class ShopPackAPI
{
    static List<PlayerShopPackRecord> Rows => DataContainers.Instance.PlayerData.PlayerShopPackList;

    public static IReadOnlyList<PlayerShopPackRecord> GetAll() => Rows;
    public static PlayerShopPackRecord? Find(int shopPackId) => Rows.Find(row => row.ShopPackId == shopPackId);
    public static long GetSaleEndTime(int shopPackId) => Find(shopPackId)?.SaleEndTime ?? 0;
    public static int GetBuyCount(int shopPackId) => Find(shopPackId)?.BuyCount ?? 0;
    public static bool HasNewAmong(IReadOnlyCollection<int> shopPackIds) => Rows.Exists(row => row.IsNew && shopPackIds.Contains(row.ShopPackId));

    /// <summary>Once a day.</summary>
    public static bool IsAdRewardAvailable(int shopPackId) => Find(shopPackId) is not { } row || TimeUtility.HasDayChangedSince(row.LastAdRewardTime);

    public static void ClearNewAmong(IReadOnlyCollection<int> shopPackIds)
    {
        var seen = Rows.FindAll(row => row.IsNew && shopPackIds.Contains(row.ShopPackId));
        foreach (var row in seen) row.IsNew = false;
        RecordStore.Instance.SaveList(seen);
    }

    /// <summary>Packs that a drawn courier brings into the shop, for this player and for a while. One that ran out unbought comes back.</summary>
    public static void RegisterGachaGetCharaPacks(IReadOnlyList<ShopPackEntity> packs)
    {
        // Time and first id are read once: all packs of this call are measured against the same
        // moment, and ids are counted up locally because the rows are saved after the loop.
        var (now, id) = (TimeUtility.NowSeconds, RecordStore.Instance.NextId<PlayerShopPackRecord>());
        var started = new List<PlayerShopPackRecord>();
        foreach (var pack in packs)
        {
            var row = Find(pack.ShopPackId);
            // Skips a pack that was bought before or whose sale still runs. Without a row both
            // tests are false, as comparing null with a number is, so the pack goes on to get one.
            if (row is { BuyCount: > 0 } || row?.SaleEndTime > now) continue;
            // A pack that comes back reuses its row, with its Id and its IsNew flag as they are.
            row ??= new() { Id = id++, ShopPackId = pack.ShopPackId, IsNew = true };
            // With now at 1000 and a term of 3600 the sale ends at 4600. A call at 4599 leaves it
            // alone, one at 4600 starts it anew.
            row.SaleEndTime = now + (long)pack.SaleTermSecond;
            started.Add(row);
        }
        // Saving comes before showing, so the sale is already on record when its appeal is
        // requested.
        RecordStore.Instance.SaveList(started);
        foreach (var row in started) ShopAppealAPI.Show(ShopAppealKind.ShopPackGachaGetChara, row.ShopPackId);
    }

    public static List<PlayerShopPackRecord> GetRecordsOfSaleCondition(ShopAppealCondition condition)
    {
        // Collects the ids in a set first, so the packs are determined once and not for each row.
        // Packs the player has no record of don't appear in the result.
        var packs = ShopPackMasterAPI.GetValidPacksBySaleCondition(condition).Select(pack => pack.ShopPackId).ToHashSet();
        return Rows.FindAll(row => packs.Contains(row.ShopPackId));
    }
}

public static partial class ShopCoinAPI
{
    static List<PlayerShopCoinRecord> Rows => DataContainers.Instance.PlayerData.PlayerShopCoinList;

    public static IReadOnlyList<PlayerShopCoinRecord> GetAll() => Rows;
    public static PlayerShopCoinRecord? Find(int shopCoinId) => Rows.Find(row => row.ShopCoinId == shopCoinId);
    public static long GetSaleEndTime(int shopCoinId) => Find(shopCoinId)?.SaleEndTime ?? 0;
    public static int GetPurchasedCount(int shopCoinId) => Find(shopCoinId)?.PurchasedCount ?? 0;
}
