namespace Ostra.Stores;

/// <summary>What the player sees of a purchase: nothing can be touched until it is done. Who may not buy is told so by the store.</summary>
public static class PurchaseFlow
{
    /// <returns>Whether the player has bought it.</returns>
    public static async Task<bool> RunAsync(Func<Task<PurchaseStatus>> buy)
    {
        var status = await WaitAsync(buy);
        if (IsFailure(status))
            await ErrorPopupUtility.ShowPopupAsync(
                ErrorPopupTexts.DefaultErrorTitle, ErrorPopupTexts.DefaultErrorDescription((int)status), ErrorPopupTexts.OkLabel);
        return status == PurchaseStatus.Completed;
    }

    /// <summary>For screens that have words of their own for a failure.</summary>
    public static async Task<PurchaseStatus> WaitAsync(Func<Task<PurchaseStatus>> buy)
    {
        try
        {
            return await AppServices.LoadingScreen.CoverAsync(buy);
        }
        catch (Exception failure)
        {
            Log.Exception(failure);
            return PurchaseStatus.StoreFailed;
        }
    }

    /// <summary>Whoever has cancelled, or wasn't allowed to buy, knows why nothing came.</summary>
    public static bool IsFailure(PurchaseStatus status) =>
        status is not (PurchaseStatus.Completed or PurchaseStatus.Deferred or PurchaseStatus.Cancelled);

    /// <summary>Everything that one should know before paying.</summary>
    public static void ShowGuidelines() => InfoPages.Open(CommonTexts.GetText("precautions_url"));
}
