using System.Globalization;
using Shared.Utility;

namespace Ostra.Stores;

/// <summary>A temporary shop in which everything is paid for with the same item.</summary>
public sealed class LimitedExchangeStore : LazySingleton<LimitedExchangeStore>, IStore
{
    readonly ReactiveProperty<int> _costItemAmount = new();
    readonly OneAtATime _purchases = new();

    public Signal<LimitedExchangeShopDto> LineupLoaded { get; } = new();
    public Signal<LimitedExchangeShopDto> LineupUpdated { get; } = new();
    public Signal<LimitedExchangeConfirmDto> ItemDetailPublished { get; } = new();
    public Signal<Unit> BuyFailed { get; } = new();
    public Signal<LimitedExchangeResultDto> BuyCompleted { get; } = new();
    /// <summary>A courier or keepsake was bought, which has a presentation of its own.</summary>
    public Signal<TradeResultDto> EffectRequested { get; } = new();
    public ReadOnlyReactiveProperty<int> CostItemAmount => _costItemAmount;

    public void Initialize()
    {
        if (LimitedExchangeAPI.GetOpenExchange() is not { } exchange) return;
        LimitedExchangeAPI.ResetBuyCountsIfDue();
        if (BuildLineup(exchange.LimitedExchangeId) is { } lineup) LineupLoaded.Publish(lineup);
    }

    public void RegisterActions(EventBus bus)
    {
        bus.Register<ShowLimitedExchangeItemAction>(OnShow);
        bus.RegisterAsync<BuyLimitedExchangeItemAction>(OnBuyAsync);
        bus.Register<PreviewLimitedExchangeItemAction>(OnPreview);
    }

    void OnShow(ShowLimitedExchangeItemAction action) =>
        ItemDetailPublished.Publish(new(action.Item, Owned(action.Item), HeldCost(action.Item)));

    static void OnPreview(PreviewLimitedExchangeItemAction action) => ExchangeStore.Preview(action.Item.Thumbnail);

    static int Owned(LimitedExchangeItemDto item) => Holdings.Of(item.Thumbnail.ItemType, item.Thumbnail.ItemId);
    static int HeldCost(LimitedExchangeItemDto item) => Holdings.Of(item.CostItemType, item.CostItemOptionId);
    static int Left(LimitedExchangeItemEntity row) =>
        Holdings.LeftOf(row.MaxBuyableCount - LimitedExchangeItemAPI.GetBuyCount(row.LimitedExchangeItemId), (ItemType)row.ItemType, row.OptionId);

    public LimitedExchangeShopDto? BuildLineup(int exchangeId)
    {
        if (LimitedExchangeAPI.GetExchange(exchangeId) is not { } exchange) return null;
        var rows = LimitedExchangeAPI.GetExchangeItemsOf(exchangeId);
        if (rows is [var first, ..]) _costItemAmount.Value = Holdings.Of((ItemType)first.CostItemType, first.CostItemOptionId);
        return new(exchangeId, rows.ConvertAll(Describe), exchange.Name);
    }

    static LimitedExchangeItemDto Describe(LimitedExchangeItemEntity row)
    {
        var type = (ItemType)row.ItemType;
        var id = NumberText.OrZero(row.OptionId);
        return new(LimitedExchangeId: row.LimitedExchangeId, LimitedExchangeItemId: row.LimitedExchangeItemId,
            Thumbnail: RewardLookup.BuildDisplayRecord(type, id), Amount: row.Amount, ValidateId: row.ServerValidateId,
            Name: RewardLookup.GetName(type, id), Description: TicketContents.Describe(type, id), AppealText: row.AppealText,
            RemainingCount: Math.Max(0, Left(row)), MaxBuyableCount: row.MaxBuyableCount,
            ResetBuyableCountType: (ResetPeriod)row.ResetBuyableCountType, CostItemType: (ItemType)row.CostItemType,
            CostItemValue: row.CostItemValue, CostItemOptionId: row.CostItemOptionId);
    }

    Task OnBuyAsync(BuyLimitedExchangeItemAction action, CancellationToken cancellation) =>
        _purchases.BuyAsync(() => BuyAsync(action.Item, action.Count), BuyFailed);

    async Task<bool> BuyAsync(LimitedExchangeItemDto item, int count)
    {
        LimitedExchangeAPI.ResetBuyCountsIfDue();
        if (count < 1 || LimitedExchangeAPI.GetExchangeItem(item.LimitedExchangeItemId) is not { } row) return false;
        var left = Left(row);
        var held = HeldCost(item);
        var owned = Owned(item);
        var cost = (long)count * row.CostItemValue;
        var isInStock = row.MaxBuyableCount <= 0 || left >= count;
        if (!isInStock || held < cost || Holdings.Fits(item.Thumbnail, row.Amount, RewardRoute.BuyExchangeItem) < count) return false;
        if (LimitedExchangeAPI.GetExchange(row.LimitedExchangeId) is null) return false;
        var type = item.Thumbnail.ItemType;
        var id = item.Thumbnail.ItemId;
        var presentation = ItemPresentation.Of(type, id);
        await PurchaseTransaction.SwapAsync(new(item.CostItemType, (int)cost, item.CostItemOptionId.ToString(CultureInfo.InvariantCulture)),
            () => LimitedExchangeItemAPI.AddBuyCount(item.LimitedExchangeItemId, count),
            ExchangeStore.Goods(item.LimitedExchangeId, item.LimitedExchangeItemId, type, id, row.Amount, count, row.ServerValidateId))
                .ThenAsync(() =>
        {
            Analytics.LimitedExchange(item.LimitedExchangeItemId);
            if (presentation is not null) EffectRequested.Publish(presentation);
            else BuyCompleted.Publish(new(item, count, (int)cost, owned, owned + count * row.Amount, held, HeldCost(item),
                left, Left(row)));
            if (BuildLineup(item.LimitedExchangeId) is { } lineup) LineupUpdated.Publish(lineup);
        });
        return true;
    }
}
