using System.Text.Json;

namespace Shared.Utility;

/// <summary>
/// What a deployment of the game decides: addresses, keys and passwords. They stand in deployment.json beside the
/// program; an environment variable goes before it ("database.key" is FERNQUILL_DATABASE_KEY).
/// </summary>
public static class Deployment
{
    static readonly Lazy<Dictionary<string, string>> Values = new(() =>
        JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, "deployment.json")))!);

    public static string Get(string key) =>
        Environment.GetEnvironmentVariable("FERNQUILL_" + key.ToUpperInvariant().Replace('.', '_')) is { Length: > 0 } told ? told
        : Values.Value.TryGetValue(key, out var value) ? value
        : throw new KeyNotFoundException($"deployment.json has no \"{key}\"");
}
