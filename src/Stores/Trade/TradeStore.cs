using System.Globalization;
using Shared.Utility;

namespace Ostra.Stores;

/// <summary>Trades a ticket for a courier or a keepsake of the player's choice.</summary>
public sealed partial class TradeStore : LazySingleton<TradeStore>, IStore
{
    readonly OneAtATime _trades = new();
    TradeResultDto? _lastTraded;

    public Signal<TradeListDto> TradeListPublished { get; } = new();
    /// <summary>Opens the list of what a trade offers.</summary>
    public Signal<TradeConfirmDto> ItemSelectRequested { get; } = new();
    public Signal<Unit> TradeFailed { get; } = new();
    public Signal<TradeTargetDto> TradeItemDetailRequested { get; } = new();
    public Signal<Unit> TradeCompleted { get; } = new();
    public Signal<TradeResultDto> TradeRewardPresented { get; } = new();
    public TradeBaseEntity? SelectedTrade { get; private set; }
    public TradeItemEntity? SelectedTradeItem { get; private set; }

    public void RegisterActions(EventBus bus)
    {
        bus.Register<OpenTradeItemSelectAction>(OnOpenItemSelect);
        bus.Register<ListTradesAction>(OnList);
        bus.RegisterAsync<ExecuteTradeAction>(OnExecuteAsync);
        bus.Register<ShowTradeItemDetailAction>(OnShowDetail);
        bus.Register<ShowTradeRewardAction>(OnShowReward);
    }

    public static bool IsTradeTicket(ItemType type) => type is ItemType.TradeTicket or ItemType.TradeSupportCardTicket;

    /// <returns>Whether the player can trade for the item now.</returns>
    public bool Select(TradeItemRef item)
    {
        var (tradeId, type, id) = item;
        SelectedTrade = TradeMasterAPI.GetOpenTrade(tradeId);
        SelectedTradeItem = SelectedTrade is null ? null : TradeMasterAPI.GetTradeItem(tradeId, type, id);
        if (SelectedTrade is null || SelectedTradeItem is null) return false;
        return TradeAPI.GetCountLeft(SelectedTrade) > 0 && PurchaseTransaction.CanSwap(PriceOf(SelectedTrade), [RewardOf(SelectedTradeItem)]);
    }

    /// <summary>Returns what the player would get.</summary>
    public static TradeResultDto? Preview(TradeItemRef item) => ItemPresentation.Of(item.ItemType, item.ItemId);

    Task OnExecuteAsync(ExecuteTradeAction action, CancellationToken cancellation) =>
        Select(action.Item) ? _trades.BuyAsync(() => TradeAsync(SelectedTrade!, SelectedTradeItem!), TradeFailed) : Task.CompletedTask;

    async Task<bool> TradeAsync(TradeBaseEntity trade, TradeItemEntity chosen)
    {
        var type = (ItemType)chosen.ItemType;
        var presentation = ItemPresentation.Of(type, chosen.ItemId);
        await PurchaseTransaction.SwapAsync(PriceOf(trade), () => TradeAPI.Count(trade.TradeId), [RewardOf(chosen)]).ThenAsync(() =>
        {
            _lastTraded = presentation;
            Analytics.UseTradeTicket(trade.TradeId, type, chosen.ItemId);
            TradeCompleted.Publish();
        });
        return true;
    }

    static ItemAmount PriceOf(TradeBaseEntity trade) => new((ItemType)trade.ItemType, trade.UseAmount, Text(trade.ItemId));
    static RewardEntry RewardOf(TradeItemEntity item) =>
        RewardEntryFactory.Create(new((ItemType)item.ItemType, item.Amount, Text(item.ItemId)), new(RewardRoute.Trade, Text(item.ItemId)));
    static string Text(int id) => id.ToString(CultureInfo.InvariantCulture);
    static int Held(TradeBaseEntity trade) => Holdings.Of((ItemType)trade.ItemType, trade.ItemId);

    void OnShowReward(ShowTradeRewardAction action)
    {
        var isLastTrade = _lastTraded is { } traded && traded.UniqId == action.ItemId && traded.ItemType == action.ItemType;
        var presentation = isLastTrade ? _lastTraded : ItemPresentation.Of(action.ItemType, action.ItemId);
        _lastTraded = null;
        if (presentation is not null) TradeRewardPresented.Publish(presentation);
        else OnList(new(0));
    }
}
