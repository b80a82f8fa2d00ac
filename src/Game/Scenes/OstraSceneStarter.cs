using Ostra.Stores;
using Shared.Audio;
using ZQ.Lumenfold;

namespace Ostra;

/// <summary>
/// The entry point of a scene of the game. It sees to it that the game has started, has the scene set itself up, and takes the
/// loading screen away. After a pause it makes sure that the player may go on.
/// </summary>
/// <typeparam name="TContext">What the scene before hands over.</typeparam>
public abstract class OstraSceneStarter<TContext> : SceneStarter<TContext> where TContext : SceneContextBase
{
    const string BgmGroup = SoundCatalogue.Group.Bgm.Root, TapEffectPath = "Prefab/Tap/TapEffectView";
    protected const float VolumeFadeTime = .32f;

    readonly Subject<bool> _pauses = new();
    int _returns;

    /// <summary>Never missing: a scene that was opened on its own makes the one that it would usually get.</summary>
    public new TContext Context => base.Context ??= CreateDefaultContext();

    /// <summary>True when the game pauses, false when it has been checked that it may go on.</summary>
    protected Observable<bool> PauseStream => _pauses;

    /// <summary>Header and footer lie beside a main scene, which does the waiting for them.</summary>
    protected bool IsMainScene => OnSceneName is not (SceneNames.OutGameHeader or SceneNames.OutGameFooter);

    /// <summary>A page that opens over a scene has none: a picture that is up then belongs to whatever takes that scene's place.</summary>
    protected virtual bool OwnsLoadingPicture => Node.Scene == Scenes.Active;

    protected virtual bool WatchesBackground => true;

    /// <summary>Whoever listens to the bus goes with the scene. Not with one that lies over or beside another.</summary>
    protected virtual bool ClearsBus => false;

    /// <summary>This scene goes over into them without a loading screen.</summary>
    protected virtual IReadOnlyList<string> NearScenes => [];

    protected abstract TContext CreateDefaultContext();

    /// <summary>Sets up stores and views.</summary>
    protected virtual void OnLaunch() { }
    protected virtual Task OnLaunchAsync(CancellationToken token) => Task.CompletedTask;

    /// <summary>The game itself could not start.</summary>
    protected virtual void OnLaunchError(Exception failure) { }

    /// <summary>The scene itself could not be set up.</summary>
    protected virtual void OnLaunchFailed(Exception failure) =>
        ErrorPopupUtility.ShowGoToTitlePopup(LocalizedText.Get("unknown-error-popup-title"), LocalizedText.Get("unknown-error-popup-description"), failure);

    /// <summary>The scene can be seen now.</summary>
    protected virtual void OnLaunched() { }

    public override async Task LunchSceneAsync(CancellationToken token)
    {
        if (IsMainScene) App.Failed.Subscribe(failure => ErrorPopupUtility.TellMissingRoom(failure)).AddTo(this);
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
            if (IsMainScene) Node.Add<KeyboardKeys>();
            OnLaunch();
            await OnLaunchAsync(token);
            token.ThrowIfCancellationRequested();   // left already: the loading screen is the next scene's
            RestoreBgmVolume();
            if (OwnsLoadingPicture) await LoadingScreen.Instance.HideAsync(token, LoadingScreenKind.Animation);
            SetupTapEffect();
            OnLaunched();
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            token.ThrowIfCancellationRequested();   // left already: nobody has to hear of it
            // Or the player would look at the loading screen for ever.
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
        // Left before it stood, or on the way to a visit, it hands on the loading screen: the next scene takes away only one.
        if (!IsMainScene || NearScenes.Contains(nextSceneName) || LoadingScreen.Instance.IsBetweenScenes) return;
        await LoadingScreen.Instance.ShowAsync(LoadingScreenKind.Animation, token);
        RecordStore.Instance.Tidy();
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

    /// <summary>The player's own volume is the mixer's; here the music only comes back from a fade.</summary>
    protected static void RestoreBgmVolume()
    {
        var audio = AudioMixerOperator.Instance;
        // The scene's own music may be rising already.
        if (!audio.IsFading && audio.FetchVolume(BgmGroup) is var volume && volume != 1) audio.Fade(BgmGroup, VolumeFadeTime, volume, 1);
    }

    /// <summary>Ends in silence, from which the next scene's music can rise.</summary>
    protected static Task FadeBgmOutAsync(CancellationToken token) =>
        AudioMixerOperator.Instance.Fade(BgmGroup, VolumeFadeTime, 1, 0).FirstAsync(token);

    /// <summary>Plays the scene's music, rising from silence.</summary>
    protected static void PlayBgm(string path)
    {
        var audio = AudioMixerOperator.Instance;
        audio.Play(BgmGroup, path, isLoop: true, bindOnScene: false);
        audio.Fade(BgmGroup, VolumeFadeTime, 0, 1);
    }

    /// <summary>The music around the roads. Whoever comes from the raid's home still hears that of the raid.</summary>
    protected static void PlayOutGameBgm(string sourceSceneName)
    {
        var raid = sourceSceneName == SceneNames.RaidEventTop ? RaidMasterAPI.GetCurrentRaidBase() : null;
        GoOnWithBgm("Audio/BGM/" + (raid is null ? "bgm_outgame" : raid.TopBgm));
    }

    /// <summary>Music that several scenes share doesn't begin anew in each.</summary>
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

    /// <summary>Not in games in which sparks would hide the pieces.</summary>
    protected virtual bool HasTapEffect => true;

    protected virtual void SubscribeBackgroundChanges()
    {
        if (!WatchesBackground) return;
        App.Paused.Subscribe(_ => OnEnterBackground()).AddTo(this);
        App.Resumed.Subscribe(_ => Node.Run(ReturnAsync)).AddTo(this);
    }

    /// <summary>
    /// One after the other: each sign-in ends the session before it, and who minimises the window again and again on a slow line would
    /// wait for sign-ins that end each other.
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

    /// <summary>Signs in again and looks whether the world has changed meanwhile.</summary>
    protected virtual async Task OnReturnFromBackgroundAsync()
    {
        // The platform's own payment window covers the game and looks like a pause. But the machine may have slept, too, and a clock that
        // stood still is hours behind.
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

    /// <summary>After a pause the player goes on here, and the clock is right.</summary>
    protected virtual void OnReturned() { }

    /// <returns>Whether the player may go on. Otherwise they have been told why not.</returns>
    protected virtual Task<bool> CheckAfterPauseAsync() => ResumeCheck.RunAsync(Node.Life);
}
