/*
 * Shows a country's areas as a carousel, with the progress of the whole country above and that of
 * the visible area in a header. SelectMapPopup loads AreaSlideBoxModel with pages,
 * AreaSlideBoxController presents them, and AreaContentView builds the districts of a page from
 * the area's template. The model's IndicatorIndex drives the header. A tap on a lap tab only
 * publishes an action; UpdateAllProgress then takes the data of the new lap.
 */
using Ostra.Stores;

namespace Ostra.OutGame.Stage;

/// <summary>The districts of a country, with one area per page. A tap leads to the district.</summary>
public sealed class SelectMapPopup : ClosePopup
{
    Image _headerImage = null!, _progressRateGauge = null!, _areaProgressGauge = null!;
    Text _allProgress = null!, _areaTitle = null!, _areaProgressText = null!;
    LapTabs _lapTabs = null!;
    AreaSlideBoxController _slideBoxController = null!;
    readonly AreaSlideBoxModel _model = new();

    public void Setup(AreaSelectData data)
    {
        _headerImage.Sprite = ResourceLoader.LoadOutGameBanner($"SelectMap/header_select_map_{(int)data.Country:D3}");
        _lapTabs.Setup(data.PlayedLaps, data.Lap, lap => EventBus.Instance.Publish(new ShowMapSelectAction(lap, data.Country)));
        // The controller gets the model before UpdateAllProgress loads it, and the same model is
        // reused for every lap.
        _slideBoxController.Init(_model);
        UpdateAllProgress(data);
        _model.IndicatorIndex.Subscribe(_ => ShowAreaHeader()).AddTo(this);
        Setup(useDefaultButtonSE: true);
    }

    /// <summary>Shows another lap.</summary>
    public void UpdateAllProgress(AreaSelectData data)
    {
        // The cast avoids an integer division, which would give 0 until the country is finished.
        // With first uncleared index 3 of 8 areas, the gauge is at 0.375 and the text, rounded
        // down, says 37.
        var part = data.AreaCount == 0 ? 0 : (float)data.FirstUnclearedAreaIndex / data.AreaCount;
        _progressRateGauge.Fill = part;
        _allProgress.Value = TextFormat.Percent($"{(int)MathF.Floor(part * 100)}");
        _model.Load(data.Areas, data.CurrentAreaIndex);
        // Called directly as well, since another lap can have different data at an unchanged page
        // index.
        ShowAreaHeader();
    }

    /// <summary>Returns the first unlocked district; nulls if there is none.</summary>
    public (SelectMapButton? Button, MapEntry? Map) GetFirstUnlockedButton()
    {
        // Buttons of locked districts hold a null Entry and are passed over.
        var first = _slideBoxController.Node.All<SelectMapButton>().FirstOrDefault(button => button.Entry is not null);
        return (first, first?.Entry);
    }

    void ShowAreaHeader()
    {
        // The index may point at no page, for instance when there are no areas; the header then
        // stays as it is.
        if (_model.SourceItems.ElementAtOrDefault(_model.IndicatorIndex.CurrentValue) is not { Area: var area }) return;
        _areaTitle.Value = LocalizedText.Format("select-map-popup-area-title", area.Number, area.AreaName);
        _areaProgressText.Value = LocalizedText.Format("select-map-popup-area-progress", area.ClearedMapCount, area.MapCount);
        _areaProgressGauge.Fill = (float)area.ClearedMapCount / area.MapCount;
    }
}

public sealed record AreaPage(AreaEntry Area) : ISlideBoxContent
{
    int ISlideBoxContent.Id => Area.Index;
}

public sealed class AreaSlideBoxModel : SlideBoxModel<AreaPage>
{
    List<AreaPage> _pages = [];

    protected override List<AreaPage> CreateItems() => _pages;

    /// <summary>
    /// The pages are replaced first, as both the index search and CreateItems read them.
    /// RefreshItems comes last, when list and index agree.
    /// </summary>
    public void Load(IEnumerable<AreaEntry> areas, int currentArea)
    {
        _pages = [.. areas.Select(area => new AreaPage(area))];
        // FindIndex gives -1 for an unknown area, which becomes the first page.
        SetCurrentIndex(Math.Max(0, _pages.FindIndex(page => page.Area.Index == currentArea)));
        RefreshItems();
    }
}

public sealed class AreaSlideBoxController : SlideBoxController<AreaSlideBoxModel, AreaPage, AreaContentView>;

/// <summary>A page of the carousel: the area's own picture, with a button for each district.</summary>
public sealed class AreaContentView : ContentView<AreaPage>
{
    public override void SetData(AreaPage page, Action? onTap)
    {
        base.SetData(page, onTap);
        // An area without a template gives a page without districts.
        ResourceLoader.LoadAreaMapTemplate(page.Area.ResourceAreaId)?.Create<SelectMapAreaView>(Node).Setup(page.Area);
    }
}
