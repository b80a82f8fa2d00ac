using SharedOutGame.Common;

namespace Ostra;

/// <summary>When a master row may be shown, and by which versions of the app.</summary>
/// <param name="IosVersion">Not checked: this client goes by <paramref name="AndroidVersion"/>.</param>
public sealed record AvailabilityPeriod(DateTime Start, DateTime End, AppVersion IosVersion, AppVersion AndroidVersion)
{
    public static AvailabilityPeriod Parse(string start, string end, string versionIos, string versionAndroid) =>
        new(ParseOr(start, DateTime.MinValue), ParseOr(end, DateTime.MaxValue), AppVersion.Parse(versionIos), AppVersion.Parse(versionAndroid));

    /// <summary>An unset date leaves that side open.</summary>
    static DateTime ParseOr(string text, DateTime open) => text == AppConstants.UnsetText ? open : TimeUtility.Parse(text);
}

/// <summary>Checks availability periods, which include both their ends.</summary>
public static class PeriodGate
{
    public static bool IsOutOfPeriod(AvailabilityPeriod period, string appVersion, DateTime now) =>
        IsOutOfPeriod(period, AppVersion.Parse(appVersion), now);

    public static bool IsOutOfPeriod(AvailabilityPeriod period, AppVersion appVersion, DateTime now) =>
        IsOutOfPeriod(MinimumVersion(period), appVersion, now, period.Start, period.End);

    public static bool IsOutOfPeriod(AppVersion minimum, AppVersion appVersion, DateTime now, DateTime start, DateTime end) =>
        !(minimum <= appVersion) || now < start || now > end;

    public static AppVersion MinimumVersion(AvailabilityPeriod period) => period.AndroidVersion;
    public static TimeSpan TimeUntilStart(AvailabilityPeriod period, DateTime now) => period.Start - now;
}
