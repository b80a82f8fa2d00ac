using Shared.Utility;

namespace Ostra.Stores;

/// <summary>Draws parts of the motorcycle: for bolts, or out of a box that the player was given.</summary>
public sealed class SkillDeckPartsGachaStore : LazySingleton<SkillDeckPartsGachaStore>, IStore
{
    static readonly SkillDeckPartsGachaButtonDto EmptyButton = new(0, 0, 0, ItemType.Bolt, 0, false);

    readonly ReactiveProperty<SkillDeckPartsGachaDto?> _partsGacha = new();
    readonly ReactiveProperty<IReadOnlyDictionary<ItemType, int>> _itemAmounts = new(new Dictionary<ItemType, int> { [ItemType.Bolt] = 0 });
    readonly ReactiveProperty<SkillDeckPartsGachaPlayConfirmDto?> _playConfirm = new();
    readonly ReactiveProperty<IReadOnlyList<SkillDeckPartsGachaResult>?> _playResults = new(), _history = new();
    readonly List<SkillDeckPartsGachaResult> _immediateResults = [];
    readonly ReactiveProperty<SkillDeckPartsGachaButtonDto?> _retryButton = new();

    public ReadOnlyReactiveProperty<SkillDeckPartsGachaDto?> PartsGacha => _partsGacha;
    public ReadOnlyReactiveProperty<IReadOnlyDictionary<ItemType, int>> ItemAmounts => _itemAmounts;
    public ReadOnlyReactiveProperty<SkillDeckPartsGachaPlayConfirmDto?> PlayConfirm => _playConfirm;
    public ReadOnlyReactiveProperty<IReadOnlyList<SkillDeckPartsGachaResult>?> PlayResults => _playResults;
    public ReadOnlyReactiveProperty<SkillDeckPartsGachaButtonDto?> RetryButton => _retryButton;
    public ReadOnlyReactiveProperty<IReadOnlyList<SkillDeckPartsGachaResult>?> History => _history;

    /// <summary>A box has been opened. Views get its contents from <see cref="TakeImmediateResults"/>.</summary>
    public Signal<Unit> BoxOpened { get; } = new();

    /// <summary>Returns the contents of all boxes that were opened since the last call.</summary>
    public IReadOnlyList<SkillDeckPartsGachaResult> TakeImmediateResults()
    {
        SkillDeckPartsGachaResult[] results = [.. _immediateResults];
        _immediateResults.Clear();
        return results;
    }

    public void Initialize(int partsGachaId = 0) => SelectGacha(partsGachaId);

    public void RegisterActions(EventBus bus)
    {
        bus.Register<SkillDeckCheckPartsGachaAction>(OnCheck);
        bus.RegisterAsync<SkillDeckPlayPartsGachaAction>(OnPlayAsync);
        // No screen publishes these actions at present.
        bus.Register<SkillDeckPlayImmediatePartsGachaAction>(action => PlayImmediate(action.GachaId, action.Count, action.RewardRoute));
        bus.Register<SkillDeckConfirmPartsGachaHistoryAction>(OnHistory);
    }

    void IStore.Recount() =>
        _immediateResults.RemoveAll(result => result.Part is { } part && SkillDeckPartAPI.GetPart(part.PartsType, part.PrimaryIndex) is null);

    public void RefreshItemAmounts() =>
        _itemAmounts.Value = new Dictionary<ItemType, int> { [ItemType.Bolt] = InventoryStore.GetCount(ItemType.Bolt) };

    /// <param name="partsGachaId">0 for the first gacha that costs bolts. Has no effect if the gacha isn't open.</param>
    public void SelectGacha(int partsGachaId)
    {
        RefreshItemAmounts();
        var forBolts = PartsGachaMasterAPI.GetOpenGachas()
            .Where(open => PartsGachaMasterAPI.GetDetail(open.PartsGachaId, ItemType.Bolt) is not null);
        var gacha = forBolts.FirstOrDefault(open => partsGachaId == 0 || open.PartsGachaId == partsGachaId);
        if (gacha is not null) _partsGacha.Value = BuildGacha(gacha);
    }

    SkillDeckPartsGachaDto BuildGacha(SkillDeckPartsGachaBaseEntity gacha) => new(gacha.PartsGachaId, gacha.Name, gacha.BgTexturePath,
        gacha.StartDate, gacha.EndDate, [
        .. from detail in PartsGachaMasterAPI.GetDetails(gacha.PartsGachaId)
           from count in MaxPlayCount(detail) is > 1 and var most ? new[] { 1, most } : [1]
           select BuildButton(detail, count),
    ]);

    SkillDeckPartsGachaButtonDto BuildButton(SkillDeckPartsGachaDetailEntity detail, int count) =>
        new(detail.PartsGachaId, detail.PartsGachaDetailId, count, (ItemType)detail.CostItemType, detail.CostItemVal, CanPlay(detail, count));

    int Held(SkillDeckPartsGachaDetailEntity detail) => _itemAmounts.Value.GetValueOrDefault((ItemType)detail.CostItemType);
    int MaxPlayCount(SkillDeckPartsGachaDetailEntity detail) =>
        detail.CostItemVal == 0 ? detail.MaxPlayableAtOnce : Math.Min(detail.MaxPlayableAtOnce, Held(detail) / detail.CostItemVal);
    bool CanPlay(SkillDeckPartsGachaDetailEntity detail, int count) =>
        count > 0 && count <= detail.MaxPlayableAtOnce && Held(detail) >= (long)count * detail.CostItemVal;

