using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Hideout;

/// <summary>The player's own hideout.</summary>
public sealed class HideoutSceneStarter : OstraSceneStarter<HideoutSceneContext>
{
    const string Music = "Audio/BGM/bgm_hideout";

    RootView _rootView = null!;
    HideoutEnvironment _environment = null!;
    HideoutGestureHandler _gestures = null!;
    [States("Show", "Hide")]
    ClipPlayer _sceneTransitionAnimation = null!;

    protected override HideoutSceneContext CreateDefaultContext() => new("dummy");

    protected override async Task OnLaunchAsync(CancellationToken token)
    {
        FriendStore.Instance.RegisterActions();
        var locator = Locator.Instance;
        var data = new PlayerHideoutData();
        locator.Register<IHideoutStore>(HideoutCoreStore.Instance);
        locator.Register<IHideoutActionCreator>(new HideoutActionCreator());
        locator.Register<IHideoutSceneContext>(_environment);
        locator.Register<IHideoutData>(data);
        data.Initialize();

        await BadgeStore.Instance.RefreshAsync(token, fetchFriendRequests: false, NotificationType.HasNewHideOutRewards);
        InventoryStore.Instance.Initialize();
        InventoryStore.Instance.RegisterActions();
        GiftBoxStore.Instance.RegisterActions();
        HideoutCoreStore.Instance.RegisterActions();
        HideoutRewardStore.Instance.RegisterActions();
        HideoutSocialStore.Instance.RegisterActions();
        LayoutSelectFilterStore.Instance.RegisterActions();
        CharacterStore.Instance.Initialize();
        CharacterStore.Instance.InventoryListRegisterAction();
        ShopPackStore.Instance.RegisterActions();
        VipPassStore.Instance.Initialize();

        await RefreshLikesAsync(token);
        // The player may have left meanwhile.
        Node.Life.ThrowIfCancellationRequested();
        _rootView.Setup();
        PlayBgm(Music);
        _sceneTransitionAnimation.Play("Show");
        SceneNavigator.OpenSubScene(new FooterSceneContext(OnSceneName, "Show"));
    }

    protected override void OnLaunchFailed(Exception failure) =>
        HideoutErrorHandler.ShowError(failure, LocalizedText.Get("hideout-scene-starter-on-start-error-title"), LocalizedText.Get("hideout-scene-starter-on-start-error-description"));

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

    protected override void OnLaunched()
    {
        TutorialStore.Instance.ShowTutorialIfNew(TutorialType.EditHideOut);
        TutorialStore.Instance.ShowTutorialIfNew(TutorialType.HideoutLocate);
        _gestures.BlockMode = GestureBlockMode.None;
    }

    public override async Task PrepareUnloadSceneAsync(string nextSceneName, CancellationToken token)
    {
        _gestures.BlockMode = GestureBlockMode.All;
        EventBus.Instance.Publish(new PlayFooterAnimationAction("Hide"));
        _sceneTransitionAnimation.Play("Hide");
        AudioMixerOperator.Instance.Fade(SoundCatalogue.Group.Bgm.Root, VolumeFadeTime, 1, 0);
        await base.PrepareUnloadSceneAsync(nextSceneName, token);
    }

    protected override void OnDestroy()
    {
        EventBus.Instance.Destroy();
        base.OnDestroy();
    }
}
