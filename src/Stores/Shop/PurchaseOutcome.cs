using Shared.Utility;

namespace Ostra.Stores;

/// <summary>
/// Tells whether a purchase for in-game items has succeeded. All shops that sell for these use it. If some of the goods have to wait in the
/// gift box, the purchase has succeeded, too; the exception is passed on, so that a popup tells the player where they are.
/// </summary>
static class PurchaseOutcome
{
    /// <summary>Runs a purchase, unless another one is running. If it fails, publishes <paramref name="failed"/>.</summary>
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

    /// <summary>Calls <paramref name="tell"/> as soon as the player has the goods, even if some of them are in the gift box.</summary>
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
