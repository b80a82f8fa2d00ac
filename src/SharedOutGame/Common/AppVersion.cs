using System.Globalization;

namespace SharedOutGame.Common;

/// <summary>The version of an application, in three numbers.</summary>
public sealed record AppVersion(int Major, int Minor, int Maintenance) : IComparable<AppVersion>
{
    /// <summary>Missing and unreadable numbers count as 0, but there must be a dot.</summary>
    public static AppVersion Parse(string text)
    {
        ArgumentNullException.ThrowIfNull(text);
        if (!text.Contains('.'))
            throw new ArgumentException("Invalid format of version string. Expected format is 'Major.Minor.Maintenance'");
        int[] numbers =
        [
            .. text.Split('.')
                .Select(part => int.TryParse(part, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? number : 0),
            0, 0,
        ];
        return new(numbers[0], numbers[1], numbers[2]);
    }

    public int CompareTo(AppVersion? other) =>
        other is null ? 1 : (Major, Minor, Maintenance).CompareTo((other.Major, other.Minor, other.Maintenance));

    public static bool operator <(AppVersion left, AppVersion right) => NotNull(left).CompareTo(NotNull(right)) < 0;
    public static bool operator >(AppVersion left, AppVersion right) => right < left;
    public static bool operator <=(AppVersion left, AppVersion right) => NotNull(left).CompareTo(NotNull(right)) < 1;
    public static bool operator >=(AppVersion left, AppVersion right) => right <= left;

    public override string ToString() => $"{Major}.{Minor}.{Maintenance}";

    static AppVersion NotNull(AppVersion version)
    {
        ArgumentNullException.ThrowIfNull(version);
        return version;
    }
}
