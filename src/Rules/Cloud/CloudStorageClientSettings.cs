/*
 * Builds the storage client's configuration afresh at each read, from deployment values and the
 * current storage identity.
 */
using Shared.Utility;
using ZQ.AWS;

namespace Ostra;

/// <summary>How the game uses its object storage.</summary>
public static class CloudStorageClientSettings
{
    /// <summary>
    /// Eight minutes for each attempt; with 3 retries, four attempts can take 32 minutes.
    /// </summary>
    public static readonly TimeSpan Timeout = TimeSpan.FromSeconds(480);

    public static AwsClientConfig Config => new(
        MaxRetryCount: 3, RetryIntervalMilliseconds: 1000, Deployment.Get("storage.identity-pool"), Timeout,
        Deployment.Get("storage.address"), Deployment.Get("storage.identity-address"), BackendConnection.Http,
        StorageIdentity.Id, StorageIdentity.Keep);
}
