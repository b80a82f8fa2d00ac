using System.Globalization;
using System.Runtime.ExceptionServices;
using Shared.Utility;

namespace Ostra.Stores;

/// <summary>
/// Gifts that wait for the player. A gift is taken out in the same moment in which the player gets it: whatever breaks off
/// in between, it is either still here or received, never both and never neither.
/// </summary>
public sealed partial class GiftBoxStore : LazySingleton<GiftBoxStore>, IRefreshedStore
{
    /// <summary>Need a decision each, so that "receive all" leaves them.</summary>
    static readonly ItemType[] BulkReceiveExcludedTypes =
    [
        ItemType.Stamina, ItemType.ImmediatePartsGacha, ItemType.TrainingBoost, ItemType.PremiumPlayerPass, ItemType.CollectingVipGoldPass,
        ItemType.CollectingVipPlatinumPass,
    ];

    readonly ReactiveProperty<int> _unreceivedCount = new();
    readonly OneAtATime _receipts = new(), _draws = new();

    public ReadOnlyReactiveProperty<int> UnreceivedCount => _unreceivedCount;
    public Signal<IReadOnlyList<GiftBoxCellData>> RefreshedList { get; } = new();
    public Signal<IReadOnlyList<GiftBoxCellData>> TabList { get; } = new();
    public Signal<IReadOnlyList<RewardItemDto>> ReceivedItems { get; } = new();
    public IReadOnlyList<RewardEntry> LastReceived { get; private set; } = [];

    public void Initialize() => UpdateUnreceivedCount();
    void IStore.Recount() => UpdateUnreceivedCount();

    public void RegisterActions(EventBus bus)
    {
        bus.Register<GiftBoxTabAction>(action => TabList.Publish(BuildList(action.Tab)));
        bus.Register<GiftBoxRefreshAction>(_ => RefreshedList.Publish(BuildList(GiftBoxTab.Unreceived)));
        bus.Register<GiftBoxShowReceivedAction>(_ => ReceivedItems.Publish([.. LastReceived.Select(reward => Received(reward.Item))]));
        bus.Register<GiftBoxAdRewardAction>(OnAdReward);
        bus.RegisterAsync<GiftBoxReceiveAction>(OnReceiveAsync);
        bus.RegisterAsync<GiftBoxReceiveAllAction>(OnReceiveAllAsync);
        // Served, though no screen sends this so far.
        bus.RegisterAsync<GiftBoxSendRewardsAction>(OnSendAsync);
    }

    public static bool IsReceivedWithAll(ItemType type, bool isReceiveStamina) =>
        isReceiveStamina && type == ItemType.Stamina || !BulkReceiveExcludedTypes.Contains(type);

    public void UpdateUnreceivedCount() => Count(ReceivableEntries());

    /// <summary>What the player can't take yet may wait for weeks: a mark would call them in vain every day.</summary>
    void Count(List<PlayerGiftBoxRecord> gifts) => _unreceivedCount.Value = gifts.Count(gift => Open(gift).Leaving > 0);

    /// <summary>All that waits, also what the player can't take yet; but things for an event only while it can use them.</summary>
    public static List<PlayerGiftBoxRecord> ReceivableEntries() => GiftBoxAPI.GetReceivable().FindAll(IsInSeason);

    static bool IsInSeason(PlayerGiftBoxRecord gift) => (ItemType)gift.ItemType switch
    {
        ItemType.ChallengeTicket => RaidMasterAPI.GetPhase(IdOf(gift)) == EventPhase.Open,
        ItemType.RaidEventPoint => RaidMasterAPI.GetPhase(IdOf(gift)) != EventPhase.None,
        ItemType.MarathonEventPoint => MarathonMasterAPI.GetTermState(IdOf(gift)) != EventPhase.None,
        ItemType.IdleEventPoint => IdleEventAPI.GetEventState(IdOf(gift)) != EventPhase.None,
        ItemType.Gasoline => IdleEventAPI.GetEventState(IdOf(gift)) == EventPhase.Open,
        _ => true,
    };

