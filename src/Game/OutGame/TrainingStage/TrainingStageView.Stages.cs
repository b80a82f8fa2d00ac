/*
 * Connects the training and special stores to popups and to the start of a stage. Taps in lists
 * and popups publish actions, and the stores' observables, bound here once, lead to the next step:
 * details, enemy, conditions, an offer of more attempts, or the start. Both kinds of stage have
 * their own details popup but share Start, which lets one entry run at a time. Series and their
 * stories are handled here too, using the page stack of the other part of the class.
 */
using Ostra.OutGame.Header;
using Ostra.OutGame.Map;
using Ostra.OutGame.Stage;
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.TrainingStage;

/// <summary>This part: from a tap on a stage to its start.</summary>
partial class TrainingStageView
{
    const string MapMusic = SoundCatalogue.Bgm.Map;

    /// <summary>
    /// True while a stage is being entered, and it stays true once the entry has succeeded.
    /// Training and special stages share it.
    /// </summary>
    bool _isEntering;

    static IPopupProvider Popups => AppServices.PopupProvider;

    void BindTraining()
    {
        var training = TrainingStageStore.Instance;
        training.SelectionRestored.Subscribe(selection => Restore(selection.Type, selection.Directory)).AddTo(this);
        // A null stage means that there is nothing to show, so no action goes out.
        training.ChallengeReady.Subscribe(stage =>
        {
            if (stage is not null) EventBus.Instance.Publish(new ShowTrainingStageDetailAction(stage));
        }).AddTo(this);
        training.RecoveryRequested.Subscribe(request => OfferChallenge(request.Recovery, request.Stage)).AddTo(this);
        // The stage that the player wanted travels through the offer and comes back here, where it
        // is selected again as if tapped. Without a stage the player just stays on the list.
        training.RecoveryDone.Subscribe(stage =>
        {
            if (stage is not null) EventBus.Instance.Publish(new SelectTrainingStageAction(stage));
        }).AddTo(this);
        training.StageDetail.Subscribe(ShowDetails).AddTo(this);
        training.SkillDetail.Subscribe(ShowEnemy).AddTo(this);
        training.LimitCaution.Subscribe(TellConditions).AddTo(this);
        // The price is worked out when the start is requested, not when this is bound, so a boost
        // that has begun meanwhile counts: 0 with any boost, otherwise 1.
        training.StartRequested.Subscribe(stage => Node.Run(() => Start(stage, StageType.Training, IsTrainingFree ? 0 : 1))).AddTo(this);
    }

    void BindSpecials()
    {
        var special = SpecialStageStore.Instance;
        // A tap on a series only publishes an action. The page opens when the store reports the
        // selection, so selections from elsewhere take the same way.
        special.SeriesSelected.Subscribe(selected => OpenSeries(selected.SeriesId, selected.StageId)).AddTo(this);
        special.StorySelected.Subscribe(story => Node.Run(() => PlayStory(story))).AddTo(this);
        // The details of a stage can't recommend a team if the player has too few couriers that meet the stage's conditions.
        DeckStore.Instance.NoRecommendation.Subscribe(_ => Notices.Tell(PopupTexts.Confirm,
            CommonTexts.GetText("deck_fail_save_stage_limit_popup_desc"))).AddTo(this);
        special.RewardsShown.Subscribe(rewards => Popups.Provide<StoryRewardPopup>().Setup(rewards)).AddTo(this);
        special.StageDetailRequested.Subscribe(ShowDetails).AddTo(this);
        special.EnemyDetail.Subscribe(ShowEnemy).AddTo(this);
        special.StageLimitCaution.Subscribe(TellConditions).AddTo(this);
        // Special stages cost 1 even during a boost, which frees training only.
        special.StageLimitAccepted.Subscribe(stage => Node.Run(() => Start(stage, StageType.Special, 1))).AddTo(this);
    }

    static bool IsTrainingFree => TrainingStageStore.Instance.DropState.CurrentValue.Kind != TrainingBoostKind.None;

    static void ShowEnemy(StageEnemyDto enemy) => Popups.Provide<EnemyStatusPopup>().Setup(enemy);
    static void TellConditions(string conditions) =>
        Notices.Tell(LocalizedText.Get("training-stage-view-show-limit-caution-popup-title"), conditions);

