using Shared.Utility;
using static Ostra.PassTrack;

namespace Ostra.Stores;

/// <summary>
/// Rewards for the maps of a country: each one that is cleared has something for everybody and something for premium players.
/// </summary>
public sealed class StageClearPassStore : LazySingleton<StageClearPassStore>, IStore
{
    readonly List<StageClearPassDto> _passes = [];
    int _selectedId;

    public Signal<StageClearPassDto> Selected { get; } = new();
    public Signal<IReadOnlyList<StageClearPassToggleDTO>> Passes { get; } = new();
    public Signal<IReadOnlyList<RewardItemDto>> Received { get; } = new();
    public Signal<Unit> ReceiveFailed { get; } = new();
    public Signal<(int Price, string Title)> BuyInfo { get; } = new();
    public Signal<Unit> Unavailable { get; } = new();
    public int Country { get; private set; }
    public bool IsMaintenance { get; private set; }
    public int SelectedPrice { get; private set; }
    public int SelectedIapId { get; private set; }

    public void Initialize(int country)
    {
        Country = country;
        IsMaintenance = GamePassMasterAPI.FindOpenGamePassByType(GamePassType.StageClearPass) is not { IsMaintenance: false };
        _passes.Clear();
        var masters = IsMaintenance ? []
            : StageClearPassMasterAPI.GetPassesOfCountry((CountryType)country)
                .FindAll(pass => StageClearPassMasterAPI.GetOpenPass(pass.StageClearPassId) is not null);
        if (masters.Count == 0)
        {
            Unavailable.Publish();
            return;
        }
        int[] ids = [.. masters.Select(pass => pass.StageClearPassId)];
        StageClearPassAPI.AddMissingPasses(masters);
        StageClearPassAPI.AddMissingRewards(StageClearPassMasterAPI.GetRewardsOfPass(ids));
        _passes.AddRange(masters.Select(BuildPass));
        Select(0);
        Passes.Publish([.. _passes.Select(pass => new StageClearPassToggleDTO(pass.StageClearPassId, pass.AreaName, pass.HasReceivable))]);
        StageClearPassAPI.ClearNewFlags(ids);
    }

    public void RegisterActions(EventBus bus)
    {
        bus.Register<SelectStageClearPassAction>(action => Select(action.Index));
        bus.RegisterAsync<ReceiveAllStageClearPassRewardsAction>(OnReceiveAllAsync);
        bus.RegisterAsync<ReceiveStageClearPassRewardAction>(OnReceiveAsync);
        bus.Register<RequestStageClearPassBuyInfoAction>(OnRequestBuyInfo);
        bus.RegisterAsync<BuyStageClearPassAction>(OnBuyAsync);
        // No screen publishes this action at present.
        bus.Register<AddPremiumStageClearPassAction>(OnAddPremium);
    }

    public void StartTutorial() => EventBus.Instance.Publish(new ShowTutorialAction(TutorialType.StageClearPass));

    static void OnAddPremium(AddPremiumStageClearPassAction action) => StageClearPassAPI.SetPremium(action.Id);

    public void Select(int index)
    {
        if (index < 0 || index >= _passes.Count) return;
        var pass = _passes[index];
        _selectedId = pass.StageClearPassId;
        SelectedPrice = pass.PremiumPrice;
        SelectedIapId = StageClearPassMasterAPI.GetOpenPass(pass.StageClearPassId)?.IapId ?? 0;
        Selected.Publish(pass);
    }

    public void Refresh(int passId)
    {
        var index = _passes.FindIndex(pass => pass.StageClearPassId == passId);
        if (index < 0 || StageClearPassMasterAPI.GetOpenPass(passId) is not { } master) return;
        _passes[index] = BuildPass(master);
        if (passId == _selectedId) Selected.Publish(_passes[index]);
    }

    // Maps and their rewards

    static bool IsPremium(int passId) => StageClearPassAPI.GetPass(passId) is { IsPremium: true };

    static StageClearPassDto BuildPass(StageClearPassBaseEntity master) => new(master.StageClearPassId, master.CountryId,
        MapMasterAPI.GetCountryTitle((CountryType)master.CountryId), master.Title,
        BuildRows(master.StageClearPassId), IsPremium(master.StageClearPassId), IapProductAPI.GetPrice(master.IapId));

