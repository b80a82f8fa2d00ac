using Shared.Utility;

namespace Ostra.Stores;

/// <summary>The gold and platinum passes: their benefits, and the rewards for each day and each purchase.</summary>
public sealed partial class VipPassStore : LazySingleton<VipPassStore>, IRefreshedStore
{
    readonly ReactiveProperty<VipPassBenefits?> _passes = new();
    RefreshableVipPassBenefits? _benefits;
    IReadOnlyList<VipPassRewardRowDto> _rewardList = [];

    public ReadOnlyReactiveProperty<VipPassBenefits?> Passes => _passes;
    public Signal<GoldPassSetDTO> PassSet { get; } = new();
    public Signal<(VipPassType PassType, GoldPassSetDTO Passes)> PurchaseRequested { get; } = new();
    public Signal<(GoldPassSetDTO Passes, bool Silent)> PurchaseRegistered { get; } = new();
    public Signal<Unit> PurchaseRegisterFailed { get; } = new();
    public Signal<GoldPassSetDTO> ShopPurchaseRegistered { get; } = new();
    public Signal<Unit> ShopPurchaseRegisterFailed { get; } = new();
    public Signal<VipPassAppealDto?> GoldAppeal { get; } = new();
    public Signal<VipPassAppealDto?> PlatinumAppeal { get; } = new();
    public Signal<VipPassStatusDto> PassState { get; } = new();
    public Signal<IReadOnlyList<VipPassRewardRowDto>> RewardList { get; } = new();
    public Signal<Unit> ReceiveFailed { get; } = new();

    public bool HasActivePass => Benefits.HasAnyActivePass;
    public bool CanSkipAds => Benefits.EnableSkipCm;

    /// <summary>Created on first use, because other stores may need it before Initialize has run.</summary>
    RefreshableVipPassBenefits Benefits => _benefits ??= new();

    public void Initialize()
    {
        _passes.Value = _benefits = new();
        BuildRewardList();
    }

    public void RegisterActions(EventBus bus)
    {
        bus.Register<RegisterVipPassPurchaseAction>(action => Activate(action.GoldPassId, action.Silent));
        bus.RegisterAsync<ReceiveVipPassDailyLoginBonusAction>(OnReceiveDailyAsync);
        bus.RegisterAsync<ReceiveVipPassPurchaseRewardsAction>(OnReceivePurchaseRewardsAsync);
        bus.RegisterAsync<ReceiveVipPassMissedLoginBonusAction>(OnReceiveMissedAsync);
        bus.Register<ShowVipPassPurchaseAction>(action => PurchaseRequested.Publish((action.PassType, BuildPassSetDto())));
        bus.Register<RequestVipPassSetAction>(_ => PassSet.Publish(BuildPassSetDto()));
        bus.Register<RequestGoldPassAppealAction>(OnRequestGoldAppeal);
        bus.Register<RequestPlatinumPassAppealAction>(OnRequestPlatinumAppeal);
        bus.Register<RequestVipPassStateAction>(_ => PassState.Publish(new(Benefits)));
        bus.Register<RequestGoldPassRewardListAction>(_ => RewardList.Publish(_rewardList));
        // No screen publishes this action at present.
        bus.Register<RegisterShopVipPassPurchaseAction>(OnRegisterFromShop);
    }

    // What screens ask for

    public VipPassEntry GetSlot(VipPassType type, bool inApp) => (type, inApp) switch
    {
        (VipPassType.Gold, true) => Benefits.GoldIapEntry,
        (VipPassType.Gold, false) => Benefits.GoldOutsideEntry,
        (VipPassType.Platinum, true) => Benefits.PlatinumIapEntry,
        (VipPassType.Platinum, false) => Benefits.PlatinumOutsideEntry,
        _ => throw new ArgumentOutOfRangeException(nameof(type), type, "there is no such pass"),
    };

