using Ostra.Stores;

namespace Ostra.OutGame.Stage;

/// <summary>The player's decks in a slide box. The one in the middle is used for the stage.</summary>
public sealed class StageDetailDeckSlideBoxAreaView : Component
{
    Text _deckName = null!, _totalPower = null!;
    StageDetailDeckSlideBoxController _stageDetailDeckSlideBoxController = null!;
    readonly StageDetailDeckSlideBoxModel _model = new();
    readonly Subject<IReadOnlyList<int>> _couriersChanged = new();

    StageDeckArgumentDto _stage = null!;
    IReadOnlyList<LimitDetailEntity> _conditions = [];
    IReadOnlyList<DeckSlotDto> _slots = [];
    int _recommendedPower;
    Color _tooWeakColor;

    public int DeckId { get; private set; }
    /// <summary>The couriers of the selected deck, whenever another deck is selected or this one changes.</summary>
    public Observable<IReadOnlyList<int>> CouriersChanged => _couriersChanged;

    public void Setup(StageKey stage, IReadOnlyList<LimitDetailEntity> conditions, int limitStageDetailId, int recommendedPower)
    {
        _stage = new(stage.StageId, stage.Level, limitStageDetailId, conditions.Count > 0);
        _conditions = conditions;
        _recommendedPower = recommendedPower;
        _tooWeakColor = _totalPower.Color;
        DeckId = StatusAPI.GetUseDeckId();
        _model.SetCurrentIndex(DeckId - 1);
        _stageDetailDeckSlideBoxController.Init(_model);
        var decks = DeckStore.Instance;
        decks.Activate().AddTo(this);
        decks.Decks.Merge(decks.EditApplied).Merge(CostumeChanges(decks)).Where(slots => slots.Count > 0).Subscribe(slots =>
        {
            EventBonusCalculator.Mark(slots.Select(slot => slot.Character), (StageKind.Of(stage.Type).Event, stage.EventId));
            _slots = slots;
            Load();
        }).AddTo(this);
        _model.CurrentIndex.Skip(1).Where(_ => _model.DisplayItems.Count > 0).Subscribe(index =>
        {
            DeckId = _model.DisplayItems[index].DeckId;
            RefreshHeader();
        }).AddTo(this);
    }

    /// <summary>Sets another level of the stage, with its recommended power. The deck editor returns to this level.</summary>
    public void ChangeLevel(int level, int recommendedPower)
    {
        _stage = _stage with { StageLevel = level };
        _recommendedPower = recommendedPower;
        if (_slots.Count > 0) Load();
    }

    void Load()
    {
        _model.Load(_slots, _conditions, _stage);
        RefreshHeader();
    }

    /// <summary>Emits the decks when a courier's costume changes, as the courier's own page can be open over this one.</summary>
    static Observable<IReadOnlyList<DeckSlotDto>> CostumeChanges(DeckStore decks) =>
        CharacterDetailStore.Instance.OnAnotherCostumeState.Select(_ => decks.Decks.CurrentValue);

    void RefreshHeader()
    {
        _deckName.Value = CommonTexts.Format("deck_name", DeckId);
        var slots = _model.Pages.Where(page => page.DeckId == DeckId).SelectMany(page => page.Slots).ToList();
        var power = slots.Sum(slot => slot.Power) + DeckStore.BikePower();
        _totalPower.Value = $"{power:N0}";
        _totalPower.Color = power < _recommendedPower ? _tooWeakColor : _deckName.Color;
        _couriersChanged.OnNext([.. slots.Select(slot => slot.Character.ItemId)]);
    }
}
