using System.Collections.Concurrent;
using System.Globalization;

namespace Ostra.Data;

/// <summary>
/// The game's clock. It shows the server's time (UTC) plus nine hours, as a plain DateTime without a zone. Dates
/// in master data and in the database are in this time, too. Players see dates sixteen hours earlier (UTC-7).
/// </summary>
public static class TimeUtility
{
    public const string DateFormat = "yyyy-M-d H:mm:ss";
    const string NoDate = "0";
    const int GameUtcOffsetHours = 9, DisplayOffsetHours = -16, DaySeconds = 86400;
    static readonly DateTime Epoch = new(1970, 1, 1);
    static (long Seconds, long Timestamp)? _serverTime;

    /// <summary>The device's clock. Tests replace it.</summary>
    public static TimeProvider Device { get; set; } = new DeviceClock(TimeProvider.System);

    /// <param name="unixSeconds">The server's time. From now on the game's clock continues from it, and ignores changes to the device's clock.</param>
    public static void SetServerTime(double unixSeconds) => _serverTime = ((long)unixSeconds + GameUtcOffsetHours * 3600, Device.GetTimestamp());

    /// <summary>Returns to the device's clock, until the server's time is known again. The device's time zone doesn't matter.</summary>
    public static void ForgetServerTime() => _serverTime = null;

    public static long NowSeconds => _serverTime is var (seconds, timestamp)
        ? seconds + (long)Device.GetElapsedTime(timestamp).TotalSeconds
        : ToSeconds(FromUtc(Device.GetUtcNow().UtcDateTime));

    public static DateTime Now => FromSeconds(NowSeconds);
    public static DateTime NowInUtcMinus7 => InUtcMinus7(NowSeconds);
    public static DateTime InUtcMinus7(long seconds) => FromSeconds(seconds).AddHours(DisplayOffsetHours);

    public static DateTime FromUtc(DateTime utc) => DateTime.SpecifyKind(utc.AddHours(GameUtcOffsetHours), DateTimeKind.Unspecified);
    public static DateTime FromSeconds(long seconds) => Epoch.AddSeconds(seconds);
    public static long ToSeconds(DateTime date) => (date.Ticks - Epoch.Ticks) / TimeSpan.TicksPerSecond;

    /// <summary>Caches parsed dates: the tables contain a few thousand, and each screen needs many of them again.</summary>
    static readonly ConcurrentDictionary<string, DateTime> ParsedDates = [];

    /// <exception cref="FormatException">The text isn't in <see cref="DateFormat"/>.</exception>
    public static DateTime Parse(string text) =>
        ParsedDates.GetOrAdd(text, static date => DateTime.ParseExact(date, DateFormat, CultureInfo.InvariantCulture));

    public static bool IsDate(string text) =>
        DateTime.TryParseExact(text, DateFormat, CultureInfo.InvariantCulture, DateTimeStyles.None, out _);

    /// <summary>Returns 0 for "0" and for an empty string, which both mean that there is no date.</summary>
    public static long ParseToSeconds(string text) => IsNoDate(text) ? 0 : ToSeconds(Parse(text));

    /// <summary>Formats a date for storage, not for players.</summary>
    public static string FormatDate(DateTime date) => date.ToString(DateFormat, CultureInfo.InvariantCulture);
    public static string FormatDate(long seconds) => FormatDate(FromSeconds(seconds));

    /// <summary>Returns long.MaxValue if there is no end, and a negative number if it has passed.</summary>
    public static long SecondsUntil(string end) => IsNoDate(end) ? long.MaxValue : ParseToSeconds(end) - NowSeconds;

    /// <summary>Returns 0 for a time in the future, as the server's clock may be slightly ahead of this one.</summary>
    public static long SecondsSince(DateTime date) => Math.Max(0, NowSeconds - ToSeconds(date));

    public static string Reformat(string text, string format) =>
        text == NoDate ? NoDate : Parse(text).ToString(format, CultureInfo.CurrentCulture);

    public static TimeSpan Difference(DateTime from, DateTime to) => to - from;
    public static int DaysBetween(DateTime from, DateTime to) => (to - from).Days;
    public static DateTime TodayAt(TimeSpan time) => Now.Date + time;

    /// <summary>The next midnight in UTC-7, plus a time, on the game's clock.</summary>
    public static DateTime NextUtcMinus7DayStartAt(TimeSpan time) => NowInUtcMinus7.Date.AddDays(1).AddHours(-DisplayOffsetHours) + time;

    // Dates as players see them, with the time zone if wanted.

    public static string FormatForDisplay(DateTime date, string format, bool withZone = false) =>
        date.AddHours(DisplayOffsetHours).ToString(format, CultureInfo.InvariantCulture) + (withZone ? " (UTC-7)" : "");

    public static string FormatForDisplay(string text, string format, bool withZone = false) =>
        text == NoDate ? NoDate : FormatForDisplay(Parse(text), format, withZone);

    public static string FormatDateTime(string text, bool withZone = false) => FormatForDisplay(text, "MMM.d,yyyy HH:mm", withZone);
    public static string FormatDateTime(DateTime date, bool withZone = false) => FormatForDisplay(date, "MMM.d,yyyy HH:mm", withZone);
    public static string FormatDateTime(long seconds, bool withZone = false) => FormatDateTime(FromSeconds(seconds), withZone);
    public static string FormatDateTimeWithSeconds(long seconds, bool withZone = false) =>
        FormatForDisplay(FromSeconds(seconds), "MMM.d,yyyy HH:mm:ss", withZone);
    public static string FormatMonthDayTime(string text, bool withZone = false) => FormatForDisplay(text, "MMM.d HH:mm", withZone);
    public static string FormatMonthDayTime(DateTime date, bool withZone = false) => FormatForDisplay(date, "MMM.d HH:mm", withZone);

