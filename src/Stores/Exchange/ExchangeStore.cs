using Shared.Utility;

namespace Ostra.Stores;

/// <summary>The exchanges of events, where players get rewards for what they have earned. Rewards can have a limit and a condition.</summary>
public sealed partial class ExchangeStore : LazySingleton<ExchangeStore>, IRefreshedStore
{
    readonly ReactiveProperty<bool> _hasExchangeableItem = new(), _canExchangeEventItem = new();
    readonly ReactiveProperty<int> _eventCostHeld = new();
    readonly OneAtATime _purchases = new();

    public Signal<ExchangeShopDto> ExchangeOpened { get; } = new();
    public Signal<ExchangeShopDto> ExchangeUpdated { get; } = new();
    public Signal<ExchangeConfirmDto> ItemSelected { get; } = new();
    public Signal<Unit> BuyFailed { get; } = new();
    public Signal<ExchangeResultDto> BuyCompleted { get; } = new();
    public ReadOnlyReactiveProperty<bool> HasExchangeableItem => _hasExchangeableItem;

    /// <summary>How much the player has of the exchange event's own currency.</summary>
    public ReadOnlyReactiveProperty<int> EventCostHeld => _eventCostHeld;
    /// <summary>Whether <see cref="EventCostHeld"/> is enough to buy something.</summary>
    public ReadOnlyReactiveProperty<bool> CanExchangeEventItem => _canExchangeEventItem;

    public void Initialize() => ExchangeAPI.ResetBuyCountsIfDue();

    public void RegisterActions(EventBus bus)
    {
        bus.Register<OpenExchangeAction>(OnOpen);
        bus.Register<SelectExchangeItemAction>(OnSelect);
        bus.RegisterAsync<BuyExchangeItemAction>(OnBuyAsync);
        bus.Register<PreviewExchangeItemAction>(OnPreview);
        bus.Register<CheckExchangeableAction>(action => _hasExchangeableItem.Value = CanBuyAny(action.ExchangeId, action.HeldAmount));
        bus.Register<RefreshExchangeEventAction>(OnRefreshEvent);
    }

    void OnOpen(OpenExchangeAction action)
    {
        ExchangeAPI.ResetBuyCountsIfDue();
        if (Build(action.ExchangeId) is { } exchange) ExchangeOpened.Publish(exchange);
    }

    void OnSelect(SelectExchangeItemAction action) =>
        ItemSelected.Publish(new(action.Item, Holdings.Of(action.Item.Thumbnail.ItemType, action.Item.Thumbnail.ItemId),
            HeldCost(action.Item)));

    static void OnPreview(PreviewExchangeItemAction action) => Preview(action.Item.Thumbnail);

    /// <summary>Presents a new costume after its purchase.</summary>
    internal static void Preview(ThumbnailDto thumbnail)
    {
        if (thumbnail.ItemType == ItemType.AnotherCostume) EventBus.Instance.Publish(new RequestCharacterAnotherCostumeEffectAction(thumbnail.ItemId));
    }

    void OnRefreshEvent(RefreshExchangeEventAction action)
    {
        if (ExchangeAPI.GetOpenExchangeEventEntity() is { } exchange) RefreshEventCost(exchange);
    }

    void RefreshEventCost(ExchangeBaseEntity exchange)
    {
        var first = ExchangeAPI.GetExchangeItemEntitiesOf(exchange.ExchangeId).FirstOrDefault();
        _eventCostHeld.Value = first is null ? 0 : Holdings.Of((ItemType)first.CostItemType, first.CostItemOptionId);
        _canExchangeEventItem.Value = CanBuyAny(exchange.ExchangeId, _eventCostHeld.Value);
    }

    ExchangeShopDto? Build(int exchangeId)
    {
        if (ExchangeAPI.GetOpenExchangeEntity(exchangeId) is not { } exchange) return null;
        var rows = ExchangeAPI.GetExchangeItemEntitiesOf(exchangeId);
        var type = (ExchangeType)exchange.ExchangeType;
        if (type == ExchangeType.ExchangeEvent) RefreshEventCost(exchange);
        var currency = type switch
        {
            ExchangeType.ExchangeEvent => rows.FirstOrDefault()?.CostItemOptionId ?? 0,
            ExchangeType.Collecting => CollectingMasterAPI.GetCollectingEntityOfExchange(exchangeId)?.ItemId ?? 0,
            _ => 0,
        };
        var closingDate = type switch
        {
            ExchangeType.IdleEvent when IdleEventAPI.GetOpenEvent() is null => IdleEventAPI.GetEventOfPoints()?.ResultEndDate,
            // After that date, these points are only good for the prize box.
            ExchangeType.MarathonEvent => MarathonMasterAPI.GetOpenMarathonEntities().FirstOrDefault()?.EndDate,
            _ => null,
        };
        return new(exchangeId, type, rows.ConvertAll(row => Describe(row, currency)), exchange.Name, currency, closingDate ?? "");
    }

