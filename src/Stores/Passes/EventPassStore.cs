using System.Globalization;
using Shared.Utility;

namespace Ostra.Stores;

/// <summary>
/// The pass of the running event: playing raises its level, and each level has something for everybody and something for premium players.
/// </summary>
public sealed class EventPassStore : LazySingleton<EventPassStore>, IStore
{
    readonly OneAtATime _purchases = new();

    public Signal<(EventPassDto Top, IReadOnlyList<EventPassLevelDTO> Levels)> Screen { get; } = new();
    public Signal<EventPassDto> Top { get; } = new();
    public Signal<Unit> OutOfTerm { get; } = new();
    public Signal<IReadOnlyList<RewardItemDto>> Received { get; } = new();
    public Signal<Unit> ReceiveFailed { get; } = new();
    public Signal<(int PaidCoins, int Price)> BuyInfo { get; } = new();
    public Signal<Unit> BuyFailed { get; } = new();
    public string OriginScene { get; private set; } = "";
    public IReadOnlyList<EventPassLevelDTO> Levels { get; private set; } = [];

    /// <param name="originScene">The scene from which the screen was opened.</param>
    public void Initialize(string originScene)
    {
        OriginScene = originScene;
        PublishScreen();
    }

    public void RegisterActions(EventBus bus)
    {
        bus.RegisterAsync<ReceiveEventPassRewardAction>(OnReceiveAsync);
        bus.RegisterAsync<ReceiveAllEventPassRewardsAction>(OnReceiveAllAsync);
        bus.Register<RequestEventPassBuyInfoAction>(OnRequestBuyInfo);
        bus.RegisterAsync<BuyPremiumEventPassAction>(OnBuyPremiumAsync);
        bus.Register<CloseEventPassAction>(OnClose);
        bus.Register<RequestEventPassTopAction>(OnRequestTop);
    }

    void OnClose(CloseEventPassAction action) => SceneNavigator.GoBack();

    /// <summary>
    /// The pass on the screen, or null if it has ended or is under maintenance. The next pass may be running by then, but isn't the one that the player sees.
    /// </summary>
    EventPassBaseEntity? ShownPass
    {
        get
        {
            if (EventPassMasterAPI.GetOpenEventPassEntity() is not { IsMaintenance: false } pass) return null;
            return Levels.FirstOrDefault()?.EventPassId == pass.EventPassId ? pass : null;
        }
    }

    /// <summary>Whether the player can no longer receive or buy anything in the pass on the screen.</summary>
    public bool IsShownPassOver => ShownPass is null;

    // What screens show

    static int Plays(int passId) => EventPassAPI.FindPass(passId)?.PlayCount ?? 0;
    static int LevelOf(int passId) => EventPassMasterAPI.GetLevelEntityOfPlayCount(Plays(passId))?.Level ?? 1;
    static bool IsPremium(int passId) => EventPassAPI.FindPass(passId) is { IsPremium: true };
    static bool IsReceived(EventPassRewardEntity reward) => EventPassAPI.FindReward(reward.EventPassRewardId) is { IsReceived: true };

    static IEnumerable<EventPassRewardEntity> Receivable(int passId)
    {
        return EventPassMasterAPI.GetEventPassRewardEntitiesOf(passId).Where(IsReceivable);

        bool IsReceivable(EventPassRewardEntity reward)
        {
            if (reward.IsPremium && !IsPremium(passId)) return false;
            return reward.Level <= LevelOf(passId) && !IsReceived(reward);
        }
    }

    public void PublishScreen()
    {
        if (BuildTop() is { } top && BuildLevels() is { } levels) Screen.Publish((top, levels));
        else OutOfTerm.Publish();
    }

