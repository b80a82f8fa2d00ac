namespace ZQ.AWS;

/// <param name="Timeout">For one attempt.</param>
/// <param name="Address">Of the object storage.</param>
/// <param name="IdentityAddress">Of the identity pool that gives the keys to it.</param>
public sealed record AwsClientConfig(
    int MaxRetryCount, int RetryIntervalMilliseconds, string IdentityPoolId, TimeSpan Timeout, string Address, string IdentityAddress, HttpClient Http);