    /// <summary>What comes out of the box now: as many as there is room for, or what they are worth to whoever has enough of them.</summary>
    /// <returns>How many leave the box, and what the player gets for them; none that leave have to wait.</returns>
    static (int Leaving, ItemAmount Gets) Open(PlayerGiftBoxRecord gift)
    {
        var (item, id) = (ItemOf(gift), IdOf(gift));
        var taken = Math.Min(item.Amount, Holdings.RoomFor(item.Type, id, RewardRouteKey.Parse(gift.RouteId).Type));
        return taken > 0 ? (taken, item with { Amount = taken })
            : Holdings.IsEnough(item.Type, id) && ItemLimitAPI.PaidOut(item.Type, id, item.Amount) is { } instead ? (item.Amount, instead)
            : (0, item);
    }

    static int IdOf(PlayerGiftBoxRecord gift) => ItemOf(gift).Id;

    // Into the box

    Task OnSendAsync(GiftBoxSendRewardsAction action, CancellationToken cancellation)
    {
        Put(action.Rewards);
        return Task.CompletedTask;
    }

    /// <summary>Needs no backend, so it is the safe place for whatever could not be given.</summary>
    public static List<PlayerGiftBoxRecord> Put(IReadOnlyList<GiftItemDto> rewards)
    {
        var now = TimeUtility.NowSeconds;
        List<PlayerGiftBoxRecord> gifts = [];
        RecordStore.Instance.InTransaction(() =>
            gifts = GiftBoxAPI.AddPresents([.. rewards.Select(reward => new GiftBoxEntry(new(reward.Item.Type, KeyOption(reward.Item)),
                reward.Item.OptionId, reward.Item.Amount, reward.Description, reward.ServerValidateId, reward.RewardRoute.RouteText, "",
                TimeUtility.FormatDate(now), LimitOf(reward.Item, now), reward.Presentation is { } key ? RequestCounter.Name(key, now) : null))]));
        Instance.UpdateUnreceivedCount();
        return gifts;
    }

    /// <summary>What the player can't take yet waits as long from the day on which they can.</summary>
    static long LimitOf(ItemAmount item, long now)
    {
        var wait = CommonConstants.GetInt("gift_box_receive_limit_days") * 86400L;
        if (item.Type is not (ItemType.GoldPass or ItemType.PlatinumPass)) return now + wait;
        var ahead = GiftBoxAPI.GetReceivable().Count(gift => (ItemType)gift.ItemType == item.Type && gift.OptionalId == item.OptionId);
        return Math.Max(now, VipPassStore.EndOf(item.Id)) + (1 + ahead) * wait;
    }

    /// <summary>It has reached the player in another way, so the history doesn't tell of it.</summary>
    public static void TakeOut(PlayerGiftBoxRecord gift)
    {
        GiftBoxAPI.MarkReceived([gift.Id], AppConstants.UnsetText);
        Instance.UpdateUnreceivedCount();
    }

    /// <summary>A part is kept under its kind, whatever skills it has.</summary>
    static string KeyOption(ItemAmount item) => item.Type == ItemType.Parts && SkillDeckConverter.ParseRow(item.OptionId) is { } part
        ? SkillDeckConverter.MakePartsId((SkillDeckPartsType)part.PartsType, (SkillDeckPartsRarity)part.Rarity).ToString(CultureInfo.InvariantCulture)
        : item.OptionId;

    // Out of the box

    Task OnReceiveAsync(GiftBoxReceiveAction action, CancellationToken cancellation) =>
        ReceiveAsync(ReceivableEntries().FindAll(gift => gift.Id == action.PlayerGiftBoxId));

    Task OnReceiveAllAsync(GiftBoxReceiveAllAction action, CancellationToken cancellation) => ReceiveAsync(
    [
        .. ReceivableEntries()
            .Where(gift => IsReceivedWithAll((ItemType)gift.ItemType, action.IsReceiveStamina))
            .Where(gift => Open(gift).Leaving > 0)
            .Take(CommonConstants.GetInt("gift_box_all_receive_count")),
    ]);