    /// <summary>Returns null between events.</summary>
    public static EventPassDto? BuildTop()
    {
        if (EventPassMasterAPI.GetOpenEventPassEntity() is not { } pass) return null;
        var plays = Plays(pass.EventPassId);
        var current = EventPassMasterAPI.GetLevelEntityOfPlayCount(plays);
        var next = EventPassMasterAPI.GetNextLevelEntityOfPlayCount(plays) ?? current;
        var levelStart = current?.PlayCount ?? 0;
        var levelEnd = next?.PlayCount ?? 0;
        return new(
            EventPassId: pass.EventPassId,
            GameEventType: (EventKind)pass.GameEventType,
            StartDate: pass.StartDate,
            EndDate: pass.EndDate,
            CurrentLevel: current?.Level ?? 1,
            PointInLevel: plays - levelStart,
            NextLevel: next?.Level ?? 1,
            PointsPerLevel: levelEnd - levelStart,
            ReceivableCount: Receivable(pass.EventPassId).Count(),
            IsPremium: IsPremium(pass.EventPassId),
            PremiumPrice: EventPassMasterAPI.GetEventPassPremiumEntity()?.Amount ?? 0,
            IsMaintenance: pass.IsMaintenance);
    }

    public IReadOnlyList<EventPassLevelDTO>? BuildLevels()
    {
        if (EventPassMasterAPI.GetOpenEventPassEntity() is not { } pass) return null;
        var reached = LevelOf(pass.EventPassId);
        var isPremium = IsPremium(pass.EventPassId);
        var levels = EventPassMasterAPI.GetEventPassRewardEntitiesOf(pass.EventPassId).GroupBy(reward => reward.Level).ToList();
        return Levels =
        [
            .. levels.Select(level =>
            {
                var free = level.LastOrDefault(reward => !reward.IsPremium);
                var premium = level.LastOrDefault(reward => reward.IsPremium);
                return new EventPassLevelDTO(
                    Level: level.Key,
                    IsLastLevel: level.Key == levels.Count,
                    IsReached: reached >= level.Key,
                    IsPassed: level.Key < reached,
                    FreeRewardId: free?.EventPassRewardId ?? 0,
                    FreeItem: Picture(free),
                    FreeAmount: free?.Amount ?? 0,
                    FreeValidateId: free?.ValidateId ?? 0,
                    FreeState: StateOf(free, reached, true),
                    PremiumRewardId: premium?.EventPassRewardId ?? 0,
                    PremiumItem: Picture(premium),
                    PremiumAmount: premium?.Amount ?? 0,
                    PremiumValidateId: premium?.ValidateId ?? 0,
                    PremiumState: StateOf(premium, reached, isPremium),
                    EventPassId: pass.EventPassId);
            }),
        ];
    }

    static ThumbnailDto Picture(EventPassRewardEntity? reward) =>
        reward is null ? new() : RewardLookup.BuildDisplayRecord((ItemType)reward.Type, reward.ItemId);

    static PassRewardState StateOf(EventPassRewardEntity? reward, int reached, bool isUnlocked)
    {
        if (reward is null) return PassRewardState.None;
        if (!isUnlocked) return PassRewardState.Lock;
        if (reached < reward.Level) return PassRewardState.None;
        return IsReceived(reward) ? PassRewardState.Received : PassRewardState.Receivable;
    }

    // Rewards

    Task OnReceiveAsync(ReceiveEventPassRewardAction action, CancellationToken cancellation) =>
        ReceiveAsync(reward => reward.EventPassRewardId == action.EventPassRewardId);
    Task OnReceiveAllAsync(ReceiveAllEventPassRewardsAction action, CancellationToken cancellation) => ReceiveAsync(_ => true);

    async Task ReceiveAsync(Func<EventPassRewardEntity, bool> isWanted)
    {
        if (ShownPass is not { } pass)
        {
            OutOfTerm.Publish();
            return;
        }
        try
        {
            await PassRewards.GiveAsync([.. Receivable(pass.EventPassId).Where(isWanted).Select(ToPassReward)],
                EventPassAPI.MarkRewardsReceived, Received.Publish);
        }
        catch (Exception failure) when (failure is not GiftBoxFallbackException)
        {
            Log.Exception(failure);
            ReceiveFailed.Publish();
        }
        finally
        {
            PublishScreen();
        }
    }

    static PassReward ToPassReward(EventPassRewardEntity reward) =>
        new(reward.EventPassRewardId, reward.Type, reward.ItemId, reward.Amount, reward.ValidateId,
            new(RewardRoute.EventPassReward, reward.EventPassRewardId),
            item => RewardKeyFactory.ForEventPassReward(reward.EventPassRewardId, item));

    void OnRequestTop(RequestEventPassTopAction action)
    {
        // Don't wait for a new day: the next event may start on the day on which the last one ends.
        ReceiveAfterTerm();
        if (BuildTop() is not { } top) return;
        if (top is { IsMaintenance: false, ReceivableCount: > 0 }) EventPassAPI.Join(top.EventPassId);
        Top.Publish(top);
    }

