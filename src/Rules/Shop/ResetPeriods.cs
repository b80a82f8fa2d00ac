namespace Ostra;

/// <summary>What can be bought so many times in a period can be bought anew when the next one begins.</summary>
public static class ResetPeriods
{
    /// <summary>The periods that have begun since these moments.</summary>
    public static List<ResetPeriod> Due(long lastWeekly, long lastMonthly, long lastDaily)
    {
        var due = new List<ResetPeriod>();
        if (TimeUtility.IsBeforeThisWeek(lastWeekly)) due.Add(ResetPeriod.Weekly);
        if (TimeUtility.IsBeforeThisMonth(lastMonthly)) due.Add(ResetPeriod.Monthly);
        if (TimeUtility.HasDayChangedSince(lastDaily)) due.Add(ResetPeriod.Daily);
        return due;
    }
}
