using Ostra.InGame;
using Ostra.Stores;
using Shared.UI;

namespace Ostra.Starter.Scene;

/// <summary>The battle's way to the rest of the game: boosts and rewards, and back to where the stage was chosen.</summary>
public sealed class OutGameStageHost : IStageHost
{
    public int MarathonId => MarathonEventModel.Instance.CurrentMarathonId;
    public int BossStageLevel => MarathonMapModel.Instance.CurrentStageLevel;
    public int IdleEventId => IdleEventModel.Instance.EventId;
    public int IdleStageLevel => IdleEventModel.Instance.SelectedStageLevel;
    public int MarathonMapNumber => Area is { } area ? MarathonMasterAPI.GetAreaNumber(area.MarathonDetailId) : 0;

    static int StageId => StageSession.Instance.Setup.StageId;
    MarathonDetailEntity? Area => MarathonMasterAPI.GetMarathonDetailEntityOfStage(MarathonId, StageId);

    public int LimitedEditionId(StageType type) => type switch
    {
        StageType.Marathon => Area?.LimitedEditionId ?? 0,
        StageType.Idle => IdleEventAPI.GetEvent(IdleEventId)?.LimitedEditionId ?? 0,
        StageType.Special when SpecialStageMasterAPI.GetSpecialStage(StageId) is { } special =>
            SpecialStageMasterAPI.GetSpecialStageBase(special.SpecialStageId)?.LimitedEditionId ?? 0,
        _ => 0,
    };

    /// <summary>What the first clear and the best rank gave is no longer to be had: lists of rewards leave it out from now on.</summary>
    public void OnEventStageCleared(StageType type, int stageId, int level, ScoreRank rank)
    {
        if (type != StageType.Marathon) return;
        EventBus.Instance.Publish(new MarathonBossFirstRewardReceivedAction(stageId, level));
        if (rank == ScoreRank.S) EventBus.Instance.Publish(new MarathonBossRankRewardReceivedAction(stageId, level));
    }

    public (TrainingBoostKind Boost, int DropType) TrainingBoost =>
        TrainingStageStore.Instance.DropState.CurrentValue is { } boost ? (boost.Kind, boost.DropType) : default;

    public bool CanObtainCollectingItems => CollectingMasterAPI.GetCollectingEntityAt(TimeUtility.NowSeconds) is not null;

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
            // The rewards are safe: a stage that is played without popups ends all the same.
            if (Locator.Instance.Resolve<IPopupProvider>() is not { } popups) return;
            var popup = popups.Provide<CommonPopup>();
            popup.Setup(waiting.Title, waiting.Message, close: PopupTexts.Close);
            await popup.OnClose.FirstAsync(cancellation);
        }
    }

    public void Leave(StageExit exit)
    {
        const string source = SceneNames.InGame;
        switch (exit.Type)
        {
            case StageType.Normal when exit.IsCleared && !StatusAPI.GetIsFirstBundleDownLoad() && exit.StageId == CommonConstants.GetInt("tutorial_last_stage_id"):
                SceneNavigator.ChangeScene(new ResourceDownloadSceneContext(source, null, SceneNames.OutGameTutorialMap));
                break;
            case StageType.Normal:
                SceneNavigator.ChangeScene(new MapSceneContext(source, exit.StageId, exit.IsCleared, exit.IsRankUp, null),
                    StatusAPI.IsTutorialFinished() ? SceneNames.OutGameMap : SceneNames.OutGameTutorialMap);
                break;
            case StageType.Training or StageType.Special:
                SceneNavigator.ChangeScene(new TrainingStageSceneContext(source, ShowsBoost: false));
                break;
            case StageType.Marathon:
                SceneNavigator.ChangeScene(new MarathonEventMapSceneContext(source, MarathonId,
                    [.. MarathonMasterAPI.GetMarathonDetailEntities(MarathonId, includeOutOfPeriod: false).Select(row => row.MarathonDetailId)], exit.StageId, exit.IsCleared, exit.IsRankUp, null));
                break;
            case StageType.Idle:
                SceneNavigator.ChangeScene(new IdleEventTopSceneContext(source, IdleEventId, exit.StageId, null));
                break;
        }
    }
}
