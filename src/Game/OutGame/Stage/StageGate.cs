using Ostra.InGame;
using Ostra.Stores;

namespace Ostra.OutGame.Stage;

/// <summary>The way into a stage, from wherever it was chosen: a map, a list, or the result of the last ride.</summary>
public static class StageGate
{
    const string Failed = "map-field-view-error-popup-update-master-fail", Outdated = "map-field-view-error-popup-need-master-update";

    /// <summary>Into the stage, if nothing in the world has changed and the player can pay for it.</summary>
    /// <param name="isRetry">The leader stays where the last ride has led: the map still has to tell of it.</param>
    /// <param name="isSure">Asks whoever could set out.</param>
    /// <returns>Whether it begins. Otherwise the player knows why not, and may try again.</returns>
    public static async Task<bool> EnterAsync(StageKey stage, string label, int stamina = 1, bool isRetry = false,
        Func<Task<bool>>? isSure = null)
    {
        if (!await IsOpenAsync(stage) || !HasStamina(stage, stamina)) return false;
        // The answer may take until the event is over.
        if (isSure is not null && (!await isSure() || !IsEventOpen(stage))) return false;
        if (stamina > 0) EventBus.Instance.Publish(new UseStaminaAction(stamina, stage.StageId));
        LastInGameStateAPI.SetOut(stage.StageId, stage.Type);
        if (!isRetry) StageKind.Of(stage.Type).Enter(stage);
        SceneNavigator.ChangeScene(new InGameSceneContext(stage, label) { IsPaid = true });
        return true;
    }

    /// <summary>Shows what the player has and will have left. Who has paid and sets out isn't shown the price of yet another ride.</summary>
    public static void ShowPrice(ReadOnlyReactiveProperty<int> purse, Component popup, Action<int> show)
    {
        show(purse.CurrentValue);
        purse.Skip(1).Subscribe(_ => popup.Node.Run(async () =>
        {
            // The way out begins right after the payment.
            await Wait.Frame(popup.Node.Life);
            if (!SceneNavigator.IsLeavingToPlay) show(purse.CurrentValue);
        })).AddTo(popup);
    }

    /// <summary>Whether the event is still on, too. The player has been told if not.</summary>
    public static async Task<bool> IsOpenAsync(StageKey stage) => await IsGameOpenAsync() && IsEventOpen(stage);

    /// <summary>Whether the account is still here, the town open and the game's data the newest. The player has been told if not.</summary>
    public static async Task<bool> IsGameOpenAsync()
    {
        // A poor connection makes the checks take seconds.
        await LoadingScreen.Instance.ShowAsync(LoadingScreenKind.Indicator, CancellationToken.None);
        try
        {
            await MigrationStartupCheck.RunAsync(ErrorPopupUtility.ShowPopupAsync);
            if (await TallisHelper.ValidateInterruptionAsync(CancellationToken.None)) return false;
            // Who has been led back to the title meanwhile pays for nothing.
            if (!await MasterDataUpdater.HasNewMasterVersionAsync(CancellationToken.None)) return OstraApplicationStarter.Runner.IsInitialized;
            Tell(LocalizedText.Get(Outdated + "-title"), LocalizedText.Get(Outdated + "-description"));
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Log.Exception(failure);
            Tell(LocalizedText.Get(Failed + "-title"), LocalizedText.Get(Failed + "-description"));
        }
        finally
        {
            await LoadingScreen.Instance.HideAsync(CancellationToken.None, LoadingScreenKind.Indicator);
        }
        return false;
    }

    /// <summary>The player has been told if it is over.</summary>
    public static bool IsEventOpen(StageKey stage)
    {
        if (StageKind.Of(stage.Type).IsOpen(stage)) return true;
        TellItIsOver();
        return false;
    }

    public static void TellItIsOver() => Tell(PopupTexts.Confirm, CommonTexts.GetText("out_of_term_event_popup_desc"));

    /// <summary>From here the only way on is the title.</summary>
    static void Tell(string title, string description) => ErrorPopupUtility.ShowGoToTitlePopup(title, description);

    /// <summary>Otherwise some is offered.</summary>
    static bool HasStamina(StageKey stage, int amount)
    {
        if (StaminaStore.Instance.Stamina.CurrentValue >= amount) return true;
        EventBus.Instance.Publish(new RequestStaminaRecoveryAction(stage.Type switch
        {
            StageType.Training => StaminaRecoveryOrigin.TrainingStageDetail,
            StageType.Marathon => StaminaRecoveryOrigin.MarathonStageDetail,
            StageType.Special => StaminaRecoveryOrigin.SpecialStageDetail,
            StageType.Idle => StaminaRecoveryOrigin.IdleStageDetail,
            _ => StaminaRecoveryOrigin.StageDetail,
        }, stage.StageId));
        return false;
    }
}
