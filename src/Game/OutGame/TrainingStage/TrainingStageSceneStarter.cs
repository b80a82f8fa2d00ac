using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.TrainingStage;

public sealed class TrainingStageRootView : SimpleRootView;

/// <summary>
/// The training screen: stages with material for levelling up, and series that are only available
/// for some time. After a game, or after editing a deck for it, the player finds the list as it was.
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
        // This makes the view create its lists again, with the bonuses of passes. If the player has come for the boost, the view also
        // scrolls to the training stages. Clear that request afterwards, so that later updates keep the scroll position.
        EventBus.Instance.Publish(new RequestVipPassStateAction());
        EventBus.Instance.Publish(new ClearTrainingRowsJumpAction());
        GoOnWithBgm(SoundCatalogue.Bgm.Map);
        SceneNavigator.SetReturnScene(SceneNames.OutGameTrainingStage, Context);
        ShowHeaderAndFooter();
    }

    protected override void OnLaunched()
    {
        TutorialStore.Instance.ShowTutorialIfNew(TutorialType.TrainingStage);
        if (Context.ReturnStageDetail is { } stage) ShowDetailsAgain(stage.StageId);
    }

    /// <summary>Opens the details of the last stage again, unless it belongs to a series that has ended meanwhile.</summary>
    static void ShowDetailsAgain(int stageId)
    {
        var special = SpecialStageStore.Instance;
        var training = TrainingStageStore.Instance;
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
        await Task.WhenAll(_sceneTransitionAnimation.PlayClosing("Hide", token), base.PrepareUnloadSceneAsync(nextSceneName, token));
    }
}