    static ExchangeItemDto Describe(ExchangeItemEntity row, int currency)
    {
        var type = (ItemType)row.ItemType;
        var id = NumberText.OrZero(row.OptionId);
        var left = Math.Max(0, Left(row));
        var isSoldOut = row.MaxBuyableCount > 0 && left == 0;
        var cost = (ItemType)row.CostItemType;
        // The points of these events expire before the next monthly reset.
        var isNeverReset = cost is ItemType.MarathonEventPoint or ItemType.IdleEventPoint;
        return new(
            ExchangeId: row.ExchangeId,
            ExchangeItemId: row.ExchangeItemId,
            Thumbnail: RewardLookup.BuildDisplayRecord(type, id),
            Amount: row.Amount,
            ValidateId: row.ServerValidateId,
            Name: RewardLookup.GetName(type, id),
            RemainingCount: left,
            MaxBuyableCount: row.MaxBuyableCount,
            ResetBuyableCountType: isNeverReset ? ResetPeriod.None : (ResetPeriod)row.ResetBuyableCountType,
            CostItemType: cost,
            CostItemValue: row.CostItemValue,
            // No condition is shown for an item that the player can't buy any more.
            LockText: isSoldOut ? "" : ExchangeConditions.LockText(row.ExchangeConditionId),
            CostItemOptionId: currency);
    }

    /// <summary>How many can still be bought. Only valid for items with a limit.</summary>
    static int Left(ExchangeItemEntity row) =>
        Holdings.LeftOf(row.MaxBuyableCount - ExchangeItemAPI.GetBuyCount(row.ExchangeItemId), (ItemType)row.ItemType, row.OptionId);

    static bool CanBuyAny(int exchangeId, int held)
    {
        return ExchangeAPI.GetExchangeItemEntitiesOf(exchangeId).Exists(CanBuy);

        bool CanBuy(ExchangeItemEntity row)
        {
            var isInStock = row.MaxBuyableCount <= 0 || Left(row) > 0;
            return isInStock && row.CostItemValue <= held && !ExchangeConditions.IsLocked(row.ExchangeConditionId);
        }
    }

    public static int HeldCost(ExchangeItemDto item) =>
        Holdings.Of(item.CostItemType, CurrencyId(item.CostItemType, item.CostItemOptionId));

    /// <summary>What an exchange takes, and how much of it the player has.</summary>
    public static ItemAmount BalanceOf(ExchangeShopDto exchange)
    {
        var type = exchange.ExchangeType switch
        {
            ExchangeType.IdleEvent => ItemType.IdleEventPoint,
            ExchangeType.MarathonEvent => ItemType.MarathonEventPoint,
            ExchangeType.Collecting => ItemType.CollectingItem,
            ExchangeType.ExchangeEvent => ItemType.ExchangeEventItem,
            _ => ItemType.None,
        };
        return new(type, Holdings.Of(type, CurrencyId(type, exchange.CostItemOptionId)), $"{exchange.CostItemOptionId}");
    }

    /// <summary>
    /// Returns the id under which the player's amount of this currency is stored. For points of idle
    /// events and marathons, that is the id of the event that is open now or was open last.
    /// </summary>
    static int CurrencyId(ItemType type, int option) => type switch
    {
        ItemType.IdleEventPoint => IdleEventAPI.GetEventOfPoints()?.IdleId ?? 0,
        ItemType.MarathonEventPoint => OpenOrLastMarathon()?.MarathonId ?? 0,
        _ => option,
    };

    static MarathonBaseEntity? OpenOrLastMarathon() =>
        MarathonMasterAPI.GetOpenMarathonEntities().FirstOrDefault() ?? MarathonMasterAPI.GetMarathonEntitiesUntilResultEnd().FirstOrDefault();
}
