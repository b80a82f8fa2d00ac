using System.Globalization;
using Shared.Utility;

namespace Ostra.Stores;

/// <summary>
/// The event in which players collect items in stages and exchange them. A daily limit applies; passes raise it, and the best one removes it.
/// </summary>
public sealed partial class CollectingStore : LazySingleton<CollectingStore>, IRefreshedStore
{
    readonly ReactiveProperty<int> _remainingAdRewardCount = new(), _heldItemCount = new(), _todayCollectedCount = new();

    public Signal<CollectingViewModel?> CollectingUpdated { get; } = new();
    public Signal<CollectingVipPanel?> VipPanelUpdated { get; } = new();
    public Signal<(string EventName, CollectingVipStatus Status)> VipPassPurchased { get; } = new();
    public Signal<Unit> EventEndedOnPurchase { get; } = new();
    public Signal<Unit> EventEndedOnSpend { get; } = new();
    public Signal<CollectingHudVisibility> HudVisibilityChanged { get; } = new();
    public Signal<CollectingAdRewardResult> AdRewardGranted { get; } = new();
    public ReadOnlyReactiveProperty<int> RemainingAdRewardCount => _remainingAdRewardCount;
    public ReadOnlyReactiveProperty<int> HeldItemCount => _heldItemCount;
    public ReadOnlyReactiveProperty<int> TodayCollectedCount => _todayCollectedCount;

    public CollectingBaseEntity? CurrentEvent { get; private set; }
    public CollectingVipStatus VipStatus { get; private set; }
    public CollectingVipTypeDetailEntity? VipPassRow { get; private set; }
    public int DailyLimit => VipPassRow?.DairyItemLimit ?? 0;
    public bool CanCollectToday => VipStatus == CollectingVipStatus.Platinum || _todayCollectedCount.Value < DailyLimit;

    public bool TutorialShown { get; private set; } = true;
    public CollectingViewModel? LastViewModel { get; private set; }

    public void Initialize()
    {
        CurrentEvent = CollectingMasterAPI.GetCollectingEntityAt(TimeUtility.NowSeconds);
        if (CurrentEvent is not { } current) return;
        ReloadVipState();
        _heldItemCount.Value = Held(current);
        TutorialShown = CollectingAPI.GetOrCreate(current.CollectingId).IsAlreadyShowTutorial;
        _todayCollectedCount.Value = CollectedToday(current);
    }

    void IStore.Recount()
    {
        _heldItemCount.Value = CurrentEvent is { } current ? Held(current) : 0;
        if (CurrentEvent is not null) _todayCollectedCount.Value = CollectingAPI.GetOrCreate(CurrentEvent.CollectingId).DailyRewardCollectingItemCount;
    }

    /// <summary>How many more items the player can get today. Compensation is exempt from the daily limit.</summary>
    public int RoomFor(RewardRoute route = default)
    {
        // The event or the day may have changed since the last refresh, for example during a battle.
        Initialize();
        if (CurrentEvent is not { } current) return 0;
        return IsCompensation(route) ? int.MaxValue : RoomToday(current);
    }

    int RoomToday(CollectingBaseEntity current) =>
        VipStatus == CollectingVipStatus.Platinum ? int.MaxValue : Math.Max(0, DailyLimit - CollectedToday(current));

    static bool IsCompensation(RewardRoute route) => route is RewardRoute.Compensation or RewardRoute.PersonalCompensation;

    /// <summary>Whether stages still give this reward to the player today.</summary>
    public bool IsGiven(StageRewardDto reward) => reward.ItemDto.Type != ItemType.CollectingItem || CanCollectToday;

    /// <summary>Reduces collected items to what the daily limit still allows.</summary>
    public List<StageRewardDto> WithinLimit(IEnumerable<StageRewardDto> rewards)
    {
        var room = RoomFor();
        List<StageRewardDto> given = [];
        foreach (var reward in rewards)
        {
            if (reward.ItemDto.Type != ItemType.CollectingItem) given.Add(reward);
            else if (room > 0)
            {
                var amount = Math.Min(room, reward.ItemDto.Amount);
                given.Add(reward with { ItemDto = reward.ItemDto with { Amount = amount } });
                room -= amount;
            }
        }
        return given;
    }

    public bool CheckCanCollect() => RoomFor() > 0;

    public void RegisterActions(EventBus bus)
    {
        bus.Register<RefreshCollectingAdCountAction>(OnRefreshAdCount);
        bus.Register<CollectingAdRewardAction>(OnAdReward);
        bus.Register<ShowCollectingVipPanelAction>(_ => PublishVipPanel());
        bus.Register<SetCollectingHudVisibilityAction>(action => HudVisibilityChanged.Publish(action.Visibility));
        bus.Register<CollectingTutorialShownAction>(OnTutorialShown);
        // No screen publishes these actions at present.
        bus.Register<CollectItemsAction>(action => Collect(action.Amount));
        bus.Register<AddCollectingItemsAction>(action => Add(action.Amount));
        bus.Register<SpendCollectingItemsAction>(action => TrySpend(action.Amount, action.ExchangeId));
        bus.Register<GrantCollectingVipPassAction>(OnGrantVipPass);
        bus.Register<ApplyCollectingVipPassAction>(action => ApplyVipPass(action.CollectingId, action.Status));
    }

