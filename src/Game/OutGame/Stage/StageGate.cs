using Ostra.Stores;

namespace Ostra.OutGame.Stage;

/// <summary>Starts stages, wherever they were chosen: on a map, in a list, or on the result of the last game.</summary>
public static class StageGate
{
    const string UpdateFailedTexts = "map-field-view-error-popup-update-master-fail", OutdatedTexts = "map-field-view-error-popup-need-master-update";

    /// <summary>Starts a stage, if it is still open, the game's data is up to date, and the player has enough stamina.</summary>
    /// <param name="isRetry">
    /// Whether the player repeats a stage right after a game. Their position on the map isn't updated then,
    /// as the map has yet to show what that game has changed.
    /// </param>
    /// <param name="isSure">Asks for a last confirmation, when nothing else prevents the start.</param>
    /// <returns>Whether the stage starts. If not, the player knows why, and can try again.</returns>
    public static async Task<bool> EnterAsync(StageKey stage, string label, int stamina = 1, bool isRetry = false,
        Func<Task<bool>>? isSure = null)
    {
        if (!await IsOpenAsync(stage) || !HasStamina(stage, stamina)) return false;
        if (isSure is not null)
        {
            if (!await isSure()) return false;
            // The event may have ended before the player answered.
            if (!IsEventOpen(stage)) return false;
        }
        StaminaStore.PayForStage(stage, stamina);
        if (!isRetry) StageKind.Of(stage.Type).Enter(stage);
        SceneNavigator.ChangeScene(new InGameSceneContext(stage, label) { IsPaid = true });
        return true;
    }

    /// <summary>
    /// Shows the player's stamina or challenge tickets, and updates them when they change. Once the player has paid for a game,
    /// the numbers are no longer updated, or they would show what is left after paying a second time.
    /// </summary>
    public static void ShowPrice(ReadOnlyReactiveProperty<int> purse, Component popup, Action<int> show)
    {
        show(purse.CurrentValue);
        purse.Skip(1).Subscribe(_ => popup.Node.Run(async () =>
        {
            // A payment changes the number just before the change of scene begins, so `IsLeavingToPlay` is only right one frame later.
            await Wait.Frame(popup.Node.Life);
            if (!SceneNavigator.IsLeavingToPlay) show(purse.CurrentValue);
        })).AddTo(popup);
    }

    /// <summary>Whether the game and the event of this stage are open. If not, the player has been told.</summary>
    public static async Task<bool> IsOpenAsync(StageKey stage) => await IsGameOpenAsync() && IsEventOpen(stage);

    /// <summary>Whether the account is still on this device, the game is open, and its data is up to date. If not, the player has been told.</summary>
    public static async Task<bool> IsGameOpenAsync()
    {
        // With a poor connection, these checks take seconds.
        await LoadingScreen.Instance.ShowAsync(LoadingScreenKind.Indicator, CancellationToken.None);
        try
        {
            await MigrationStartupCheck.RunAsync(ErrorPopupUtility.ShowPopupAsync);
            if (await TallisHelper.ValidateInterruptionAsync(CancellationToken.None)) return false;
            // If the player has been led back to the title meanwhile, they must not pay for the stage.
            if (!await MasterDataUpdater.HasNewMasterVersionAsync(CancellationToken.None)) return OstraApplicationStarter.Runner.IsInitialized;
            Tell(LocalizedText.Get(OutdatedTexts + "-title"), LocalizedText.Get(OutdatedTexts + "-description"));
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Log.Exception(failure);
            Tell(LocalizedText.Get(UpdateFailedTexts + "-title"), LocalizedText.Get(UpdateFailedTexts + "-description"));
        }
        finally
        {
            await LoadingScreen.Instance.HideAsync(CancellationToken.None, LoadingScreenKind.Indicator);
        }
        return false;
    }

    /// <summary>Whether the stage's event is open. If not, tells the player.</summary>
    public static bool IsEventOpen(StageKey stage)
    {
        if (StageKind.Of(stage.Type).IsOpen(stage)) return true;
        TellItIsOver();
        return false;
    }

    public static void TellItIsOver() => Tell(PopupTexts.Confirm, CommonTexts.GetText("out_of_term_event_popup_desc"));

    /// <summary>Shows a message that leads back to the title.</summary>
    static void Tell(string title, string description) => ErrorPopupUtility.ShowGoToTitlePopup(title, description);

    /// <summary>Whether the player has enough stamina. If not, offers some.</summary>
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