    void OnCheck(SkillDeckCheckPartsGachaAction action)
    {
        RefreshItemAmounts();
        var detail = PartsGachaMasterAPI.IsOpen(PartsGachaMasterAPI.GetGacha(action.GachaId))
            ? PartsGachaMasterAPI.GetDetail(action.GachaDetailId) : null;
        _playConfirm.Value = new(_itemAmounts.Value, detail is null ? EmptyButton : BuildButton(detail, action.Count));
    }

    /// <summary>Draws parts. Nothing is awaited, because price and parts are exchanged in one local transaction.</summary>
    Task OnPlayAsync(SkillDeckPlayPartsGachaAction action, CancellationToken cancellation)
    {
        RefreshItemAmounts();
        if (!PartsGachaMasterAPI.IsOpen(PartsGachaMasterAPI.GetGacha(action.GachaId))) return Task.CompletedTask;
        if (PartsGachaMasterAPI.GetDetail(action.GachaDetailId) is not { } detail || !CanPlay(detail, action.Count)) return Task.CompletedTask;
        IReadOnlyList<SkillDeckPartsGachaResult> results = [];
        RecordStore.Instance.InTransaction(() =>
        {
            if (detail.CostItemVal > 0)
                ItemAcquisitionActions.NotifySpent([new((ItemType)detail.CostItemType, action.Count * detail.CostItemVal)]);
            results = Draw(detail, action.Count, new(RewardRoute.PartsGacha, detail.PartsGachaId));
        });
        RefreshItemAmounts();
        _playResults.Value = results;
        _retryButton.Value = BuildButton(detail, Math.Min(action.Count, MaxPlayCount(detail)));
        return Task.CompletedTask;
    }

    /// <returns>False if there is no such box. Nothing was opened then.</returns>
    public bool PlayImmediate(int gachaId, int count, RewardRouteKey route)
    {
        if (!PartsGachaMasterAPI.IsOpen(PartsGachaMasterAPI.GetGacha(gachaId))
            || PartsGachaMasterAPI.GetDetail(gachaId, ItemType.ImmediatePartsGacha) is not { } detail) return false;
        _immediateResults.AddRange(Draw(detail, count, route));
        BoxOpened.Publish();
        return true;
    }

    static List<SkillDeckPartsGachaResult> Draw(SkillDeckPartsGachaDetailEntity detail, int count, RewardRouteKey route)
    {
        var pickups = detail.SkillLotteryType == 1 ? PartsGachaMasterAPI.GetPickups(detail.PartsGachaId) : [];
        var types = PartsGachaMasterAPI.DrawPatternTypes(detail.PartsGachaId, detail.PartsGachaGroupId, count * detail.Cnt);
        if (detail.FixCnt > 0) types.AddRange(PartsGachaMasterAPI.DrawFixPatternTypes(detail.PartsGachaFixGroupId, count * detail.FixCnt));
        var results = new List<SkillDeckPartsGachaResult>();
        RecordStore.Instance.InTransaction(() =>
        {
            results.AddRange(types.Select(PartsGachaMasterAPI.DrawPattern).OfType<SkillDeckPartsGachaPatternEntity>()
                .Select(drawn => Take(detail, drawn, pickups, route)));
            SkillDeckPartsGachaHistoryAPI.AddResults(results);
        });
        return results;
    }

    static SkillDeckPartsGachaResult Take(SkillDeckPartsGachaDetailEntity detail, SkillDeckPartsGachaPatternEntity drawn,
        List<SkillDeckPartsGachaSkillDetailEntity> pickups, RewardRouteKey route)
    {
        var type = (ItemType)drawn.ItemType;
        var time = TimeUtility.NowSeconds;
        if (type != ItemType.Parts)
        {
            ItemAcquisitionActions.NotifyAcquired(new ItemAmount(type, drawn.ItemVal, $"{drawn.ItemId}"), route);
            return new(detail.PartsGachaId, detail.PartsGachaDetailId, drawn.ItemType, drawn.ItemId, drawn.ItemVal, 0, 0, time, null,
                false, route);
        }
        var part = SkillDeckPartDraw.NewPart(drawn.ItemId, pickups, (SkillPickMode)detail.LotterySlotType)
            ?? throw new InvalidOperationException($"there is no part {drawn.ItemId}");
        var owned = SkillDeckPartAPI.AddParts([SkillDeckConverter.ToRow(part)], route)[0];
        return new(detail.PartsGachaId, detail.PartsGachaDetailId, drawn.ItemType, drawn.ItemId, 1, owned.Id, (int)part.Rarity, time,
            part with { PrimaryIndex = owned.Id }, false, route);
    }

    void OnHistory(SkillDeckConfirmPartsGachaHistoryAction action) => _history.Value =
        SkillDeckPartsGachaHistoryAPI.GetLatest(action.GachaId, CommonConstants.GetInt("gacha_history_show_max_count"))
            .ConvertAll(SkillDeckConverter.ToGachaResult);
}
