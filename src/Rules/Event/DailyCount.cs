namespace Ostra;

/// <summary>Things that may be done so often a day are counted in one column, and the day of the last one stands in another.</summary>
public static class DailyCount
{
    /// <param name="date">When it was counted last.</param>
    public static int Today(int count, string date) => TimeUtility.HasDayChangedSince(TimeUtility.ParseToSeconds(date)) ? 0 : count;
}
