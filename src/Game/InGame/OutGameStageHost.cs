using Ostra.InGame;
using Ostra.InGame.Tutorial;
using Ostra.Stores;

namespace Ostra.Starter.Scene;

/// <summary>Connects battles with the rest of the game: it knows the boosts, grants rewards, and leads back to where the stage was chosen.</summary>
public sealed class OutGameStageHost : IStageHost
{
    /// <summary>
    /// Adds gems to the gem jar, which the player can buy once it is full. Leaves this out after the first
    /// clear of a stage that ends with a tutorial, as the player hasn't heard of the jar yet.
    /// </summary>
    public void OnStageCleared(int stageId)
    {
        var isFirstLesson = StageAPI.GetStage(stageId) is { ClearCount: <= 1 }
            && InGameTutorialView.HasTutorial(stageId, InGameTutorialView.AfterStage);
        if (!isFirstLesson) EventBus.Instance.Publish(new AddBankSavingAction());
    }

    public Task AskToFreeDiskSpaceAsync() =>
        ErrorPopupUtility.ShowPopupAsync(LocalizedText.Get("no-room-popup-title"), LocalizedText.Get("no-room-popup-content"), PopupTexts.Ok);

    public (TrainingBoostKind Boost, int DropType) TrainingBoost =>
        TrainingStageStore.Instance.DropState.CurrentValue is { } boost ? (boost.Kind, boost.DropType) : default;

    public bool CanObtainCollectingItems => CollectingStore.Instance.CheckCanCollect();
    public IReadOnlyList<StageRewardDto> WithinLimit(IReadOnlyList<StageRewardDto> rewards) => CollectingStore.Instance.WithinLimit(rewards);

    public void AdvanceTutorial() => TutorialStore.Instance.AdvanceStep();

    public async void GainPlayerExp(int exp)
    {
        try
        {
            await UserProfileActions.AddExpAsync(exp, CancellationToken.None);
        }
        catch (Exception unsent)
        {
            Log.Warning($"the player's new level was not reported: {unsent.Message}");
        }
    }

    public async Task GrantAsync(IReadOnlyList<RewardEntry> rewards, CancellationToken cancellation)
    {
        try
        {
            await ItemAcquisitionActions.AcquireAsync(rewards, isSendToGiftBoxOnError: true, isShowErrorPopupOnSendToGiftBox: false,
                isSuppressErrorPopup: true, isSendActionLog: false, cancellation);
        }
        catch (GiftBoxFallbackException waiting)
        {
            // The rewards are safe in the gift box. A stage that is played without popups can end without telling the player.
            if (Locator.Instance.Resolve<IPopupProvider>() is not { } popups) return;
            var popup = popups.Provide<CommonPopup>();
            popup.Setup(waiting.Title, waiting.Message, close: PopupTexts.Close);
            await popup.OnClose.FirstAsync(cancellation);
        }
    }

    public void Leave(StageExit exit)
    {
        var (type, id, eventId, _) = exit.Stage;
        switch (type)
        {
            case StageType.Normal when exit.IsCleared && IsFirstDownloadDue(id):
                // If there is nothing to download, this scene ends at once.
                SceneNavigator.ChangeScene(new ResourceDownloadSceneContext(
                    RemoteBundleDownloadStore.Instance.CheckResult ?? new(), SceneNames.OutGameTutorialMap));
                break;
            case StageType.Normal:
                SceneNavigator.ChangeScene(new MapSceneContext(id, exit.IsCleared, exit.IsRankUp),
                    StatusAPI.IsTutorialFinished() ? SceneNames.OutGameMap : SceneNames.OutGameTutorialMap);
                break;
            case StageType.Training or StageType.Special:
                SceneNavigator.ChangeScene(new TrainingStageSceneContext(ShowsBoost: false));
                break;
            case StageType.Marathon:
                var details = MarathonMasterAPI.GetMarathonDetailEntities(eventId, includeOutOfPeriod: false);
                SceneNavigator.ChangeScene(new MarathonEventMapSceneContext(
                    eventId, [.. details.Select(row => row.MarathonDetailId)], id, exit.IsCleared, exit.IsRankUp));
                break;
            case StageType.Raid:
                SceneNavigator.ChangeScene(new RaidEventTopSceneContext(eventId, id, exit.IsCleared, exit.IsRankUp));
                break;
            case StageType.Idle:
                SceneNavigator.ChangeScene(new IdleEventTopSceneContext(eventId, id));
                break;
        }
    }

    /// <summary>Whether the game downloads its content after this stage: that is done once, after the last stage of the tutorial.</summary>
    static bool IsFirstDownloadDue(int stageId) =>
        !StatusAPI.GetIsFirstBundleDownLoad() && stageId == CommonConstants.GetInt("tutorial_last_stage_id");
}
