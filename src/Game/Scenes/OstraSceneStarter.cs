using Ostra.Stores;
using Shared.Audio;
using ZQ.Lumenfold;

namespace Ostra;

/// <summary>
/// The entry point of a scene. Waits until the game has started, sets up the scene and
/// hides the loading screen. After a pause, it checks whether the player may continue.
/// </summary>
/// <typeparam name="TContext">The data that the previous scene passes to this one.</typeparam>
public abstract class OstraSceneStarter<TContext> : SceneStarter<TContext> where TContext : SceneContextBase
{
    const string BgmGroup = SoundCatalogue.Group.Bgm.Root, TapEffectPath = "Prefab/Tap/TapEffectView";
    protected const float VolumeFadeSeconds = .32f;

    readonly Subject<bool> _pauses = new();
    int _returns;

    /// <summary>Never null: a scene that was started directly creates its default context.</summary>
    public new TContext Context => base.Context ??= CreateDefaultContext();

    /// <summary>
    /// Emits true when the game is paused, and false when it is back and has been checked. During a purchase, false comes before the check.
    /// </summary>
    protected Observable<bool> PauseStream => _pauses;

    /// <summary>
    /// Whether this is neither the header nor the footer. Those are only shown along with a scene, which handles the loading screen for them.
    /// </summary>
    protected bool IsMainScene => OnSceneName is not (SceneNames.OutGameHeader or SceneNames.OutGameFooter);

    /// <summary>
    /// Whether this scene hides the loading screen when it is ready. A scene that opens over another one doesn't:
    /// if the loading screen is showing, the player is already on the way to the next scene, which will hide it.
    /// </summary>
    protected virtual bool HidesLoadingPicture => Node.Scene == Scenes.Active;

    protected virtual bool WatchesBackground => true;

    /// <summary>
    /// Whether all subscriptions to the event bus end with this scene. Must stay false for scenes that are shown over or beside another one.
    /// </summary>
    protected virtual bool ClearsBus => false;

    /// <summary>The scenes that this one changes to without a loading screen.</summary>
    protected virtual IReadOnlyList<string> SeamlessScenes => [];

    protected abstract TContext CreateDefaultContext();

    /// <summary>Sets up stores and views.</summary>
    protected virtual void OnLaunch() { }
    protected virtual Task OnLaunchAsync(CancellationToken token) => Task.CompletedTask;

    /// <summary>Called if the game itself couldn't start.</summary>
    protected virtual void OnLaunchError(Exception failure) { }

    /// <summary>Called if the scene couldn't be set up.</summary>
    protected virtual void OnLaunchFailed(Exception failure) =>
        ErrorPopupUtility.ShowGoToTitlePopup(LocalizedText.Get("unknown-error-popup-title"), LocalizedText.Get("unknown-error-popup-description"), failure);

    /// <summary>Called when the scene can be seen.</summary>
    protected virtual void OnLaunched() { }

    public override async Task LunchSceneAsync(CancellationToken token)
    {
        if (IsMainScene) App.Failed.Subscribe(failure => ErrorPopupUtility.ShowDiskError(failure)).AddTo(this);
        try
        {
            await OstraApplicationStarter.Runner.InitializeOnceAsync(token);
        }
        catch (Exception failure)
        {
            OnLaunchError(failure);
            throw;
        }
        token.ThrowIfCancellationRequested();   // left while the game was still starting
        try
        {
            SubscribeBackgroundChanges();
            if (Node.Scene == Scenes.Active) AllStores.Refresh();
            if (IsMainScene) Node.Add<KeyboardNavigation>();
            OnLaunch();
            await OnLaunchAsync(token);
            token.ThrowIfCancellationRequested();   // left already: the loading screen is the next scene's
            RestoreBgmVolume();
            if (HidesLoadingPicture) await LoadingScreen.Instance.HideAsync(token, LoadingScreenKind.Animation);
            SetupTapEffect();
            OnLaunched();
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            token.ThrowIfCancellationRequested();   // left already: no error message needed
            // Otherwise the player would look at the loading screen for ever.
            OnLaunchFailed(failure);
            throw;
        }
    }

    protected override void OnDestroy()
    {
        if (ClearsBus) EventBus.Instance.Destroy();
        base.OnDestroy();
    }

    public override async Task PrepareUnloadSceneAsync(string nextSceneName, CancellationToken token)
    {
        // Don't request a second loading screen: requests are counted, and the next scene ends only one. There is one already
        // if this scene was left before it was ready, or if a visit to another hideout has begun.
        if (!IsMainScene || SeamlessScenes.Contains(nextSceneName) || LoadingScreen.Instance.IsBetweenScenes) return;
        await LoadingScreen.Instance.ShowAsync(LoadingScreenKind.Animation, token);
        RecordStore.Instance.CheckpointLargeLog();
    }

    /// <summary>Opens header and footer beside this scene, unless they are there already.</summary>
    protected void OpenHeaderAndFooter(HeaderDisplayMode mode = HeaderDisplayMode.Normal)
    {
        SceneNavigator.OpenSubScene(new HeaderSceneContext("Show", mode));
        SceneNavigator.OpenSubScene(new FooterSceneContext(OnSceneName, "Show"));
    }

