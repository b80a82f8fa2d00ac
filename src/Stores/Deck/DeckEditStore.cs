using System.Globalization;
using Shared.Utility;

namespace Ostra.Stores;

/// <summary>Edits decks. Changes go into a copy first: applying updates the decks that are shown, saving updates those that are used in stages.</summary>
public abstract class DeckEditStore<T> : LazySingleton<T>, IDeckEditStore where T : class, new()
{
    readonly ReactiveProperty<IReadOnlyList<DeckSlotDto>> _decks = new([]);

    // No comparer, so that the same failure is published again after each check.
    readonly ReactiveProperty<DeckValidationResult> _validationResult = new(DeckValidationResult.Success, equalityComparer: null);
    (int Deck, int Slot) _selected;
    DeckSlotPart _selectedPart;

    public ReadOnlyReactiveProperty<IReadOnlyList<DeckSlotDto>> Decks => _decks;
    public ReadOnlyReactiveProperty<DeckValidationResult> ValidationResult => _validationResult;
    public DeckSlotDto? SelectedSlot => _decks.Value.FirstOrDefault(IsSelected);
    public Signal<DeckCandidates> CharacterCandidates { get; } = new();
    public Signal<DeckCandidates> SupportCardCandidates { get; } = new();
    public Signal<IReadOnlyList<DeckSlotDto>> EditApplied { get; } = new();
    public Signal<IReadOnlyList<DeckSlotDto>> DecksSaved { get; } = new();
    public Signal<Unit> SaveRefused { get; } = new();
    public Signal<int> SelectedDeckId { get; } = new();

    public int LastShownDeckId { get; set; } = 1;

    /// <summary>The stage for which the deck is put together; it opens again afterwards.</summary>
    public StageDeckArgumentDto? ReturnInfo { get; private set; }

    protected List<DeckSlotDto> EditBuffer { get; private set; } = [];

    /// <summary>Whether all decks together form one team, in which no courier or keepsake can appear twice.</summary>
    protected abstract bool IsOneTeam { get; }
    protected virtual IReadOnlyList<LimitDetailEntity> Limits => [];
    /// <summary>The event whose bonuses apply to these decks.</summary>
    public abstract (EventKind Kind, int Id) Event { get; }
    protected abstract IEnumerable<DeckSlotDto> ReadSlots();
    protected abstract DeckValidationResult Validate(IReadOnlyList<DeckSlotDto> slots);

    /// <param name="visit">Null if the deck screen isn't open.</param>
    protected void Open(DeckSceneContext? visit)
    {
        ReturnInfo = visit?.SourceStageDetail;
        _selected = default;
        EditBuffer = [.. ReadSlots()];
        _decks.Value = [.. EditBuffer];
        SelectedDeckId.Publish(visit?.DeckNumber ?? 1);
    }

    public IDisposable Activate()
    {
        var bus = EventBus.Instance;
        return Disposable.Combine(
            bus.TakeOver<SelectDeckSlotAction>(OnSelectSlot),
            bus.TakeOver<ShowCharacterCandidatesAction>(OnShowCharacters),
            bus.TakeOver<ShowSupportCardCandidatesAction>(OnShowCards),
            bus.TakeOver<PickDeckMemberAction>(OnPick),
            bus.TakeOver<ApplyDeckEditAction>(OnApply));
    }

    void OnSelectSlot(SelectDeckSlotAction action)
    {
        _selected = (action.Slot.DeckId, action.Slot.SlotNumber);
        _selectedPart = action.Part;
    }

    void OnPick(PickDeckMemberAction action)
    {
        PickMember(action.UniqId);
        ValidateAndReport(EditBuffer);
    }

    void OnApply(ApplyDeckEditAction action)
    {
        // Nothing to apply, for example because the player owns no courier that the stage allows.
        if (EditBuffer.SequenceEqual(_decks.Value)) return;
        _decks.Value = [.. EditBuffer];
        OnApplied();
        EditApplied.Publish(_decks.Value);
    }

    protected virtual void OnApplied() { }

    bool IsSelected(DeckSlotDto slot) => (slot.DeckId, slot.SlotNumber) == _selected;

    void PickMember(int uniqId)
    {
        var place = EditBuffer.FindIndex(IsSelected);
        if (place < 0) return;
        if (_selectedPart == DeckSlotPart.Character) PickCharacter(place, uniqId);
        else PickCard(place, (int)_selectedPart - 1, uniqId);
    }

