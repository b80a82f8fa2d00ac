using System.Globalization;
using Ostra.Stores;

namespace Ostra.OutGame.Stage;

/// <summary>The player's decks in a carousel. The one in the middle goes into the stage.</summary>
public sealed class StageDetailDeckSlideBoxAreaView : Component
{
    Text _deckName = null!, _totalPower = null!;
    StageDetailDeckSlideBoxController _stageDetailDeckSlideBoxController = null!;
    readonly StageDetailDeckSlideBoxModel _model = new();

    public int DeckId { get; private set; }

    public void Setup(IReadOnlyList<LimitDetailEntity> conditions, int limitStageDetailId)
    {
        DeckId = StatusAPI.GetUseDeckId();
        _model.SetCurrentIndex(DeckId - 1);
        _stageDetailDeckSlideBoxController.Init(_model);
        var decks = DeckStore.Instance;
        decks.Decks.Merge(decks.EditApplied).Where(slots => slots.Count > 0).Subscribe(slots =>
        {
            _model.Load(slots, conditions, limitStageDetailId);
            RefreshHeader();
        }).AddTo(this);
        _model.CurrentIndex.Skip(1).Where(_ => _model.DisplayItems.Count > 0).Subscribe(index =>
        {
            DeckId = _model.DisplayItems[index].DeckId;
            RefreshHeader();
        }).AddTo(this);
    }

    void RefreshHeader()
    {
        _deckName.Value = string.Format(CultureInfo.CurrentCulture, CommonTexts.GetText("deck_name"), DeckId);
        _totalPower.Value = $"{_model.Pages.Where(page => page.DeckId == DeckId).SelectMany(page => page.Slots).Sum(slot => slot.Power):N0}";
    }
}
