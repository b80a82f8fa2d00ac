/*
 * Pages through the areas of a country abroad and lists the maps of one area at a time.
 * SelectMapStagePopup holds the areas and the page number; ShowPage is the one place that changes
 * the page, and it hands the maps to SelectMapStageController, whose cells draw them. The pager
 * buttons call ShowPage directly, while a lap tab publishes an action and UpdateAllProgress brings
 * in the new areas. Tapping a map goes to the map of its boss stage.
 */
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Stage;

/// <summary>The maps of a country abroad, with one area per page. This includes maps that the player hasn't come to.</summary>
public sealed class SelectMapStagePopup : ClosePopup
{
    Image _headerImage = null!;
    Text _arenaName = null!, _pageView = null!;
    Node _pagerObject = null!;
    SelectMapStageController _controller = null!;
    LapTabs _lapTabs = null!;
    CommonButton _leftButton = null!, _rightButton = null!;
    IReadOnlyList<AbroadAreaEntry> _areas = [];
    int _page;

    public void Setup(int currentAreaId, IReadOnlyList<AbroadAreaEntry> areas)
    {
        // Load sets _page, which the next step uses to pick the area for the header and the lap
        // tabs.
        Load(areas, currentAreaId, isFirstDisplay: true);
        if (areas.ElementAtOrDefault(_page) is { } area)
        {
            _headerImage.Sprite = ResourceLoader.LoadOutGameBanner($"SelectMap/header_select_map_{(int)area.Country:D3}");
            _lapTabs.Setup(area.PlayedLaps, area.Lap, lap => EventBus.Instance.Publish(new ShowAbroadMapSelectAction(lap, area.Country)));
        }
        // Cells of locked or coming maps are disabled by SetEnabled below.
        _controller.OnSelectDefendChattering.WithSe(SoundCatalogue.Se.Select).Subscribe(cell => SelectMapButton.GoTo(cell.Data.BossStageId))
            .AddTo(this);
        BindPager(_leftButton, -1);
        BindPager(_rightButton, 1);
        Setup(useDefaultButtonSE: true);
    }

    /// <summary>Shows the areas of the lap that the player has chosen.</summary>
    public void UpdateAllProgress(IReadOnlyList<AbroadAreaEntry> areas) => Load(areas, 0, isFirstDisplay: false);

    /// <summary>
    /// Replaces all areas and goes to the page of the given one. If its id isn't found, FindIndex
    /// gives -1 and the first page is shown.
    /// </summary>
    void Load(IReadOnlyList<AbroadAreaEntry> areas, int currentAreaId, bool isFirstDisplay)
    {
        _areas = areas;
        _pagerObject.Active = areas.Count > 1;
        ShowPage(Math.Max(0, areas.ToList().FindIndex(area => area.AreaId == currentAreaId)), isFirstDisplay);
    }

    /// <summary>
    /// Both values are null if the page has no area or the area has no maps. The map is the first
    /// of the page's data, to go with the first cell of the list.
    /// </summary>
    public (SelectMapStageCellView? Cell, AbroadMapEntry? Map) GetFirstCell() =>
        _areas.ElementAtOrDefault(_page)?.Maps is [var map, ..] ? (_controller.FirstCell, map) : default;

    /// <summary>Lets a button turn the page. There is nothing before the first page and after the last.</summary>
    void BindPager(CommonButton button, int step)
    {
        button.Setup(SoundCatalogue.Se.Select, 500);
        // Both functions read _page when they run, not when the button is bound, so the same
        // binding works on every page. From page 0 of 3, the left button asks for page -1 and gets
        // no answer, while the right one opens page 1.
        button.WhenTapped(() => ShowPage(_page + step, isFirstDisplay: false), canAnswer: () => HasPage(_page + step));
    }

    bool HasPage(int page) => page >= 0 && page < _areas.Count;

    void ShowPage(int page, bool isFirstDisplay)
    {
        _page = page;
        // With no areas the page number is still set to 0, but texts and list stay unchanged.
        if (_areas.ElementAtOrDefault(page) is not { } area) return;
        _arenaName.Value = area.AreaName;
        // Pages count from 0 in the code and from 1 on screen, so index 0 of 3 areas reads "1/3".
        _pageView.Value = $"{page + 1}/{_areas.Count}";
        _controller.Open(area.Maps, isFirstDisplay);
    }
}

/// <summary>The list of maps. They appear one after another when the popup opens, and at once on other pages.</summary>
public sealed class SelectMapStageController : SelectableScrollListView.AnimationController<AbroadMapEntry, SelectMapStageCellView>
{
    protected override float CellViewSize => 130;

    public SelectMapStageCellView? FirstCell => _cells.FirstOrDefault();
}

/// <summary>One map abroad, with the enemy that waits at its end.</summary>
public sealed class SelectMapStageCellView : SelectableScrollListView.AnimationCellView<AbroadMapEntry, SelectMapStageCellView>
{
    Image _backGroundImage = null!, _charaImg = null!;
    Text _stageText = null!, _clearCount = null!, _clearRankSCount = null!;
    Node _clearCountObject = null!, _newObject = null!, _clearObject = null!, _allRankSObject = null!, _crownObject = null!;
    Node _lockObject = null!, _comingSoonObject = null!;

    public override void SetData(AbroadMapEntry? map)
    {
        base.SetData(map);
        if (map is null) return;
        _backGroundImage.Sprite = ResourceLoader.LoadEnemyBackgroundSprite(new(StageType.Normal, map.BossStageId));
        // The enemy is hidden on locked maps, so its picture is loaded only when it will be seen.
        _charaImg.Node.Active = !map.IsLocked && map.BossCharacterId > 0;
        if (_charaImg.Node.Active) _charaImg.Sprite = ResourceLoader.LoadCharacterThumbSprite(map.BossCharacterId, "default");
        _stageText.Value = map.MapName;
        // A map without stages would read "0/0", so its count is hidden.
        _clearCountObject.Active = !map.IsLocked && map.StageCount > 0;
        _clearCount.Value = $"{map.ClearedCount}/{map.StageCount}";
        _clearRankSCount.Value = $"{map.SRankCount}/{map.StageCount}";
        _lockObject.Active = map.IsLocked;
        // The lock takes precedence over the mark for new maps.
        _newObject.Active = map.IsNew && !map.IsLocked;
        _crownObject.Active = map.AllSecretsS;
        _comingSoonObject.Active = map.IsComingSoon;
        // Without the check for stages, a map with none would pass as complete, as 0 >= 0.
        _allRankSObject.Active = map.StageCount > 0 && map.SRankCount >= map.StageCount;
        // Reads the S rank mark set just above, so the order matters. With 10 stages, all cleared
        // and 9 at S rank, this mark shows; with 10 at S rank, only the other one does.
        _clearObject.Active = map.StageCount > 0 && map.ClearedCount >= map.StageCount && !_allRankSObject.Active;
    }

    /// <summary>
    /// The list can't enable a cell that is locked, coming soon or without data.
    /// </summary>
    public override void SetEnabled(bool enabled) => base.SetEnabled(enabled && _data is { IsLocked: false, IsComingSoon: false });
}
