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
        List<ItemAmount> items = isIap ? IapProductAPI.GetProductItems(pack.IapId)
            : [.. ShopPackMasterAPI.GetPackDetails(pack.ShopPackId).Select(row => new ItemAmount((ItemType)row.ItemType, row.Amount, row.OptionId))];
        var box = items.Find(item => item.Type == ItemType.ImmediatePartsGacha);
        var canWatch = pack.IsPackAdReward && ShopPackAPI.IsAdRewardAvailable(pack.ShopPackId);
        var (hasEnd, left) = TimeLeft(pack.ResetBuyableCountType, pack.SaleConditionType, ShopPackMasterAPI.GetSaleEndTime(pack));
        var price = isIap ? IapProductAPI.GetPrice(pack.IapId) : 0;
        var adsLeft = canWatch ? 1 : 0;
        var isForCourier = isIap && pack.SaleConditionType == (int)ShopAppealCondition.GachaGetSkinVoiceChara;
        return new(ShopPackId: pack.ShopPackId, PackRarity: pack.PackRarity,
            Contents: items.ConvertAll(item => (RewardLookup.BuildDisplayRecord(item.Type, item.Id), item.Amount)), Name: pack.Name,
            RemainingBuyCount: pack.IsPackAdReward ? adsLeft : Math.Max(0, pack.MaxBuyableCount - ShopPackAPI.GetBuyCount(pack.ShopPackId)),
            MaxBuyableCount: pack.MaxBuyableCount, PriceLabel: isIap ? ShopStore.Instance.GetPriceLabel(pack.IapId, price) : "",
            ResetType: (ResetPeriod)pack.ResetBuyableCountType, CostKind: pack.IsPackAdReward ? ItemType.None : (ItemType)pack.CostItemType,
            CostValue: pack.CostItemValue, Price: price, HasTimeLimit: hasEnd, TimeLeftText: left, IsAdReward: pack.IsPackAdReward,
            CanWatchAd: canWatch, IsIapPack: isIap,
            IsAvailable: !isForCourier || CharacterLook.Owned(pack.SaleConditionParameter) is not null,
            Desc: isIap ? pack.Desc : "",
            PickupLineups: box is null ? ([], [])
                : (PartsGachaMasterAPI.GetRates(box.Id, box.Type),
                    PartsGachaMasterAPI.GetFixRates(box.Id, box.Type)));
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
    static (bool HasEnd, string Text) TimeLeft(int resetType, int condition, long end) =>
        resetType == 0 && condition != 0 && end != 0 ? (true, TimeUtility.RemainingTimeText(end - TimeUtility.NowSeconds)) : (false, "");
}
