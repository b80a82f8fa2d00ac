namespace Ostra.Stores;

/// <summary>This part: the stories of maps and laps, and the countries that open with them.</summary>
partial class MapStore
{
    static readonly Dictionary<CountryType, CountryType> OpenedBy = new()
    {
        [CountryType.America] = CountryType.Japan, [CountryType.Re] = CountryType.Japan, [CountryType.Hawaii] = CountryType.America,
    };

    void OnRefreshProgress(RefreshMapProgressAction action)
    {
        if (_map is null || _area is null || MapAPI.GetMapRecord(MapId) is not { } record) return;
        var isStartTold = record.IsShownStartStory;
        var isClearTold = record.IsShownClearStory;
        var isMapCleared = !isClearTold && StageAPI.IsMapBossCleared(MapId);
        var isAreaCleared = !isClearTold && IsAreaCleared();
        var story = "";
        if (!isStartTold) story = MapStoryAPI.GetStartStoryPath(_map.ResourceMapId, Lap);
        else if (isMapCleared || isAreaCleared) story = MapStoryAPI.GetClearStoryPath(_map.ResourceMapId, Lap);
        var hasNextLap = MapMasterAPI.GetAvailableMaps(Lap + 1, CurrentCountry).Count > 0;
        var nextStage = hasNextLap ? MapMasterAPI.GetStages(Lap + 1, CurrentCountry).FirstOrDefault() : null;
        ProgressUpdated.Publish(new(
            AreaId: AreaId,
            ResourceAreaId: _area.ResourceAreaId,
            ResourceMapId: _map.ResourceMapId,
            CurrentStageId: _currentStage,
            FrontierStageId: _frontierStage,
            LeaderCharacterId: _leader,
            CountryOpeningPending: !StatusMapAPI.IsOpened(CurrentCountry),
            StartStoryPending: !isStartTold,
            MapClearStoryPending: isMapCleared,
            AreaCleared: isAreaCleared,
            LapCleared: IsLapCleared(),
            StoryPath: story,
            Lap: Lap,
            HasNextLap: hasNextLap,
            NextLapFirstStageId: nextStage?.StageId ?? 0,
            Country: (CountryType)record.CountryId,
            MapId: MapId,
            CountryNewlyOpened: OpenCountries()));
    }

    bool IsAreaCleared()
    {
        var maps = MapMasterAPI.GetAvailableMapsOfArea(AreaId, Lap);
        return maps.Count > 0 && maps.TrueForAll(map => StageAPI.IsMapBossCleared(map.MapId));
    }

    /// <summary>Whether all available stages of the lap except bonus stages are cleared, but its ending hasn't been shown yet.</summary>
    bool IsLapCleared() => !MapLapAPI.IsAllClearStoryShown(Lap, CurrentCountry) && StageAPI.IsLapCleared(Lap, CurrentCountry);

    /// <summary>
    /// Opens the countries that follow a country once the player has reached its second lap. Returns whether there is a new
    /// country to announce: one has just opened, or the current one has opened another, but the ending of its first lap wasn't shown yet.
    /// </summary>
    bool OpenCountries()
    {
        var isAnyNew = false;
        foreach (var (country, by) in OpenedBy)
        {
            if (MapAPI.GetLapsWithMaps(by).Count <= 1 || !MapMasterAPI.IsCountryOpen(country)) continue;
            if (MapAPI.GetLapsWithMaps(country).Count > 0) isAnyNew |= by == CurrentCountry && !MapLapAPI.IsAllClearStoryShown(1, by);
            else if (MapMasterAPI.GetFirstStageIdOfCountry(country) is > 0 and var stage)
                RecordStore.Instance.InTransaction(() =>
                {
                    StageAPI.UnlockStage(stage);
                    MapLapAPI.SetAllClearStoryShown(1, false, country);
                    isAnyNew = true;
                });
        }
        return isAnyNew;
    }

    /// <summary>Reports that the map's opening animation has ended. The view then plays the story, and only marks it as seen after that.</summary>
    void OnStartStoryShown(MarkStartStoryShownAction action) => StartStoryShown.Publish();

    void OnClearStoryShown(MarkClearStoryShownAction action)
    {
        MapAPI.SetClearStoryShown(MapId, true);
        ClearStoryShown.Publish();
    }

    void OnAllClearStoryShown(MarkAllClearStoryShownAction action)
    {
        CompleteLap();
        AllClearStoryShown.Publish();
    }

    void OnLapClearStoryShown(MarkLapClearStoryShownAction action)
    {
        // This doesn't complete the lap: only the lap's own ending does.
        MapAPI.SetClearStoryShown(MapId, true);
        LapClearStoryShown.Publish();
    }

    void CompleteLap()
    {
        var isFirstTime = !MapLapAPI.IsAllClearStoryShown(Lap, CurrentCountry);
        RecordStore.Instance.InTransaction(() =>
        {
            MapAPI.SetClearStoryShown(MapId, true);
            if (isFirstTime) PutLapRewardsIntoGiftBox();
            MapLapAPI.SetAllClearStoryShown(Lap, true, CurrentCountry);
            PlayerMissionAPI.AddProgressByKey(MissionKeys.ClearAllStage);
        });
        Analytics.LapClear(CurrentCountry, Lap);
    }

    void PutLapRewardsIntoGiftBox()
    {
        var route = new RewardRouteKey(RewardRoute.MapLapClearReward, [(int)CurrentCountry, Lap]);
        GiftBoxStore.Put([.. LapRewards.Where(reward => reward.Lap == Lap).Select(reward =>
            new GiftItemDto(new((ItemType)reward.ItemId, reward.Amount, reward.OptionId), route,
                LocalizedText.Format("map-store-lap-reward-description", Lap)))]);
    }

    static bool IsOpenedByPredecessor(CountryType country) =>
        !OpenedBy.TryGetValue(country, out var by) || MapLapAPI.IsAllClearStoryShown(1, by);

    void OnCheckNewCountry(CheckNewCountryNoticeAction action)
    {
        if (IsNews(action.Country)) NewCountryNotice.Publish(action.Country);
    }

    static bool IsNews(CountryType country) => country != CountryType.NonContry && !StatusMapAPI.HasShownNewMapNotice(country)
        && !StatusMapAPI.IsOpened(country) && MapMasterAPI.IsCountryOpen(country);

    void OnCheckRe(CheckReNoticeAction action)
    {
        var isDue = IsNews(CountryType.Re) && IsOpenedByPredecessor(CountryType.Re) && StatusMapAPI.IsOpened(CountryType.America);
        ReNewMapNotice.Publish(isDue ? CountryType.Re : CountryType.NonContry);
    }

    void OnFindUnlockableCountry(FindUnlockableCountryAction action)
    {
        var unlockable = StatusMapAPI.GetTutorialPendingCountries()
            .Find(country => OpenedBy.ContainsKey(country) && IsOpenedByPredecessor(country) && MapMasterAPI.IsCountryOpen(country));
        CountryUnlockable.Publish(unlockable);
        if (action.SignalAppealsDone) AppealsDone.Publish();
    }
}