    /// <summary>Puts a courier into a slot. If it is in another one already, the two couriers swap places and keep their keepsakes.</summary>
    void PickCharacter(int place, int uniqId)
    {
        var target = EditBuffer[place];
        var cards = target.Cards();
        var elsewhere = uniqId == 0 ? -1 : Find(target.DeckId, slot => slot.Character.ItemId == uniqId);
        if (elsewhere >= 0)
        {
            var its = EditBuffer[elsewhere].Cards();
            Put(elsewhere, target.Character.ItemId, cards);
            cards = its;
        }
        Put(place, uniqId, cards);
    }

    void PickCard(int place, int position, int uniqId)
    {
        var target = EditBuffer[place];
        var cards = target.Cards();
        var elsewhere = uniqId == 0 ? -1 : Find(target.DeckId, slot => slot.Cards().Contains(uniqId));
        if (elsewhere >= 0)
        {
            int[] its = [.. EditBuffer[elsewhere].Cards().Select(card => card == uniqId ? cards[position] : card)];
            if (elsewhere == place) cards = its;
            else Put(elsewhere, EditBuffer[elsewhere].Character.ItemId, its);
        }
        cards[position] = uniqId;
        Put(place, target.Character.ItemId, cards);
    }

    int Find(int deckId, Func<DeckSlotDto, bool> isIt) => EditBuffer.FindIndex(slot => (IsOneTeam || slot.DeckId == deckId) && isIt(slot));
    void Put(int place, int character, int[] cards) =>
        EditBuffer[place] = DeckSlots.Make(EditBuffer[place].DeckId, EditBuffer[place].SlotNumber, character, cards);

    protected void ValidateAndReport(IReadOnlyList<DeckSlotDto> slots)
    {
        var result = Validate(slots);
        if (result.Code != DeckValidationCode.Success)
            ActionLog.Send(ActionLogType.DeckConstructionError, result.Message,
                ReturnInfo?.StageId.ToString(CultureInfo.InvariantCulture) ?? "", Dump(slots), Dump(_decks.Value));
        _validationResult.Value = result;
    }

    static string Dump(IEnumerable<DeckSlotDto> slots) => string.Concat(slots.Select(slot => string.Create(CultureInfo.InvariantCulture,
        $"{slot.DeckId}-{slot.SlotNumber}-{slot.Character.ItemId}-{slot.Card1.ItemId}-{slot.Card2.ItemId}-{slot.Card3.ItemId}- -")));

    void OnShowCharacters(ShowCharacterCandidatesAction action)
    {
        var items = new List<CharacterInventoryItemDto>();
        foreach (var owned in CharacterAPI.GetAll())
        {
            if (CharacterLists.Describe(owned) is not { } item) continue;
            var slot = DeckOf(action.DeckId, other => other.Character.ItemId == owned.UniqId);
            item.DeckId = slot?.DeckId ?? 0;
            item.IsEnabled = owned.UniqId != action.CurrentUniqId && CanTakeFrom(slot, action.CurrentUniqId);
            item.DeckFlag = IsOneTeam;
            items.Add(item);
        }
        EventBonusCalculator.Mark(items.Select(item => item.Thumbnail), Event);
        CharacterCandidates.Publish(new(items, Limits, _selected.Slot));
    }

    /// <summary>Whether the courier can be taken from its slot. A leader can only be swapped with another courier.</summary>
    protected virtual bool CanTakeFrom(DeckSlotDto? slot, int currentUniqId) => true;

    void OnShowCards(ShowSupportCardCandidatesAction action)
    {
        var items = new List<CharacterInventoryItemDto>();
        foreach (var owned in SupportCardAPI.GetAll())
        {
            if (SupportCardLists.Describe(owned) is not { } item) continue;
            item.DeckId = DeckOf(action.DeckId, slot => slot.Cards().Contains(owned.UniqId))?.DeckId ?? 0;
            item.IsEnabled = owned.UniqId != action.CurrentUniqId;
            item.DeckFlag = IsOneTeam;
            items.Add(item);
        }
        SupportCardCandidates.Publish(new(items, Limits, _selected.Slot));
    }

    DeckSlotDto? DeckOf(int deckId, Func<DeckSlotDto, bool> isIt) =>
        _decks.Value.FirstOrDefault(slot => (IsOneTeam || slot.DeckId == deckId) && isIt(slot));

    /// <summary>Back to the stage's details if the player came from there.</summary>
    protected void Exit()
    {
        if (ReturnInfo is not { } info)
        {
            SceneNavigator.GoBack();
            return;
        }
        ReturnInfo = null;
        SceneNavigator.GoToReturnScene(info);
    }
}
