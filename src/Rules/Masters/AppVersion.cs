/*
 * Reads dotted version numbers and puts them in order, so that PeriodGate can compare a row's
 * minimum version with that of the app. All four operators go through Compare, which rejects null,
 * while CompareTo accepts it.
 */
using System.Globalization;

namespace Ostra;

/// <summary>A version of the app, as master rows name the first one that may show them.</summary>
public sealed record AppVersion(int Major, int Minor, int Maintenance) : IComparable<AppVersion>
{
    /// <exception cref="ArgumentException">There is no dot in it.</exception>
    public static AppVersion Parse(string text)
    {
        if (!text.Contains('.')) throw new ArgumentException("Invalid format of version string. Expected format is 'Major.Minor.Maintenance'");
        // The added zeros fill up short versions, so "1.2" becomes 1.2.0. A part that isn't a
        // number counts as 0, and parts after the third are ignored.
        var numbers = text.Split('.').Select(part => int.TryParse(part, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? number : 0)
            .Concat([0, 0, 0]).ToArray();
        return new(numbers[0], numbers[1], numbers[2]);
    }

    /// <summary>
    /// Compares numbers from left to right, so 1.10.0 comes after 1.9.5, which a text comparison
    /// would reverse.
    /// </summary>
    public int CompareTo(AppVersion? other) => other is null ? 1 : (Major, Minor, Maintenance).CompareTo((other.Major, other.Minor, other.Maintenance));

    public static bool operator <(AppVersion left, AppVersion right) => Compare(left, right) < 0;
    public static bool operator <=(AppVersion left, AppVersion right) => Compare(left, right) <= 0;
    public static bool operator >(AppVersion left, AppVersion right) => Compare(left, right) > 0;
    public static bool operator >=(AppVersion left, AppVersion right) => Compare(left, right) >= 0;

    static int Compare(AppVersion left, AppVersion right)
    {
        ArgumentNullException.ThrowIfNull(left);
        ArgumentNullException.ThrowIfNull(right);
        return left.CompareTo(right);
    }
}
