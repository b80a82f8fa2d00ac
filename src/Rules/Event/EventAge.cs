namespace Ostra;

/// <summary>Determines whether records of past events can be deleted. "0" means an event without end.</summary>
static class EventAge
{
    static long LatestOldStart => TimeUtility.ToSeconds(TimeUtility.Now.AddMonths(AppConstants.MonthsBackShort));
    public static bool IsOld(string startDate) => TimeUtility.ParseToSeconds(startDate) <= LatestOldStart;
    /// <summary>
    /// Whether the event ended before the first day that <see cref="LivedDays"/> contains. An event
    /// that ended later may not be over yet: the clock could be ahead, and be set back.
    /// </summary>
    public static bool IsOver(string endDate) => TimeUtility.SecondsUntil(endDate) < 0 && TimeUtility.ParseToSeconds(endDate) < LivedDays.First;
}
