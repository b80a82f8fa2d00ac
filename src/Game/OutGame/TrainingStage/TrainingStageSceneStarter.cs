using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.TrainingStage;

public sealed class TrainingStageRootView : SimpleRootView;

/// <summary>
/// The training grounds: stages for what couriers grow by, and series that are there for a time. Who comes back from one of them,
/// or from putting a deck together for it, finds the list where it was left.
/// </summary>
public sealed class TrainingStageSceneStarter : OstraSceneStarter<TrainingStageSceneContext>
{
    TrainingStageRootView _rootView = null!;
    [States("Show", "Hide")]
    ClipPlayer _sceneTransitionAnimation = null!;

    protected override bool ClearsBus => true;
    protected override TrainingStageSceneContext CreateDefaultContext() => new(ShowsBoost: false);

    protected override void OnStart()
    {
        base.OnStart();
        OpenHeaderAndFooter();
    }

    protected override void OnLaunch()
    {
        TrainingBoostStore.Instance.Initialize(Context.ShowsBoost);
        _rootView.Setup();
        var isReturn = Context.SourceSceneName is SceneNames.InGame or SceneNames.OutGameDeck;
        if (!isReturn) SpecialStageStore.Instance.SetSelection(0, 0);
        TrainingStageStore.Instance.Initialize(isReturn);
        // What the passes add comes through the view, which makes the lists anew with it;
        // from then on they stay where the player leaves them.
        EventBus.Instance.Publish(new RequestVipPassStateAction());
        EventBus.Instance.Publish(new ClearTrainingRowsJumpAction());
        GoOnWithBgm("Audio/BGM/bgm_map");
        SceneNavigator.SetReturnScene(SceneNames.OutGameTrainingStage, Context);
        ShowHeaderAndFooter();
    }

    protected override void OnLaunched()
    {
        TutorialStore.Instance.ShowTutorialIfNew(TutorialType.TrainingStage);
        if (Context.ReturnStageDetail is { } stage) ShowDetailsAgain(stage.StageId);
    }

    /// <summary>Unless it is of a series that has ended meanwhile.</summary>
    static void ShowDetailsAgain(int stageId)
    {
        var (special, training) = (SpecialStageStore.Instance, TrainingStageStore.Instance);
        if (special.SelectedSeriesId > 0)
        {
            var stages = special.SpecialSeries.Where(series => series.GroupId == special.SelectedSeriesId)
                .SelectMany(series => series.Stages);
            if (stages.FirstOrDefault(stage => stage.StageId == special.SelectedStageId) is { } entry)
                EventBus.Instance.Publish(new SelectSpecialEntryAction(entry));
        }
        else if (training.SelectedStage is { } stage && stage.StageId == stageId)
            EventBus.Instance.Publish(new ShowTrainingStageDetailAction(stage));
    }

    public override async Task PrepareUnloadSceneAsync(string nextSceneName, CancellationToken token)
    {
        HideHeaderAndFooter();
        _sceneTransitionAnimation.Stop();
        await Task.WhenAll(_sceneTransitionAnimation.PlayAway("Hide", token), base.PrepareUnloadSceneAsync(nextSceneName, token));
    }
}
