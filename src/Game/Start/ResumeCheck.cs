using Ostra.Stores;
using SharedOutGame.Tallis;

namespace Ostra;

/// <summary>After a pause: a fresh session, and whether account, master data and session gate still let the player go on.</summary>
static class ResumeCheck
{
    public static async Task RunAsync(string sceneName, CancellationToken token)
    {
        await LoginAsync(token);
        await MigrationStartupCheck.RunAsync(ErrorPopupUtility.ShowPopupAsync);
        OstraApplicationStarter.WelcomeBack();
        if (await FindReasonToRestartAsync(token) is { } texts)
            ErrorPopupUtility.ShowGoToTitlePopup(LocalizedText.Get(texts + "-title"), LocalizedText.Get(texts + "-description"), sceneName);
        await TallisHelper.ValidateInterruptionAsync(token);
        EventBus.Instance.Publish(new RefreshStaminaAction());
    }

    /// <summary>For scenes that nothing but a lost session interrupts: a new day or a maintenance waits until the player leaves them.</summary>
    public static async Task SignInAsync(CancellationToken token)
    {
        await LoginAsync(token);
        await TallisClient.Instance.ReceiveServerTime(token);
        EventBus.Instance.Publish(new RefreshStaminaAction());
    }

    static async Task LoginAsync(CancellationToken token)
    {
        try
        {
            await SignIn.RunAsync(token);
        }
        catch (BackendErrorException refused)
        {
            await ErrorPopupUtility.ShowGameExceptionAsync(refused, Scenes.Active.Name);
            throw new OperationCanceledException(refused.Message, refused);
        }
    }

    static async Task<string?> FindReasonToRestartAsync(CancellationToken token)
    {
        try
        {
            return await MasterDataUpdater.HasNewMasterVersionAsync(token) ? "need-to-update-master-popup" : null;
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Log.Exception(failure);
            return "master-update-error-popup";
        }
    }
}
