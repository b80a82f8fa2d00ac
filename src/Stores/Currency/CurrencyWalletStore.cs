using Kestrune;
using Shared.Utility;

namespace Ostra.Stores;

/// <summary>The player's currencies. Only the backend can change gems (`Coin` and `FreeCoin`) and gacha tickets.</summary>
public sealed class CurrencyWalletStore : Singleton<CurrencyWalletStore>, IRefreshedStore
{
    readonly ReactiveProperty<int> _totalCoin = new(), _ostraCoin = new();
    readonly IDisposable _subscriptions;

    public CurrencyWalletStore() =>
        _subscriptions = Coin.CombineLatest(FreeCoin, (paid, free) => paid + free).Subscribe(total => _totalCoin.Value = total);

    /// <summary>Paid and free gems together.</summary>
    public ReadOnlyReactiveProperty<int> TotalCoin => _totalCoin;
    public ReadOnlyReactiveProperty<int> Coin { get; } = GameApi.Instance.PaidCoin;
    public ReadOnlyReactiveProperty<int> FreeCoin { get; } = GameApi.Instance.FreeCoin;
    public ReadOnlyReactiveProperty<int> OstraCoin => _ostraCoin;
    /// <summary>The number of gacha tickets by ticket id.</summary>
    public ObservableDictionary<int, int> TicketCounts { get; } = GameApi.Instance.TicketCounts;

    public void Initialize() => RefreshOstraCoin();
    void IStore.Recount() => RefreshOstraCoin();

    public void RegisterActions(EventBus bus)
    {
        bus.Register<AcquireOstraCoinAction>(OnAcquireOstraCoin);
        bus.RegisterAsync<AcquireServerCurrencyAction>(OnAcquireServerCurrencyAsync);
        bus.RegisterAsync<SpendCurrencyAction>(OnSpendAsync);
        bus.RegisterAsync<FreeSpendAction>(OnFreeSpendAsync);
    }

    public override void Destroy()
    {
        _subscriptions.Dispose();
        base.Destroy();
    }

    /// <summary>Returns 0 for everything except Ostra coins, paid gems and free gems.</summary>
    public static int GetBalance(ItemType type) => type switch
    {
        ItemType.OstraCoin => StatusAPI.GetOstraCoin(),
        ItemType.Coin => GameApi.Instance.PaidCoin.CurrentValue,
        ItemType.FreeCoin => GameApi.Instance.FreeCoin.CurrentValue,
        _ => 0,
    };

    /// <summary>Publishes the balance after it was changed elsewhere.</summary>
    public void RefreshOstraCoin() => _ostraCoin.Value = StatusAPI.GetOstraCoin();

    void OnAcquireOstraCoin(AcquireOstraCoinAction action) =>
        AddOstraCoins([.. action.Items.Where(reward => reward.Item.Type == ItemType.OstraCoin)], action.IsSendActionLog);

    public void AddOstraCoins(IReadOnlyList<RewardEntry> coins, bool sendLog)
    {
        foreach (var reward in coins) StatusAPI.AddOstraCoin(reward.Item.Amount);
        RefreshOstraCoin();
        if (sendLog) ActionLog.Send(ActionLogType.AcquireItem, [.. coins.Select(reward => reward.LogLine)]);
    }

    static async Task OnAcquireServerCurrencyAsync(AcquireServerCurrencyAction action, CancellationToken cancellation)
    {
        List<RewardEntry> rewards = [.. action.Items.Where(reward => RewardEntryFactory.IsServerCurrency(reward.Item.Type))];
        if (rewards.Count == 0) return;
        try
        {
            await ServerGrants.GrantAsync(rewards, cancellation);
        }
        catch (GameException failure) when (action.IsSuppressErrorPopup)
        {
            failure.IsShown = true;
            throw;
        }
        if (action.IsSendActionLog) ActionLog.Send(ActionLogType.AcquireItem, [.. rewards.Select(reward => reward.LogLine)]);
    }

    /// <summary>Pays the whole price or nothing: checks that the local part can be paid before the backend takes its part.</summary>
    async Task OnSpendAsync(SpendCurrencyAction action, CancellationToken cancellation)
    {
        var ostra = Sum(action.SpendItems, ItemType.OstraCoin);
        if (!StatusAPI.HasOstraCoin(ostra)) throw NotEnough();
        await SpendServerCurrencyAsync(action);
        SpendOstraCoin(action.SpendItems, action.SpendRoute);
    }

