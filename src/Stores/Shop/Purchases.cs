using Shared.Utility;

namespace Ostra.Stores;

/// <summary>What all shops do that take things of the game. What waits in the gift box is bought all the same: a popup says so.</summary>
static class Purchases
{
    /// <param name="buy">Says whether there was anything to buy for the player.</param>
    public static Task BuyAsync(this OneAtATime purchases, Func<Task<bool>> buy, Signal<Unit> failed) => purchases.RunAsync(async () =>
    {
        try
        {
            if (!await buy()) failed.Publish();
        }
        catch (Exception failure) when (failure is not GiftBoxFallbackException)
        {
            Log.Exception(failure);
            // Whoever has lost the line knows it, and may have paid.
            if (failure is not IGameException { IsShown: true }) failed.Publish();
        }
    });

    /// <param name="tell">Happens as soon as the goods are the player's.</param>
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
