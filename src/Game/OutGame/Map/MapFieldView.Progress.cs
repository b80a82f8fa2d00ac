using Ostra.OutGame.Offers;
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Map;

/// <summary>
/// This part: shows what has happened since the player last saw the map, in this order: a better rank, stories and celebrations of the map
/// and its area, the first clear of a stage, a completed lap, and a new bonus stage. After a failure, the player can still go on.
/// </summary>
partial class MapFieldView
{
    async Task PresentProgress(MapProgressInfo progress)
    {
        var leadsAway = false;
        try
        {
            leadsAway = await ShowProgress(progress);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Log.Exception(failure);
        }
        if (leadsAway) return;
        OnProgressShown();
        EventBus.Instance.Publish(new TutorialMapReadyAction());
    }

    protected virtual void OnProgressShown() { }

    /// <returns>Whether the player is led to another map.</returns>
    async Task<bool> ShowProgress(MapProgressInfo progress)
    {
        var played = Nodes.FirstOrDefault(node => node.StageId == progress.CurrentStageId) ?? Nodes[0];
        var reached = Nodes.FirstOrDefault(node => node.StageId == progress.FrontierStageId) ?? played;
        await ShowArrival(played, reached, progress.LeaderCharacterId);

        if (progress.CountryOpeningPending) await OpenCountry(progress);
        if (progress.StartStoryPending)
        {
            // Capture the map before the celebration, which would still be visible behind the story.
            var map = await CaptureMap();
            await ShowEffect(progress, MapEventKind.Start, MapStore.Instance.StartStoryShown);
            await PlayStory(progress, map);
            MapAPI.SetStartStoryShown(progress.MapId, true);
            if (progress.Country == CountryType.America) EventBus.Instance.Publish(new CheckNewCountryNoticeAction(CountryType.Re));
            // The player may have cleared the map before its opening story was shown. Then the story for clearing it comes next.
            progress = progress with { StoryPath = MapStoryAPI.GetClearStoryPath(progress.ResourceMapId, progress.Lap) };
        }
        if (progress is { MapClearStoryPending: true, AreaCleared: false })
        {
            var map = await CaptureMap();
            await PlayStory(progress);
            await ShowEffect(progress, MapEventKind.Clear, MapStore.Instance.ClearStoryShown, map);
        }
        if (progress.AreaCleared)
        {
            Analytics.AreaComplete(progress.AreaId);
            var map = await CaptureMap();
            await PlayStory(progress);
            await ShowEffect(progress, MapEventKind.AreaClear, MapStore.Instance.LapClearStoryShown, map);
        }
        if (played.Appearance == NodeEffect.FirstClear)
        {
            await PresentFirstClear(played, reached, progress.LeaderCharacterId);
            EventBus.Instance.Publish(new MarkFirstClearShownAction());
        }
        if (progress.LapCleared) return await CelebrateLap(progress);
        await OfferForClearAsync();
        return false;
    }

    /// <summary>Plays the region's opening story for players who haven't come through the list of regions, which plays it itself.</summary>
    async Task OpenCountry(MapProgressInfo progress)
    {
        if (progress.StartStoryPending)
            await StoryPlayer.PlayAsync(MapStoryStore.OpeningOf(progress.Country).Path, await CaptureMap(), Node.Life);
        EventBus.Instance.Publish(new MarkCountryOpenedAction(progress.Country));
        // This region is open now, so arrows no longer need to lead the player to it.
        EventBus.Instance.Publish(new FindUnlockableCountryAction(false));
    }

    /// <summary>Celebrates that a lap of a country is cleared, and leads the player on.</summary>
    async Task<bool> CelebrateLap(MapProgressInfo progress)
    {
        var country = progress.Country;
        await StoryPlayer.PlayAsync(MapStoryAPI.GetEndingPath(country, progress.Lap), await CaptureMap(), Node.Life);
        PlayMapMusic(country);
        EventBus.Instance.Publish(new MarkAllClearStoryShownAction());
        var (title, message) = DescribeLap(progress);
        await Notices.TellWithClose(title, message).OnClose.FirstOrDefaultAsync(Unit.Default, Node.Life);
        await OfferForClearAsync();
        if (progress is { HasNextLap: true, CountryNewlyOpened: true })
        {
            // Arrows lead to the next country from here. Everything else has to wait for the next visit, as it would get in their way.
            EnableSpots();
            EventBus.Instance.Publish(new FindUnlockableCountryAction(true));
            return true;
        }
        GoToMapOf(progress.HasNextLap ? progress.NextLapFirstStageId : 0);
        return true;
    }

