using Ostra.OutGame.Header;
using Ostra.OutGame.Stage;
using Ostra.Stores;

namespace Ostra.InGame.View;

/// <summary>
/// The way back into the same stage, from its result or its defeat, if nothing in the world has changed and the player can pay
/// for it. What the player can't pay is known at the tap: stamina comes back while the screen is open.
/// </summary>
sealed class StageRetry
{
    const int Cost = 1;

    readonly Component _screen;
    readonly StageSetup _setup;
    readonly string _texts;
    bool _isUnderWay;

    /// <param name="texts">What the keys of the screen's texts begin with.</param>
    public StageRetry(Component screen, StageSetup setup, string texts)
    {
        (_screen, _setup, _texts) = (screen, setup, texts);
        if (setup.StageType != StageType.Training) return;
        var training = TrainingStageStore.Instance;
        // It may have ended during the ride.
        training.CheckBoosts();
        training.ChallengeReady.Subscribe(_ => screen.Node.Run(EnterAsync)).AddTo(screen);
        training.RecoveryRequested.Subscribe(request => OfferRecovery(request.Recovery, request.Stage)).AddTo(screen);
    }

    /// <summary>The first lessons cost nothing, and neither do boosted training stages.</summary>
    public int StaminaCost =>
        BoardModel.Instance.IsFirstTutorialPlay || _setup.StageType == StageType.Training
        && TrainingStageStore.Instance.DropState.CurrentValue.Kind != TrainingBoostKind.None ? 0 : Cost;

    bool CanAfford => StaminaStore.Instance.Stamina.CurrentValue >= StaminaCost;

    static void Publish<T>(T message) => EventBus.Instance.Publish(message);

    public void Bind(CommonTextButton button)
    {
        StaminaStore.Instance.Recompute(TimeUtility.NowSeconds);
        Observable.Interval(TimeSpan.FromSeconds(1)).Subscribe(_ => Publish(new StaminaTickAction())).AddTo(_screen);
        button.NeedsRest = true;
        button.WhenTapped(() =>
        {
            if (!CanAfford) Notices.TellWithClose(PopupTexts.Confirm, LocalizedText.Get(_texts + "not-enough-stamina-popup-content"));
            else if (BoardModel.Instance.IsFirstTutorialPlay) Restart();
            else if (_setup.StageType == StageType.Training) Publish(new RecheckTrainingChallengeAction());
            else _screen.Node.Run(EnterAsync);
        }, canAnswer: () => !_isUnderWay);
    }

    async Task EnterAsync()
    {
        _isUnderWay = true;
        // A lost stage is over, too.
        LastInGameStateAPI.Finish();
        _isUnderWay = await StageGate.EnterAsync(_setup.Key, _setup.StageLabel, StaminaCost, isRetry: true);
        if (_isUnderWay && _setup.StageType == StageType.Training) Publish(new StartTrainingStageAction(_setup.StageId));
    }

    /// <summary>The first lessons, from their beginning.</summary>
    void Restart() => SceneNavigator.ChangeScene(new InGameSceneContext(_setup.Key, _setup.StageLabel));

    /// <summary>Today's tries are used up: more for gems or a film.</summary>
    void OfferRecovery(ChallengeRecoveryDTO recovery, TrainingStageDetailDTO? stage)
    {
        var popup = AppServices.PopupProvider.Provide<TrainingStageConfirmPopup>();
        popup.Setup(recovery);
        popup.OnShowVideoAd.Subscribe(_ => Recover(ChallengeRecoveryMethod.Movie)).AddTo(popup);
        popup.OnSpendCoin.Subscribe(_ => Recover(ChallengeRecoveryMethod.Coin)).AddTo(popup);
        popup.OnClose.Subscribe(_ => _isUnderWay = false).AddTo(popup);

        void Recover(ChallengeRecoveryMethod method)
        {
            Publish(new RecoverTrainingChallengeAction(method, stage));
            popup.Hide();
        }
    }
}