    public GoldPassSetDTO BuildPassSetDto() =>
        new(BuildPassDto(VipPassType.Gold, true), BuildPassDto(VipPassType.Platinum, true), BuildPassDto(VipPassType.Gold, false),
            BuildPassDto(VipPassType.Platinum, false));
    public GoldPassDTO? BuildPassDto(VipPassType type, bool inApp)
    {
        var slot = GetSlot(type, inApp);
        return BuildPassDto(slot.PassMaster, slot.PlayerPass);
    }

    public static GoldPassDTO? BuildPassDto(IGoldPassBaseEntity? master, PlayerGoldPassRecord? player)
    {
        if (master is null || GoldPassMasterAPI.FindVipPass((VipPassType)master.VipPassType) is not { } benefit) return null;
        var remaining = player is null ? 0 : TimeUtility.ParseToSeconds(player.EndDate) - TimeUtility.NowSeconds;
        var isActive = remaining > 0;
        var purchases = player?.PurchaseCount ?? 0;
        return new(
            GoldPassId: master.GoldPassId,
            StartDate: master.StartDate,
            EndDate: master.EndDate,
            PurchaseCount: purchases,
            GroupPurchaseCount: GoldPassAPI.TotalPurchaseCount(master.PurchaseRewardGroupId),
            LoginCount: player?.LoginCount ?? 0,
            LimitDayCount: master.LimitDayCount,
            DailyFreeCoin: benefit.LoginBonusEachDayFreeCoin,
            DailySkipTicket: benefit.LoginBonusEachDaySkipClock,
            IsActive: isActive,
            RemainingText: isActive ? TimeUtility.RemainingTimeText(remaining) : LocalizedText.Get("gold-pass-disable-purchase-date"),
            NextLoginValidateAt: player?.NextLoginValidateAt ?? TimeUtility.FormatDate(0),
            IapId: master.IapId,
            SaleIapId: master.SaleIapId,
            IapCoinAmount: Coins(master.IapId),
            SaleIapCoinAmount: Coins(master.SaleIapId),
            IsMaintenance: master.IsMaintenance,
            IsSale: (VipPassType)master.VipPassType == VipPassType.Gold && master.IapId != 0 && purchases < 1);
    }

    static int Coins(int iapId) => IapProductAPI.GetProductItem(iapId, ItemType.Coin)?.ItemVal ?? 0;

    // Purchases

    public static bool IsRunning(int goldPassId) => EndOf(goldPassId) >= TimeUtility.NowSeconds;
    public static long EndOf(int goldPassId) =>
        GoldPassAPI.FindLatest(goldPassId) is { } pass ? TimeUtility.ParseToSeconds(pass.EndDate) : 0;

    /// <summary>Activates a pass that has been paid.</summary>
    /// <returns>False if the previous one is still running, or if the pass is unknown.</returns>
    public bool Activate(int goldPassId, bool silent = false)
    {
        if (GoldPassMasterAPI.FindGoldPass(goldPassId) is not { } master) return false;
        var isRegistered = Register(master);
        if (isRegistered) PurchaseRegistered.Publish((BuildPassSetDto(), silent));
        else PurchaseRegisterFailed.Publish();
        return isRegistered;
    }

    void OnRegisterFromShop(RegisterShopVipPassPurchaseAction action)
    {
        if (GoldPassMasterAPI.FindGoldPass(action.GoldPassId) is not { } master) return;
        if (Register(master)) ShopPurchaseRegistered.Publish(BuildPassSetDto());
        else ShopPurchaseRegisterFailed.Publish();
    }

    /// <summary>Starts the pass, and stores the rewards of this purchase, which the player can then receive.</summary>
    /// <returns>False if the previous one is still running.</returns>
    bool Register(GoldPassBaseEntity master)
    {
        var isRegistered = false;
        RecordStore.Instance.InTransaction(() =>
        {
            isRegistered = GoldPassAPI.Purchase(master.GoldPassId, master.LimitDayCount) is not null;
            if (!isRegistered) return;
            var count = GoldPassAPI.TotalPurchaseCount(master.PurchaseRewardGroupId);
            foreach (var reward in GoldPassMasterAPI.GetPurchaseRewards(master.PurchaseRewardGroupId, count))
                GoldPassAPI.AddReward(count, reward.GoldPassRewardId);
        });
        if (!isRegistered) return false;
        Benefits.Refresh();
        _passes.Value = Benefits;
        _passes.OnNext(Benefits);
        BuildRewardList();
        EventBus.Instance.Publish(new LotteryGoldPassPurchasedAction());
        return true;
    }

