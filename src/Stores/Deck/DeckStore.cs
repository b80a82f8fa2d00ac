using Shared.Utility;

namespace Ostra.Stores;

/// <summary>The player's decks: who goes into a stage with which keepsakes.</summary>
public sealed partial class DeckStore : DeckEditStore<DeckStore>, IRefreshedStore
{
    readonly SemaphoreSlim _lock = new(1);

    /// <summary>The restrictions of the stage from which the deck screen was opened.</summary>
    public IReadOnlyList<LimitDetailEntity> StageLimits { get; private set; } = [];
    public Signal<Unit> NoRecommendation { get; } = new();

    /// <summary>
    /// The event whose bonuses apply to the decks. If the player comes from the marathon's map, it is the open marathon, even if that is
    /// a rerun. If they come from a stage elsewhere, there is none. Otherwise, it is the current event.
    /// </summary>
    public override (EventKind Kind, int Id) Event
    {
        get
        {
            if (SceneNavigator.PageBefore == SceneNames.MarathonEventMap && MarathonMasterAPI.GetOpenMarathonEntities() is [var run, ..])
                return (EventKind.Marathon, run.MarathonId);
            return ReturnInfo is null ? EventBonusCalculator.Active : default;
        }
    }

    protected override bool IsOneTeam => false;
    protected override IReadOnlyList<LimitDetailEntity> Limits => StageLimits;

    void IRefreshedStore.Initialize() => Look(visit: null);

    /// <param name="visit">The visit to the deck screen. Only this screen passes one, so that no other can choose the stage for which decks are edited.</param>
    public void Initialize(DeckSceneContext visit) => Look(visit);

    void Look(DeckSceneContext? visit)
    {
        StageLimits = visit?.DeckEntries ?? [];
        _currentDeckRank.Value = MakeRankDto(StatusAPI.GetHighestDeckPower());
        Open(visit);
        DeckRankShown.Publish(RankWithCurrentPower);
    }

    public void RegisterActions(EventBus bus)
    {
        bus.Register<CleanLimitConditionalsAction>(OnCleanConditionals);
        bus.Register<RecommendDeckAction>(OnRecommend);
        bus.Register<ValidateDecksAction>(_ => ValidateAndReport(Decks.CurrentValue));
        bus.RegisterAsync<SaveDecksAction>(OnSaveAsync);
        bus.Register<SelectUseDeckAction>(OnSelectDeck);
        bus.Register<ExitDeckSceneAction>(_ => Exit());
        bus.Register<RefreshMaxTotalPowerAction>(_ => RefreshMaxTotalPower());
        bus.RegisterAsync<ProcessDeckRankUpAction>(OnRankUpAsync);
        bus.RegisterAsync<LoadUserDeckAction>(OnLoadUserDeckAsync);
    }

    protected override IEnumerable<DeckSlotDto> ReadSlots() => DeckAPI.GetAll().Select(Read);
    static DeckSlotDto Read(PlayerDeckRecord row) =>
        DeckSlots.Make(row.DeckId, row.DeckSlotNumber, row.ChracterSlot, row.CardSlot1, row.CardSlot2, row.CardSlot3);

    protected override DeckValidationResult Validate(IReadOnlyList<DeckSlotDto> slots) => DeckValidation.OfDecks(slots);
    protected override bool CanTakeFrom(DeckSlotDto? slot, int currentUniqId) => currentUniqId != 0 || slot is not { SlotNumber: 1 };

    void OnSelectDeck(SelectUseDeckAction action)
    {
        if (action.DeckId != StatusAPI.GetUseDeckId()) StatusAPI.SetUseDeckId(action.DeckId);
    }

    void OnRecommend(RecommendDeckAction action)
    {
        Recommend(action.DeckId, action.Limits);
        ValidateAndReport(EditBuffer);
    }

    /// <summary>Recommends the strongest couriers that the stage allows, including those that it requires.</summary>
    void Recommend(int deckId, IReadOnlyList<LimitDetailEntity> limits)
    {
        var sizes = limits.Where(limit => (StageLimitType)limit.LimitType is StageLimitType.LimitCount
            or StageLimitType.LimitCountRange).ToList();
        var rules = limits.Except(sizes).ToList();
        var places = sizes.Select(size => size.MinCount).Where(count => count > 0).Append(CommonConstants.GetInt("deck_max_slot")).Min();
        var couriers = DeckSlots.OwnedCharacters()
            .Where(courier => rules.TrueForAll(rule => rule.MinCount > 0 || rule.IsMetBy(courier.UniqId))).ByPower().ToList();
        var needed = rules.ConvertAll(rule => couriers.Where(courier => rule.IsMetBy(courier.UniqId)).Take(rule.MinCount).ToList());
        if (couriers.Count == 0 || needed.Zip(rules).Any(pair => pair.First.Count < pair.Second.MinCount))
        {
            NoRecommendation.Publish();
            return;
        }
        var chosen = needed.SelectMany(few => few).Union(couriers).Take(places);
        DeckSlots.Fill(EditBuffer, Enumerable.Range(0, EditBuffer.Count).Where(place => EditBuffer[place].DeckId == deckId).ToList(),
            [.. couriers.Intersect(chosen)], DeckSlots.OwnedCardsByPower());
    }

    async Task OnSaveAsync(SaveDecksAction action, CancellationToken cancellation)
    {
        var decks = Decks.CurrentValue;
        if (!decks.Any(slot => slot.Character.ItemId > 0))
        {
            SaveRefused.Publish();
            return;
        }
        DeckAPI.ApplyEdits(decks);
        DecksSaved.Publish(decks);
        RefreshMaxTotalPower();
        await TellAsync(action.ProcessRankUp, cancellation);
        if (action.ProcessRankUp) DeckRankShown.Publish(MakeRankDto(StatusAPI.GetHighestDeckPower()));
    }

    void OnCleanConditionals(CleanLimitConditionalsAction action)
    {
        var kept = ConditionalAPI.GetLimitCharacterConditionals().Where(row => !row.IsLogicalDeleted).ToList();
        if (kept.Count == 0) return;
        var open = SpecialStageMasterAPI.GetOpenStageDetailIds().Concat(TrainingStageMasterAPI.GetOpenStageDetailIds()).ToHashSet();
        RecordStore.Instance.ChangeList(kept.FindAll(row => !open.Contains(row.StageDetailId)), row => row.IsLogicalDeleted = true);
    }
}
