/*
 * Sends purchases and later enquiries to the same address, told apart only by isRecall. BuyAsync
 * can repeat a request because the transactionId stays the same, for which the store returns the
 * receipt and doesn't sell again. IsSoldAsync asks once and leaves failures to the caller.
 */
using System.Net;
using System.Net.Http.Json;
using Shared.Utility;

namespace Ostra;

/// <summary>A store that is simulated by the embedded backend. Nothing costs money there.</summary>
public sealed class BackendStore : IPlatformStore
{
    const int MaxAttempts = 3;

    public async Task<StoreReceipt> BuyAsync(string productId, string transactionId, CancellationToken cancellation)
    {
        // The loop ends by returning or by an exception that the filter lets through. No status or
        // one from 500 up is tried again, at most three times in all; a 404, for example, reaches
        // the caller at once.
        for (var attempt = 1; ; attempt++)
        {
            try
            {
                using var response = await AskAsync(productId, transactionId, isRecall: false, cancellation);
                return (await response.EnsureSuccessStatusCode().Content.ReadFromJsonAsync<StoreReceipt>(cancellation))!;
            }
            catch (HttpRequestException unsure) when (unsure.StatusCode is null or >= HttpStatusCode.InternalServerError
                && attempt < MaxAttempts)
            {
                Log.Warning($"retrying a purchase: {unsure.Message}");
            }
        }
    }

    public async Task<bool> IsSoldAsync(string productId, string transactionId, CancellationToken cancellation)
    {
        using var response = await AskAsync(productId, transactionId, isRecall: true, cancellation);
        // Only 404 means not sold. Other error statuses throw, as they leave open whether the
        // purchase took place.
        return response.StatusCode != HttpStatusCode.NotFound && response.EnsureSuccessStatusCode().IsSuccessStatusCode;
    }

    static Task<HttpResponseMessage> AskAsync(string productId, string transactionId, bool isRecall, CancellationToken cancellation) =>
        BackendConnection.Http.PostAsJsonAsync(
        Deployment.Get("store.address") + "/purchase",
        new { userId = AccountAPI.GetUserId(), loginToken = AccountAPI.GetLoginToken(), productId, transactionId, isRecall }, cancellation);
}
