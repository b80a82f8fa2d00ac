using System.Globalization;
using Ostra.Stores;

namespace Ostra;

/// <summary>Signs the player in, and makes a player known whose account begins with it.</summary>
static class SignIn
{
    public static async Task RunAsync(CancellationToken token)
    {
        var (isNew, name) = (AccountAPI.GetUserId() is "" || AccountAPI.GetLoginToken() is "", AccountAPI.GetNickName());
        // Else the game may have ended while the first name was on its way.
        var isNameKnown = StatusAPI.GetIsNoNeedUploadUserData();
        var account = await GameApi.Instance.LoginWithRetryAsync(new LoginRetryErrorHandler(ErrorPopupUtility.ShowPopupAsync), token);
        // After its book was lost the backend takes in whom it no longer knows.
        var isForgotten = name != "" && account.Nickname == "" && !isNew && isNameKnown;
        if (isNew) await IntroduceAsync(HideoutLayoutDocument.CreateDefault(), token);
        else await TellLanguageAsync(token);
        if (isForgotten) await IntroduceAsync(HideoutLocationService.LoadPublishedLayout(), token);
        await TellDamageAsync(isForgotten);
    }

    /// <summary>The account may come from a device with another one, or the last change was never heard.</summary>
    static async Task TellLanguageAsync(CancellationToken token)
    {
        try
        {
            await GameApi.Instance.UpdateLocale(Tables.Language.Code(), token);
        }
        catch (BackendErrorException unheard)
        {
            Log.Warning($"the backend was not told the language: {unheard.Message}");
        }
    }

    /// <summary>Without a profile and a room nobody finds the player; the next change sends them again.</summary>
    static async Task IntroduceAsync(HideoutLayoutDocument hideout, CancellationToken token)
    {
        try
        {
            await UserProfileActions.SyncUserInformationAsync(token);
            using var patience = CancellationTokenSource.CreateLinkedTokenSource(token);
            patience.CancelAfter(TimeSpan.FromSeconds(10));
            await UserDataSnapshots.SaveHideoutLayoutAsync(AccountAPI.GetDisplayableUserId(), LayoutSerializerRegistry.Serialize(hideout),
                patience.Token);
            if (StatusAPI.GetHideoutLayoutScore() is > 0 and var score) await UserProfileActions.UpdateScoreAsync(score, patience.Token);
        }
        catch (Exception failure) when (!token.IsCancellationRequested)
        {
            Log.Exception(failure);
        }
    }

    /// <summary>Gems don't become fewer without a word.</summary>
    static async Task TellDamageAsync(bool isForgotten)
    {
        var copy = BackendConnection.MendedFrom;
        if (!isForgotten && copy is null) return;
        await ErrorPopupUtility.ShowPopupAsync(LocalizedText.Get("damaged-book-popup-title"), isForgotten
            ? LocalizedText.Get("damaged-book-popup-content-no-copy")
            : LocalizedText.Format("damaged-book-popup-content-copy",
                copy!.Value.ToLocalTime().ToString("MMM.d,yyyy HH:mm", CultureInfo.InvariantCulture)), PopupTexts.Close);
        BackendConnection.MendedFrom = null;
    }
}