    Task ReceiveAsync(IReadOnlyList<PlayerGiftBoxRecord> gifts) => _receipts.RunAsync(async () =>
    {
        // A second tap meanwhile must not show those of the last time.
        LastReceived = [];
        var received = new List<RewardEntry>();
        ExceptionDispatchInfo? failure = null;
        var isOffline = false;
        // A gift that fails stays, and keeps nobody from the others.
        foreach (var gift in gifts)
        {
            // Those before may have filled the player's hands.
            var (leaving, gets) = Open(gift);
            if (leaving == 0) continue;
            var reward = ToReward(gift, gets);
            var isByBackend = RewardEntryFactory.IsServerCurrency(reward.Item.Type);
            if (isByBackend && isOffline) continue;
            try
            {
                if (isByBackend) await GrantByBackendAsync(gift, reward);
                // It was on its way already, and has arrived meanwhile.
                if (gift.IsReceived) continue;
                RecordStore.Instance.InTransaction(() =>
                {
                    ItemAcquisitionActions.NotifyAcquired([reward], isSendActionLog: true);
                    if (leaving < gift.Amount)
                        RecordStore.Instance.Change(gift, row => (row.Amount, row.LimitTime) = (row.Amount - leaving, LimitOf(gets, TimeUtility.NowSeconds)));
                    else
                    {
                        // The history tells what has come.
                        if (gets.Type != (ItemType)gift.ItemType)
                            RecordStore.Instance.Change(gift, row =>
                                (row.ItemKey, row.ItemType, row.Amount, row.OptionalId) = ($"{gets.Key}", (int)gets.Type, gets.Amount, gets.OptionId));
                        GiftBoxAPI.MarkReceived([gift.Id], TimeUtility.FormatDate(TimeUtility.NowSeconds));
                    }
                });
                received.Add(reward);
            }
            catch (Exception left)
            {
                failure ??= ExceptionDispatchInfo.Capture(left);
                isOffline |= left is BackendErrorException { IsRefused: false };
            }
        }
        LastReceived = received;
        UpdateUnreceivedCount();
        failure?.Throw();
    });

    static async Task GrantByBackendAsync(PlayerGiftBoxRecord gift, RewardEntry reward)
    {
        // One from an older version may still lack the name of its request.
        if (gift.CurrencyAcquireRouteKeyForRepetitionId != "")
            RecordStore.Instance.InTransaction(() =>
            {
                var key = RequestCounter.Name(reward.RewardKey!, TimeUtility.ParseToSeconds(gift.PresentAt));
                if (key.KeyText == reward.RewardKey!.KeyText) return;
                RecordStore.Instance.Change(gift, row => row.CurrencyAcquireRouteKeyForRepetitionId = key.KeyText);
                reward = reward with { RewardKey = key };
            });
        try
        {
            // The box itself tells what stays in it and what comes.
            await EventBus.Instance.PublishAsync(new AcquireServerCurrencyAction([reward], IsSuppressErrorPopup: true));
        }
        catch (DuplicateFreeCoinException)
        {
            // Booked by a try whose answer never came: only the mark is missing.
        }
        catch (BackendErrorException refused) when (refused.ErrorType == Kestrune.ErrorType.MasterValidationError)
        {
            GiftBoxAPI.MarkReceiveError([gift.Id], $"{refused.ErrorCode}", TimeUtility.FormatDate(TimeUtility.NowSeconds));
            throw;
        }
    }

    static RewardEntry ToReward(PlayerGiftBoxRecord gift, ItemAmount gets) => new(gets, RewardRouteKey.Parse(gift.RouteId), gift.ValidateId,
        RewardEntryFactory.IsServerCurrency(gets.Type) ? KeyOf(gift) : null);

    /// <summary>Without an occasion of its own the gift is the occasion.</summary>
    internal static RewardKey KeyOf(PlayerGiftBoxRecord gift)
    {
        var (item, source) = (ItemOf(gift), (RewardSource)gift.ServerCurrencyPublishRouteType);
        return gift.CurrencyAcquireRouteKeyForRepetitionId == ""
            ? new RewardKey($"_giftBoxId={gift.Id}_presentAt={gift.PresentAt}", source, item)
            : RewardKey.Restore(gift.CurrencyAcquireRouteKeyForRepetitionId, source, item);
    }

    static ItemAmount ItemOf(PlayerGiftBoxRecord gift) => new((ItemType)gift.ItemType, gift.Amount, gift.OptionalId);
}
