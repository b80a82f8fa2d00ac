using Shared.Extension;

namespace Ostra.Stores;

/// <summary>Converts master data to what the shop shows this player.</summary>
static class ShopCells
{
    /// <param name="category"><see cref="ShopCategory.Pack"/> for the packs that cost real money. Any other category returns all other packs.</param>
    public static List<ShopPackCell> Packs(ShopCategory category) =>
        ShopPackMasterAPI.GetPacksOnSale().FindAll(pack => pack.IapId != 0 == (category == ShopCategory.Pack)).ConvertAll(Describe);

    static ShopPackCell Describe(ShopPackEntity pack)
    {
        var isIap = pack.IapId != 0;
        var items = isIap ? IapProductAPI.GetProductItems(pack.IapId) : ItemsOf(pack);
        var price = isIap ? IapProductAPI.GetPrice(pack.IapId) : 0;
        var (hasEnd, left) = TimeLeft(pack.ResetBuyableCountType, pack.SaleConditionType, ShopPackMasterAPI.GetSaleEndTime(pack));
        return new(
            ShopPackId: pack.ShopPackId,
            PackRarity: pack.PackRarity,
            Contents: items.ConvertAll(item => (RewardLookup.BuildDisplayRecord(item.Type, item.Id), item.Amount)),
            Name: pack.Name,
            RemainingBuyCount: Remaining(pack),
            MaxBuyableCount: pack.MaxBuyableCount,
            PriceLabel: isIap ? ShopStore.Instance.GetPriceLabel(pack.IapId, price) : "",
            ResetType: (ResetPeriod)pack.ResetBuyableCountType,
            CostKind: pack.IsPackAdReward ? ItemType.None : (ItemType)pack.CostItemType,
            CostValue: pack.CostItemValue,
            Price: price,
            HasTimeLimit: hasEnd,
            TimeLeftText: left,
            IsAdReward: pack.IsPackAdReward,
            CanWatchAd: CanWatchAd(pack),
            IsIapPack: isIap,
            IsAvailable: IsAvailable(pack),
            Desc: isIap ? pack.Desc : "",
            PickupLineups: PartsRates(items));
    }

    static List<ItemAmount> ItemsOf(ShopPackEntity pack) =>
        [.. ShopPackMasterAPI.GetPackDetails(pack.ShopPackId).Select(row => new ItemAmount((ItemType)row.ItemType, row.Amount, row.OptionId))];

    static bool CanWatchAd(ShopPackEntity pack) => pack.IsPackAdReward && ShopPackAPI.IsAdRewardAvailable(pack.ShopPackId);

    static int Remaining(ShopPackEntity pack)
    {
        if (pack.IsPackAdReward) return CanWatchAd(pack) ? 1 : 0;
        return Math.Max(0, pack.MaxBuyableCount - ShopPackAPI.GetBuyCount(pack.ShopPackId));
    }

    /// <summary>Whether the player can buy the pack. Some packs for real money are for a courier that the player has to own.</summary>
    static bool IsAvailable(ShopPackEntity pack)
    {
        var isForCourier = pack.IapId != 0 && pack.SaleConditionType == (int)ShopAppealCondition.GachaGetSkinVoiceChara;
        return !isForCourier || CharacterLook.Owned(pack.SaleConditionParameter) is not null;
    }

    /// <summary>Returns the rates of the bike parts in a pack; empty if it has none.</summary>
    static (IReadOnlyList<GachaRateRowDto> Rates, IReadOnlyList<GachaRateRowDto> FixRates) PartsRates(List<ItemAmount> items)
    {
        if (items.Find(item => item.Type == ItemType.ImmediatePartsGacha) is not { } box) return ([], []);
        return (PartsGachaMasterAPI.GetRates(box.Id, box.Type), PartsGachaMasterAPI.GetFixRates(box.Id, box.Type));
    }

    public static List<ShopItemDto> Items(IReadOnlyCollection<int> kinds) =>
        ShopItemMasterAPI.GetItemsOnSaleByTypes(kinds).ConvertAll(Describe);

    static ShopItemDto Describe(ShopItemEntity item)
    {
        var type = (ItemType)item.ItemType;
        var id = item.OptionId.ToInt();
        var (hasEnd, left) = TimeLeft(item.ResetBuyableCountType, item.SaleConditionType, ShopItemMasterAPI.GetSaleEndTime(item));
        return new(ShopItemId: item.ShopItemId, Thumbnail: RewardLookup.BuildDisplayRecord(type, id), Amount: item.Amount,
            ValidateId: item.ServerValidateId, Name: RewardLookup.GetName(type, id), RemainBuyCount: Remaining(item),
            MaxBuyableCount: item.MaxBuyableCount, ResetType: (ResetPeriod)item.ResetBuyableCountType,
            CostItemType: item.IsItemAdReward ? ItemType.None : (ItemType)item.CostItemType, CostItemValue: item.CostItemValue,
            HasLimitAt: hasEnd, LimitAtText: left, IsForAdvert: item.IsItemAdReward);
    }

    /// <summary>Whether the player can still buy the item. A costume, for example, can't be bought by players who got it elsewhere.</summary>
    public static bool IsInStock(ShopItemEntity item) => item.MaxBuyableCount == 0 || Remaining(item) > 0;

    public static int Remaining(ShopItemEntity item) =>
        Holdings.LeftOf(Math.Max(0, item.MaxBuyableCount - ShopItemAPI.GetBuyCount(item.ShopItemId)), (ItemType)item.ItemType, item.OptionId);

    /// <summary>Returns an offer's remaining time. Only shown for offers with a sale condition whose purchase limit isn't reset regularly.</summary>
    static (bool HasEnd, string Text) TimeLeft(int resetType, int condition, long end)
    {
        var isShown = resetType == 0 && condition != 0 && end != 0;
        return isShown ? (true, TimeUtility.RemainingTimeText(end - TimeUtility.NowSeconds)) : (false, "");
    }
}
