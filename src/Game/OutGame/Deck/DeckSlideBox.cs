using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Deck;

public sealed record DeckPage(int DeckId, IReadOnlyList<DeckSlotDto> Slots) : ISlideBoxContent
{
    int ISlideBoxContent.Id => DeckId;

    public static List<DeckPage> Of(IEnumerable<DeckSlotDto> slots) =>
        [.. slots.GroupBy(slot => slot.DeckId).Select(deck => new DeckPage(deck.Key, [.. deck]))];
}

public class DeckSlideBoxModel : SlideBoxModel<DeckPage>
{
    List<DeckPage> _pages = [];

    protected override List<DeckPage> CreateItems() => _pages;

    /// <summary>Updates the pages. The current one stays in view.</summary>
    public void Show(IEnumerable<DeckSlotDto> slots)
    {
        var isFirst = _pages.Count == 0;
        _pages = DeckPage.Of(slots);
        if (isFirst) ShowItems();
        else RefreshItems();
    }

    public override void Next()
    {
        base.Next();
        PlaySe();
    }

    public override void Prev()
    {
        base.Prev();
        PlaySe();
    }

    static void PlaySe() => AudioMixerOperator.PlaySe(SoundCatalogue.Se.Select);
}

public sealed class DeckSlideBoxController : SlideBoxController<DeckSlideBoxModel, DeckPage, DeckContentView>;

/// <summary>One deck: six places with their keepsakes.</summary>
public class DeckContentView : ContentView<DeckPage>
{
    protected Text _deckName = null!;
    Text? _totalPower;
    CharacterSlotView[] _characterSlotViews = [];

    /// <summary>The event whose bonuses are shown.</summary>
    protected virtual (EventKind Kind, int Id) Event => DeckStore.Instance.Event;

    /// <summary>Refreshes the couriers when an outfit is changed on the page that opens on top of this one.</summary>
    protected override void OnCreate()
    {
        base.OnCreate();
        CharacterDetailStore.Instance.OnAnotherCostumeState.Where(_ => _data is not null).Subscribe(_ => ShowSlots(_data!)).AddTo(this);
    }

    public override void SetData(DeckPage page, Action? onTap)
    {
        base.SetData(page, onTap);
        EventBonusCalculator.Mark(page.Slots.Select(slot => slot.Character), Event);
        SetDeckName(page.DeckId);
        if (_totalPower is not null) _totalPower.Value = $"{page.Slots.Sum(slot => slot.Power):N0}";
        ShowSlots(page);
    }

    void ShowSlots(DeckPage page)
    {
        foreach (var view in _characterSlotViews) view.ShowNotSetCharacter();
        foreach (var slot in page.Slots)
            if (slot.SlotNumber <= _characterSlotViews.Length) _characterSlotViews[slot.SlotNumber - 1].Setup(slot);
    }

    protected virtual void SetDeckName(int deckId) => _deckName.Value = CommonTexts.Format("deck_name", deckId);
}
