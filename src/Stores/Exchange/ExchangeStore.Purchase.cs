using System.Globalization;

namespace Ostra.Stores;

partial class ExchangeStore
{
    Task OnBuyAsync(BuyExchangeItemAction action, CancellationToken cancellation) =>
        _purchases.BuyAsync(() => BuyAsync(action.Item, action.Count), BuyFailed);

    async Task<bool> BuyAsync(ExchangeItemDto item, int count)
    {
        // If the collecting event is over, `IsOverFor` has already told the screen, so don't report a failed purchase as well.
        if (item.CostItemType == ItemType.CollectingItem && CollectingStore.Instance.IsOverFor(item.ExchangeId)) return true;
        ExchangeAPI.ResetBuyCountsIfDue();
        // Read the row from the table, because the screen's copy may be outdated.
        if (count < 1 || ExchangeAPI.GetExchangeItemEntity(item.ExchangeItemId) is not { } row) return false;
        var left = Left(row);
        var held = HeldCost(item);
        var cost = (long)count * row.CostItemValue;
        var isInStock = row.MaxBuyableCount <= 0 || left >= count;
        if (!isInStock || held < cost || Holdings.Fits(item.Thumbnail, row.Amount, RewardRoute.BuyExchangeItem) < count) return false;
        if (ExchangeConditions.IsLocked(row.ExchangeConditionId) || ExchangeAPI.GetOpenExchangeEntity(row.ExchangeId) is null) return false;
        var type = item.Thumbnail.ItemType;
        var id = item.Thumbnail.ItemId;
        var owned = Holdings.Of(type, id);
        await PurchaseTransaction.DeliverAsync(() =>
        {
            // Count the purchase first: subscribers to the payment check what can still be bought.
            ExchangeItemAPI.AddBuyCount(item.ExchangeItemId, count);
            Pay(item, (int)cost);
        }, Goods(item.ExchangeId, item.ExchangeItemId, type, id, row.Amount, count, row.ServerValidateId)).ThenAsync(() =>
        {
            Analytics.Exchange(item.ExchangeId, type, id);
            BuyCompleted.Publish(new(item, count, (int)cost, owned, owned + count * row.Amount, held, HeldCost(item), left, Left(row)));
            if (Build(item.ExchangeId) is { } exchange) ExchangeUpdated.Publish(exchange);
        });
        return true;
    }

    static void Pay(ExchangeItemDto item, int cost)
    {
        switch (item.CostItemType)
        {
            case ItemType.MarathonEventPoint or ItemType.RaidEventPoint or ItemType.IdleEventPoint:
                var kind = item.CostItemType switch
                {
                    ItemType.MarathonEventPoint => EventKind.Marathon,
                    ItemType.RaidEventPoint => EventKind.Raid,
                    _ => EventKind.Idle,
                };
                if (!EventPoints.TrySpend(kind, CurrencyId(item.CostItemType, item.CostItemOptionId), cost))
                    throw new InvalidOperationException("there are not enough points");
                break;
            case ItemType.CollectingItem:
                if (!CollectingStore.Instance.TrySpend(cost, item.ExchangeId)) throw new InvalidOperationException("the collecting event is over");
                break;
            case ItemType.ExchangeEventItem:
                ItemAcquisitionActions.NotifySpent([new(item.CostItemType, cost, item.CostItemOptionId.ToString(CultureInfo.InvariantCulture))]);
                break;
            default:
                if (cost > 0) throw new NotSupportedException($"nothing is exchanged for {item.CostItemType}");
                break;
        }
    }

    /// <summary>Lists rewards from the backend one by one, because each needs a request number of its own.</summary>
    internal static IReadOnlyList<RewardEntry> Goods(int exchangeId, int exchangeItemId, ItemType type, int id, int amount, int count,
        int validateId)
    {
        var route = new RewardRouteKey(RewardRoute.BuyExchangeItem, exchangeItemId);
        var option = id.ToString(CultureInfo.InvariantCulture);
        if (!RewardEntryFactory.IsServerCurrency(type)) return [RewardEntryFactory.Create(new(type, count * amount, option), route)];
        var item = new ItemAmount(type, amount, option);
        return [.. Enumerable.Repeat(RewardEntryFactory.Create(item, route, validateId,
            RewardKeyFactory.ForExchangeReward(exchangeId, exchangeItemId, item)), count)];
    }
}
