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

    protected override void OnLaunch()
    {
        TutorialStore.Instance.Initialize();
        TutorialStore.Instance.RegisterActions();
        PassOverClosedSteps();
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
    }

    /// <summary>Whoever has come this far has a name. What isn't open in town yet holds nobody up.</summary>
    static void PassOverClosedSteps()
    {
        var tutorial = TutorialStore.Instance;
        while (tutorial.Step.CurrentValue switch
               {
                   TutorialStep.None or TutorialStep.InputUserName => true,
                   TutorialStep.GachaChara or TutorialStep.GachaCard => !Scenes.Exists(SceneNames.OutGameGachaTop),
                   TutorialStep.Deck => !Scenes.Exists(SceneNames.OutGameCharacterTop),
                   _ => false,
               }) tutorial.AdvanceStep();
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