    // Remaining time, in its largest unit.

    public static string RemainingTimeText(long seconds)
    {
        var (value, unit) = RemainingTimeParts(seconds);
        return value + unit;
    }

    public static (string Value, string Unit) RemainingTimeParts(long seconds)
    {
        if (seconds / DaySeconds != 0) return Parts(seconds / DaySeconds, "days");
        if (seconds / 3600 != 0) return Parts(seconds / 3600, "hours");
        if (seconds / 60 != 0) return Parts(seconds / 60, "minutes");
        return Parts(seconds, "seconds");

        static (string Value, string Unit) Parts(long value, string unit) =>
            (value.ToString(CultureInfo.InvariantCulture), LocalizedText.Get("time-utility-" + unit));
    }

    /// <summary>If the time is over, returns only the text that says so.</summary>
    public static (string Value, string Unit) RemainingTimePartsOrEnd(long seconds) =>
        seconds < 0 ? ("", LocalizedText.Get("time-utility-end")) : RemainingTimeParts(seconds);

    /// <summary>Whether the end is so far away that the remaining time isn't shown.</summary>
    public static bool IsFarOff(long seconds) => seconds > 99 * DaySeconds;

    // Periods include both ends. "0" or an empty string means that there is no limit at that end.

    public static bool IsWithinPeriod(string start, string end, DateTime? moment = null)
    {
        var now = moment ?? Now;
        return (IsNoDate(start) || Parse(start) <= now) && (IsNoDate(end) || now <= Parse(end));
    }

    public static bool IsWithinDefinedPeriod(string start, string end) =>
        !IsNoDate(start) && !IsNoDate(end) && IsWithinPeriod(start, end);

    /// <param name="versionIos">Ignored: this client uses the Android version.</param>
    public static bool IsWithinPeriodForVersion(string start, string end, string versionIos, string versionAndroid) =>
        IsWithinPeriod(start, end) && AppVersionCheck.IsCurrentAppAtLeast(versionIos, versionAndroid);

    public static bool IsWithinPeriodForVersion(string start, string versionIos, string versionAndroid) =>
        IsWithinPeriodForVersion(start, NoDate, versionIos, versionAndroid);

    public static bool HasReached(DateTime date, long? seconds = null) => (seconds ?? NowSeconds) >= ToSeconds(date);
    public static bool HasReached(string text, long? seconds = null) => HasReached(Parse(text), seconds);

    /// <summary>Returns true if there is no date.</summary>
    public static bool IsBefore(string text, long? seconds = null) => IsNoDate(text) || !HasReached(text, seconds);

    public static bool HasDaysPassedSince(string text, int days) =>
        !IsNoDate(text) && NowSeconds >= ParseToSeconds(text) + (long)days * DaySeconds;

    /// <summary>Whether it is the first of April in UTC-7.</summary>
    public static bool IsAprilFoolsDay => NowInUtcMinus7 is { Month: 4, Day: 1 };

    // Game days begin at the reset hour, weeks and months at midnight in UTC-7.

    public static long NextDayChangeAfter(long seconds) => ToSeconds(GameDay(seconds).AddDays(1).AddHours(ResetHour));
    public static long DayStartOf(long seconds) => ToSeconds(GameDay(seconds).AddHours(ResetHour));
    public static long SecondsUntilNextDayChange(long seconds) => NextDayChangeAfter(seconds) - NowSeconds;

    // A time on a day or in a week that hasn't come yet was recorded while the clock
    // was wrong. It counts as past, otherwise the player would have to wait until then.

    /// <summary>
    /// Whether a new day has begun since this time; 0 means never. If <see cref="LivedDays"/> counts today as over, this is only true for 0.
    /// </summary>
    public static bool HasDayChangedSince(long seconds)
    {
        var isOtherDay = SecondsUntilNextDayChange(seconds) < 1 || DayStartOf(seconds) > NowSeconds;
        return isOtherDay && (seconds == 0 || !LivedDays.IsTodayOver);
    }

    public static bool IsBeforeThisWeek(long seconds)
    {
        var today = NowInUtcMinus7.Date;
        var monday = today.AddDays(-(((int)today.DayOfWeek + 6) % 7));
        return IsOutside(seconds, monday, monday.AddDays(7));
    }

    public static bool IsBeforeThisMonth(long seconds)
    {
        var today = NowInUtcMinus7.Date;
        var first = today.AddDays(1 - today.Day);
        return IsOutside(seconds, first, first.AddMonths(1));
    }

    /// <summary>
    /// Whether a stored time for the next daily reward has come. A time more than a day ahead was stored while the clock
    /// was wrong, and counts as past. On a day that <see cref="LivedDays"/> counts as over, no reward is due.
    /// </summary>
    public static bool HasDayCome(DateTime next) => (next <= Now || next > Now.AddDays(1)) && !LivedDays.IsTodayOver;

    static bool IsOutside(long seconds, DateTime first, DateTime next)
    {
        var from = ToSeconds(first.AddHours(-DisplayOffsetHours));
        var to = ToSeconds(next.AddHours(-DisplayOffsetHours));
        return (seconds < from || seconds >= to) && !LivedDays.IsResetDone(from, to, seconds);
    }

    static int ResetHour => (int)CommonConstants.GetFloat("date_reset_hour", 0) is >= 0 and < 24 and var hour
        ? hour
        : throw new ArgumentOutOfRangeException("date_reset_hour", "an hour from 0 to 23");

    static DateTime GameDay(long seconds) => FromSeconds(seconds).AddHours(-ResetHour).Date;

    static bool IsNoDate(string text) => string.IsNullOrWhiteSpace(text) || text == NoDate;
}
