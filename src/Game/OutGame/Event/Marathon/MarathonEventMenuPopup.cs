/*
 * Fills the marathon menu from one MarathonMenuDto: progress, a cell for each district and boss,
 * and links to missions and recruiting. Setup creates the cells from templates under a shared
 * parent and hands each its own DTO. Call it once per popup, as each call adds further cells and
 * subscriptions. District cells select a district in the model and reload the map scene, while
 * boss cells only publish an action.
 */
using Ostra.Stores;

namespace Ostra.OutGame.Event.Marathon;

/// <summary>Shows the progress in a marathon, and leads to its other districts, its bosses, missions and recruiting.</summary>
public sealed class MarathonEventMenuPopup : ClosePopup
{
    Image _eventBanner = null!, _eventGachaBanner = null!;
    Node _conquest = null!, _complete = null!, _eventGacha = null!, _buttonContent = null!;
    Text _endTerm = null!, _clearCount = null!, _clearCountSRank = null!;
    CommonButton _limitedMissionButton = null!, _eventGachaBannerButton = null!;
    Noti _limitedMissionNoti = null!;
    Template _mapButtonTemplate = null!, _bossButtonTemplate = null!;

    public void Setup(MarathonMenuDto menu)
    {
        _eventBanner.Sprite = ResourceLoader.LoadEventBanner(EventKind.Marathon, menu.EventId);
        _conquest.Active = menu.NodeCount == menu.RankSClearCount;
        // Relies on the line above: conquest hides complete, so at most one mark shows. With 10
        // nodes, 10 clears and 7 S ranks give complete; 10 S ranks give conquest alone.
        _complete.Active = menu.NodeCount == menu.ClearCount && !_conquest.Active;
        _endTerm.Value = menu.EndTermText;
        _clearCount.Value = $"{menu.ClearCount}/{menu.NodeCount}";
        _clearCountSRank.Value = $"{menu.RankSClearCount}/{menu.NodeCount}";
        foreach (var map in menu.MapButtons) _mapButtonTemplate.Create<MenuMapButtonCellView>(_buttonContent).Setup(map);
        foreach (var boss in menu.BossButtons) _bossButtonTemplate.Create<MenuBossButtonCellView>(_buttonContent).Setup(boss);

        _limitedMissionButton.Node.Active = menu.HasLimitedMission;
        // Adds up the counts of all entries, and keeps the badge current while the popup lives.
        MissionStore.Instance.LimitedReceivableCounts.Subscribe(counts => _limitedMissionNoti.SetNoti(counts.Values.Sum())).AddTo(this);
        _limitedMissionButton.OnClickOnce.Subscribe(_ => SceneNavigator.ChangeScene(new MissionSceneContext(MissionCategory.Limited, menu.LimitedMissionId)))
            .AddTo(this);
        _eventGacha.Active = menu.GachaBannerName.Length > 0;
        // The name may be empty, so the sprite is only loaded when the banner is shown.
        if (_eventGacha.Active) _eventGachaBanner.Sprite = ResourceLoader.LoadSpriteByPath(menu.GachaBannerName);
        _eventGachaBannerButton.OnClickOnce.Subscribe(_ => SceneNavigator.ChangeScene(new GachaTopSceneContext(menu.GachaId))).AddTo(this);
        Setup(useDefaultButtonSE: true);
    }
}

/// <summary>Leads to another district.</summary>
public sealed class MenuMapButtonCellView : Component
{
    CommonButton _anotherMapButton = null!;
    Text _anotherMapText = null!, _anotherMapLockText = null!;
    Node _anotherMapLockObj = null!;

    public void Setup(MarathonMapButtonDto map)
    {
        _anotherMapButton.SetInteractable(map.IsInteractable);
        _anotherMapText.Value = LocalizedText.Format("marathon-event-menu-popup-another-map", map.MapNumber);
        _anotherMapLockObj.Active = !map.IsInteractable;
        // A locked district names its condition. An unlocked one that can't be entered yet names
        // the district before it: for map 3, the text gets 2.
        _anotherMapLockText.Value = map.IsUnlocked
            ? LocalizedText.Format("marathon-event-menu-popup-another-map-unreached", map.MapNumber - 1)
            : LocalizedText.Format("marathon-event-menu-popup-another-map-lock", map.LockConditionText);
        _anotherMapButton.OnClickOnce.Subscribe(_ =>
        {
            // Select before reloading: ReloadMap takes no district and builds its context from the
            // model, so the choice must reach the model first.
            EventBus.Instance.Publish(new MarathonSelectMapAction(map.MarathonDetailId));
            MarathonEventMapFieldView.ReloadMap();
        }).AddTo(this);
    }
}

/// <summary>Leads straight to the boss of a district, once it was met.</summary>
public sealed class MenuBossButtonCellView : Component
{
    CommonButton _bossButton = null!;
    Image _bossThumb = null!;
    Text _bossAreaText = null!, _bossLevelText = null!, _bossLockText = null!;
    Node _bossLockObj = null!;

    public void Setup(MarathonBossButtonDto boss)
    {
        _bossButton.SetInteractable(boss.IsUnlocked);
        _bossThumb.Node.Active = boss.IsUnlocked;
        // A boss that is still locked gets no picture, so its thumbnail isn't loaded either.
        if (boss.IsUnlocked) _bossThumb.Sprite = ResourceLoader.LoadCharacterThumbSprite(boss.BossCharacterId, "default");
        _bossAreaText.Value = LocalizedText.Format("marathon-event-menu-popup-boss-area", boss.AreaNumber);
        _bossLevelText.Value = TextFormat.Level(boss.BossLevel);
        _bossLockObj.Active = !boss.IsUnlocked;
        // Names the stage that unlocks the boss as area and stage: area 2 and stage 5 give "2-5".
        _bossLockText.Value = LocalizedText.Format("marathon-event-menu-popup-boss-lock", $"{boss.AreaNumber}-{boss.UnlockStageNumber}");
        _bossButton.WhenTapped(() => EventBus.Instance.Publish(new MarathonOpenBossStageAction(boss.MarathonDetailId)));
    }
}
