using Ostra.OutGame.Header;
using Ostra.Stores;
using Shared.Audio;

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
        training.ChallengeReady.Subscribe(_ =>
        {
            Publish(new StartTrainingStageAction(setup.StageId));
            SpendAndRestart();
        }).AddTo(screen);
        training.RecoveryRequested.Subscribe(request => OfferRecovery(request.Recovery, request.Stage)).AddTo(screen);
    }

    /// <summary>The first lessons cost nothing, and neither do boosted training stages.</summary>
    public int StaminaCost => BoardModel.Instance.IsFirstTutorialPlay || _setup.StageType == StageType.Training && TrainingStageStore.Instance.DropState.CurrentValue.Kind != TrainingBoostKind.None ? 0 : Cost;

    bool CanAfford => StaminaStore.Instance.Stamina.CurrentValue >= StaminaCost;

    static void Publish<T>(T message) => EventBus.Instance.Publish(message);
    static string Text(string key) => LocalizedText.Get(key);

    /// <param name="retry">What a tap does once the player can pay.</param>
    void Bind(CommonTextButton button, Func<Task> retry)
    {
        StaminaStore.Instance.Recompute(TimeUtility.NowSeconds);
        button.OnClickDefendChattering.Where(_ => !_isUnderWay).Subscribe(_ =>
        {
            if (CanAfford) _screen.Node.Run(retry);
            else
                AppServices.PopupProvider.Provide<CommonPopup>()
                    .Setup(Text("const-popup-confirm"), Text(_texts + "not-enough-stamina-popup-content"), close: Text("const-popup-close"));
        }).AddTo(_screen);
    }

    public void Bind(CommonTextButton button) => Bind(button, RetryAsync);

    /// <summary>For events, which look after themselves whether they are still on.</summary>
    public void BindWithoutChecks(CommonTextButton button) => Bind(button, () =>
    {
        SpendAndRestart();
        return Task.CompletedTask;
    });

    async Task RetryAsync()
    {
        if (BoardModel.Instance.IsFirstTutorialPlay)
        {
            Restart();
            return;
        }
        _isUnderWay = true;
        if (await TallisHelper.ValidateInterruptionAsync(_screen.Node.Life))
        {
            _isUnderWay = false;
            return;
        }
        // From here the only way on is the title.
        if (await FindMasterDataProblemAsync() is { } problem)
            ErrorPopupUtility.ShowGoToTitlePopup(Text($"{_texts}error-popup-{problem}-title"), Text($"{_texts}error-popup-{problem}-description"), Scenes.Active.Name);
        else if (_setup.StageType == StageType.Training) Publish(new RecheckTrainingChallengeAction());
        else SpendAndRestart();
    }

    async Task<string?> FindMasterDataProblemAsync()
    {
        try
        {
            return await MasterDataUpdater.HasNewMasterVersionAsync(_screen.Node.Life) ? "need-master-update" : null;
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Log.Warning($"new master data could not be asked for: {failure.Message}");
            return "master-update-fail";
        }
    }

    void SpendAndRestart()
    {
        if (!CanAfford)
        {
            _isUnderWay = false;
            Publish(new RequestStaminaRecoveryAction(_setup.StageType switch
            {
                StageType.Training => StaminaRecoveryOrigin.TrainingStageDetail,
                StageType.Marathon => StaminaRecoveryOrigin.MarathonStageDetail,
                StageType.Special => StaminaRecoveryOrigin.SpecialStageDetail,
                StageType.Idle => StaminaRecoveryOrigin.IdleStageDetail,
                _ => StaminaRecoveryOrigin.StageDetail,
            }, _setup.StageId));
            return;
        }
        _isUnderWay = true;
        Publish(new UseStaminaAction(StaminaCost, _setup.StageId));
        Restart();
    }

    void Restart()
    {
        AudioMixerOperator.Instance.Stop("BGM_BGS1");
        AudioMixerOperator.Instance.Stop("BGM_BGS2");
        SceneNavigator.ChangeScene(new InGameSceneContext(SceneNames.InGame, _setup.Key, _setup.StageLabel));
    }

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
