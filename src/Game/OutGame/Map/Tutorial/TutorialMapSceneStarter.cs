using Ostra.Stores;

namespace Ostra.OutGame.Map.Tutorial;

/// <summary>The first map that a new player sees.</summary>
public sealed class TutorialMapSceneStarter : MapSceneStarterBase<MapSceneContext>
{
    protected override MapSceneContext CreateDefaultContext() => new() { SourceSceneName = SceneNames.OutGameMap };

    protected override void OnLaunch()
    {
        // Skip the steps up to the entry of a name, which players have done before they come here.
        while (TutorialStore.Instance.Step.CurrentValue is TutorialStep.None or TutorialStep.InputUserName)
            TutorialStore.Instance.AdvanceStep();
        if (TutorialStore.Instance.Step.CurrentValue == TutorialStep.Complete)
        {
            MapFieldView.GoToMapOf(0);
            return;
        }
        SetUpView();
        MapStore.Instance.Initialize(Context.StageDetailId, Context.StageCleared, Context.HighlightResult, Context.SourceSceneName);
        EventBus.Instance.Publish(new RefreshMaxTotalPowerAction());
        MapFieldView.PlayMapMusic(CountryType.Japan);
    }
}
