using Ostra.OutGame.UI.Popup;
using Ostra.Stores;

namespace Ostra.OutGame.Map.Tutorial;

/// <summary>The first map that a new player sees.</summary>
public sealed class TutorialMapSceneStarter : MapSceneStarterBase
{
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
        SetUpView();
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
}
