using Shared.Utility;

namespace Ostra.Stores;

partial class MapStore
{
    public Signal<MapProgressInfo> ProgressUpdated { get; } = new();
    public Signal<bool> SecretStageUnlocked { get; } = new();
    public Signal<(bool IsPending, int StageId)> FirstClearInfo { get; } = new();
    public Signal<Unit> SecretCheckDone { get; } = new();

    /// <summary>The player has just come to the map from another scene: offers can be shown now.</summary>
    public Signal<Unit> AppealTiming { get; } = new();
    public Signal<Unit> AppealsDone { get; } = new();
    public Signal<MapStageDetail> StageDetailReady { get; } = new();
    public Signal<BonusStageDto> RankProgressReady { get; } = new();
    public Signal<StageEnemyDto> SkillDetailReady { get; } = new();
    public Signal<CountryType> NewCountryNotice { get; } = new();

    /// <summary>The country Re if the player has to be told that it has opened, or else NonContry.</summary>
    public Signal<CountryType> ReNewMapNotice { get; } = new();
    /// <summary>A country that has opened and wasn't visited yet, or NonContry.</summary>
    public Signal<CountryType> CountryUnlockable { get; } = new();

    public Signal<Unit> StartStoryShown { get; } = new();
    public Signal<Unit> ClearStoryShown { get; } = new();
    public Signal<Unit> AllClearStoryShown { get; } = new();
    public Signal<Unit> LapClearStoryShown { get; } = new();

    /// <summary>The id of the open event exchange, and the icon of what is paid with there. The id is 0 if no exchange is open.</summary>
    public Signal<(int ExchangeId, Sprite? Icon)> SpecialIconReady { get; } = new();
    public Signal<string> OfficialUrlRequested { get; } = new();

    /// <summary>The button of the footer at which the tutorial points. Published without a press, despite the name.</summary>
    public Signal<(Node? Button, string SceneName)> FooterButtonPressed { get; } = new();

    /// <summary>The banner of the game's shop on the web.</summary>
    public Signal<OapBannerDto> PendingNotificationReady { get; } = new();

    public void RegisterActions(EventBus bus)
    {
        bus.Register<RefreshMapProgressAction>(OnRefreshProgress);
        bus.Register<TutorialMapReadyAction>(OnCheckSecretStage);
        bus.Register<MapReadyAction>(_ => (FromScene == SceneNames.OutGameMap ? AppealsDone : AppealTiming).Publish());
        bus.Register<AppealsDoneAction>(_ => AppealsDone.Publish());
        bus.Register<ShowStageDetailAction>(OnShowStageDetail);
        bus.Register<ShowMapSkillDetailAction>(action => SkillDetailReady.Publish(StageEnemyDetails.Of(action.Source)));
        bus.Register<ShowAreaSelectAction>(OnShowAreaSelect);
        bus.Register<ShowMapSelectAction>(OnShowMapSelect);
        bus.Register<ShowCountrySelectAction>(OnShowCountrySelect);
        bus.Register<SaveLoadingCountryAction>(OnSaveLoadingCountry);
        bus.Register<ShowAbroadMapSelectAction>(action => AbroadMapSelectReady.Publish(SelectAbroad(action.Lap, action.Country)));
        bus.Register<ShowMapRankProgressAction>(OnShowRankProgress);
        bus.Register<CheckNewCountryNoticeAction>(OnCheckNewCountry);
        bus.Register<CheckReNoticeAction>(OnCheckRe);
        bus.Register<MarkNewMapNoticeShownAction>(action => StatusMapAPI.SetNewMapNoticeShown(action.Country));
        bus.Register<MarkStartStoryShownAction>(OnStartStoryShown);
        bus.Register<MarkClearStoryShownAction>(OnClearStoryShown);
        bus.Register<MarkAllClearStoryShownAction>(OnAllClearStoryShown);
        bus.Register<MarkLapClearStoryShownAction>(OnLapClearStoryShown);
        bus.Register<FindUnlockableCountryAction>(OnFindUnlockableCountry);
        bus.Register<MarkCountryOpenedAction>(action => StatusMapAPI.SetTutorialCleared(action.Country));
        bus.Register<MarkFirstClearShownAction>(_ => StatusMapAPI.SetFirstClearNormalStage(CurrentCountry, false));
        bus.Register<SetMapNoticeReadAction>(action => LimitedStoryAPI.SetWatched(action.NoticeId, action.Read));
        bus.Register<FooterTutorialTargetAction>(action => FooterButtonPressed.Publish((action.Button, action.SceneName)));
        bus.Register<ShowSpecialIconAction>(OnShowSpecialIcon);
        bus.Register<ShowOfficialUrlAction>(action => OfficialUrlRequested.Publish(action.Url));
        bus.Register<ShowPendingNotificationAction>(action => PendingNotificationReady.Publish(action.Notification));
        bus.Register<ToggleShopAppealAction>(OnToggleShopAppeal);
    }

