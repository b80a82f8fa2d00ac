using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Map;

/// <summary>
/// The home map, from which everything is reached and to which every stage returns. It prepares what the screens around it need,
/// and takes in what has arrived for the player meanwhile.
/// </summary>
public sealed class MapSceneStarter : OstraSceneStarter<MapSceneContext>
{
    MapRootView _rootView = null!;
    MapFieldView _mapFieldView = null!;
    Camera _mapCamera = null!;
    [States("Show", "Hide")]
    ClipPlayer _mainTransitionAnime = null!;

    protected override MapSceneContext CreateDefaultContext() => new(SceneNames.OutGameMap, 0, false, false, null);

    protected override void OnStart()
    {
        base.OnStart();
        OpenHeaderAndFooter();
    }

    protected override async Task OnLaunchAsync(CancellationToken token)
    {
        MapCameraHolder.Instance.MapCamera = _mapCamera;
        RegisterStores();
        _rootView.Setup();
        BannerStore.Instance.Initialize(BannerPlace.Home);
        if (Context.ReturnStageDetail is { } stage)
            MapStore.Instance.AppealsDone.Take(1).Subscribe(_ => _mapFieldView.MapView?.ShowStageDetail(stage.StageId)).AddTo(this);
        MapStore.Instance.Initialize(Context.StageDetailId, Context.StageCleared, Context.HighlightResult, Context.SourceSceneName);
        EventBus.Instance.Publish(new RefreshMaxTotalPowerAction());
        await BadgeStore.Instance.RefreshAsync(token, fetchFriendRequests: false);
        MapFieldView.PlayMapMusic(MapStore.Instance.CurrentCountry);
        SceneNavigator.SetReturnScene(SceneNames.OutGameMap, Context);
        EventBus.Instance.Publish(new PlayHeaderAnimationAction("Show"));
        EventBus.Instance.Publish(new PlayFooterAnimationAction("Show"));
    }

    static void RegisterStores()
    {
        MissionStore.Instance.Initialize();
        MissionStore.Instance.RegisterActions();
        MapStore.Instance.RegisterActions();
        GiftBoxStore.Instance.Initialize();
        GiftBoxStore.Instance.RegisterActions();
        StaminaStore.Instance.Initialize();
        StaminaStore.Instance.RegisterActions();
        DeckStore.Instance.Initialize();
        DeckStore.Instance.RegisterActions();
        StageSkipStore.Instance.Initialize();
        StageSkipStore.Instance.RegisterActions();
        TutorialStore.Instance.Initialize();
        TutorialStore.Instance.RegisterActions();
        BadgeStore.Instance.RegisterActions();
    }

    public override async Task PrepareUnloadSceneAsync(string nextSceneName, CancellationToken token)
    {
        EventBus.Instance.Publish(new PlayHeaderAnimationAction("Hide"));
        EventBus.Instance.Publish(new PlayFooterAnimationAction("Hide"));
        _mainTransitionAnime.Stop();
        await _mainTransitionAnime.PlayAsTask("Hide", token);
        await base.PrepareUnloadSceneAsync(nextSceneName, token);
    }

    protected override void OnDestroy()
    {
        EventBus.Instance.Destroy();
        MapCameraHolder.Instance.Destroy();
        base.OnDestroy();
    }
}
