using System.Text;
using System.Text.Json;

namespace Shared.Utility;

/// <summary>
/// The settings of a deployment: addresses, keys and passwords. They are in deployment.json beside the program. Environment variables
/// take precedence ("database.key" is FERNQUILL_DATABASE_KEY). Both can contain values that are obfuscated with <see cref="Hide"/>.
/// </summary>
public static class Deployment
{
    const string ObfuscatedPrefix = "hidden:";
    static readonly int[] NoiseIndexes = [1, 2, 3, 5, 8, 13, 21, 34];

    static readonly Lazy<Dictionary<string, string>> Values = new(() =>
    {
        var path = Path.Combine(AppContext.BaseDirectory, "deployment.json");
        try
        {
            return JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllBytes(path))!;
        }
        catch (JsonException error)
        {
            throw new InvalidDataException($"{path}, line {error.LineNumber + 1}: {error.Message}", error);
        }
    });

    public static string Get(string key)
    {
        var value = Read(key);
        return value.StartsWith(ObfuscatedPrefix, StringComparison.Ordinal)
            ? Encoding.UTF8.GetString(Obfuscate(Convert.FromBase64String(value[ObfuscatedPrefix.Length..]))) : value;
    }

    /// <summary>Obfuscates a value, so that it can't be read in passing.</summary>
    public static string Hide(string value) => ObfuscatedPrefix + Convert.ToBase64String(Obfuscate(Encoding.UTF8.GetBytes(value)));

    static byte[] Obfuscate(byte[] value) => CredentialsObfuscator.DoObfuscate(value, 0, NoiseIndexes, 0x2d, 0xb5);

    static string Read(string key)
    {
        var variable = "FERNQUILL_" + key.ToUpperInvariant().Replace('.', '_');
        if (Environment.GetEnvironmentVariable(variable) is { Length: > 0 } fromEnvironment) return fromEnvironment;
        if (Values.Value.TryGetValue(key, out var value)) return value;
        throw new KeyNotFoundException($"deployment.json has no \"{key}\"");
    }
}