    /// <summary>Offers more attempts for gems or a video ad, as today's are used up.</summary>
    static void OfferChallenge(ChallengeRecoveryDTO recovery, TrainingStageDetailDTO? stage)
    {
        var popup = Popups.Provide<TrainingStageConfirmPopup>();
        popup.Setup(recovery);
        popup.OnShowVideoAd.Subscribe(_ => Recover(ChallengeRecoveryMethod.Movie)).AddTo(popup);
        popup.OnSpendCoin.Subscribe(_ => Recover(ChallengeRecoveryMethod.Coin)).AddTo(popup);

        void Recover(ChallengeRecoveryMethod method)
        {
            // Passes the stage along, possibly null, so that RecoveryDone can go on with it. The
            // popup closes without waiting for the outcome.
            EventBus.Instance.Publish(new RecoverTrainingChallengeAction(method, stage));
            popup.Hide();
        }
    }

    static void ShowDetails(TrainingStageDetail detail)
    {
        var stage = detail.Stage;
        // The result screen splits the name and the level at the comma.
        var header = new StageDetailHeaderDto(stage.StageId, $"{detail.SubTitle},{detail.LevelText}", stage.HighScore, false, stage.Rank,
            detail.LimitStageDetailId, detail.Skippable, detail.SkipTickets);
        var popup = Popups.Provide<TrainingStageDetailPopup>();
        popup.Setup(detail, header);
        // The button doesn't start the stage but asks for the check of its conditions. The header
        // goes along, since Start needs its id and label.
        popup.YesButton.WhenTapped(() => EventBus.Instance.Publish(new CheckTrainingStageLimitAction(stage, header)));
    }

    /// <summary>
    /// Differs from training in the label, which is the stage number alone, and in the flag that
    /// marks a boss stage.
    /// </summary>
    static void ShowDetails(SpecialStageDetail detail)
    {
        var stage = detail.Stage;
        var header = new StageDetailHeaderDto(stage.StageId, $"{stage.StageNumber}", stage.HighScore,
            stage.Kind == SpecialStageKind.BossStage, stage.Rank, stage.LimitStageDetailId, detail.Skippable, detail.SkipTickets);
        var popup = Popups.Provide<SpecialStageDetailPopup>();
        popup.Setup(detail, header);
        popup.YesButton.WhenTapped(() => EventBus.Instance.Publish(new CheckSpecialStageLimitAction(stage, header)));
    }

    /// <summary>Starts a stage whose conditions the deck meets.</summary>
    async Task Start(StageDetailHeaderDto stage, StageType type, int stamina)
    {
        // The flag is set before the wait, so a second request during it does nothing. If the gate
        // answers false, the flag falls back and the player can try again; if true, it blocks
        // further starts from this view.
        if (_isEntering) return;
        _isEntering = true;
        _isEntering = await StageGate.EnterAsync(new(type, stage.StageId), stage.StageLabel, stamina);
        // Published only after a successful entry, so a refused start isn't recorded as one.
        // Special stages have no such step.
        if (_isEntering && type == StageType.Training) EventBus.Instance.Publish(new StartTrainingStageAction(stage.StageId));
    }

    // Series

    void OpenSeries(int seriesId, int stageId)
    {
        // A series that is no longer in the store opens nothing.
        if (SpecialStageStore.Instance.SpecialSeries.FirstOrDefault(series => series.GroupId == seriesId) is not { } series) return;
        // From another page the series page is made only after that page has disappeared. If a
        // series is already shown, its page is set up again in place, which avoids a second copy
        // on the stack and a needless step for Back.
        if (Current is not SpecialStageListView shown) GoInto(() => MakeSeries(series, stageId));
        // The player has seen a story, which has opened the next stage.
        else shown.Setup(series, _backgroundImage, stageId);
    }

    async Task PlayStory(SpecialStageDetailDTO story)
    {
        // After the end of the series, the story wouldn't bring any rewards.
        if (!StageGate.IsEventOpen(new(StageType.Special, story.StageId))) return;
        await StoryPlayer.PlayOverSceneAsync(story.StoryPath, StoryPosition.Middle, Node.Life, MapMusic);
        // Comes after the story has been played, never before. The token is None, so the end of
        // this view doesn't cancel the action.
        await EventBus.Instance.PublishAsync(new PlaySpecialStoryAction(story), CancellationToken.None);
    }
}