    /// <summary>
    /// Puts the remaining rewards of ended passes into the gift box, once for each pass. If a premium purchase is still unanswered, its pass has to wait.
    /// </summary>
    static void ReceiveAfterTerm()
    {
        var ended = EventPassAPI.GetOpenPasses()
            .FindAll(row => EventPassMasterAPI.HasEnded(row.EventPassId) && !PendingPaymentAPI.IsBegun(PremiumPrice(row.EventPassId)));
        foreach (var player in ended) RecordStore.Instance.InTransaction(() => PutIntoGiftBox(player.EventPassId));
    }

    static void PutIntoGiftBox(int endedPassId)
    {
        var text = CommonTexts.Format("gift_box_event_pass_desc", EventPassMasterAPI.GetEventPassEntity(endedPassId)?.Name);
        List<EventPassRewardEntity> left = [.. Receivable(endedPassId)];
        RewardReceiveActions.ReceiveRewards(
        [
            .. from reward in left
               let item = new ItemAmount((ItemType)reward.Type, reward.Amount, reward.ItemId.ToString(CultureInfo.InvariantCulture))
               select new GiftItemDto(item, new(RewardRoute.EventPassReward, reward.EventPassRewardId), text, reward.ValidateId,
                   RewardKeyFactory.ForEventPassReward(reward.EventPassRewardId, item)),
        ]);
        EventPassAPI.MarkRewardsReceived([.. left.Select(reward => reward.EventPassRewardId)]);
        EventPassAPI.SetReceiveAfterTerm(endedPassId);
        EventPassAPI.CleanUpOldRewards();
    }

    // Premium

    /// <summary>Publishes the price, unless the pass has ended: nobody should buy gems for it then.</summary>
    void OnRequestBuyInfo(RequestEventPassBuyInfoAction action)
    {
        if (IsShownPassOver) OutOfTerm.Publish();
        else BuyInfo.Publish((CurrencyWalletStore.Instance.Coin.CurrentValue, EventPassMasterAPI.GetEventPassPremiumEntity()?.Amount ?? 0));
    }

    static SpendCurrencyAction PremiumPrice(int passId)
    {
        var cost = EventPassMasterAPI.GetEventPassPremiumEntity() ?? throw new InvalidOperationException("the premium pass has no price");
        return new([new((ItemType)cost.Type, cost.Amount, "")], cost.ValidateId, new(SpendRoute.PremiumEventPass, passId));
    }

    static Task PayPremiumAsync(int passId, SpendCurrencyAction price) =>
        PurchaseTransaction.BuyAsync(price, () => EventPassAPI.SetPremium(passId), []);

    /// <summary>Completes the purchase of a premium pass whose answer got lost. If the pass has ended meanwhile, its rewards go to the gift box.</summary>
    /// <returns>Null if the payment was for something else.</returns>
    internal static Task? RecallAsync(PlayerPaymentRecord payment)
    {
        var paid = EventPassMasterAPI.GetEventPassEntities()
            .FirstOrDefault(pass => PendingPaymentAPI.IsFor(payment, PremiumPrice(pass.EventPassId)));
        return paid is null ? null : RecallAsync(payment, paid.EventPassId);
    }

    static async Task RecallAsync(PlayerPaymentRecord payment, int passId)
    {
        try
        {
            await PayPremiumAsync(passId, PurchaseTransaction.Recall(payment, PremiumPrice(passId)));
        }
        finally
        {
            ReceiveAfterTerm();
        }
    }

    Task OnBuyPremiumAsync(BuyPremiumEventPassAction action, CancellationToken cancellation) => _purchases.RunAsync(async () =>
    {
        if (ShownPass is not { } pass)
        {
            OutOfTerm.Publish();
            return;
        }
        if (IsPremium(pass.EventPassId)) return;
        try
        {
            await PayPremiumAsync(pass.EventPassId, PremiumPrice(pass.EventPassId));
        }
        catch (Exception failure)
        {
            Log.Exception(failure);
            if (failure is not IGameException { IsShown: true }) BuyFailed.Publish();
        }
        PublishScreen();
    });
}
