using System.Net;
using Amazon.Runtime;
using Amazon.S3;
using Amazon.S3.Model;
using Shared.Utility;

namespace ZQ.AWS;

/// <summary>The game's one way to cloud object storage. Failed operations are retried, unless the object doesn't exist or is too large.</summary>
public static class AwsClient
{
    /// <summary>Replaces object names in the log. Some are secret: a database that moves to another device is named after its password.</summary>
    const string HiddenName = "***";

    static AwsClientConfig? _config;
    static AmazonS3Client? _s3Client;
    static IdentityPoolCredentials? _credentials;

    public static string RegionEndpointSystemName => "eu-west-3";

    public static void SetUp(AwsClientConfig config)
    {
        ArgumentNullException.ThrowIfNull(config);
        if (_config is null || (_config.Address, _config.Http, _credentials?.IdentityId) != (config.Address, config.Http, config.IdentityId))
            _s3Client = null;
        _config = config;
        _s3Client ??= CreateClient(config);
    }

    static AmazonS3Client CreateClient(AwsClientConfig config)
    {
        _credentials = new(config);
        return new(_credentials, new AmazonS3Config
        {
            ServiceURL = config.Address,
            AuthenticationRegion = RegionEndpointSystemName,
            ForcePathStyle = true,
            HttpClientFactory = new SharedHttpClient(config.Http),
            MaxErrorRetry = 0,   // RetryIfThrow does the retries
        });
    }

    /// <param name="bucketName">A folder may follow the bucket's name after a slash.</param>
    /// <param name="maxBytes">The largest accepted size, in bytes.</param>
    /// <param name="timeout">The timeout for each attempt; null for the usual one.</param>
    /// <exception cref="TooLargeException">The object is larger than <paramref name="maxBytes"/>.</exception>
    public static Task<byte[]> GetObjectAsync(string bucketName, string fileName, CancellationToken cancellation, long maxBytes = long.MaxValue,
        TimeSpan? timeout = null)
    {
        Log.Info($"AwsAPIClient.GetObjectAsync Bucket[ {bucketName} ] FileName[ {HiddenName} ]");
        return RetryIfThrow("DoGetObjectAsync: Error [ ", async (client, token) =>
        {
            var (bucket, key) = SplitFolder(bucketName, fileName);
            using var response = await client.GetObjectAsync(bucket, key, token);
            using var content = new MemoryStream();
            await using var source = new LimitedStream(response.ResponseStream, maxBytes);
            await source.CopyToAsync(content, token);
            return content.ToArray();
        }, cancellation, timeout);
    }

    /// <param name="bucketName">A folder may follow the bucket's name after a slash.</param>
    /// <param name="timeout">The timeout for each attempt; null for the usual one.</param>
    public static Task PutObjectAsync(string bucketName, string localFilePath, string fileName, CancellationToken cancellation,
        TimeSpan? timeout = null)
    {
        Log.Info($"AwsAPIClient.PutObjectAsync Bucket[ {bucketName} ] FileName[ {HiddenName} ] LocalFilePath[ {localFilePath} ]");
        return RetryIfThrow("PutObjectAsync: Error[ ", async (client, token) =>
        {
            var (bucket, key) = SplitFolder(bucketName, fileName);
            await using var file = new FileStream(localFilePath, FileMode.Open, FileAccess.Read, FileShare.Read);
            return await client.PutObjectAsync(new PutObjectRequest
            {
                BucketName = bucket, Key = key, InputStream = file, CannedACL = S3CannedACL.Private,
            }, token);
        }, cancellation, timeout);
    }

    /// <param name="bucketName">A folder may follow the bucket's name after a slash.</param>
    public static Task<(DateTime LastModified, long ContentLength)> GetObjectMetadataAsync(string bucketName, string fileName,
        CancellationToken cancellation)
    {
        Log.Info($"AwsAPIClient.GetObjectMetadataAsync Bucket[ {bucketName} ] FileName[ {HiddenName} ]");
        return RetryIfThrow("GetObjectMetadataAsync: Error[ ", async (client, token) =>
        {
            var (bucket, key) = SplitFolder(bucketName, fileName);
            var response = await client.GetObjectMetadataAsync(bucket, key, token);
            return (response.LastModified ?? default, response.Headers.ContentLength);
        }, cancellation);
    }

    static async Task<T> RetryIfThrow<T>(string errorPrefix, Func<AmazonS3Client, CancellationToken, Task<T>> attempt,
        CancellationToken cancellation, TimeSpan? timeout = null)
    {
        if (_config is not { } config || _s3Client is not { } client) throw NotSetUp();
        for (var retry = 1; ; retry++)
        {
            using var linked = CancellationTokenSource.CreateLinkedTokenSource(cancellation);
            linked.CancelAfter(timeout ?? config.Timeout);
            try
            {
                return await attempt(client, linked.Token);
            }
            catch (Exception failure)
            {
                cancellation.ThrowIfCancellationRequested();
                Log.Error($"{errorPrefix}{failure.Message} ]");
                // On a device whose clock is slow, expired keys still seem valid: get new ones.
                if (failure is AmazonS3Exception { StatusCode: HttpStatusCode.Forbidden }) _credentials?.ClearCredentials();
                // The caller hasn't cancelled, so this is a timeout.
                if (retry > config.MaxRetryCount && failure is OperationCanceledException)
                    throw new TimeoutException("no answer from the storage", failure);
                // Retrying doesn't help if the object doesn't exist or is too large.
                if (retry > config.MaxRetryCount
                    || failure is AmazonS3Exception { StatusCode: HttpStatusCode.NotFound } or TooLargeException) throw;
            }
            await Task.Delay(config.RetryIntervalMilliseconds, cancellation);
            Log.Warning($"通信エラーのためリトライ:{retry} (no connection, asking again)");
        }
    }

    static InvalidOperationException NotSetUp() => new("AwsClientのセットアップが完了していません (the cloud is used before its set-up)");

    static (string Bucket, string Key) SplitFolder(string bucketName, string fileName) =>
        bucketName.Split('/', 2) is [var bucket, var folder] ? (bucket, $"{folder.TrimEnd('/')}/{fileName}") : (bucketName, fileName);

    sealed class SharedHttpClient(HttpClient http) : HttpClientFactory
    {
        public override HttpClient CreateHttpClient(IClientConfig clientConfig) => http;
        public override bool UseSDKHttpClientCaching(IClientConfig clientConfig) => false;
        public override bool DisposeHttpClientsAfterUse(IClientConfig clientConfig) => false;
    }
}
