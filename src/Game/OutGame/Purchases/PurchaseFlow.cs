using System.Globalization;
using Ostra.Stores;
using Ostra.UI;

namespace Ostra.OutGame.Purchases;

/// <summary>What the player sees of a purchase: first whether it is allowed, then nothing can be touched until it is done.</summary>
public static class PurchaseFlow
{
    /// <param name="check">Asks the store whether the player may buy this. If not, it tells them why.</param>
    /// <returns>Whether the player has bought it.</returns>
    public static async Task<bool> RunAsync<TCheck>(TCheck check, Func<Task<PurchaseStatus>> buy)
    {
        EventBus.Instance.Publish(check);
        if (!PurchaseAgeConfirmStore.Instance.IsPurchaseAllowed) return false;
        var status = PurchaseStatus.StoreFailed;
        await LoadingScreen.Instance.ShowAsync(LoadingScreenKind.Indicator, CancellationToken.None);
        try
        {
            status = await buy();
        }
        catch (Exception failure)
        {
            Log.Exception(failure);
        }
        finally
        {
            await LoadingScreen.Instance.HideAsync(CancellationToken.None, LoadingScreenKind.Indicator);
        }
        if (status is not (PurchaseStatus.Completed or PurchaseStatus.Deferred or PurchaseStatus.Cancelled))
            await ErrorPopupUtility.ShowPopupAsync(LocalizedText.Get("error-popup-config-default-error-title"),
                string.Format(CultureInfo.CurrentCulture, LocalizedText.Get("error-popup-config-default-error-desc"), (int)status), "OK");
        return status == PurchaseStatus.Completed;
    }

    /// <summary>Everything that one should know before paying.</summary>
    public static void ShowGuidelines() => App.Open(CommonTexts.GetText("precautions_url"));
}
