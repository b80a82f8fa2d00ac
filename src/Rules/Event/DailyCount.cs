namespace Ostra;

/// <summary>Counts things that are limited per day. They are stored in two columns: the count, and the date of the last one.</summary>
public static class DailyCount
{
    /// <param name="date">When something was last counted.</param>
    public static int Today(int count, string date) => TimeUtility.HasDayChangedSince(TimeUtility.ParseToSeconds(date)) ? 0 : count;
}
