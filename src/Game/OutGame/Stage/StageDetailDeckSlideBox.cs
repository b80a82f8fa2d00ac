namespace Ostra.OutGame.Stage;

/// <summary>One of the player's decks.</summary>
/// <param name="Stage">The stage whose details are open. They open again after a change of the deck.</param>
public sealed record StageDetailDeckPage(int DeckId, StageDeckArgumentDto Stage, IReadOnlyList<DeckSlotDto> Slots,
    IReadOnlyList<LimitDetailEntity> Conditions) : ISlideBoxContent
{
    int ISlideBoxContent.Id => DeckId;
}

public sealed class StageDetailDeckSlideBoxModel : SlideBoxModel<StageDetailDeckPage>
{
    List<StageDetailDeckPage> _pages = [];

    public IReadOnlyList<StageDetailDeckPage> Pages => _pages;

    protected override List<StageDetailDeckPage> CreateItems() => _pages;

    public void Load(IReadOnlyList<DeckSlotDto> slots, IReadOnlyList<LimitDetailEntity> conditions, StageDeckArgumentDto stage)
    {
        var isFirst = _pages.Count == 0;
        _pages = [.. slots.GroupBy(slot => slot.DeckId).Select(deck => new StageDetailDeckPage(deck.Key, stage, [.. deck], conditions))];
        if (isFirst) ShowItems();
        else RefreshItems();
    }
}

public sealed class StageDetailDeckSlideBoxController
    : SlideBoxController<StageDetailDeckSlideBoxModel, StageDetailDeckPage, StageDetailDeckContentView>;

/// <summary>The couriers of one deck. An empty slot leads to the deck editor.</summary>
public sealed class StageDetailDeckContentView : ContentView<StageDetailDeckPage>
{
    CharaThumbView[] _charaThumbViews = [];
    CommonButton[] _notSetThumbViews = [];

    protected override void OnCreate()
    {
        base.OnCreate();
        foreach (var empty in _notSetThumbViews) empty.WhenTapped(EditDeck);
        for (var i = 0; i < _charaThumbViews.Length; i++)
        {
            var number = i + 1;
            _charaThumbViews[i].ButtonInput.OnTapLong.Subscribe(_ => ShowCourier(number)).AddTo(this);
        }
    }

    public override void SetData(StageDetailDeckPage page, Action? onTap)
    {
        base.SetData(page, onTap);
        foreach (var thumb in _charaThumbViews) thumb.Node.Active = false;
        foreach (var slot in page.Slots.Where(slot => slot.Character.ItemId != 0 && slot.SlotNumber <= _charaThumbViews.Length))
        {
            var thumb = _charaThumbViews[slot.SlotNumber - 1];
            thumb.Node.Active = true;
            thumb.SetupPlayerCharacter(slot.Character);
        }
    }

    void EditDeck()
    {
        if (_data is { } page) StageDeckRoute.Edit(page.DeckId, page.Conditions, page.Stage);
    }

    void ShowCourier(int slotNumber) =>
        ItemDetails.ShowOwned(ItemType.Character, _data?.Slots.FirstOrDefault(slot => slot.SlotNumber == slotNumber)?.Character.ItemId ?? 0);
}
