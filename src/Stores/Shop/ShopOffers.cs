namespace Ostra.Stores;

/// <summary>What of the shelves the player can buy at the moment. The store looks again when it sells.</summary>
public static class ShopOffers
{
    public static bool CanPay(ItemType cost, int price) =>
        cost is ItemType.OstraCoin or ItemType.Coin or ItemType.FreeCoin or ItemType.AllCoin && Holdings.Of(cost, 0) >= price;

    public static bool CanSelect(ShopItemDto item)
    {
        var (isUnlimited, isLeft, type) = (item.MaxBuyableCount == 0, item.RemainBuyCount > 0, item.Thumbnail.ItemType);
        // Who has too few gems is offered some.
        if (item.IsForAdvert || IsGems(item.CostItemType) && (isUnlimited || isLeft))
            return (isUnlimited || isLeft) && (type != ItemType.ChallengeTicket || RoomFor(type) > 0);
        var isCovered = CanPay(item.CostItemType, item.CostItemValue);
        return type switch
        {
            ItemType.CollectingItem => isLeft && isCovered && RoomFor(type) is null or > 0,
            ItemType.Lottery => isUnlimited || isLeft && isCovered && RoomFor(type) > 0,
            _ => isUnlimited || isLeft && isCovered,
        };
    }

    public static bool CanSelect(ShopPackCell pack)
    {
        var (isUnlimited, isLeft) = (pack.MaxBuyableCount == 0, pack.RemainingBuyCount > 0);
        if (pack.IsIapPack) return pack.IsAvailable && (isUnlimited || isLeft);
        if (pack.IsAdReward) return isUnlimited || isLeft && pack.CanWatchAd;
        return isUnlimited || isLeft && (IsGems(pack.CostKind) || CanPay(pack.CostKind, pack.CostValue));
    }

    public static bool IsGems(ItemType cost) => cost is ItemType.Coin or ItemType.AllCoin;

    /// <summary>How many more of it the player can take; none for any number.</summary>
    public static int? RoomFor(ItemType type)
    {
        switch (type)
        {
            case ItemType.CollectingItem:
                var collecting = CollectingStore.Instance;
                if (!collecting.IsActive) return 0;
                return collecting.VipStatus == CollectingVipStatus.Platinum ? null
                    : Math.Max(0, collecting.DailyLimit - collecting.TodayCollectedCount.CurrentValue);
            case ItemType.Lottery:
                var lottery = new LotteryModel();
                lottery.Reload(TimeUtility.Now);
                return lottery.Possession is not { } tickets
                    || !(tickets.LotteryEvent.DistributionStartAt <= TimeUtility.Now
                        && TimeUtility.Now <= tickets.LotteryEvent.DistributionEndAt) ? 0
                    : Math.Max(0, tickets.PublishLimit.LimitValue - tickets.PossessionLotteries.Count);
            case ItemType.ChallengeTicket: return ChallengeTicketStore.Room;
            default: return null;
        }
    }

    /// <summary>How many the player can pay for and take.</summary>
    public static int MostOf(ShopItemBuyConfirm offer)
    {
        var (item, held) = (offer.Item, offer.OwnedCostAmount);
        var most = held > 0 && item.CostItemValue > 0 ? held / item.CostItemValue : 0;
        return RoomFor(item.Thumbnail.ItemType) is { } room ? Math.Min(most, item.Amount > 0 ? room / item.Amount : 0) : most;
    }
}
