using Ostra.Stores;

namespace Ostra;

/// <summary>Signs the player in, and makes a player known whose account begins with it.</summary>
static class SignIn
{
    public static async Task RunAsync(CancellationToken token)
    {
        var (isNew, name) = (AccountAPI.GetUserId() is "" || AccountAPI.GetLoginToken() is "", AccountAPI.GetNickName());
        await GameApi.Instance.LoginWithRetryAsync(new LoginRetryErrorHandler(ErrorPopupUtility.ShowPopupAsync), token);
        if (!isNew) return;
        // The backend knows no name yet, but the player may have played under one.
        if (name != "") AccountAPI.SetNickName(name);
        await IntroduceAsync(token);
    }

    /// <summary>Without a profile and a room nobody finds the new player yet; the next change sends them again.</summary>
    static async Task IntroduceAsync(CancellationToken token)
    {
        try
        {
            await UserProfileActions.SyncUserInformationAsync(token);
            using var patience = CancellationTokenSource.CreateLinkedTokenSource(token);
            patience.CancelAfter(TimeSpan.FromSeconds(10));
            await UserDataSnapshots.SaveHideoutLayoutAsync(AccountAPI.GetDisplayableUserId(),
                LayoutSerializerRegistry.Serialize(HideoutLayoutDocument.CreateDefault()), patience.Token);
        }
        catch (Exception failure) when (!token.IsCancellationRequested)
        {
            Log.Exception(failure);
        }
    }
}
