using System.Net.Http.Headers;
using System.Text;
using System.Text.Json.Nodes;
using Amazon.Runtime;

namespace ZQ.AWS;

/// <summary>Temporary keys for the object storage. An identity pool issues them to every installation.</summary>
sealed class IdentityPoolCredentials(AwsClientConfig config) : RefreshingAWSCredentials
{
    /// <summary>The time limit for each request, as the library would wait for keys forever.</summary>
    static readonly TimeSpan RequestTimeout = TimeSpan.FromSeconds(15);

    readonly SynchronizationContext? _callerContext = SynchronizationContext.Current;
    string _identityId = config.IdentityId;

    /// <summary>The id that is stored for the next start.</summary>
    public string IdentityId { get; private set; } = config.IdentityId;

    protected override CredentialsRefreshState GenerateNewCredentials() => Task.Run(GenerateNewCredentialsAsync).GetAwaiter().GetResult();

    protected override async Task<CredentialsRefreshState> GenerateNewCredentialsAsync()
    {
        if (_identityId == "")
        {
            var identity = await RequestAsync("GetId", new() { ["IdentityPoolId"] = config.IdentityPoolId });
            _identityId = identity["IdentityId"]!.ToString();
            // The library may call this on another thread, but the id must be stored on the one that created this object.
            if (_callerContext is null) SaveIdentity();
            else _callerContext.Post(_ => SaveIdentity(), null);
        }
        var answer = await RequestAsync("GetCredentialsForIdentity", new() { ["IdentityId"] = _identityId });
        var keys = answer["Credentials"]!;
        var credentials = new ImmutableCredentials(
            keys["AccessKeyId"]!.ToString(), keys["SecretKey"]!.ToString(), keys["SessionToken"]!.ToString());
        var expiration = DateTimeOffset.FromUnixTimeSeconds((long)keys["Expiration"]!.GetValue<double>());
        var validFor = expiration - TimeUtility.Device.GetUtcNow();
        // The library compares this with the system's clock, which may differ from the game's.
        return new(credentials, DateTime.UtcNow + validFor);
    }

    void SaveIdentity()
    {
        if (config.KeepIdentity is null) return;
        config.KeepIdentity(_identityId);
        IdentityId = _identityId;
    }

    async Task<JsonNode> RequestAsync(string operation, JsonObject question)
    {
        using var request = new HttpRequestMessage(HttpMethod.Post, config.IdentityAddress + "/")
        {
            Content = new StringContent(question.ToJsonString(), Encoding.UTF8, new MediaTypeHeaderValue("application/x-amz-json-1.1")),
            Headers = { { "X-Amz-Target", "AWSCognitoIdentityService." + operation } },
        };
        using var limit = new CancellationTokenSource(config.Timeout < RequestTimeout ? config.Timeout : RequestTimeout);
        using var response = await config.Http.SendAsync(request, limit.Token).ConfigureAwait(false);
        return JsonNode.Parse(await response.EnsureSuccessStatusCode().Content.ReadAsStringAsync().ConfigureAwait(false))!;
    }
}
