using System.Globalization;
using Kestrune;

namespace LocalBackend;

/// <summary>The game's own time: a fixed distance from UTC, with days that begin in the afternoon.</summary>
public sealed class GameClock(BackendSettings settings)
{
    public DateTime Now => settings.Time.GetUtcNow().UtcDateTime + settings.GameTimeOffset;

    /// <summary>Number of the game day that a moment belongs to.</summary>
    public int DayOf(DateTime moment) => DateOnly.FromDateTime(moment.AddHours(-settings.DayStartHour)).DayNumber;

    public int Today => DayOf(Now);

    public static string Text(DateTime date) => date.ToString(Const.ResponseDateTimeFormat, CultureInfo.InvariantCulture);
}
