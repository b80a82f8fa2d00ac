using ZQ.Lumenfold;

namespace Ostra;

/// <summary>
/// Checks before the player enters one of the main scenes whether they can continue: the account is still on this device and not banned, the
/// master data is up to date, and there is no maintenance, required update or new day. If not, a popup tells the player, and the scene isn't
/// entered. Stages that are already paid for aren't checked again.
/// </summary>
public sealed class SceneConnectValidator : ISceneConnectValidator
{
    static readonly HashSet<string> GuardedScenes =
    [
        SceneNames.OutGameMap, SceneNames.InGame, SceneNames.OutGameGachaTop, SceneNames.Hideout, SceneNames.OutGameCharacterTop,
        SceneNames.MarathonEventMap,
        SceneNames.MarathonEventGachaTop, SceneNames.RaidEventTop, SceneNames.RaidInGame, SceneNames.OutGameSpecialPage,
        SceneNames.OutGameCollecting, SceneNames.MiniNutsInGame,
    ];

    public static bool IsTargetScene(string sceneName) => GuardedScenes.Contains(sceneName);

    public async Task<bool> ValidateAsync(ISceneContext context, string sceneName, CancellationToken token)
    {
        if (!IsTargetScene(sceneName) || context is PlaySceneContext { IsPaid: true }) return true;
        var game = OstraApplicationStarter.Runner;
        var wasInitialized = game.IsInitialized;
        return await LoadingScreen.Instance.CoverAsync(async () =>
        {
            await MigrationStartupCheck.RunAsync(ErrorPopupUtility.ShowPopupAsync);
            // The game may have returned to the title screen meanwhile, where the player has to tap first.
            return await HasPresentMasterDataAsync(token) && !await TallisHelper.ValidateInterruptionAsync(token) && game.IsInitialized == wasInitialized;
        });
    }

    static async Task<bool> HasPresentMasterDataAsync(CancellationToken token)
    {
        string texts;
        try
        {
            if (!await MasterDataUpdater.HasNewMasterVersionAsync(token)) return true;
            texts = "scene-connect-validator-need-master-update-error-popup";
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Log.Exception(failure);
            texts = "scene-connect-validator-error-popup";
        }
        ErrorPopupUtility.ShowGoToTitlePopup(LocalizedText.Get(texts + "-title"), LocalizedText.Get(texts + "-description"));
        return false;
    }
}
