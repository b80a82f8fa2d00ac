namespace Ostra;

/// <summary>When the records of past events can go. "0" stands for an event without end.</summary>
static class EventAge
{
    static long MonthsAgo => TimeUtility.ToSeconds(TimeUtility.Now.AddMonths(AppConstants.MonthsBackShort));
    public static bool IsOld(string startDate) => TimeUtility.ParseToSeconds(startDate) <= MonthsAgo;
    /// <summary>And the player hasn't been here before its end, as far as days are remembered.</summary>
    public static bool IsOver(string endDate) => TimeUtility.SecondsUntil(endDate) < 0 && TimeUtility.ParseToSeconds(endDate) < LivedDays.First;
}
