/*
 * Lists countries and publishes a ShowAreaSelectAction for the one that is tapped.
 * SelectMapAreaPopup passes the entries to SelectMapController, which sizes the popup and opens
 * the list, and each AreaCellStageView draws one entry. FindCell lets other code reach the cell of
 * a given country.
 */
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Stage;

/// <summary>Asks for the country to go to. The code that opened the popup then shows its maps.</summary>
public sealed class SelectMapAreaPopup : ClosePopup
{
    CommonButton _stageClearPassButton = null!;
    SelectMapController _selectMapController = null!;

    public void Setup(CountrySelectData data)
    {
        // The button to the pass screen is there only while the pass is on sale.
        _stageClearPassButton.Node.Active = data.StageClearPassOnSale;
        _stageClearPassButton.WhenTapped(() => SceneNavigator.ChangeScene(new GamePassTopSceneContext(GamePassType.StageClearPass)));
        _selectMapController.SetUp(data.Countries);
        _selectMapController.OnSelectDefendChattering.WithSe(SoundCatalogue.Se.Pop)
            .Subscribe(cell => EventBus.Instance.Publish(new ShowAreaSelectAction(cell.Data.Country))).AddTo(this);
        Setup(useDefaultButtonSE: true);
    }

    public AreaCellStageView? FindCell(CountryType country) => _selectMapController.FindCell(country);
}

/// <summary>The list of countries, which appear one after another.</summary>
public sealed class SelectMapController : SelectableScrollListView.AnimationController<CountryEntry, AreaCellStageView>
{
    const int MaxVisibleRows = 4;

    protected override float CellViewSize => 179;
    protected override int FewestToScroll => 3;

    /// <summary>
    /// Up to four rows are visible, with a gap between rows but none after the last. With a spacing
    /// of 10, two countries give 2 * 189 - 10 = 368, and four or more give 746. The height goes to
    /// both the box and the layout's minimum, and is set before the list opens.
    /// </summary>
    public void SetUp(IReadOnlyList<CountryEntry> countries)
    {
        // Make the popup as high as the list.
        var height = Math.Min(MaxVisibleRows, countries.Count) * (CellViewSize + _scroller.Spacing) - _scroller.Spacing;
        (Node.Get<LayoutOptions>() ?? Node.Add<LayoutOptions>()).MinHeight = Box.Height = height;
        Open(countries);
    }

    /// <summary>
    /// A cell without data has a null Country and so matches nothing.
    /// </summary>
    public AreaCellStageView? FindCell(CountryType country) => _cells.Find(cell => cell.Country == country);
}

/// <summary>One country.</summary>
public sealed class AreaCellStageView : SelectableScrollListView.AnimationCellView<CountryEntry, AreaCellStageView>
{
    Image _backGroundImage = null!, _labelTextImage = null!;
    Node _newObject = null!, _lockObject = null!;
    Text _lockText = null!;

    public CountryType? Country => _data?.Country;

    public override void SetData(CountryEntry? entry)
    {
        base.SetData(entry);
        // A cell can be given null; its pictures and text then stay as they were.
        if (entry is null) return;
        _backGroundImage.Sprite = ResourceLoader.LoadOutGameBanner($"SelectMap/bnr_select_map_{(int)entry.Country:D3}");
        PaintedName.Show(_labelTextImage, ResourceLoader.LoadSelectMapText((int)entry.Country),
            MapMasterAPI.GetCountryTitle(entry.Country));
        _newObject.Active = entry.IsNew;
        _lockObject.Active = entry.IsLocked;
        _lockText.Value = entry.LockText;
    }

    /// <summary>
    /// A locked country, or a cell without data, stays disabled even when the list asks to enable
    /// it.
    /// </summary>
    public override void SetEnabled(bool enabled) => base.SetEnabled(enabled && _data is { IsLocked: false });
}
