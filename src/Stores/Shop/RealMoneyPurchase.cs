namespace Ostra.Stores;

/// <summary>
/// Runs a purchase with real money for a screen: blocks all input until it is done, and reports failures. <see cref="ShopStore"/>
/// does the purchase itself. If the player isn't allowed to buy something, <see cref="PurchaseAgeConfirmStore"/> tells them why.
/// </summary>
public static class RealMoneyPurchase
{
    /// <returns>Whether the player has bought it.</returns>
    public static async Task<bool> RunAsync(Func<Task<PurchaseStatus>> buy)
    {
        var status = await RunWithoutPopupAsync(buy);
        if (IsFailure(status))
            await ErrorPopupUtility.ShowPopupAsync(
                ErrorPopupTexts.DefaultErrorTitle, ErrorPopupTexts.DefaultErrorDescription((int)status), ErrorPopupTexts.OkLabel);
        return status == PurchaseStatus.Completed;
    }

    /// <summary>Buys a pack, and reports to analytics where it was bought.</summary>
    /// <inheritdoc cref="RunAsync"/>
    public static async Task<bool> BuyPackAsync(int packId, AnalyticsPackPurchaseType place)
    {
        var isOffer = place != AnalyticsPackPurchaseType.Shop;
        if (!await RunAsync(() => ShopStore.Instance.PurchasePackAsync(packId, isOffer))) return false;
        Analytics.PurchaseIapPack(packId, place);
        return true;
    }

    /// <summary>Runs a purchase for screens that report failures themselves.</summary>
    public static async Task<PurchaseStatus> RunWithoutPopupAsync(Func<Task<PurchaseStatus>> buy)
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

    /// <summary>Whether to report a failure. Players who have cancelled, or weren't allowed to buy, know the reason already.</summary>
    public static bool IsFailure(PurchaseStatus status) =>
        status is not (PurchaseStatus.Completed or PurchaseStatus.Deferred or PurchaseStatus.Cancelled);

    /// <summary>Shows what players should know before they pay.</summary>
    public static void ShowGuidelines() => InfoPages.Open(CommonTexts.GetText("precautions_url"));
}
