using System.Net;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json.Nodes;

namespace LocalBackend;

/// <summary>The identity pool: hands out an identity and, for it, keys to the object storage that last an hour.</summary>
public sealed class IdentityService(BackendSettings settings)
{
    private static readonly TimeSpan KeysLast = TimeSpan.FromHours(1);

    public HttpResponseMessage Answer(string target, string body)
    {
        var request = JsonNode.Parse(body);
        return target.Split('.')[^1] switch
        {
            "GetId" when request?["IdentityPoolId"] is { } pool => Http.Json(new JsonObject
            {
                ["IdentityId"] = $"{pool.ToString().Split(':')[0]}:{Guid.NewGuid()}",
            }),
            "GetCredentialsForIdentity" when request?["IdentityId"] is { } identity => Http.Json(new JsonObject
            {
                ["IdentityId"] = identity.ToString(),
                ["Credentials"] = NewKeys(),
            }),
            _ => Http.Json(new JsonObject { ["__type"] = "InvalidParameterException" }, HttpStatusCode.BadRequest),
        };
    }

    /// <summary>A session token is good when we have signed it, for this key, and its time is not over.</summary>
    public bool IsValid(string accessKeyId, string sessionToken) =>
        sessionToken.Split('.') is [var expiry, var signature]
        && long.TryParse(expiry, out var seconds)
        && seconds >= settings.Time.GetUtcNow().ToUnixTimeSeconds()
        && CryptographicOperations.FixedTimeEquals(Encoding.ASCII.GetBytes(Sign(accessKeyId, expiry)), Encoding.ASCII.GetBytes(signature));

    private JsonObject NewKeys()
    {
        var accessKeyId = "ASIA" + RandomNumberGenerator.GetHexString(16);
        var expiry = settings.Time.GetUtcNow().Add(KeysLast).ToUnixTimeSeconds();
        return new()
        {
            ["AccessKeyId"] = accessKeyId,
            ["SecretKey"] = Convert.ToHexString(HMACSHA256.HashData(Encoding.UTF8.GetBytes(settings.ServerKey), Encoding.UTF8.GetBytes(accessKeyId))),
            ["SessionToken"] = $"{expiry}.{Sign(accessKeyId, expiry.ToString())}",
            ["Expiration"] = expiry,
        };
    }

    private string Sign(string accessKeyId, string expiry) => Convert.ToHexString(
        HMACSHA256.HashData(Encoding.UTF8.GetBytes(settings.ServerKey), Encoding.UTF8.GetBytes($"{accessKeyId}/{expiry}")));
}