    /// <summary>Right after a battle, shows the offers for players who have cleared a certain stage.</summary>
    async Task OfferForClearAsync()
    {
        if (MapStore.Instance.FromScene != SceneNames.InGame) return;
        foreach (var offer in ShopPackStore.Instance.AppealQueue.Where(offer =>
            offer.SaleConditionType == ShopAppealCondition.StageClear).ToArray())
        {
            await FreeScreen.WaitAsync(Node.Life);
            MapStore.Instance.HasOffered = true;
            await OfferPopup.ShowAsync(offer, Node.Life);
        }
    }

    static (string Title, string Message) DescribeLap(MapProgressInfo progress)
    {
        var country = progress.Country;
        var isJapan = progress.Country == CountryType.Japan;
        var name = MapMasterAPI.GetCountryTitle(country);
        var title = isJapan && progress.HasNextLap ? LocalizedText.Get("map-field-view-all-clear-popup-title")
            : CommonTexts.Format("country_map_field_all_clear_popup_title", name);
        return (title, progress switch
        {
            { HasNextLap: false } => WithRoadsLeft(CommonTexts.Format("country_all_clear_map_limit_description", name)),
            { CountryNewlyOpened: true } when isJapan => CommonTexts.GetText("all_clear_one_lap_description"),
            { CountryNewlyOpened: true } => CommonTexts.Format("all_clear_one_lap_country_description", name, MapMasterAPI.GetCountryTitle(country + 1)),
            _ when isJapan => CommonTexts.Format("all_clear_map_description", progress.NextLap),
            _ => CommonTexts.Format("country_all_clear_map_description", name, progress.NextLap),
        });
    }

    async Task PlayStory(MapProgressInfo progress, Texture? behind = null)
    {
        await StoryPlayer.PlayAsync(progress.StoryPath, behind ?? await CaptureMap(), Node.Life);
        PlayMapMusic(progress.Country);
    }

    /// <summary>Takes the picture of the screen that is shown behind the next story, after the player has closed all popups.</summary>
    async Task<Texture> CaptureMap()
    {
        await FreeScreen.WaitAsync(Node.Life);
        return await Capture.Screen(Node.Life);
    }

    /// <param name="behind">A picture of the map, taken before a story that comes first. Taken afterwards, it would let the map flash up.</param>
    async Task ShowEffect(MapProgressInfo progress, MapEventKind kind, Observable<Unit> shown, Texture? behind = null)
    {
        var ended = shown.FirstAsync(Node.Life);
        SceneNavigator.OpenSubScene(new MapEffectSceneContext(
            kind, progress.ResourceAreaId, progress.ResourceMapId, progress.LapCleared, progress.MapId,
            behind ?? await CaptureMap()));
        await ended;
    }

    async Task EnableNodes(bool isSecretUnlocked)
    {
        var noticeClosed = Task.CompletedTask;
        try
        {
            if (isSecretUnlocked && Nodes.FirstOrDefault(node => node.NodeType == NodeKind.Secret) is { } secret)
            {
                if (secret.LockState == StageState.Lock) secret.LockState = StageState.UnLock;
                await UnlockNode(secret);
                await FreeScreen.WaitAsync(Node.Life);
                noticeClosed = Notices.TellWithClose(PopupTexts.Confirm, LocalizedText.Get("map-field-view-secret-stage-popup-content")).OnClose
                    .FirstOrDefaultAsync(Unit.Default, Node.Life);
            }
        }
        finally
        {
            EnableSpots();
        }
        await noticeClosed;
        await PlayLimitedStory();
        EventBus.Instance.Publish(new MapReadyAction());
    }

    /// <summary>Plays the most important limited story that the player hasn't seen yet, unless the tutorial is still running.</summary>
    async Task PlayLimitedStory()
    {
        if (Settings.GetInt(SettingKeys.IsTutorialCompleted) != 1) return;
        if (MapStore.Instance.MapNotices.MaxBy(notice => notice.Priority) is not { } story) return;
        await StoryPlayer.PlayAsync("Limited/" + story.StoryName, await CaptureMap(), Node.Life);
        EventBus.Instance.Publish(new SetMapNoticeReadAction(story.LimitedStoryId, true));
        PlayMapMusic(MapStore.Instance.CurrentCountry);
    }

    public static void PlayMapMusic(CountryType country) =>
        AudioMixerOperator.Instance.Play(SoundCatalogue.Group.Bgm.Root, GetMapBgmPath(country), isLoop: true, bindOnScene: false);

    public static string GetMapBgmPath(CountryType country)
    {
        var own = MapStore.Instance.MapBgmPath;
        if (own is not ("" or AppConstants.UnsetText)) return "Audio/BGM/" + own;
        return country is CountryType.Japan or CountryType.Re ? SoundCatalogue.Bgm.Map : $"Audio/BGM/bgm_map{(int)country}";
    }
}
