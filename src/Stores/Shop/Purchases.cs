using Shared.Utility;

namespace Ostra.Stores;

/// <summary>
/// Shared by all shops that sell for in-game items. If the goods have to wait in the gift box, the purchase has succeeded all the same, and a popup says so.
/// </summary>
static class Purchases
{
    /// <param name="buy">Returns false if there was nothing that the player could buy.</param>
    public static Task BuyAsync(this OneAtATime purchases, Func<Task<bool>> buy, Signal<Unit> failed) => purchases.RunAsync(async () =>
    {
        try
        {
            if (!await buy()) failed.Publish();
        }
        catch (Exception failure) when (failure is not GiftBoxFallbackException)
        {
            Log.Exception(failure);
            // If the error was already shown, such as a lost connection, don't report a failed purchase: the payment may have been booked.
            if (failure is not IGameException { IsShown: true }) failed.Publish();
        }
    });

    /// <param name="tell">Called as soon as the player has the goods, even if some of them are in the gift box.</param>
    public static async Task ThenAsync(this Task delivery, Action tell)
    {
        try
        {
            await delivery;
        }
        catch (GiftBoxFallbackException)
        {
            tell();
            throw;
        }
        tell();
    }
}
