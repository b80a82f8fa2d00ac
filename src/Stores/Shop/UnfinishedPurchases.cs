namespace Ostra.Stores;

/// <summary>
/// Completes purchases whose answer got lost, whenever the player comes to the map. If they were paid, the player
/// gets the goods; otherwise nothing happens. Until then, buying the same again delivers it without another payment.
/// </summary>
public static class UnfinishedPurchases
{
    public static async Task FinishAsync()
    {
        foreach (var payment in PendingPaymentAPI.GetAll().Where(payment => payment.GachaId == 0).ToList())
        {
            Task? purchase = null;
            try
            {
                purchase = ShopPackStore.RecallAsync(payment) ?? EventPassStore.RecallAsync(payment) ?? GemOffers.RecallAsync(payment);
                if ((purchase ?? SocialActions.RecallAsync(payment)) is { } finishing) await finishing;
            }
            catch (BackendErrorException refused) when (refused.IsRefused)
            {
                // The payment was never booked.
            }
            catch (GiftBoxFallbackException)
            {
                // The purchase is complete, but some of the goods are still in the gift box.
            }
            catch (Exception failure) when (failure is not (BackendErrorException or OperationCanceledException))
            {
                // The payment stays open for the next time. Continue with the others.
                Log.Exception(failure);
            }
            if (purchase is not null && PendingPaymentAPI.IsSettled(payment)) ShopStore.Instance.NoteRestored();
        }
        await ShopStore.Instance.FinishPurchasesAsync();
    }
}
