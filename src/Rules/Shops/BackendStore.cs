/*
 * Posts a purchase to the configured store address and returns the receipt from the answer,
 * repeating the request while its outcome is unknown.
 */
using System.Net;
using System.Net.Http.Json;
using Shared.Utility;

namespace Ostra;

/// <summary>The store that the embedded backend plays. Nothing costs money there.</summary>
public sealed class BackendStore : IPlatformStore
{
    const int Attempts = 3;

    public async Task<StoreReceipt> BuyAsync(string productId, string transactionId, CancellationToken cancellation)
    {
        // Built once before the loop, so that each attempt sends the same transactionId and is
        // recognizable as the same purchase.
        var purchase = new { userId = AccountAPI.GetUserId(), loginToken = AccountAPI.GetLoginToken(), productId, transactionId };
        for (var attempt = 1; ; attempt++)
        {
            try
            {
                using var response = await BackendConnection.Http.PostAsJsonAsync(Deployment.Get("store.address") + "/purchase", purchase, cancellation);
                return (await response.EnsureSuccessStatusCode().Content.ReadFromJsonAsync<StoreReceipt>(cancellation))!;
            }
            catch (HttpRequestException unsure) when (unsure.StatusCode is null or >= HttpStatusCode.InternalServerError && attempt < Attempts)
            {
                Log.Warning($"purchase is tried again: {unsure.Message}");
            }
        }
    }
}
