using Ostra.Stores;

namespace Ostra.OutGame.UI.Popup;

/// <summary>Lets the player choose a country whose stories can be repeated. Countries where the player hasn't been are locked.</summary>
public sealed class SelectStoryCountryPopup : ClosePopup
{
    SelectStoryCountryController selectStoryCountryController = null!;

    public void Setup(IReadOnlyList<StoryCountryEntry> countries)
    {
        selectStoryCountryController.Open(countries);
        selectStoryCountryController.OnSelectDefendChattering.Subscribe(cell =>
            EventBus.Instance.Publish(new ShowCountryStoriesAction(cell.Data.Country))).AddTo(this);
        Setup(useDefaultButtonSE: true);
    }
}

public sealed class SelectStoryCountryController : SelectableScrollListView.AnimationController<StoryCountryEntry, StoryCountryCellView>
{
    float _cellSize = 146;

    protected override float CellViewSize => _cellSize;
    protected override int FewestToScroll => 3;
}

public sealed class StoryCountryCellView : SelectableScrollListView.AnimationCellView<StoryCountryEntry, StoryCountryCellView>
{
    Image _backGroundImage = null!;
    Node _lockObject = null!;
    Text _lockText = null!;

    public override void SetData(StoryCountryEntry? country)
    {
        base.SetData(country);
        if (country is null) return;
        _lockObject.Active = country.IsLocked;
        _lockText.Value = country.LockText;
        _backGroundImage.Sprite = ResourceLoader.LoadMainStoryBanner((int)country.Country);
        _input.Interactable = !country.IsLocked;
    }

    public override void SetEnabled(bool enabled) => base.SetEnabled(enabled && _data is { IsLocked: false });
}
