using Ostra.InGame.Define.Parameter;
using Ostra.Stores;
using Ostra.UI;
using Shared.Audio;

namespace Ostra.OutGame.Stage;

/// <summary>The maps of a country abroad, an area a page, also those that the player hasn't come to.</summary>
public sealed class SelectMapStagePopup : BasePopup
{
    Image _headerImage = null!;
    Text _arenaName = null!, _pageView = null!;
    Node _pagerObject = null!, _cells = null!;
    Template _cell = null!;
    LapTabs _lapTabs = null!;
    CommonButton _closeButton = null!, _leftButton = null!, _rightButton = null!;
    IReadOnlyList<AbroadAreaEntry> _areas = [];
    int _page;

    public override IButtonInput YesButtonInput => ButtonInputs.Empty;
    public override IButtonInput CloseButtonInput => _closeButton;

    public void Setup(int currentAreaId, IReadOnlyList<AbroadAreaEntry> areas)
    {
        UpdateAllProgress(areas, currentAreaId);
        if (areas.ElementAtOrDefault(_page) is { } area)
        {
            _headerImage.Sprite = ResourceLoader.LoadOutGameBanner($"SelectMap/header_select_map_{(int)area.Country:D3}");
            _lapTabs.Setup(area.PlayedLaps, area.Lap, lap => EventBus.Instance.Publish(new ShowAbroadMapSelectAction(lap, area.Country)));
        }
        BindPager(_leftButton, -1);
        BindPager(_rightButton, 1);
        Setup(useDefaultButtonSE: true);
    }

    /// <summary>Another lap.</summary>
    public void UpdateAllProgress(IReadOnlyList<AbroadAreaEntry> areas, int currentAreaId = 0)
    {
        _areas = areas;
        _pagerObject.Active = areas.Count > 1;
        ShowPage(Math.Max(0, areas.ToList().FindIndex(area => area.AreaId == currentAreaId)));
    }

    public (SelectMapStageCellView? Cell, AbroadMapEntry? Map) GetFirstCell() =>
        _areas.ElementAtOrDefault(_page)?.Maps is [var map, ..] ? (_cells.Below<SelectMapStageCellView>(), map) : default;

    void BindPager(CommonButton button, int step)
    {
        button.Setup(SoundCatalogue.Se.Select, 500);
        button.OnClickDefendChattering.Where(_ => _page + step >= 0 && _page + step < _areas.Count).Subscribe(_ => ShowPage(_page + step)).AddTo(this);
    }

    void ShowPage(int page)
    {
        foreach (var cell in _cells.Children.ToArray()) cell.Destroy();
        if (_areas.ElementAtOrDefault(_page = page) is not { } area) return;
        (_arenaName.Value, _pageView.Value) = (area.AreaName, $"{page + 1}/{_areas.Count}");
        foreach (var map in area.Maps) _cell.Create<SelectMapStageCellView>(_cells).Setup(map);
    }
}

/// <summary>One map abroad, with the enemy that waits at its end.</summary>
public sealed class SelectMapStageCellView : Component
{
    CommonButton _cellButton = null!;
    Image _backGroundImage = null!, _charaImg = null!;
    Text _stageText = null!, _clearCount = null!, _clearRankSCount = null!;
    Node _clearCountObject = null!, _newObject = null!, _clearObject = null!, _allRankSObject = null!, _crownObject = null!, _lockObject = null!;

    public void Setup(AbroadMapEntry map)
    {
        _backGroundImage.Sprite = ResourceLoader.LoadEnemyBackgroundSprite(map.BossStageId, StageType.Normal);
        _charaImg.Node.Active = !map.IsLocked && map.BossCharacterId > 0;
        if (_charaImg.Node.Active) _charaImg.Sprite = ResourceLoader.LoadCharacterThumbSprite(map.BossCharacterId, "default");
        _stageText.Value = map.MapName;
        _clearCountObject.Active = !map.IsLocked && map.StageCount > 0;
        (_clearCount.Value, _clearRankSCount.Value) = ($"{map.ClearedCount}/{map.StageCount}", $"{map.SRankCount}/{map.StageCount}");
        (_lockObject.Active, _newObject.Active, _crownObject.Active) = (map.IsLocked, map.IsNew && !map.IsLocked, map.AllSecretsS);
        _allRankSObject.Active = map.StageCount > 0 && map.SRankCount >= map.StageCount;
        _clearObject.Active = map.StageCount > 0 && map.ClearedCount >= map.StageCount && !_allRankSObject.Active;
        _cellButton.Setup(SoundCatalogue.Se.Pop, 1000);
        _cellButton.SetInteractable(!map.IsLocked);
        _cellButton.OnClickOnce.Subscribe(_ => SelectMapButton.GoTo(map.BossStageId)).AddTo(this);
    }
}