    static List<StageClearPassRowDTO> BuildRows(int passId)
    {
        var maps = StageClearPassMasterAPI.GetRewardsOfPass(passId).GroupBy(reward => reward.MapId).OrderBy(map => map.Key).ToList();
        return
        [
            .. maps.Select((map, i) =>
            {
                var isLast = i == maps.Count - 1;
                var free = map.FirstOrDefault(reward => reward.StageClearPassRewardType == Free);
                var premium = map.FirstOrDefault(reward => reward.StageClearPassRewardType == Premium);
                return new StageClearPassRowDTO(passId, MapMasterAPI.GetMap(map.Key)?.MapName ?? "", isLast, IsCleared: IsMapCleared(map.Key),
                    IsNextCleared: !isLast && IsMapCleared(maps[i + 1].Key), Describe(free), Describe(premium));
            }),
        ];
    }

    static bool IsMapCleared(int mapId)
    {
        var boss = MapMasterAPI.GetStagesOfMap(mapId).FirstOrDefault(node => node.NodeType == (int)NodeKind.Boss);
        return boss is not null && StageAPI.IsStageCleared(boss.StageId);
    }

    static StageClearPassRewardDto Describe(StageClearPassRewardEntity? reward) => reward is null ? new(0, new(), 0, PassRewardState.None)
        : new(reward.StageClearPassRewardId, RewardLookup.BuildDisplayRecord((ItemType)reward.Type, reward.ItemId), reward.Amount, StateOf(reward));

    static PassRewardState StateOf(StageClearPassRewardEntity reward)
    {
        if (reward.StageClearPassRewardType == Premium && !IsPremium(reward.StageClearPassId)) return PassRewardState.Lock;
        if (!IsMapCleared(reward.MapId)) return PassRewardState.None;
        var isReceived = StageClearPassAPI.GetReward(reward.StageClearPassRewardId) is { IsReceived: true };
        return isReceived ? PassRewardState.Received : PassRewardState.Receivable;
    }

    Task OnReceiveAsync(ReceiveStageClearPassRewardAction action, CancellationToken cancellation) => ReceiveByIds([action.RewardId]);

    Task OnReceiveAllAsync(ReceiveAllStageClearPassRewardsAction action, CancellationToken cancellation)
    {
        var rewards = StageClearPassMasterAPI.GetRewardsOfPass(_selectedId).OrderBy(reward => reward.MapId)
            .ThenBy(reward => reward.StageClearPassRewardType);
        return ReceiveByIds([.. rewards.Select(reward => reward.StageClearPassRewardId)]);
    }

    /// <summary>Gives the player those of the rewards that they can receive now.</summary>
    public async Task ReceiveByIds(IReadOnlyList<int> rewardIds)
    {
        if (IsMaintenance) return;
        // The player may select another pass in the meantime.
        var passId = _selectedId;
        try
        {
            var rewards = rewardIds.Select(StageClearPassMasterAPI.GetReward).OfType<StageClearPassRewardEntity>()
                .Where(reward => StateOf(reward) == PassRewardState.Receivable);
            await PassRewards.GiveAsync([.. rewards.Select(ToPassReward)], StageClearPassAPI.MarkRewardsReceived, Received.Publish);
        }
        catch (Exception failure) when (failure is not GiftBoxFallbackException)
        {
            Log.Exception(failure);
            ReceiveFailed.Publish();
        }
        finally
        {
            Refresh(passId);
        }
    }

    static PassReward ToPassReward(StageClearPassRewardEntity reward) =>
        new(reward.StageClearPassRewardId, reward.Type, reward.ItemId, reward.Amount, reward.ValidateId,
            new(RewardRoute.StageClearPassReward, reward.StageClearPassRewardId),
            item => RewardKeyFactory.ForStageClearPassReward(reward.StageClearPassRewardId, item));

    // Premium

    void OnRequestBuyInfo(RequestStageClearPassBuyInfoAction action)
    {
        if (StageClearPassMasterAPI.GetOpenPass(_selectedId) is { } master)
            BuyInfo.Publish((IapProductAPI.GetPrice(master.IapId), master.Title));
    }

    async Task OnBuyAsync(BuyStageClearPassAction action, CancellationToken cancellation)
    {
        var passId = _selectedId;
        if (IsMaintenance || StageClearPassMasterAPI.GetOpenPass(passId) is not { } master)
        {
            Unavailable.Publish();
            return;
        }
        if (IsPremium(passId)) return;
        await RealMoneyPurchase.RunAsync(() => ShopStore.Instance.PurchaseAsync(master.IapId));
        Refresh(passId);
    }
}
