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

    public static bool IsTodayOver => Rows.Count > 0 && Today is var today && Rows.Exists(day => day.IsOver && day.DayStart == today);

    /// <summary>The player is here, and the time is the server's.</summary>
    public static void BeginToday()
    {
        var today = Today;
        if (Rows.Exists(day => !day.IsOver && day.DayStart == today)) return;
        List<PlayerLivedDayRecord> days = [.. Rows.TakeLast(Remembered).Select(day => new PlayerLivedDayRecord { Id = day.Id, DayStart = day.DayStart, IsOver = true })];
        if (!days.Exists(day => day.DayStart == today)) days.Add(new() { Id = days.Count == 0 ? 1 : days[^1].Id + 1, DayStart = today });
        RecordStore.Instance.SaveKeyedList(days);
    }
}