    void BuildRewardList()
    {
        var groups = new[] { Benefits.GoldIapEntry, Benefits.GoldOutsideEntry, Benefits.PlatinumIapEntry, Benefits.PlatinumOutsideEntry }
            .Where(entry => entry.HasMaster).GroupBy(entry => entry.PassMaster!.PurchaseRewardGroupId).ToList();
        if (groups.Count > 0) _rewardList = [.. groups.SelectMany(passes => BuildRewardRows(passes.Key, [.. passes]))];
    }

    /// <param name="passes">The passes whose purchases are counted together.</param>
    static List<VipPassRewardRowDto> BuildRewardRows(int group, IReadOnlyList<VipPassEntry> passes)
    {
        var names = string.Join(", ", passes.Select(pass => RewardLookup.GetName(
            pass.VipPassType == VipPassType.Gold ? ItemType.GoldPass : ItemType.PlatinumPass, pass.GoldPassId)).Distinct());
        var text = CommonTexts.GetText("gold_pass_reward_list_description");
        var line = GoldPassConstants.GetInt($"purchase_reward_group_id_{group}_repeat_line");
        var count = passes[0].GroupPurchaseCount;
        var rows = new List<VipPassRewardRowDto> { new(VipPassRowKind.Description, names, text, 0, count, []) };
        foreach (var (purchase, rewards) in GoldPassMasterAPI.GetRewardsByPurchaseCount(group))
        {
            if (purchase == line) rows.Add(new(VipPassRowKind.Repeater, names, text, 0, count, []));
            rows.Add(new(VipPassRowKind.Reward, names, text, purchase, count, Thumbnails(rewards)));
        }
        return rows;
    }

    static List<(ThumbnailDto, int)> Thumbnails(IEnumerable<GoldPassPurchaseRewardEntity> rewards) =>
        [.. rewards.Select(reward => (RewardLookup.BuildDisplayRecord((ItemType)reward.Type, reward.ItemId), reward.Amount))];

    // Offers

    void OnRequestGoldAppeal(RequestGoldPassAppealAction action) => GoldAppeal.Publish(Appeal(Benefits.GoldIapEntry, Benefits.HasAnyActivePass,
        "appeal_gold_pass_interval_days", StatusAPI.GetLastAppealGoldPassDate(), StatusAPI.SetLastAppealGoldPassDate));

    void OnRequestPlatinumAppeal(RequestPlatinumPassAppealAction action) => PlatinumAppeal.Publish(Appeal(Benefits.PlatinumIapEntry,
        Benefits.PlatinumIapEntry.IsActive, "appeal_platinum_pass_interval_days",
        StatusAPI.GetLastAppealPlatinumPassDate(), StatusAPI.SetLastAppealPlatinumPassDate));

    /// <param name="next">When the offer can be shown again.</param>
    static VipPassAppealDto? Appeal(VipPassEntry slot, bool isHeld, string interval, string next, Action<string> setNext)
    {
        if (slot.PassMaster is not { IsMaintenance: false } master) return null;
        var isDue = !isHeld && TimeUtility.NowSeconds > TimeUtility.ParseToSeconds(next);
        if (isDue) setNext(TimeUtility.FormatDate(TimeUtility.Now.AddDays(GoldPassConstants.GetInt(interval))));
        return new(master.GoldPassId, slot.VipPassType, isDue, $"vip_pass_header_{master.GoldPassId:D3}",
            $"bnr_vip_pass_reward_{master.GoldPassId:D3}",
            isHeld ? [] : Thumbnails(GoldPassMasterAPI.GetPurchaseRewards(master.PurchaseRewardGroupId, slot.GroupPurchaseCount + 1)),
            master.IsMaintenance);
    }
}
