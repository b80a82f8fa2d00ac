using System.Text;
using System.Text.Json;

namespace Shared.Utility;

/// <summary>
/// What a deployment of the game decides: addresses, keys and passwords. They stand in deployment.json beside the
/// program; an environment variable goes before it ("database.key" is FERNQUILL_DATABASE_KEY). Either can be as <see cref="Hide"/> writes
/// it.
/// </summary>
public static class Deployment
{
    const string Hidden = "hidden:";
    static readonly int[] NoiseIndexes = [1, 2, 3, 5, 8, 13, 21, 34];

    static readonly Lazy<Dictionary<string, string>> Values = new(() =>
        JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, "deployment.json")))!);

    public static string Get(string key) => Read(key) is var value && value.StartsWith(Hidden, StringComparison.Ordinal)
        ? Encoding.UTF8.GetString(Turn(Convert.FromBase64String(value[Hidden.Length..]))) : value;

    /// <summary>Keeps a value from being read in passing.</summary>
    public static string Hide(string value) => Hidden + Convert.ToBase64String(Turn(Encoding.UTF8.GetBytes(value)));

    static byte[] Turn(byte[] value) => CredentialsObfuscator.DoObfuscate(value, 0, NoiseIndexes, 0x2d, 0xb5);

    static string Read(string key) =>
        Environment.GetEnvironmentVariable("FERNQUILL_" + key.ToUpperInvariant().Replace('.', '_')) is { Length: > 0 } told ? told
        : Values.Value.TryGetValue(key, out var value) ? value
        : throw new KeyNotFoundException($"deployment.json has no \"{key}\"");
}
