namespace Ostra;

/// <summary>Determines whether records of past events can be deleted. "0" means an event without end.</summary>
static class EventAge
{
    static long MonthsAgo => TimeUtility.ToSeconds(TimeUtility.Now.AddMonths(AppConstants.MonthsBackShort));
    public static bool IsOld(string startDate) => TimeUtility.ParseToSeconds(startDate) <= MonthsAgo;
    /// <summary>
    /// Whether the event ended before the earliest remembered day of play. Later ones could continue, if the clock was ahead and is set right.
    /// </summary>
    public static bool IsOver(string endDate) => TimeUtility.SecondsUntil(endDate) < 0 && TimeUtility.ParseToSeconds(endDate) < LivedDays.First;
}
