using Shared.Utility;

namespace Ostra.Stores;

/// <summary>
/// This part: purchases for in-game currency. The current master data counts, not what the screen shows. After the
/// payment, the purchase can't fail any more: what the backend has to grant waits in the gift box until it does.
/// </summary>
partial class ShopPackStore
{
    readonly OneAtATime _purchases = new();

    Task OnBuyPackAsync(BuyShopPackAction action, CancellationToken cancellation) => BuyAsync(() => BuyPackAsync(action.Pack));
    Task OnBuyItemAsync(BuyShopItemAction action, CancellationToken cancellation) =>
        BuyAsync(() => BuyItemAsync(action.Item, action.BuyCount));

    Task BuyAsync(Func<Task<bool>> buy) => _purchases.BuyAsync(() =>
    {
        ResetBuyCountsIfDue();
        return buy();
    }, BuyFailed);

    static bool IsOver(long saleEnd) => saleEnd != 0 && saleEnd - TimeUtility.NowSeconds < 1;

    async Task<bool> BuyPackAsync(ShopPackCell cell)
    {
        var id = cell.ShopPackId;
        if (ShopPackMasterAPI.GetPack(id) is not { IapId: 0 } pack || IsOver(ShopPackMasterAPI.GetSaleEndTime(pack))) return false;
        var price = PriceOf(pack);
        if (pack.IsPackAdReward ? !ShopPackAPI.IsAdRewardAvailable(id) : !CanBuy(pack, cell, price)) return false;
        await PayPackAsync(pack, price).ThenAsync(() => PackBought.Publish(cell));
        return true;
    }

    static bool CanBuy(ShopPackEntity pack, ShopPackCell cell, SpendCurrencyAction price)
    {
        if (pack.MaxBuyableCount > 0 && ShopPackAPI.GetBuyCount(pack.ShopPackId) >= pack.MaxBuyableCount) return false;
        return PurchaseTransaction.CanBuy(price) && (ShopPurchaseRules.HasRoom(cell) || PendingPaymentAPI.IsBegun(price));
    }

    static SpendCurrencyAction PriceOf(ShopPackEntity pack) => pack.IsPackAdReward ? new([])
        : new([new((ItemType)pack.CostItemType, pack.CostItemValue, "")], pack.SpendServerValidateId, new(SpendRoute.ShopPack, pack.ShopPackId));

    static SpendCurrencyAction PriceOf(ShopItemEntity item, int count) => item.IsItemAdReward ? new([])
        : new([.. Enumerable.Repeat(new ItemAmount((ItemType)item.CostItemType, item.CostItemValue, ""), count)],
            item.SpendServerValidateId, new(SpendRoute.ShopItem, item.ShopItemId));

    static Task PayPackAsync(ShopPackEntity pack, SpendCurrencyAction price)
    {
        var id = pack.ShopPackId;
        return PurchaseTransaction.BuyAsync(price, () =>
        {
            ShopPackAPI.IncrementBuyCount(id);
            if (pack.IsPackAdReward) ShopPackAPI.RecordAdReward(id);
        },
        [
            .. from row in ShopPackMasterAPI.GetPackDetails(id)
               let item = new ItemAmount((ItemType)row.ItemType, row.Amount, row.OptionId)
               select RewardEntryFactory.Create(item, new(RewardRoute.BuyShopPack, row.ShopPackDetailId), row.ServerValidateId,
                   content => KeyOf(row.ShopPackDetailId, content)),
        ]);

        // Rewards for videos are given once a day, everything else as often as it is paid.
        RewardKey KeyOf(int detailId, ItemAmount content) => pack.IsPackAdReward
            ? RewardKeyFactory.ForShopPackAdReward(id, detailId, content) : RewardKeyFactory.ForShopItemReward(detailId, content);
    }

    static Task PayItemAsync(ShopItemEntity item, int count, SpendCurrencyAction price) => PurchaseTransaction.BuyAsync(price, () =>
    {
        ShopItemAPI.AddBuyCount(item.ShopItemId, count);
        if (item.IsItemAdReward) ShopItemAPI.RecordAdReward(item.ShopItemId);
    }, Goods(item, count));

    /// <summary>Completes a purchase whose answer got lost, if the payment was booked.</summary>
    /// <returns>Null if the payment was for something else.</returns>
    internal static Task? RecallAsync(PlayerPaymentRecord payment)
    {
        if (ShopPackMasterAPI.GetRows().FirstOrDefault(pack => PendingPaymentAPI.IsFor(payment, PriceOf(pack))) is { } pack)
            return PayPackAsync(pack, PurchaseTransaction.Recall(payment, PriceOf(pack)));
        var count = PaymentPurpose.Of(payment).PriceItemCount;
        var paid = ShopItemMasterAPI.GetRows().FirstOrDefault(item => PendingPaymentAPI.IsFor(payment, PriceOf(item, count)));
        return paid is null ? null : PayItemAsync(paid, count, PurchaseTransaction.Recall(payment, PriceOf(paid, count)));
    }

    async Task<bool> BuyItemAsync(ShopItemDto cell, int count)
    {
        var id = cell.ShopItemId;
        if (count is < 1 or > BuyCounter.MaxCount || ShopItemMasterAPI.GetItem(id) is not { } item) return false;
        if (IsOver(ShopItemMasterAPI.GetSaleEndTime(item))) return false;
        var type = (ItemType)item.ItemType;
        var cost = item.IsItemAdReward ? ItemType.None : (ItemType)item.CostItemType;
        var left = item.MaxBuyableCount - ShopItemAPI.GetBuyCount(id);
        var held = OwnedCurrency(cost);
        if (!IsInStock(item, count, left)) return false;
        var price = PriceOf(item, count);
        if (!PurchaseTransaction.CanBuy(price)) return false;
        var hasRoom = Holdings.RoomFor(type, cell.Thumbnail.ItemId, RewardRoute.BuyShopItem) >= item.Amount * count;
        if (!hasRoom && !PendingPaymentAPI.IsBegun(price)) return false;

        var owned = Holdings.Of(type, cell.Thumbnail.ItemId);
        await PayItemAsync(item, count, price).ThenAsync(() => ItemBought.Publish(
            new(cell, count, price.SpendItems.Sum(part => part.Amount), owned, owned + item.Amount * count, held, OwnedCurrency(cost),
                left, item.MaxBuyableCount - ShopItemAPI.GetBuyCount(id))));
        return true;
    }

    /// <param name="left">How many the player can still buy.</param>
    static bool IsInStock(ShopItemEntity item, int count, int left)
    {
        if (item.IsItemAdReward) return count == 1 && ShopItemAPI.IsAdRewardAvailable(item.ShopItemId, left, item.MaxBuyableCount);
        return item.MaxBuyableCount <= 0 || ShopCells.Remaining(item) >= count;
    }

    /// <summary>Returns the goods of a purchase. Those that the backend grants are separate, because each has a key of its own there.</summary>
    static RewardEntry[] Goods(ShopItemEntity item, int count)
    {
        var type = (ItemType)item.ItemType;
        var route = new RewardRouteKey(RewardRoute.BuyShopItem, item.ShopItemId);
        if (!RewardEntryFactory.IsServerCurrency(type))
            return [RewardEntryFactory.Create(new(type, item.Amount * count, item.OptionId), route)];
        return [.. Enumerable.Repeat(RewardEntryFactory.Create(new(type, item.Amount, item.OptionId), route, item.ServerValidateId,
            one => RewardKeyFactory.ForShopItemReward(item.ShopItemId, one)), count)];
    }
}