    void OnTutorialShown(CollectingTutorialShownAction action)
    {
        TutorialShown = true;
        if (CurrentEvent is { } current) CollectingAPI.SetTutorialShown(CollectingAPI.GetOrCreate(current.CollectingId), true);
    }

    // Items

    static string Option(CollectingBaseEntity current) => current.ItemId.ToString(CultureInfo.InvariantCulture);
    static int Held(CollectingBaseEntity current) => ItemInventoryAPI.GetAmountWithOption(ItemType.CollectingItem, current.ItemId);

    void SetHeld(CollectingBaseEntity current, int count)
    {
        ItemInventoryAPI.SetItem(new ItemKey(ItemType.CollectingItem, current.CollectingId.ToString(CultureInfo.InvariantCulture))
            .ToString(), new(ItemType.CollectingItem, count, Option(current)));
        if (current.CollectingId == CurrentEvent?.CollectingId) _heldItemCount.Value = count;
    }

    static int CollectedToday(CollectingBaseEntity current)
    {
        var day = CollectingAPI.GetOrCreate(current.CollectingId);
        if (TimeUtility.HasDayChangedSince(day.DailyRewardCollectingItemCountResetDate))
        {
            CollectingAPI.SetDailyRewardItemCount(day, 0);
            CollectingAPI.ResetDailyRewardDate(day);
        }
        return day.DailyRewardCollectingItemCount;
    }

    /// <returns>How many were added within the daily limit.</returns>
    public int Collect(int amount)
    {
        if (CurrentEvent is not { } current) return 0;
        var today = CollectedToday(current);
        var gained = Math.Min(amount, RoomToday(current));
        RecordStore.Instance.InTransaction(() =>
        {
            var day = CollectingAPI.GetOrCreate(current.CollectingId);
            CollectingAPI.SetDailyRewardItemCount(day, today + gained);
            CollectingAPI.ResetDailyRewardDate(day);
            SetHeld(current, Held(current) + gained);
        });
        _todayCollectedCount.Value = today + gained;
        return gained;
    }

    void Add(int amount)
    {
        if (CurrentEvent is not { } current) return;
        SetHeld(current, Held(current) + amount);
        PublishVipPanel();
    }

    /// <summary>Adds items that come as a reward. Compensation is exempt from the daily limit.</summary>
    public void Receive(int amount, RewardRoute route)
    {
        if (IsCompensation(route)) Add(amount);
        else Collect(amount);
    }

    /// <summary>Whether the event of this exchange is over. If so, also publishes <see cref="EventEndedOnSpend"/>.</summary>
    internal bool IsOverFor(int exchangeId)
    {
        if (CollectingMasterAPI.GetCollectingEntityOfExchange(exchangeId) is { } current
            && TimeUtility.IsWithinPeriod(current.StartDate, current.EndDate)) return false;
        EventEndedOnSpend.Publish();
        return true;
    }

    /// <summary>Spends items. If the event is over or there aren't enough, takes none and returns false.</summary>
    public bool TrySpend(int amount, int exchangeId)
    {
        if (IsOverFor(exchangeId) || CollectingMasterAPI.GetCollectingEntityOfExchange(exchangeId) is not { } current) return false;
        if (Held(current) < amount) return false;
        SetHeld(current, Held(current) - amount);
        CollectingUpdated.Publish(LastViewModel);
        return true;
    }

    // Ads

    int WatchedToday()
    {
        if (CurrentEvent is not { } current) return 0;
        var day = CollectingAPI.GetOrCreate(current.CollectingId);
        if (TimeUtility.HasDayChangedSince(day.WatchMovieRewardTicketCountResetDate))
        {
            CollectingAPI.SetWatchMovieTicketCount(day, 0);
            CollectingAPI.ResetWatchMovieTicketDate(day);
        }
        return day.WatchMovieRewardTicketCount;
    }

    void OnRefreshAdCount(RefreshCollectingAdCountAction action) =>
        _remainingAdRewardCount.Value = CommonConstants.GetInt("movie_reward_collecting_item_daily_max_count") - WatchedToday();

    void OnAdReward(CollectingAdRewardAction action)
    {
        var watched = WatchedToday();
        if (CurrentEvent is not { } current || watched >= CommonConstants.GetInt("movie_reward_collecting_item_daily_max_count")) return;
        var gained = 0;
        RecordStore.Instance.InTransaction(() =>
        {
            gained = Collect(CommonConstants.GetInt("movie_reward_collecting_item_count"));
            CollectingAPI.SetWatchMovieTicketCount(CollectingAPI.GetOrCreate(current.CollectingId), watched + 1);
        });
        CollectingUpdated.Publish(LastViewModel);
        var (name, text) = Words(current);
        AdRewardGranted.Publish(new(current.ItemId, name, text, _heldItemCount.Value, gained));
    }

    static (string Name, string Text) Words(CollectingBaseEntity current) =>
        ItemWords.Find(ItemType.CollectingItem, current.ItemId) is { } words ? (words.Name, words.Description) : ("", "");
}
