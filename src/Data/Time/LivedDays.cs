namespace Ostra.Data;

/// <summary>
/// The days on which the player has played. Each grants its daily rewards only once: if the
/// clock was ahead and is set back, days that the player has already had count as over.
/// </summary>
public static class LivedDays
{
    const int MaxRememberedDays = 60;

    static List<PlayerLivedDayRecord> Rows => DataContainers.Instance.PlayerData.PlayerLivedDayList;
    static long Today => TimeUtility.DayStartOf(TimeUtility.NowSeconds);

    /// <summary>
    /// The earliest of the remembered days. Data of events that ended before it can be deleted. Data of
    /// later events must stay: if the clock was ahead and is corrected, such an event can be running again.
    /// </summary>
    public static long First => Rows.Select(day => day.DayStart).DefaultIfEmpty(long.MaxValue).Min();

    public static bool IsTodayOver
    {
        get
        {
            if (Rows.Count == 0) return false;
            var today = Today;
            return Rows.Exists(day => day.IsOver && day.DayStart == today);
        }
    }

    /// <summary>
    /// Whether the weekly or monthly reset for a period has been done. If the clock was wrong, the date of the last reset, <paramref name="lastResetAt"/>,
    /// may lie outside of the period. It still counts if the player has played on that date since their first day in the period.
    /// </summary>
    public static bool IsResetDone(long from, long to, long lastResetAt)
    {
        var first = Rows.FindIndex(day => day.DayStart >= from && day.DayStart < to);
        var resetDay = TimeUtility.DayStartOf(lastResetAt);
        return first >= 0 && Rows.FindIndex(first, day => day.DayStart == resetDay) >= 0;
    }

    /// <summary>Records that the player is here today. Call this once the server's time is known.</summary>
    public static void BeginToday()
    {
        var today = Today;
        if (Rows.Exists(day => !day.IsOver && day.DayStart == today)) return;
        List<PlayerLivedDayRecord> days = [.. Rows.TakeLast(MaxRememberedDays)
            .Select(day => new PlayerLivedDayRecord { Id = day.Id, DayStart = day.DayStart, IsOver = true })];
        if (!days.Exists(day => day.DayStart == today)) days.Add(new() { Id = days.Count == 0 ? 1 : days[^1].Id + 1, DayStart = today });
        RecordStore.Instance.SaveKeyedList(days);
    }
}
