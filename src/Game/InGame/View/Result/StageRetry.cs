using Ostra.Stores;
using Shared.Audio;

namespace Ostra.InGame.View;

/// <summary>Plays the same stage once more, if nothing in the world has changed and the player has the stamina.</summary>
static class StageRetry
{
    const int Cost = 1;

    /// <summary>The first lessons cost nothing, and neither do boosted training stages.</summary>
    public static int CostOf(StageSetup setup) =>
        BoardModel.Instance.IsFirstTutorialPlay || setup.StageType == StageType.Training && StageHost.Current.TrainingBoost.DropType != 0 ? 0 : Cost;

    public static bool CanAfford(StageSetup setup) => CostOf(setup) == 0 || StaminaStore.Instance.Stamina.CurrentValue >= Cost;

    /// <returns>False when the player has to stay.</returns>
    public static async Task<bool> TryAsync(StageSetup setup, CancellationToken cancellation)
    {
        if (BoardModel.Instance.IsFirstTutorialPlay)
        {
            Restart(setup);
            return true;
        }
        if (await TallisHelper.ValidateInterruptionAsync(cancellation)) return false;
        if (!CanAfford(setup))
        {
            EventBus.Instance.Publish(new RequestStaminaRecoveryAction(StaminaRecoveryOrigin.StageDetail, setup.StageId));
            return false;
        }
        StaminaStore.Instance.UseStamina(CostOf(setup), setup.StageId, TimeUtility.NowSeconds);
        Restart(setup);
        return true;
    }

    static void Restart(StageSetup setup)
    {
        AudioMixerOperator.Instance.Stop("BGM_BGS1");
        AudioMixerOperator.Instance.Stop("BGM_BGS2");
        SceneNavigator.ChangeScene(SceneNames.InGame, ZQ.Lumenfold.SceneConnectMode.Single,
            new InGameSceneContext(SceneNames.InGame, setup.StageId, setup.StageLabel, setup.StageType), null, false);
    }

    public static void ShowNotEnoughStamina(string textKey) => AppServices.PopupProvider.Provide<CommonPopup>(PopupPaths.CommonPopup)
        .Setup(LocalizedText.Get("const-popup-confirm"), LocalizedText.Get(textKey), close: LocalizedText.Get("const-popup-close"));
}
