using Ostra.OutGame.Header;
using Ostra.OutGame.Stage;
using Ostra.Stores;

namespace Ostra.InGame.View;

/// <summary>
/// Lets the player enter the same stage again after a victory or defeat, if it is still open and they
/// have enough stamina. That is only checked at the tap, as stamina recovers while the screen is open.
/// </summary>
sealed class StageRetry
{
    const int BaseStaminaCost = 1;

    readonly Component _screen;
    readonly StageSetup _setup;
    readonly string _textPrefix;
    bool _isEntering;

    /// <param name="texts">The beginning of the keys of the screen's texts.</param>
    public StageRetry(Component screen, StageSetup setup, string texts)
    {
        _screen = screen;
        _setup = setup;
        _textPrefix = texts;
        if (setup.StageType != StageType.Training) return;
        var training = TrainingStageStore.Instance;
        // The boost may have ended during the stage.
        training.CheckBoosts();
        training.ChallengeReady.Subscribe(_ => screen.Node.Run(EnterAsync)).AddTo(screen);
        training.RecoveryRequested.Subscribe(request => OfferRecovery(request.Recovery, request.Stage)).AddTo(screen);
    }

    /// <summary>The stamina for another try. The first tutorials cost nothing, and neither do boosted training stages.</summary>
    public int StaminaCost => BoardModel.Instance.IsFirstTutorialPlay || IsBoostedTraining ? 0 : BaseStaminaCost;

    bool IsBoostedTraining => _setup.StageType == StageType.Training
        && TrainingStageStore.Instance.DropState.CurrentValue.Kind != TrainingBoostKind.None;

    bool CanAfford => StaminaStore.Instance.Stamina.CurrentValue >= StaminaCost;

    static void Publish<T>(T message) => EventBus.Instance.Publish(message);

    public void Bind(CommonTextButton button)
    {
        StaminaStore.Instance.Recompute(TimeUtility.NowSeconds);
        Observable.Interval(TimeSpan.FromSeconds(1)).Subscribe(_ => Publish(new StaminaTickAction())).AddTo(_screen);
        button.NeedsRest = true;
        button.WhenTapped(() =>
        {
            if (!CanAfford) Notices.TellWithClose(PopupTexts.Confirm, LocalizedText.Get(_textPrefix + "not-enough-stamina-popup-content"));
            else if (BoardModel.Instance.IsFirstTutorialPlay) Restart();
            else if (_setup.StageType == StageType.Training) Publish(new RecheckTrainingChallengeAction());
            else _screen.Node.Run(EnterAsync);
        }, canAnswer: () => !_isEntering);
    }

    async Task EnterAsync()
    {
        _isEntering = true;
        // Lost stages haven't been recorded as finished yet.
        LastInGameStateAPI.Finish();
        _isEntering = await StageGate.EnterAsync(_setup.Key, _setup.StageLabel, StaminaCost, isRetry: true);
        if (_isEntering && _setup.StageType == StageType.Training) Publish(new StartTrainingStageAction(_setup.StageId));
    }

    /// <summary>Starts the current tutorial stage again.</summary>
    void Restart() => SceneNavigator.ChangeScene(new InGameSceneContext(_setup.Key, _setup.StageLabel));

    /// <summary>Offers more tries for gems or an ad when today's are used up.</summary>
    void OfferRecovery(ChallengeRecoveryDTO recovery, TrainingStageDetailDTO? stage)
    {
        var popup = AppServices.PopupProvider.Provide<TrainingStageConfirmPopup>();
        popup.Setup(recovery);
        popup.OnShowVideoAd.Subscribe(_ => Recover(ChallengeRecoveryMethod.Movie)).AddTo(popup);
        popup.OnSpendCoin.Subscribe(_ => Recover(ChallengeRecoveryMethod.Coin)).AddTo(popup);
        popup.OnClose.Subscribe(_ => _isEntering = false).AddTo(popup);

        void Recover(ChallengeRecoveryMethod method)
        {
            Publish(new RecoverTrainingChallengeAction(method, stage));
            popup.Hide();
        }
    }
}
