using Ostra.Stores;

namespace Ostra.OutGame.Deck;

/// <summary>All decks, one page each. Edits show at once and wait to be saved.</summary>
public sealed class DeckSlideBoxAreaView : Component
{
    DeckSlideBoxController _deckSlideBoxController = null!;
    readonly DeckSlideBoxModel _model = new();
    readonly ReactiveProperty<bool> _isChangeDeck = new();

    public ReadOnlyReactiveProperty<bool> IsChangeDeck => _isChangeDeck;
    public int CurrentDeckId => _model.IndicatorIndex.CurrentValue + 1;

    public void Setup(IDeckEditStore decks)
    {
        _deckSlideBoxController.Init(_model);
        decks.Decks.Skip(1).Subscribe(slots => Show(slots, isChanged: false)).AddTo(this);
        decks.EditApplied.Subscribe(slots => Show(slots, isChanged: true)).AddTo(this);
        decks.DecksSaved.Subscribe(slots => Show(slots, isChanged: false)).AddTo(this);
        decks.SelectedDeckId.Subscribe(deck =>
        {
            if (_model.DisplayItems.Count > 0) _model.MoveTo(deck - 1, immediate: true);
            else _model.SetCurrentIndex(deck - 1);
        }).AddTo(this);
    }

    void Show(IReadOnlyList<DeckSlotDto> slots, bool isChanged)
    {
        _model.Show(slots);
        _isChangeDeck.Value = isChanged;
    }
}
