using System.Net.Http.Headers;
using System.Text;
using System.Text.Json.Nodes;
using Amazon.Runtime;

namespace ZQ.AWS;

/// <summary>Keys to the object storage that last a while, from an identity pool that gives them to every installation.</summary>
sealed class IdentityPoolCredentials(HttpClient http, string address, string poolId) : RefreshingAWSCredentials
{
    string? _identityId;

    protected override CredentialsRefreshState GenerateNewCredentials() => Task.Run(GenerateNewCredentialsAsync).GetAwaiter().GetResult();

    protected override async Task<CredentialsRefreshState> GenerateNewCredentialsAsync()
    {
        _identityId ??= (await AskAsync("GetId", new() { ["IdentityPoolId"] = poolId }))["IdentityId"]!.ToString();
        var keys = (await AskAsync("GetCredentialsForIdentity", new() { ["IdentityId"] = _identityId }))["Credentials"]!;
        return new(
            new ImmutableCredentials(keys["AccessKeyId"]!.ToString(), keys["SecretKey"]!.ToString(), keys["SessionToken"]!.ToString()),
            DateTimeOffset.FromUnixTimeSeconds((long)keys["Expiration"]!.GetValue<double>()).UtcDateTime);
    }

    async Task<JsonNode> AskAsync(string operation, JsonObject question)
    {
        using var request = new HttpRequestMessage(HttpMethod.Post, address + "/")
        {
            Content = new StringContent(question.ToJsonString(), Encoding.UTF8, new MediaTypeHeaderValue("application/x-amz-json-1.1")),
            Headers = { { "X-Amz-Target", "AWSCognitoIdentityService." + operation } },
        };
        using var response = await http.SendAsync(request).ConfigureAwait(false);
        return JsonNode.Parse(await response.EnsureSuccessStatusCode().Content.ReadAsStringAsync().ConfigureAwait(false))!;
    }
}
