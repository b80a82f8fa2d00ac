using ZQ.Lumenfold;

namespace Ostra;

/// <summary>
/// Before the player enters one of the great scenes: is this still the account's device, is the master data the published one, may
/// the player go on at all? A no leads back to the title by its popup. Who has paid was asked before.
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
        var (game, isIn) = (OstraApplicationStarter.Runner, OstraApplicationStarter.Runner.IsInitialized);
        return await LoadingScreen.Instance.CoverAsync(async () =>
        {
            await MigrationStartupCheck.RunAsync(ErrorPopupUtility.ShowPopupAsync);
            // Something else may have led back to the title meanwhile, where only a tap leads on.
            return await HasPresentMasterDataAsync(token) && !await TallisHelper.ValidateInterruptionAsync(token) && game.IsInitialized == isIn;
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