    protected static void ShowHeaderAndFooter() => PlayHeaderAndFooter("Show");
    protected static void HideHeaderAndFooter() => PlayHeaderAndFooter("Hide");

    static void PlayHeaderAndFooter(string clip)
    {
        EventBus.Instance.Publish(new PlayHeaderAnimationAction(clip));
        EventBus.Instance.Publish(new PlayFooterAnimationAction(clip));
    }

    /// <summary>Fades the music back in after a fade-out. The player's own volume isn't touched: it is set in the mixer.</summary>
    protected static void RestoreBgmVolume()
    {
        var audio = AudioMixerOperator.Instance;
        // The scene may already be fading in its own music.
        if (audio.IsFading) return;
        var volume = audio.FetchVolume(BgmGroup);
        if (volume != 1) audio.Fade(BgmGroup, VolumeFadeSeconds, volume, 1);
    }

    /// <summary>Fades the music out, so that the next scene can fade in its own.</summary>
    protected static Task FadeBgmOutAsync(CancellationToken token) =>
        AudioMixerOperator.Instance.Fade(BgmGroup, VolumeFadeSeconds, 1, 0).FirstAsync(token);

    /// <summary>Plays the scene's music in a loop, and fades it in.</summary>
    protected static void PlayBgm(string path)
    {
        var audio = AudioMixerOperator.Instance;
        audio.Play(BgmGroup, path, isLoop: true, bindOnScene: false);
        audio.Fade(BgmGroup, VolumeFadeSeconds, 0, 1);
    }

    /// <summary>Plays the music of the map and the pages around it. On the way back from a raid's top page, the raid's music continues.</summary>
    protected static void PlayOutGameBgm(string sourceSceneName)
    {
        var raid = sourceSceneName == SceneNames.RaidEventTop ? RaidMasterAPI.GetCurrentRaidBase() : null;
        GoOnWithBgm(SoundCatalogue.Bgm.Root + (raid is null ? "bgm_outgame" : raid.TopBgm));
    }

    /// <summary>Plays music unless it is already playing, so that it doesn't restart in every scene that uses it.</summary>
    protected static void GoOnWithBgm(string path)
    {
        if (!AudioMixerOperator.Instance.IsPlayingClipOnGroup(BgmGroup, path)) PlayBgm(path);
    }

    protected virtual void SetupTapEffect()
    {
        var view = TapEffectHost.Instance.GetOrCreateView<TapEffectView>(TapEffectPath);
        view.Setup(TapEffectHost.Instance.Camera);
        if (!HasTapEffect) view.SetTapEffectActive(false);
    }

    /// <summary>Whether taps show sparks. False in games where they would hide the pieces.</summary>
    protected virtual bool HasTapEffect => true;

    protected virtual void SubscribeBackgroundChanges()
    {
        if (!WatchesBackground) return;
        App.Paused.Subscribe(_ => OnEnterBackground()).AddTo(this);
        App.Resumed.Subscribe(_ => Node.Run(ReturnAsync)).AddTo(this);
    }

    /// <summary>
    /// Runs one check at a time. Each sign-in ends the previous session: if the player minimises
    /// the window repeatedly on a slow connection, parallel sign-ins would end each other.
    /// </summary>
    async Task ReturnAsync()
    {
        if (_returns++ > 0) return;
        try
        {
            for (var seen = 0; seen < _returns;)
            {
                seen = _returns;
                await OnReturnFromBackgroundAsync();
            }
        }
        finally
        {
            _returns = 0;
        }
    }

    protected virtual void OnEnterBackground()
    {
        _pauses.OnNext(true);
        LocalNotifications.ScheduleAll();
    }

    /// <summary>Signs in again, and checks whether the player may continue.</summary>
    protected virtual async Task OnReturnFromBackgroundAsync()
    {
        // The platform's payment window covers the game, which looks like a pause. There is no need to sign in
        // again, but the machine may have been asleep: then the game's clock is behind and has to be corrected.
        if (ShopStore.Instance.IsPurchasing)
        {
            _pauses.OnNext(false);
            await Wait.Until(() => !ShopStore.Instance.IsPurchasing, Node.Life);
            if (!await TallisHelper.ValidateInterruptionAsync(Node.Life)) OnReturned();
            return;
        }
        var goesOn = false;
        try
        {
            LocalNotifications.CancelAll();
            await LoadingScreen.Instance.CoverAsync(async () => goesOn = await CheckAfterPauseAsync());
        }
        finally
        {
            _pauses.OnNext(false);
        }
        if (goesOn) OnReturned();
    }

    /// <summary>Called after a pause if the player may continue in this scene. The game's clock is correct again.</summary>
    protected virtual void OnReturned() { }

    /// <returns>Whether the player may continue. If not, they have been told why.</returns>
    protected virtual Task<bool> CheckAfterPauseAsync() => ResumeCheck.RunAsync(Node.Life);
}
