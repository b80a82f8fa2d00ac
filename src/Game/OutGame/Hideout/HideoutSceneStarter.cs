using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Hideout;

/// <summary>The player's own hideout. While the player visits others it stays loaded, but hidden.</summary>
public sealed partial class HideoutSceneStarter : RoomSceneStarter<HideoutSceneStarter, HideoutSceneContext>
{
    public const string Music = SoundCatalogue.Bgm.Hideout;

    RootView _rootView = null!;
    SocialGiftView _socialGiftView = null!;
    VoicePackAppealView _voicePackAppealView = null!;
    readonly PlayerHideoutData _data = new();
    readonly HiddenScreens _own = new();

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

    /// <summary>Registers the services of this hideout. A visit to another one replaces them.</summary>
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

    /// <summary>Updates the received likes. A failure is only logged, as the hideout works without them.</summary>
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
            Log.Warning($"the hideout's score couldn't be updated: {failure.Message}");
        }
    }

    /// <summary>
    /// While the room has unsaved changes, only signs in again: a return to the title would lose them. A new day then waits until the player leaves.
    /// </summary>
    protected override Task<bool> CheckAfterPauseAsync() =>
        HideoutCoreStore.Instance.HasChanges.CurrentValue ? ResumeCheck.SignInAsync(Node.Life) : base.CheckAfterPauseAsync();

    protected override void OnLaunched() => Node.Run(async () =>
    {
        Node.Run(RefreshScoreAsync);
        try
        {
            await _socialGiftView.StartGiftProgress(Node.Life);
            await _voicePackAppealView.Appeal(Node.Life);
            var lessons = TutorialStore.Instance;
            // One tutorial after the other: first editing, then the other hideouts.
            lessons.TutorialCompleted.Where(lesson => lesson == TutorialType.EditHideOut).Take(1)
                .Subscribe(_ => lessons.ShowTutorialIfNew(TutorialType.HideoutLocate)).AddTo(this);
            lessons.ShowTutorialIfNew(TutorialType.EditHideOut);
        }
        finally
        {
            // The player must be able to use the room even if a step above has failed.
            _gestures.Free();
        }
    });

    /// <summary>Hides this hideout for a visit to another. The loading screen stays until that one has loaded.</summary>
    public async Task PauseScene()
    {
        await PrepareUnloadSceneAsync("", CancellationToken.None);
        _own.Hide(Node.Scene, except: Node);
        EventBus.Instance.Publish(new HideoutPausedMessage());
    }

    /// <summary>Shows this hideout again after a visit.</summary>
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
            // The player may have earned more gifts meanwhile.
            await _socialGiftView.StartGiftProgress(Node.Life);
        }
        finally
        {
            _gestures.Free();
        }
    }
}
