using System.Globalization;
using Ostra.Stores;

namespace Ostra;

/// <summary>Signs the player in, and uploads the profile of a new account.</summary>
static class SignIn
{
    public static async Task RunAsync(CancellationToken token)
    {
        var isNew = AccountAPI.GetUserId() is "" || AccountAPI.GetLoginToken() is "";
        var name = AccountAPI.GetNickName();
        // Whether the backend has received the player's name. If not, the game may have ended while sending it.
        var isNameKnown = StatusAPI.GetIsNoNeedUploadUserData();
        var account = await GameApi.Instance.LoginWithRetryAsync(new LoginRetryErrorHandler(ErrorPopupUtility.ShowPopupAsync), token);
        // A backend that has lost its data creates a new account for a player whom it doesn't know.
        var isForgotten = name != "" && account.Nickname == "" && !isNew && isNameKnown;
        if (isNew) await IntroduceAsync(HideoutLayoutDocument.CreateDefault(), token);
        else await TellLanguageAsync(token);
        if (isForgotten) await IntroduceAsync(HideoutLocationService.LoadPublishedLayout(), token);
        await TellDamageAsync(isForgotten);
    }

    /// <summary>
    /// Tells the backend the game's language. It may have another one if the
    /// account comes from another device, or if the last change didn't arrive.
    /// </summary>
    static async Task TellLanguageAsync(CancellationToken token)
    {
        try
        {
            await GameApi.Instance.UpdateLocale(TextTables.Language.Code(), token);
        }
        catch (BackendErrorException unheard)
        {
            Log.Warning($"the backend was not told the language: {unheard.Message}");
        }
    }

    /// <summary>
    /// Uploads the player's profile and hideout, without which other players can't find them. If that fails, the next change uploads them.
    /// </summary>
    static async Task IntroduceAsync(HideoutLayoutDocument hideout, CancellationToken token)
    {
        try
        {
            await UserProfileActions.SyncUserInformationAsync(token);
            using var patience = CancellationTokenSource.CreateLinkedTokenSource(token);
            patience.CancelAfter(TimeSpan.FromSeconds(10));
            await UserDataSnapshots.SaveHideoutLayoutAsync(AccountAPI.GetDisplayableUserId(), LayoutSerializerRegistry.Serialize(hideout),
                patience.Token);
            var score = StatusAPI.GetHideoutLayoutScore();
            if (score > 0) await UserProfileActions.UpdateScoreAsync(score, patience.Token);
        }
        catch (Exception failure) when (!token.IsCancellationRequested)
        {
            Log.Exception(failure);
        }
    }

    /// <summary>Tells the player if the backend has lost its data or restored a backup, as gems may be missing.</summary>
    static async Task TellDamageAsync(bool isForgotten)
    {
        var copy = BackendConnection.RestoredFrom;
        if (!isForgotten && copy is null) return;
        var content = LocalizedText.Get("damaged-book-popup-content-no-copy");
        if (!isForgotten)
        {
            var savedAt = copy!.Value.ToLocalTime().ToString("MMM.d,yyyy HH:mm", CultureInfo.InvariantCulture);
            content = LocalizedText.Format("damaged-book-popup-content-copy", savedAt);
        }
        await ErrorPopupUtility.ShowPopupAsync(LocalizedText.Get("damaged-book-popup-title"), content, PopupTexts.Close);
        BackendConnection.RestoredFrom = null;
    }
}
