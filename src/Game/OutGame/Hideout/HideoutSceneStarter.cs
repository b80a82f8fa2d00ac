using Ostra.Stores;

namespace Ostra.OutGame.Hideout;

/// <summary>The player's own hideout. While the player visits others it waits below.</summary>
public sealed partial class HideoutSceneStarter : RoomSceneStarter<HideoutSceneStarter, HideoutSceneContext>
{
    public const string Music = "Audio/BGM/bgm_hideout";

    RootView _rootView = null!;
    SocialGiftView _socialGiftView = null!;
    VoicePackAppealView _voicePackAppealView = null!;
    readonly PlayerHideoutData _data = new();
    readonly WaitingScreens _own = new();

    protected override bool ClearsBus => true;
    protected override HideoutSceneContext CreateDefaultContext() => new();

    protected override async Task OnLaunchAsync(CancellationToken token)
    {
        Instance = this;
        RegisterServices();
        _data.Initialize();

        await BadgeStore.Instance.RefreshAsync(token, fetchFriendRequests: false, NotificationType.HasNewHideOutRewards);
        await RefreshLikesAsync(token);
        // The player may have left meanwhile.
        Node.Life.ThrowIfCancellationRequested();
        _rootView.Setup();
        if (Context.SourceSceneName == SceneNames.Hideout) _rootView.Arrive();
        GoOnWithBgm(Music);
        _sceneTransitionAnimation.Play("Show");
        SceneNavigator.OpenSubScene(new FooterSceneContext(OnSceneName, "Show"));
    }

    /// <summary>A visit puts its own in their place.</summary>
    void RegisterServices()
    {
        var locator = Locator.Instance;
        locator.Register<IHideoutStore>(HideoutCoreStore.Instance);
        locator.Register<IHideoutActionCreator>(new HideoutActionCreator());
        locator.Register<IHideoutSceneContext>(_environment);
        locator.Register<IHideoutData>(_data);
    }

    protected override void OnLaunchFailed(Exception failure) =>
        HideoutErrorHandler.ShowError(failure, LocalizedText.Get("hideout-scene-starter-on-start-error-title"),
            LocalizedText.Get("hideout-scene-starter-on-start-error-description"));

    /// <summary>The room is open without them too.</summary>
    static async Task RefreshLikesAsync(CancellationToken token)
    {
        try
        {
            await SocialActions.UpdateReceivedLikeInformation(token);
        }
        catch (SocialException failure)
        {
            Log.Warning(failure.Message);
        }
    }

    async Task RefreshScoreAsync()
    {
        try
        {
            await SocialActions.RefreshHideoutScore(Node.Life);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Log.Warning($"others hear of the score later: {failure.Message}");
        }
    }

    protected override void OnLaunched() => Node.Run(async () =>
    {
        Node.Run(RefreshScoreAsync);
        try
        {
            await _socialGiftView.StartGiftProgress(Node.Life);
            await _voicePackAppealView.Appeal(Node.Life);
            var lessons = TutorialStore.Instance;
            // One after the other: how to furnish, then that there are more hideouts.
            lessons.TutorialCompleted.Where(lesson => lesson == TutorialType.EditHideOut).Take(1)
                .Subscribe(_ => lessons.ShowTutorialIfNew(TutorialType.HideoutLocate)).AddTo(this);
            lessons.ShowTutorialIfNew(TutorialType.EditHideOut);
        }
        finally
        {
            // The room is open without them too.
            _gestures.Free();
        }
    });

    /// <summary>The player goes visiting. The loading screen stays until the other room is there.</summary>
    public async Task PauseScene()
    {
        await PrepareUnloadSceneAsync("", CancellationToken.None);
        _own.Hide(Node.Scene, except: Node);
        EventBus.Instance.Publish(new HideoutPausedMessage());
    }

    /// <summary>The player is home again.</summary>
    public async Task ResumeScene()
    {
        RegisterServices();
        _own.Show();
        EventBus.Instance.Publish(new HideoutResumedMessage());
        _rootView.Arrive();
        PlayBgm(Music);
        _sceneTransitionAnimation.Play("Show");
        EventBus.Instance.Publish(new SelectFooterSceneAction(OnSceneName));
        EventBus.Instance.Publish(new PlayFooterAnimationAction("Show"));
        await RefreshLikesAsync(Node.Life);
        await LoadingScreen.Instance.HideAsync(CancellationToken.None, LoadingScreenKind.Animation);
        try
        {
            // Some may have been earned meanwhile.
            await _socialGiftView.StartGiftProgress(Node.Life);
        }
        finally
        {
            _gestures.Free();
        }
    }
}
