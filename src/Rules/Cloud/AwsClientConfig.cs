namespace ZQ.AWS;

/// <param name="Timeout">For one attempt.</param>
/// <param name="Address">Of the object storage.</param>
/// <param name="IdentityAddress">Of the identity pool that gives the keys to it.</param>
/// <param name="IdentityId">By which the pool knows this player from before. Without one it gives a new one, and whoever sets the client up
/// keeps that.</param>
public sealed record AwsClientConfig(
    int MaxRetryCount, int RetryIntervalMilliseconds, string IdentityPoolId, TimeSpan Timeout, string Address, string IdentityAddress,
    HttpClient Http, string IdentityId = "", Action<string>? KeepIdentity = null);
