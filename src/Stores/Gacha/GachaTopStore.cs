using Shared.Utility;

namespace Ostra.Stores;

/// <summary>
/// The screen where couriers and keepsakes are recruited: the gachas, the ways to draw in the chosen one, and the draw itself.
/// </summary>
public sealed partial class GachaTopStore : Singleton<GachaTopStore>, IStore
{
    GachaBaseEntity? _gacha;
    IReadOnlyList<IGachaDetailEntity> _details = [];
    GachaStepupDetailEntity? _step;
    VipPassStatusDto? _passes;

    public Signal<Unit> Launched { get; } = new();
    public Signal<int> InitialGachaSelected { get; } = new();
    public Signal<Unit> Loaded { get; } = new();
    public Signal<IReadOnlyList<GachaBaseEntity>> GachaListChanged { get; } = new();
    public Signal<GachaDetailViewDto> GachaDetailChanged { get; } = new();
    public Signal<int> TicketCountChanged { get; } = new();
    public Signal<IReadOnlyList<GachaPlayButtonDto>> PlayButtonsChanged { get; } = new();

    public IReadOnlyList<GachaBaseEntity> GachaList { get; set; } = [];

    public void RegisterActions(EventBus bus)
    {
        bus.Register<SelectGachaAction>(OnSelect);
        bus.Register<OpenGachaPlayConfirmAction>(OnOpenConfirm);
        bus.RegisterAsync<PlayGachaAction>(OnPlayAsync);
        bus.Register<ShowGachaRatesAction>(OnShowRates);
        bus.Register<ShowGachaHistoryAction>(_ => HistoryRequested.Publish(GachaSummaries.History()));
        bus.Register<ShowGachaAppealPackAction>(OnShowAppealPack);
        bus.Register<SetGachaPassStateAction>(action => _passes = action.State);
        bus.Register<RefreshGachaTopAction>(OnRefresh);
        bus.Register<ShowGachaStampCardAction>(OnShowStampCard);
        bus.Register<ShowGachaStampSelectAction>(_ => RequestStampSelect(_gacha));
        bus.Register<SelectGachaStampCharacterAction>(OnSelectStampCharacter);
        bus.Register<GachaStampRewardTappedAction>(_ => StampRewardTapped.Publish());
    }

    /// <param name="gachaId">The gacha to begin with; the first one when it isn't there.</param>
    public void Initialize(int gachaId = 0)
    {
        GachaList = IsTutorialGachaStep() ? GachaAPI.GetGachasById(TutorialGachaId()) : GachaAPI.GetOpenGachas().FindAll(IsGachaVisible);
        _passes = null;
        _gacha = GachaList.FirstOrDefault(gacha => gacha.GachaId == gachaId);
        if (_gacha is null && gachaId != 0) Log.Warning($"該当するガチャIdのガチャ情報がありません: GachaId= {gachaId} (no such recruiting)");
        _gacha ??= GachaList.FirstOrDefault();
        if (_gacha is null) return;
        _details = GachaAPI.GetDetailsOfGacha(_gacha.GachaId);
        GachaListChanged.Publish(GachaList);
        GachaStampSelectFixAPI.EnsureSelections(GachaList);
        InitialGachaSelected.Publish(_gacha.GachaId);
        Loaded.Publish();
    }

    public void Launch() => Launched.Publish();

    static TutorialStep Step => (TutorialStep)StatusAPI.GetTutorialStatus();
    public static bool IsTutorialGachaStep() => Step is TutorialStep.GachaChara or TutorialStep.GachaCard;
    static int TutorialGachaId() =>
        CommonConstants.GetInt(Step == TutorialStep.GachaChara ? "tutorial_chara_gacha_id" : "tutorial_card_gacha_id");

    public static bool IsTutorialGacha(IGachaDetailEntity detail) => GachaAPI.IsTutorialGacha(detail.GachaId);
    public static bool IsDailyFreeDetail(IGachaDetailEntity detail) => GachaAPI.IsDailyFreeDetail(detail);
    public static bool IsTicketCost(ItemType cost) => cost == ItemType.GachaTicket;
    public static int EffectKindOfItem(ItemType type) => type switch { ItemType.Character => 3, ItemType.SupportCard => 2, _ => 1 };
    public static int EffectLevelOfRarity(Rarity rarity) => rarity switch { Rarity.Star2 => 2, Rarity.Star3 => 3, _ => 1 };

    // The list

    /// <summary>Gachas that the player can't draw from any more, or not yet, aren't shown.</summary>
    static bool IsGachaVisible(GachaBaseEntity gacha) => TypeOf(gacha) switch
    {
        GachaType.Normal or GachaType.TicketOnlyVisible => true,
        GachaType.TicketOnly => HasEnoughTickets(gacha.GachaId),
        GachaType.LimitedOnly or GachaType.StepUp => !GachaAPI.IsUsedUp(gacha),
        _ => false,
    };

    static bool HasEnoughTickets(int gachaId)
    {
        var details = GachaAPI.GetDetailsOfGacha(gachaId);
        return details.Count > 0 && GetOwnedTicketCount(gachaId) >= details.Min(detail => detail.CostItemVal);
    }

    /// <summary>Whether a link to this gacha leads anywhere. A festival's gacha has a screen of its own.</summary>
    public static bool HasPageOf(int gachaId) =>
        GachaAPI.FindGacha(gachaId, onlyOpen: true) is { } gacha && (TypeOf(gacha) == GachaType.Fes || IsGachaVisible(gacha));

