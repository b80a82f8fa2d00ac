namespace Ostra;

/// <summary>Proof of a purchase.</summary>
public sealed record StoreReceipt(string ProductId, string TransactionId);

/// <summary>
/// The store of the platform that the game runs on. Gems and tickets reach the account from there directly: after a
/// purchase <see cref="GameApi.FetchUserInformation"/> shows them.
/// </summary>
public interface IPlatformStore
{
    /// <param name="productId">As master data names it.</param>
    /// <param name="transactionId">Names the purchase. Asked for again, it isn't made again, but answered.</param>
    /// <exception cref="HttpRequestException">Nothing was sold, or the store did not answer.</exception>
    Task<StoreReceipt> BuyAsync(string productId, string transactionId, CancellationToken cancellation);

    /// <summary>Whether a purchase whose answer never came was made. Nothing is sold now.</summary>
    /// <exception cref="HttpRequestException">The store did not answer.</exception>
    Task<bool> IsSoldAsync(string productId, string transactionId, CancellationToken cancellation);
}
