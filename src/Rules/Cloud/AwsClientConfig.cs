namespace ZQ.AWS;

/// <param name="Timeout">The time limit for each attempt.</param>
/// <param name="Address">The address of the object storage.</param>
/// <param name="IdentityAddress">The address of the identity pool, which issues the keys for the storage.</param>
/// <param name="IdentityId">The player's id in the pool, from an earlier start. If
/// it is empty, the pool issues a new one, which is passed to KeepIdentity.</param>
public sealed record AwsClientConfig(
    int MaxRetryCount, int RetryIntervalMilliseconds, string IdentityPoolId, TimeSpan Timeout, string Address, string IdentityAddress,
    HttpClient Http, string IdentityId = "", Action<string>? KeepIdentity = null);
