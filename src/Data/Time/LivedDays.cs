namespace Ostra.Data;

/// <summary>
/// The days on which the player was here. Each brings once what comes daily: a day to which the clock goes back, since it was ahead
/// meanwhile, is over already.
/// </summary>
public static class LivedDays
{
    const int Remembered = 60;

    static List<PlayerLivedDayRecord> Rows => DataContainers.Instance.PlayerData.PlayerLivedDayList;
    static long Today => TimeUtility.DayStartOf(TimeUtility.NowSeconds);

    /// <summary>
    /// The first day that is remembered. What ended before it can be forgotten; what ended later goes on when the clock was ahead and is
    /// set right.
    /// </summary>
    public static long First => Rows.Select(day => day.DayStart).DefaultIfEmpty(long.MaxValue).Min();

    public static bool IsTodayOver => Rows.Count > 0 && Today is var today && Rows.Exists(day => day.IsOver && day.DayStart == today);

    /// <summary>
    /// What comes once in each week or month came on a day after the player had first been in this one: the clock has been elsewhere
    /// meanwhile, and it doesn't come again.
    /// </summary>
    public static bool HasComeSince(long from, long to, long cameAt)
    {
        var first = Rows.FindIndex(day => day.DayStart >= from && day.DayStart < to);
        return first >= 0 && TimeUtility.DayStartOf(cameAt) is var cameOn && Rows.FindIndex(first, day => day.DayStart == cameOn) >= 0;
    }

    /// <summary>The player is here, and the time is the server's.</summary>
    public static void BeginToday()
    {
        var today = Today;
        if (Rows.Exists(day => !day.IsOver && day.DayStart == today)) return;
        List<PlayerLivedDayRecord> days = [.. Rows.TakeLast(Remembered)
            .Select(day => new PlayerLivedDayRecord { Id = day.Id, DayStart = day.DayStart, IsOver = true })];
        if (!days.Exists(day => day.DayStart == today)) days.Add(new() { Id = days.Count == 0 ? 1 : days[^1].Id + 1, DayStart = today });
        RecordStore.Instance.SaveKeyedList(days);
    }
}