    void OnCheckSecretStage(TutorialMapReadyAction action)
    {
        SecretStageUnlocked.Publish(StageAPI.TryUnlockSecretStage(MapId));
        FirstClearInfo.Publish((_isFirstClearPending, _currentStage));
        SecretCheckDone.Publish();
    }

    /// <summary>
    /// Saves the destination before the map changes, so that the player continues there even if the game is closed
    /// meanwhile. The arrow that leads to a new country isn't shown again once the player has followed it.
    /// </summary>
    void OnSaveLoadingCountry(SaveLoadingCountryAction action)
    {
        var country = (int)CountryUtility.CountryOf(action.StageId);
        Settings.Set(SettingKeys.LoadingImageCountryId, country);
        StatusAPI.SetStayCountryId(country);
    }

    void OnToggleShopAppeal(ToggleShopAppealAction action)
    {
        _shopAppealExpanded.Value = !_shopAppealExpanded.Value;
        StatusAPI.SetIsExpandedShopAppeal(_shopAppealExpanded.Value);
    }

    /// <summary>Publishes the open event exchange, with the icon of what is paid with there.</summary>
    void OnShowSpecialIcon(ShowSpecialIconAction action)
    {
        var exchange = ExchangeAPI.GetOpenExchangeEventEntity()?.ExchangeId ?? 0;
        var offer = exchange == 0 ? null : ExchangeAPI.GetExchangeItemEntitiesOf(exchange).FirstOrDefault();
        var icon = offer is null ? null : ResourceLoader.LoadItemThumbSprite((ItemType)offer.CostItemType, offer.CostItemOptionId);
        SpecialIconReady.Publish((exchange, icon));
    }

    void OnShowStageDetail(ShowStageDetailAction action)
    {
        var node = action.Node;
        var stageId = node.StageId;
        var title = _areaTitle.Value is { } area ? MapMasterAPI.TitleOf(area.AreaName, area.MapName) : "";
        var stage = StageAPI.GetStage(stageId);
        var kinds = StageRewardLines.KindsLeft(stage?.ClearCount ?? 0, stage is { IsReceiveSRankReward: true },
            StatusAPI.IsTutorialFinished());
        StageDetailReady.Publish(new(
            StageMasterAPI.BuildMapStageParameter(stageId, withEnemies: true), node, title, StaminaStore.Instance.Stamina.CurrentValue,
            StageRewardLines.Preview(kinds, kind => StageRewardMasterAPI.GetStageRewards(stageId, kind)),
            StageExceptionMasterAPI.IsSkipTarget(StageType.Normal, stageId), ItemInventoryAPI.GetAmount(ItemType.SkipTicket)));
    }

    void OnShowRankProgress(ShowMapRankProgressAction action)
    {
        var (stages, _, rankS) = CountStages(MapId);
        RankProgressReady.Publish(new(_map?.MapName ?? "", rankS, stages));
    }
}
