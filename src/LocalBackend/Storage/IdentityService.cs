using System.Net;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json.Nodes;

namespace LocalBackend;

/// <summary>
/// The identity pool: hands out an identity and, for it, keys to the object storage that last an hour. It signs them with a secret
/// that nobody else has, not even the game.
/// </summary>
public sealed class IdentityService
{
    const string SecretKey = "secret/";
    static readonly TimeSpan KeyLifetime = TimeSpan.FromHours(1);

    readonly TimeProvider _time;
    readonly byte[] _secret;

    public IdentityService(TimeProvider time, StateFile state)
    {
        _time = time;
        if (state.Load<byte[]>(SecretKey) is not [{ Length: > 0 } secret])
        {
            secret = RandomNumberGenerator.GetBytes(32);
            state.Put(SecretKey, secret);
        }
        _secret = secret;
    }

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
                ["Credentials"] = NewKeys(identity.ToString()),
            }),
            _ => Http.Json(new JsonObject { ["__type"] = "InvalidParameterException" }, HttpStatusCode.BadRequest),
        };
    }

    /// <summary>Checks that a session token was signed here for this key and hasn't expired.</summary>
    /// <returns>The hashed identity that the token belongs to, or null.</returns>
    public string? Find(string accessKeyId, string sessionToken)
    {
        if (sessionToken.Split('.') is not [var expiry, var identity, var signature]) return null;
        if (!long.TryParse(expiry, out var seconds) || seconds < _time.GetUtcNow().ToUnixTimeSeconds()) return null;
        var expected = Encoding.ASCII.GetBytes(Sign($"{accessKeyId}/{expiry}/{identity}"));
        return CryptographicOperations.FixedTimeEquals(expected, Encoding.ASCII.GetBytes(signature)) ? identity : null;
    }

    JsonObject NewKeys(string identityId)
    {
        var accessKeyId = "ASIA" + RandomNumberGenerator.GetHexString(16);
        var expiry = _time.GetUtcNow().Add(KeyLifetime).ToUnixTimeSeconds();
        // Others may see the token, so it contains only a hash of the identity.
        var identity = Sign(identityId);
        return new()
        {
            ["AccessKeyId"] = accessKeyId,
            ["SecretKey"] = Sign(accessKeyId),
            ["SessionToken"] = $"{expiry}.{identity}.{Sign($"{accessKeyId}/{expiry}/{identity}")}",
            ["Expiration"] = expiry,
        };
    }

    string Sign(string text) => Convert.ToHexString(HMACSHA256.HashData(_secret, Encoding.UTF8.GetBytes(text)));
}
