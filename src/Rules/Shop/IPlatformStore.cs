namespace Ostra;

/// <summary>Proof of a purchase.</summary>
public sealed record StoreReceipt(string ProductId, string TransactionId);

/// <summary>
/// The store of the platform that the game runs on. Gems and tickets reach the account from there directly: after a
/// purchase <see cref="GameApi.FetchUserInformation"/> shows them.
/// </summary>
public interface IPlatformStore
{
    /// <param name="productId">The product's id in the master data.</param>
    /// <param name="transactionId">Identifies the purchase. Calling this again with the same id returns the receipt, but doesn't buy again.</param>
    /// <exception cref="HttpRequestException">Nothing was sold, or the store did not answer.</exception>
    Task<StoreReceipt> BuyAsync(string productId, string transactionId, CancellationToken cancellation);

    /// <summary>Checks whether a purchase took place whose answer was lost. Doesn't buy anything.</summary>
    /// <exception cref="HttpRequestException">The store did not answer.</exception>
    Task<bool> IsSoldAsync(string productId, string transactionId, CancellationToken cancellation);
}
