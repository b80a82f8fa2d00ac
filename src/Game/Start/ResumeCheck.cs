using Ostra.Stores;
using SharedOutGame.Tallis;

namespace Ostra;

/// <summary>Signs in again after a pause, and checks the same as <see cref="SceneConnectValidator"/>.</summary>
static class ResumeCheck
{
    /// <returns>Whether the player may go on.</returns>
    public static async Task<bool> RunAsync(CancellationToken token)
    {
        await LoginAsync(token);
        await MigrationStartupCheck.RunAsync(ErrorPopupUtility.ShowPopupAsync);
        OstraApplicationStarter.WelcomeBack();
        var texts = await FindReasonToRestartAsync(token);
        if (texts is not null)
            ErrorPopupUtility.ShowGoToTitlePopup(LocalizedText.Get(texts + "-title"), LocalizedText.Get(texts + "-description"));
        var isInterrupted = await TallisHelper.ValidateInterruptionAsync(token);
        EventBus.Instance.Publish(new RefreshStaminaAction());
        return texts is null && !isInterrupted;
    }

    /// <summary>
    /// Only signs in and corrects the clock. For scenes that nothing else may
    /// interrupt: a new day or maintenance waits until the player leaves them.
    /// </summary>
    public static async Task<bool> SignInAsync(CancellationToken token)
    {
        await LoginAsync(token);
        await TallisClient.Instance.ReceiveServerTime(token);
        EventBus.Instance.Publish(new RefreshStaminaAction());
        return true;
    }

    static async Task LoginAsync(CancellationToken token)
    {
        try
        {
            await SignIn.RunAsync(token);
        }
        catch (BackendErrorException refused)
        {
            await ErrorPopupUtility.ShowGameExceptionAsync(refused);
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
