namespace Ostra;

/// <summary>Some goods can be bought a limited number of times per day, week or month. The count is reset when the next period begins.</summary>
public static class ResetPeriods
{
    /// <summary>Returns the kinds of periods for which a new one has begun since the given times.</summary>
    public static List<ResetPeriod> Due(long lastWeekly, long lastMonthly, long lastDaily)
    {
        var due = new List<ResetPeriod>();
        if (TimeUtility.IsBeforeThisWeek(lastWeekly)) due.Add(ResetPeriod.Weekly);
        if (TimeUtility.IsBeforeThisMonth(lastMonthly)) due.Add(ResetPeriod.Monthly);
        if (TimeUtility.HasDayChangedSince(lastDaily)) due.Add(ResetPeriod.Daily);
        return due;
    }
}
