namespace Ostra;

/// <summary>Like <see cref="ShopItemAPI"/>, for packs.</summary>
public static class ShopPackAPI
{
    static List<PlayerShopPackRecord> Rows => Player.PlayerShopPackList;

    public static IReadOnlyList<PlayerShopPackRecord> GetAll() => Rows;
    public static PlayerShopPackRecord? Find(int shopPackId) => Rows.Find(row => row.ShopPackId == shopPackId);
    public static long GetSaleEndTime(int shopPackId) => Find(shopPackId)?.SaleEndTime ?? 0;
    public static int GetBuyCount(int shopPackId) => Find(shopPackId)?.BuyCount ?? 0;

    static PlayerShopPackRecord FindOrNew(int shopPackId) =>
        Find(shopPackId) ?? new() { Id = Store.NextId<PlayerShopPackRecord>(), ShopPackId = shopPackId };

    /// <summary>Adds records of packs that the player can see for the first time, except for those that are triggered by drawing a courier.</summary>
    public static void InitializeNewPacks(IEnumerable<CountryShopPack> packs)
    {
        List<PlayerShopPackRecord> records = [];
        foreach (var pack in packs.Select(pack => pack.ShopPack).DistinctBy(pack => pack.ShopPackId))
        {
            var condition = (ShopAppealCondition)pack.SaleConditionType;
            if (condition == ShopAppealCondition.GachaGetChara || Find(pack.ShopPackId) is not null) continue;
            var end = PersonalSales.Begin(condition, pack.SaleConditionParameter, pack.SaleTermSecond);
            if (end is not null) records.Add(new() { ShopPackId = pack.ShopPackId, SaleEndTime = end.Value, IsNew = true });
        }
        Store.AddList(records);
    }

    /// <summary>
    /// Starts the sale of packs that are triggered by drawing a courier. It ends after
    /// a certain time. A pack that has expired without being bought is offered again.
    /// </summary>
    public static void RegisterGachaGetCharaPacks(IReadOnlyList<ShopPackEntity> packs) => Store.InTransaction(() =>
    {
        foreach (var pack in packs)
        {
            var isNew = Find(pack.ShopPackId) is null;
            var record = FindOrNew(pack.ShopPackId);
            if (!isNew && (record.BuyCount > 0 || record.SaleEndTime >= TimeUtility.NowSeconds)) continue;
            Store.Change(record, row =>
            {
                row.IsNew |= isNew;
                row.SaleEndTime = TimeUtility.NowSeconds + (long)pack.SaleTermSecond;
            });
            ShopAppealAPI.Show(ShopAppealKind.ShopPackGachaGetChara, pack.ShopPackId);
        }
    });

    public static List<PlayerShopPackRecord> GetRecordsOfSaleCondition(ShopAppealCondition condition)
    {
        var packs = ShopPackMasterAPI.GetValidPacksBySaleCondition(condition).Select(pack => pack.ShopPackId).ToHashSet();
        return Rows.FindAll(row => packs.Contains(row.ShopPackId));
    }

    public static void IncrementBuyCount(int shopPackId) => Store.Change(FindOrNew(shopPackId), row => row.BuyCount++);

    /// <inheritdoc cref="ShopItemAPI.RecordAdReward"/>
    public static void RecordAdReward(int shopPackId)
    {
        var isFirst = Find(shopPackId) is null;
        Store.Change(FindOrNew(shopPackId), row =>
        {
            if (isFirst) row.BuyCount = 1;
            row.LastAdRewardTime = TimeUtility.NowSeconds;
        });
    }

    /// <summary>Whether the player can get the pack for watching an ad, which is possible once a day.</summary>
    public static bool IsAdRewardAvailable(int shopPackId) =>
        Find(shopPackId) is not { } row || TimeUtility.HasDayChangedSince(row.LastAdRewardTime);

    public static bool HasNewAmong(IReadOnlyCollection<int> shopPackIds) =>
        Rows.Exists(row => row.IsNew && shopPackIds.Contains(row.ShopPackId));
    public static void ClearNewAmong(IReadOnlyCollection<int> shopPackIds) =>
        Store.ChangeList(Rows.FindAll(row => row.IsNew && shopPackIds.Contains(row.ShopPackId)), row => row.IsNew = false);
    public static void ResetBuyCounts(IReadOnlyCollection<int> shopPackIds) =>
        Store.ChangeList(Rows.FindAll(row => row.BuyCount > 0 && shopPackIds.Contains(row.ShopPackId)), row => row.BuyCount = 0);
}
