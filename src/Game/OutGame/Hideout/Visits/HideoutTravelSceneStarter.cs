using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Hideout;

/// <summary>
/// Another player's hideout, as it was published. From here the player goes on to the next one, or back to where they came from.
/// </summary>
public sealed class HideoutTravelSceneStarter : RoomSceneStarter<HideoutTravelSceneStarter, HideoutTravelSceneContext>
{
    const string BgmGroup = SoundCatalogue.Group.Bgm.Root;

    /// <summary>The owner of the empty room that is shown if the scene is opened without a target.</summary>
    static readonly SocialUser Nobody = new("", IsFriend: true, SentLikeToday: true, "", "", Level: 1, Title: 0, DeckPower: 0,
        HighestDeckPower: 0, DateTime.UnixEpoch);

    TravelRootView _rootView = null!;
    readonly HiddenScreens _below = new();
    HeaderDisplayMode _headerBelow;
    string _musicBelow = "";
    int _popupGroup = -1;
    Exception? _failure;

    protected override bool WatchesBackground => false;
    protected override bool HidesLoadingPicture => true;   // the loading screen was shown before this scene was opened
    protected override HideoutTravelSceneContext CreateDefaultContext() => new(IsReturnVisit: false, Nobody);

    protected override async Task OnLaunchAsync(CancellationToken token)
    {
        Instance = this;
        PopupProvider.Instance.InvisualizePopupGroup(out _popupGroup);
        var locator = Locator.Instance;
        locator.Register<IHideoutStore>(TravelHideoutStore.Instance);
        locator.Register<IHideoutActionCreator>(new HideoutTravelActionCreator());
        locator.Register<IHideoutSceneContext>(_environment);
        if (HideoutSceneStarter.Instance is null) CoverScreens();
        await ShowRoomAsync(token);
    }

    /// <summary>Hides the screens below this one. If the player's own hideout is below, it has already been hidden by its `PauseScene`.</summary>
    void CoverScreens()
    {
        _musicBelow = AudioMixerOperator.Instance.FetchLastPlayAudioClipPath(BgmGroup);
        _headerBelow = HeaderStore.Instance.DisplayMode.CurrentValue;
        EventBus.Instance.Publish(new SetHeaderDisplayModeAction(HeaderDisplayMode.Invisible));
        EventBus.Instance.Publish(new PlayHeaderAnimationAction("Hide"));
        foreach (var screen in Scenes.All.Where(IsCovered).ToArray()) _below.Hide(screen);

        bool IsCovered(Scene screen) => screen != Node.Scene
            && screen.Name is not (SceneNames.OutGameHeader or SceneNames.OutGameFooter) && Scenes.Exists(screen.Name);
    }

    async Task ShowRoomAsync(CancellationToken token)
    {
        var host = Context.Target ?? Nobody;
        var room = new TravelHideoutData(await FetchRoomAsync(host.UserId, token));
        token.ThrowIfCancellationRequested();   // the player may be back in their own hideout, whose data must stay registered
        Locator.Instance.Register<IHideoutData>(room);
        room.Initialize();
        _rootView.Setup(host);
        PlayBgm(HideoutSceneStarter.Music);
        _sceneTransitionAnimation.Play("Show");
        EventBus.Instance.Publish(new SelectFooterSceneAction(SceneNames.HideoutTravel));
        EventBus.Instance.Publish(new PlayFooterAnimationAction("Show"));
    }

    /// <summary>
    /// Returns an empty room if the host hasn't published any, or if it can't be fetched or read.
    /// After a failed download, the visitor sees an error message, as the room may not be empty.
    /// </summary>
    async Task<HideoutLayoutDocument> FetchRoomAsync(string host, CancellationToken token)
    {
        _failure = null;
        try
        {
            if (await UserDataSnapshots.LoadHideoutLayoutAsync(host, token) is not { } room) return HideoutLayoutDocument.CreateDefault();
            return room.Furnitures.Count + room.Characters.Count + room.AnotherCostumes.Count <= GridCoordinates.XSize * GridCoordinates.YSize ? room
                : throw new FormatException("it has more things than cells");
        }
        catch (Exception failure) when (!token.IsCancellationRequested)
        {
            Log.Warning($"the hideout of {host} can't be shown: {failure.Message}");
            if (failure is not FormatException) _failure = failure;
            return HideoutLayoutDocument.CreateDefault();
        }
    }

    protected override void OnLaunched()
    {
        _gestures.Free();
        if (_failure is not null)
            ErrorPopupUtility.ShowClosePopup(
                LocalizedText.Get("hideout-travel-scene-starter-on-start-error-title"), ExceptionTexts.DefaultExceptionMessage, _failure);
    }

    protected override void OnLaunchFailed(Exception failure) => HideoutErrorHandler.ShowError(failure,
        LocalizedText.Get("hideout-travel-scene-starter-on-start-error-title"),
        LocalizedText.Get("hideout-travel-scene-starter-on-start-error-description"));

    /// <summary>Goes on to another player's hideout.</summary>
    public async Task ReStartScene(SocialUser host)
    {
        try
        {
            await PrepareUnloadSceneAsync("", CancellationToken.None);
            Node.Life.ThrowIfCancellationRequested();   // the player has left through a tab of the footer
            // Remove the elements of the previous room before new cells are created.
            HideoutServices.ActionCreator.LoadLayout(isUseDefault: true);
            ReceiveContext(Context with { Target = host });
            await ShowRoomAsync(Node.Life);
            await LoadingScreen.Instance.HideAsync(CancellationToken.None, LoadingScreenKind.Animation);
            OnLaunched();
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            OnLaunchFailed(failure);
            throw;
        }
    }

    /// <summary>Closes the visit and returns to where the player came from.</summary>
    public async Task UnLoadScene()
    {
        try
        {
            await PrepareUnloadSceneAsync("", CancellationToken.None);
            Node.Life.ThrowIfCancellationRequested();   // the player has left through a tab of the footer
            SceneNavigator.RemoveSceneIfLoaded(SceneNames.HideoutTravel);
            await Wait.Until(() => !SceneNavigator.IsSceneLoaded(SceneNames.HideoutTravel), CancellationToken.None);
            PopupProvider.Instance.VisualizeCurrentPopupGroup(_popupGroup);
            if (HideoutSceneStarter.Instance is { } home) await home.ResumeScene();
            else await UncoverScreensAsync();
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            OnLaunchFailed(failure);
            throw;
        }
    }

    Task UncoverScreensAsync()
    {
        _below.Show();
        EventBus.Instance.Publish(new SetHeaderDisplayModeAction(_headerBelow));
        EventBus.Instance.Publish(new PlayHeaderAnimationAction("Show"));
        EventBus.Instance.Publish(new SelectFooterSceneAction(Scenes.Active.Name));
        EventBus.Instance.Publish(new PlayFooterAnimationAction("Show"));
        if (_musicBelow != "") PlayBgm(_musicBelow);
        return LoadingScreen.Instance.HideAsync(CancellationToken.None, LoadingScreenKind.Animation);
    }
}
