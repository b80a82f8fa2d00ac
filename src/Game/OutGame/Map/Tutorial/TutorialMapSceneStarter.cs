using Ostra.OutGame.UI.Popup;
using Ostra.Stores;

namespace Ostra.OutGame.Map.Tutorial;

/// <summary>The first map that a new player sees.</summary>
public sealed class TutorialMapSceneStarter : OstraSceneStarter<MapSceneContext>
{
    MapRootView _rootView = null!;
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
        TutorialStore.Instance.Initialize();
        TutorialStore.Instance.RegisterActions();
        var joined = await ClosedSteps.PassOverAsync();
        if (TutorialStore.Instance.Step.CurrentValue == TutorialStep.Complete)
        {
            MapView.GoToMapOf(0, SceneNames.OutGameTutorialMap);
            return;
        }
        MapCameraHolder.Instance.MapCamera = _mapCamera;
        _rootView.Setup();
        MapStore.Instance.RegisterActions();
        MapStore.Instance.Initialize(Context.StageDetailId, Context.StageCleared, Context.HighlightResult, Context.SourceSceneName);
        DeckStore.Instance.Initialize();
        DeckStore.Instance.RegisterActions();
        EventBus.Instance.Publish(new RefreshMaxTotalPowerAction());
        MissionStore.Instance.Initialize();
        MissionStore.Instance.RegisterActions();
        MapFieldView.PlayMapMusic(CountryType.Japan);
        if (joined.Count > 0) AppServices.PopupProvider.Provide<ReceivedItemPopup>(PopupPaths.ReceivedItemPopup).Setup(joined, LocalizedText.Get("tutorial-map-crew-has-grown"));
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
