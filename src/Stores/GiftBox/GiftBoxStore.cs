using System.Globalization;
using System.Runtime.ExceptionServices;
using Shared.Utility;

namespace Ostra.Stores;

/// <summary>
/// The gifts that wait for the player. Removing a gift and giving it to the player is one transaction, so that it can neither be lost nor received twice.
/// </summary>
public sealed partial class GiftBoxStore : LazySingleton<GiftBoxStore>, IRefreshedStore
{
    /// <summary>These need a decision each, so "receive all" leaves them in the box, except for stamina if the player has ticked it.</summary>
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
        // No screen publishes this action at present.
        bus.RegisterAsync<GiftBoxSendRewardsAction>(OnSendAsync);
    }

    public static bool IsReceivedWithAll(ItemType type, bool isReceiveStamina) =>
        isReceiveStamina && type == ItemType.Stamina || !BulkReceiveExcludedTypes.Contains(type);

    public void UpdateUnreceivedCount() => Count(ReceivableEntries());

    /// <summary>Counts only gifts that the player can take now. Others may wait for weeks, and the badge would attract the player in vain every day.</summary>
    void Count(List<PlayerGiftBoxRecord> gifts) => _unreceivedCount.Value = gifts.Count(gift => Open(gift).Leaving > 0);

    /// <summary>All waiting gifts, including those that the player can't take yet. Items for an event are included only while it can use them.</summary>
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

    /// <summary>What the player would get now: as many as there is room for, or a substitute if they already have enough of this item.</summary>
    /// <returns>How many leave the box, 0 if the gift has to wait, and what the player gets for them.</returns>
    static (int Leaving, ItemAmount Gets) Open(PlayerGiftBoxRecord gift)
    {
        var item = ItemOf(gift);
        var id = IdOf(gift);
        var taken = Math.Min(item.Amount, Holdings.RoomFor(item.Type, id, RewardRouteKey.Parse(gift.RouteId).Type));
        if (taken > 0) return (taken, item with { Amount = taken });
        if (Holdings.IsEnough(item.Type, id) && ItemLimitAPI.PaidOut(item.Type, id, item.Amount) is { } instead) return (item.Amount, instead);
        return (0, item);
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
        RecordStore.Instance.InTransaction(() => gifts = GiftBoxAPI.AddPresents([.. rewards.Select(ToEntry)]));
        Instance.UpdateUnreceivedCount();
        return gifts;

        GiftBoxEntry ToEntry(GiftItemDto reward)
        {
            var item = reward.Item;
            return new(new(item.Type, KeyOption(item)), item.OptionId, item.Amount, reward.Description, reward.ServerValidateId,
                reward.RewardRoute.RouteText, "", TimeUtility.FormatDate(now), LimitOf(item, now),
                reward.Presentation is { } key ? RequestCounter.Name(key, now) : null);
        }
    }

    /// <summary>When the gift expires. For a pass that can't be activated yet, the time counts from the day when it can.</summary>
    static long LimitOf(ItemAmount item, long now)
    {
        var wait = CommonConstants.GetInt("gift_box_receive_limit_days") * 86400L;
        if (item.Type is not (ItemType.GoldPass or ItemType.PlatinumPass)) return now + wait;
        var ahead = GiftBoxAPI.GetReceivable().Count(gift => (ItemType)gift.ItemType == item.Type && gift.OptionalId == item.OptionId);
        return Math.Max(now, VipPassStore.EndOf(item.Id)) + (1 + ahead) * wait;
    }

    /// <summary>Removes a gift that the player got in another way. It doesn't appear in the history.</summary>
    public static void TakeOut(PlayerGiftBoxRecord gift)
    {
        GiftBoxAPI.MarkReceived([gift.Id], AppConstants.UnsetText);
        Instance.UpdateUnreceivedCount();
    }

    /// <summary>Parts are stored by kind, regardless of their skills.</summary>
    static string KeyOption(ItemAmount item)
    {
        if (item.Type != ItemType.Parts || SkillDeckConverter.ParseRow(item.OptionId) is not { } part) return item.OptionId;
        var id = SkillDeckConverter.MakePartsId((SkillDeckPartsType)part.PartsType, (SkillDeckPartsRarity)part.Rarity);
        return id.ToString(CultureInfo.InvariantCulture);
    }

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
        // If the player taps again meanwhile, the previous gifts must not be shown.
        LastReceived = [];
        var received = new List<RewardEntry>();
        ExceptionDispatchInfo? failure = null;
        var isOffline = false;
        // After a failure, the gift stays in the box, unless the backend has rejected it as invalid. The other gifts aren't affected,
        // except that those from the backend are skipped if there is no connection.
        foreach (var gift in gifts)
        {
            // The gifts before may have used up the room.
            var (leaving, gets) = Open(gift);
            if (leaving == 0) continue;
            var reward = ToReward(gift, gets);
            var isByBackend = RewardEntryFactory.IsServerCurrency(reward.Item.Type);
            if (isByBackend && isOffline) continue;
            try
            {
                if (isByBackend) await GrantByBackendAsync(gift, reward);
                // Another request has delivered this gift in the meantime.
                if (gift.IsReceived) continue;
                RecordStore.Instance.InTransaction(() =>
                {
                    ItemAcquisitionActions.NotifyAcquired([reward], isSendActionLog: true);
                    RemoveReceived(gift, leaving, gets);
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

    /// <summary>Removes what the player has received. If there wasn't room for all of it, the rest stays in the box.</summary>
    static void RemoveReceived(PlayerGiftBoxRecord gift, int leaving, ItemAmount gets)
    {
        var now = TimeUtility.NowSeconds;
        if (leaving < gift.Amount)
        {
            RecordStore.Instance.Change(gift, row => (row.Amount, row.LimitTime) = (row.Amount - leaving, LimitOf(gets, now)));
            return;
        }
        // The history shows what the player has actually received.
        if (gets.Type != (ItemType)gift.ItemType)
            RecordStore.Instance.Change(gift, row =>
            {
                row.ItemKey = $"{gets.Key}";
                row.ItemType = (int)gets.Type;
                row.Amount = gets.Amount;
                row.OptionalId = gets.OptionId;
            });
        GiftBoxAPI.MarkReceived([gift.Id], TimeUtility.FormatDate(now));
    }

    static async Task GrantByBackendAsync(PlayerGiftBoxRecord gift, RewardEntry reward)
    {
        // A gift from an older version may not have its final request key yet.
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
            // No error popup: the gift box itself shows what was received and what is left.
            await EventBus.Instance.PublishAsync(new AcquireServerCurrencyAction([reward], IsSuppressErrorPopup: true));
        }
        catch (DuplicateFreeCoinException)
        {
            // An earlier attempt has succeeded, but its answer was lost. The gift only has to be marked as received.
        }
        catch (BackendErrorException refused) when (refused.ErrorType == Kestrune.ErrorType.MasterValidationError)
        {
            GiftBoxAPI.MarkReceiveError([gift.Id], $"{refused.ErrorCode}", TimeUtility.FormatDate(TimeUtility.NowSeconds));
            throw;
        }
    }

    static RewardEntry ToReward(PlayerGiftBoxRecord gift, ItemAmount gets) => new(gets, RewardRouteKey.Parse(gift.RouteId), gift.ValidateId,
        RewardEntryFactory.IsServerCurrency(gets.Type) ? KeyOf(gift) : null);

    /// <summary>The key for requesting the gift from the backend. If none was saved with the gift, it is made from the gift's own id.</summary>
    internal static RewardKey KeyOf(PlayerGiftBoxRecord gift)
    {
        var item = ItemOf(gift);
        var source = (RewardSource)gift.ServerCurrencyPublishRouteType;
        return gift.CurrencyAcquireRouteKeyForRepetitionId == ""
            ? new RewardKey($"_giftBoxId={gift.Id}_presentAt={gift.PresentAt}", source, item)
            : RewardKey.Restore(gift.CurrencyAcquireRouteKeyForRepetitionId, source, item);
    }

    static ItemAmount ItemOf(PlayerGiftBoxRecord gift) => new((ItemType)gift.ItemType, gift.Amount, gift.OptionalId);
}