    internal void SpendOstraCoin(IReadOnlyList<ItemAmount> price, SpendRouteKey? route)
    {
        var coins = price.Where(item => item.Type == ItemType.OstraCoin && item.Amount > 0).ToList();
        if (coins.Count == 0) return;
        StatusAPI.AddOstraCoin(-coins.Sum(item => item.Amount));
        RefreshOstraCoin();
        ActionLog.Send(ActionLogType.SpendItem,
            [.. coins.Select(item =>
                $"{item.Type},{(item.OptionId == "" ? AppConstants.UnsetText : item.OptionId)},{item.Amount},{route?.RouteText}")]);
    }

    /// <summary>Pays the backend's part of the price. Amounts that can be paid with free or paid coins use the free ones first.</summary>
    async Task SpendServerCurrencyAsync(SpendCurrencyAction action)
    {
        var items = action.SpendItems;
        var paid = Sum(items, ItemType.Coin);
        var free = Sum(items, ItemType.FreeCoin);
        var either = Sum(items, ItemType.AllCoin);
        var fromFree = Math.Clamp(FreeCoin.CurrentValue - free, 0, either);
        paid = paid + either - fromFree;
        free = free + fromFree;
        var tickets = Sum(items, ItemType.GachaTicket);
        if (paid == 0 && free == 0 && tickets == 0) return;
        var ticketId = items.FirstOrDefault(item => item.Type == ItemType.GachaTicket)?.OptionId.ToInt() ?? 0;

        // For the backend, a validation id stands for one exact amount. If the price has several parts, use the id for their sum.
        var validateId = action.ValidateId;
        if (items.Count(item => item.Type is ItemType.Coin or ItemType.FreeCoin or ItemType.AllCoin) > 1)
            validateId = OutgameRewardValueMasterAPI.GetRewardIdByValue(paid + free);
        if (items.Count(item => item.Type == ItemType.GachaTicket) > 1) validateId = GachaRewardValueMasterAPI.GetRewardIdByValue(tickets);

        var payment = action.Payment ?? PendingPaymentAPI.Open(action);
        try
        {
            // Don't pass on the caller's token: a payment must not be cancelled before its outcome is known.
            await GameApi.Instance.TrackConsumeCurrency(paid, free, tickets, ticketId, validateId, action.SpendRoute?.RouteText ?? "",
                action.RewardItems?.Count ?? 1,
                Objects(action.RewardItems), CancellationToken.None, new(payment.RequestId, action.IsRecall));
        }
        catch (BackendErrorException failure)
        {
            if (failure.IsRefused) PendingPaymentAPI.Close(payment);
            // No popup: the player isn't waiting for a payment that is only checked again.
            if (action.IsRecall) failure.IsShown = true;
            throw;
        }
        if (action.Payment is null) PendingPaymentAPI.Close(payment);

        var lines = new List<string>();
        if (paid != 0) lines.Add($"{ItemType.Coin},0,{paid}");
        if (free != 0) lines.Add($"{ItemType.FreeCoin},0,{free}");
        if (tickets != 0) lines.Add($"{ItemType.GachaTicket},{ticketId},{tickets}");
        ActionLog.Send(ActionLogType.SpendItem, lines);
    }

    static Task OnFreeSpendAsync(FreeSpendAction action, CancellationToken cancellation) => GameApi.Instance.TrackFreeSpend(
        action.ValidateId, action.SpendRoute.RouteText, action.RewardItems?.Count ?? 1, Objects(action.RewardItems),
        CancellationToken.None);

    static int Sum(IEnumerable<ItemAmount> items, ItemType type) => items.Where(item => item.Type == type).Sum(item => item.Amount);
    static IEnumerable<(ItemType, string, int)>? Objects(IReadOnlyList<ItemAmount>? items) =>
        items?.Select(item => (item.Type, item.OptionId, item.Amount));

    /// <summary>Returns the same error as the backend when there aren't enough coins.</summary>
    internal static GameException NotEnough() => new(ErrorPopupTexts.DefaultErrorTitle,
        ErrorPopupTexts.DefaultErrorDescription(ErrorCodes.CodeOfBackendError(ErrorType.SpendCoinError)), FollowUpAction.Through);
}
