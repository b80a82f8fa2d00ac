namespace Ostra.Stores;

/// <summary>Determines what the player can buy at the moment. The store checks this again when they buy.</summary>
public static class ShopPurchaseRules
{
    public static bool CanPay(ItemType cost, int price) =>
        ItemKind.Of(cost).IsCurrency && Holdings.Of(cost, 0) >= price;

    public static bool CanSelect(ShopItemDto item)
    {
        var isUnlimited = item.MaxBuyableCount == 0;
        var isLeft = item.RemainBuyCount > 0;
        var type = item.Thumbnail.ItemType;
        var hasRoom = RoomFor(item) > 0;
        if (item.IsForAdvert) return (isUnlimited || isLeft) && Holdings.Fits(item.Thumbnail, item.Amount, RewardRoute.BuyShopItem) > 0;
        // If the player has too few gems, they are offered some.
        if (IsGems(item.CostItemType) && (isUnlimited || isLeft)) return type != ItemType.ChallengeTicket || hasRoom;
        var isCovered = CanPay(item.CostItemType, item.CostItemValue);
        return type switch
        {
            ItemType.CollectingItem => isLeft && isCovered && hasRoom,
            ItemType.Lottery => isUnlimited || isLeft && isCovered && hasRoom,
            _ => isUnlimited || isLeft && isCovered,
        };
    }

    public static bool CanSelect(ShopPackCell pack)
    {
        var isUnlimited = pack.MaxBuyableCount == 0;
        var isLeft = pack.RemainingBuyCount > 0;
        if (pack.IsIapPack) return pack.IsAvailable && (isUnlimited || isLeft);
        if (!HasRoom(pack)) return false;
        if (pack.IsAdReward) return isUnlimited || isLeft && pack.CanWatchAd;
        return isUnlimited || isLeft && (IsGems(pack.CostKind) || CanPay(pack.CostKind, pack.CostValue));
    }

    /// <summary>Whether the player has room for at least one item of the pack. The others can wait in the gift box.</summary>
    public static bool HasRoom(ShopPackCell pack) =>
        pack.Contents.Any(content => Holdings.Fits(content.Thumbnail, content.Amount, RewardRoute.BuyShopPack) > 0);

    public static bool IsGems(ItemType cost) => cost is ItemType.Coin or ItemType.AllCoin;

    static int RoomFor(ShopItemDto item) => Holdings.RoomFor(item.Thumbnail.ItemType, item.Thumbnail.ItemId, RewardRoute.BuyShopItem);

    /// <summary>Returns how many the player can pay for and receive.</summary>
    public static int MostOf(ShopItemBuyConfirm offer)
    {
        var item = offer.Item;
        var held = offer.OwnedCostAmount;
        var most = held > 0 && item.CostItemValue > 0 ? held / item.CostItemValue : 0;
        return Math.Min(most, Holdings.Fits(item.Thumbnail, item.Amount, RewardRoute.BuyShopItem));
    }
}