    static GachaType TypeOf(GachaBaseEntity gacha) => GameEnumHelpers.ParseGachaKind(gacha.GachaType);
    public static int GetOwnedTicketCount(int gachaId) =>
        CurrencyWalletStore.Instance.TicketCounts.GetValueOrDefault(GachaAPI.GetTicketId(gachaId));

    void OnSelect(SelectGachaAction action)
    {
        if (action.Index >= 0 && action.Index < GachaList.Count) SelectGacha(GachaList[action.Index]);
    }

    // The selected gacha

    void SelectGacha(GachaBaseEntity? gacha)
    {
        if (gacha is null) return;
        _gacha = gacha;
        _details = GachaAPI.GetDetailsOfGacha(gacha.GachaId);
        var all = _details;
        var offered = _details;
        var step = 0;
        if (TypeOf(gacha) == GachaType.StepUp)
        {
            GachaStepupAPI.AddStepup(gacha.GachaId);
            step = GachaStepupAPI.GetOrNew(gacha.GachaId).GachaStepupCount;
            var steps = GachaAPI.GetStepupDetailsOfGacha(gacha.GachaId);
            _step = steps.Find(detail => detail.GachaStepupCount == step);
            all = steps;
            offered = steps.FindAll(detail => detail.GachaStepupCount == step);
        }
        var ticket = GachaAPI.FindTicketByGacha(gacha.GachaId);
        var tickets = ticket is null ? 0 : GetOwnedTicketCount(gacha.GachaId);
        TicketCountChanged.Publish(tickets);

        var (canSelect, selected) = CanSelectStampCharacter(gacha);
        var vip = all.FirstOrDefault(detail => detail.LimitPlayType == nameof(GachaLimitPlayType.Vip));
        var vipState = vip is null ? GachaPlayState.None : GachaFreePlayRules.GetFreePlayState(vip, _passes);
        IReadOnlyList<IGachaDetailEntity> current = _step is not null && step > 0 ? [_step] : all;
        var hasPaidCoinCost = current.Any(detail => (ItemType)detail.CostItemType == ItemType.Coin);
        GachaDetailChanged.Publish(new(gacha, all, step, ticket is not null, ticket, canSelect, selected, hasPaidCoinCost, vipState));
        PlayButtonsChanged.Publish(BuildButtons(gacha, offered, tickets, hasTicket: ticket is not null));
    }

    /// <summary>Draws for tickets replace those for gems if the player has enough tickets, and a free draw replaces all others.</summary>
    List<GachaPlayButtonDto> BuildButtons(GachaBaseEntity gacha, IReadOnlyList<IGachaDetailEntity> offered, int tickets, bool hasTicket)
    {
        var type = TypeOf(gacha);
        List<GachaPlayButtonDto> buttons;
        if (!hasTicket || tickets == 0 && type != GachaType.TicketOnlyVisible)
        {
            var playable = offered.Where(detail => !IsTicketCost((ItemType)detail.CostItemType) && IsPlayable(detail));
            buttons = [.. playable.Select(detail => Button(detail, null, LimitOf(detail)))];
        }
        else
        {
            var playable = type switch
            {
                GachaType.TicketOnlyVisible => _details,
                GachaType.TicketOnly => _details.Where(detail => detail.CostItemVal <= tickets),
                _ => ChooseByTickets(offered, tickets),
            };
            buttons = [.. playable.Select(detail => Button(detail, GachaAPI.FindTicketByDetail(detail.GachaDetailId), LimitOf(detail)))];
        }
        if (buttons.Exists(button => button.Detail.CostItemVal == 0)) buttons.RemoveAll(button => button.Detail.CostItemVal != 0);
        return buttons;
    }

    static bool IsUnlimited(IGachaDetailEntity detail) => GachaAPI.ParseLimitPlayType(detail.LimitPlayType) == GachaLimitPlayType.None;
    bool IsPlayable(IGachaDetailEntity detail) =>
        IsUnlimited(detail) || GachaFreePlayRules.GetFreePlayState(detail, _passes) == GachaPlayState.CanPlay;

    int LimitOf(IGachaDetailEntity detail) => GachaAPI.ParseLimitPlayType(detail.LimitPlayType) switch
    {
        GachaLimitPlayType.None => 0,
        GachaLimitPlayType.Vip => _passes?.Benefits.DailyFreePlayGachaCount ?? 0,
        _ => detail.LimitPlayCount,
    };

    /// <summary>Offers draws for gems where the player has too few tickets.</summary>
    IEnumerable<IGachaDetailEntity> ChooseByTickets(IReadOnlyList<IGachaDetailEntity> details, int tickets)
    {
        foreach (var detail in details)
        {
            if (!IsUnlimited(detail))
            {
                if (IsPlayable(detail)) yield return detail;
                continue;
            }
            if (!IsTicketCost((ItemType)detail.CostItemType)) continue;
            if (detail.CostItemVal <= tickets)
            {
                yield return detail;
                continue;
            }
            var forGems = details.FirstOrDefault(other =>
                IsUnlimited(other) && !IsTicketCost((ItemType)other.CostItemType) && Drawn(other) == Drawn(detail));
            if (forGems is not null) yield return forGems;
        }
    }

    static int Drawn(IGachaDetailEntity detail) => detail.NormalCnt + detail.FixCnt;

    static GachaPlayButtonDto Button(IGachaDetailEntity detail, GachaTicketEntity? ticket, int limit)
    {
        var stamp = detail.GachaStampId > 0 ? GachaStampAPI.GetOrCreate(detail.GachaId, detail.GachaStampId) : null;
        return new(detail, ticket, stamp is null ? [] : GachaAPI.GetStampPhaseRewards(stamp.GachaStampId, stamp.StampPhase), stamp, limit);
    }
}
