namespace Ostra.Stores;

/// <summary>
/// Purchases that were asked for, but whose answer never came. What was paid is handed over; the rest never happened. Asked
/// whenever the player comes home: until then, buying the same again brings it and costs nothing more.
/// </summary>
public static class UnfinishedPurchases
{
    public static async Task FinishAsync()
    {
        foreach (var payment in PaymentAPI.GetAll().Where(payment => payment.GachaId == 0).ToList())
        {
            Task? purchase = null;
            try
            {
                purchase = ShopPackStore.RecallAsync(payment) ?? EventPassStore.RecallAsync(payment) ?? GemOffers.RecallAsync(payment);
                if ((purchase ?? SocialActions.RecallAsync(payment)) is { } finishing) await finishing;
            }
            catch (BackendErrorException refused) when (refused.IsRefused)
            {
                // Never booked.
            }
            catch (GiftBoxFallbackException)
            {
                // Some of it waits in the gift box.
            }
            catch (Exception failure) when (failure is not (BackendErrorException or OperationCanceledException))
            {
                // It stays paid, and the others don't wait for it.
                Log.Exception(failure);
            }
            if (purchase is not null && payment.IsSettled) ShopStore.Instance.NoteRestored();
        }
        await ShopStore.Instance.FinishPurchasesAsync();
    }
}
