using System.Collections.Concurrent;
using System.Globalization;
using System.Text.RegularExpressions;

namespace Ostra.Data;

/// <summary>Checks whether the running client is new enough for a row.</summary>
public static partial class AppVersionCheck
{
    public static string Current { get; set; } = typeof(AppVersionCheck).Assembly.GetName().Version!.ToString(3);

    /// <summary>Caches results: lists check hundreds of rows, which name only a few versions.</summary>
    static readonly ConcurrentDictionary<(string Required, string Current), bool> KnownResults = [];

    /// <summary>Whether a client version meets a requirement. Anything that isn't a version number requires nothing.</summary>
    public static bool IsAtLeast(string? required, string current) =>
        string.IsNullOrEmpty(required) || KnownResults.GetOrAdd((required, current), static pair => Meets(pair.Required, pair.Current));

    static bool Meets(string required, string current) =>
        required == "null" || !VersionPattern().IsMatch(required) || SplitVersion(current).CompareTo(SplitVersion(required)) >= 0;

    /// <param name="versionIos">Ignored: this client uses the Android version.</param>
    public static bool IsCurrentAppAtLeast(string? versionIos, string? versionAndroid) => IsAtLeast(versionAndroid, Current);

    public static (int Major, int Minor, int Patch) SplitVersion(string text)
    {
        var parts = text.Split('.');
        int Part(int place) => place < parts.Length ? int.Parse(parts[place], NumberStyles.None, CultureInfo.InvariantCulture) : 0;
        return (Part(0), Part(1), Part(2));
    }

    [GeneratedRegex("[0-9]..*[0-9]")]
    private static partial Regex VersionPattern();
}
