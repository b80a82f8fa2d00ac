using SharedOutGame.Common;

namespace Ostra;

/// <summary>The period of a master row, whichever table it is from.</summary>
public static class MasterPeriods
{
    /// <exception cref="FormatException">A date of the row is invalid.</exception>
    public static AvailabilityPeriod? FromRow(IHasTermVersion? row) =>
        row is null ? null : AvailabilityPeriod.Parse(row.StartDate, row.EndDate, row.VersionIos, row.VersionAndroid);

    /// <summary>Returns false if <paramref name="row"/> is null.</summary>
    public static bool IsClosed(IHasTermVersion? row, string appVersion, DateTime now) => IsClosed(row, AppVersion.Parse(appVersion), now);
    public static bool IsClosed(IHasTermVersion? row, AppVersion appVersion, DateTime now) =>
        FromRow(row) is { } period && PeriodGate.IsOutOfPeriod(period, appVersion, now);

    /// <summary>Whether the row is valid now, and for this version of the game.</summary>
    public static bool IsOpen(this IHasTermVersion row) =>
        TimeUtility.IsWithinPeriodForVersion(row.StartDate, row.EndDate, row.VersionIos, row.VersionAndroid);

    public static bool HasBegunSince(this IHasTermVersion row, DateTime time) =>
        TimeUtility.IsDate(row.StartDate) && TimeUtility.Parse(row.StartDate) > time;
}
