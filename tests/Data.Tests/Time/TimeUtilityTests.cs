/*
 * Checks the date arithmetic of TimeUtility, the version check and the lookup of constants against
 * a clock that is moved by hand. The constructor puts a SetClock in place of the system's clock
 * and makes TimeUtility forget the server's time. Dispose undoes both, because they are static and
 * would otherwise reach into the next test. GameTimeIs and ResetHourIs set up what a test assumes,
 * so they have to run before the calls that they are meant to affect.
 */
namespace Ostra.Data.Time;

public sealed class TimeUtilityTests : DataTest
{
    readonly SetClock _device = new();

    public TimeUtilityTests()
    {
        TimeUtility.Device = _device;
        TimeUtility.ForgetServerTime();
    }

    public override void Dispose()
    {
        TimeUtility.Device = TimeProvider.System;
        TimeUtility.ForgetServerTime();
        base.Dispose();
    }

    /// <summary>
    /// Game time is nine hours ahead of UTC and the server's time is given in UTC, so 9:00:00 is
    /// handed over as the second of 0:00:00.
    /// </summary>
    static void GameTimeIs(string gameTime) => TimeUtility.SetServerTime(TimeUtility.ToSeconds(TimeUtility.Parse(gameTime)) - 9 * 3600);

    /// <summary>
    /// This replaces the whole list, so no other constant has a row afterwards.
    /// </summary>
    static void ResetHourIs(int hour) => DataContainers.Instance.Outgame.ParameterList = [new() { Keyword = "date_reset_hour", Number = hour }];

    [Fact]
    public void The_server_sets_the_clock_and_the_device_cannot_move_it()
    {
        // No server time is known yet, so the device's 10:00 UTC counts and is shown as 19:00.
        Assert.Equal("2024-4-1 19:00:00", TimeUtility.FormatDate(TimeUtility.Now));

        GameTimeIs("2024-4-1 9:00:00");
        // The wall clock jumps by a year, while Pass moves the timestamp by five minutes only. The
        // result has to follow the timestamp.
        _device.Wall = _device.Wall.AddYears(1);
        _device.Pass(TimeSpan.FromMinutes(5));

        Assert.Equal("2024-4-1 9:05:00", TimeUtility.FormatDate(TimeUtility.Now));
    }

    [Fact]
    public void Players_see_dates_sixteen_hours_earlier()
    {
        Assert.Equal("Apr.1,2024 23:59 (UTC-7)", TimeUtility.FormatDateTime("2024-4-2 15:59:00", withZone: true));
        Assert.Equal("0", TimeUtility.FormatDateTime("0"));
        // Sixteen hours earlier this is 23:59:59 on 31 March, so one more second begins 1 April
        // for players. The next day start is later than now even at 16:00:00 sharp, where it is a
        // full day away.
        GameTimeIs("2024-4-1 15:59:59");
        Assert.False(TimeUtility.IsAprilFoolsDay);
        Assert.Equal("2024-4-1 16:00:00", TimeUtility.FormatDate(TimeUtility.NextUtcMinus7DayStartAt(TimeSpan.Zero)));
        _device.Pass(TimeSpan.FromSeconds(1));
        Assert.True(TimeUtility.IsAprilFoolsDay);
        Assert.Equal("2024-4-2 16:00:00", TimeUtility.FormatDate(TimeUtility.NextUtcMinus7DayStartAt(TimeSpan.Zero)));
    }

    [Theory]
    [InlineData("2024-4-1 16:00:00", "2024-4-8 15:59:59", "2024-4-1 16:00:00", true)]
    [InlineData("2024-4-1 16:00:00", "2024-4-8 15:59:59", "2024-4-8 15:59:59", true)]
    [InlineData("2024-4-1 16:00:00", "2024-4-8 15:59:59", "2024-4-8 16:00:00", false)]
    [InlineData("2024-4-1 16:00:00", "0", "2030-1-1 0:00:00", true)]
    [InlineData("0", "2024-4-8 15:59:59", "1999-1-1 0:00:00", true)]
    [InlineData("", "", "2030-1-1 0:00:00", true)]
    public void A_period_includes_its_ends_and_0_leaves_one_open(string start, string end, string now, bool isWithin)
    {
        GameTimeIs(now);
        Assert.Equal(isWithin, TimeUtility.IsWithinPeriod(start, end));
        // An end that is "0" or empty is open, which satisfies IsWithinPeriod but not
        // IsWithinDefinedPeriod. The length tells such an end from a date.
        Assert.Equal(isWithin && start.Length > 1 && end.Length > 1, TimeUtility.IsWithinDefinedPeriod(start, end));
    }

    [Theory]
    [InlineData("2024-3-1 3:59:59", "2024-2-29 4:00:00", "2024-3-1 4:00:00")]
    [InlineData("2024-3-1 4:00:00", "2024-3-1 4:00:00", "2024-3-2 4:00:00")]
    public void A_game_day_begins_at_the_reset_hour(string time, string start, string next)
    {
        ResetHourIs(4);
        var seconds = TimeUtility.ParseToSeconds(time);
        Assert.Equal(start, TimeUtility.FormatDate(TimeUtility.DayStartOf(seconds)));
        Assert.Equal(next, TimeUtility.FormatDate(TimeUtility.NextDayChangeAfter(seconds)));
        GameTimeIs(next);
        Assert.True(TimeUtility.HasDayChangedSince(seconds));
        // For 3:59:59 on 1 March, a day later is 3:59:59 on 2 March, which still belongs to the
        // game day that began at 4:00:00 on 1 March.
        Assert.False(TimeUtility.HasDayChangedSince(seconds + 86400));
    }

    [Theory]
    [InlineData("2024-4-8 15:59:59", "2024-4-1 16:00:00")]   // still Sunday for players
    [InlineData("2024-4-8 16:00:00", "2024-4-8 16:00:00")]   // Monday
    public void Weeks_begin_on_the_players_Monday(string now, string start)
    {
        GameTimeIs(now);
        var seconds = TimeUtility.ParseToSeconds(start);
        Assert.True(TimeUtility.IsBeforeThisWeek(seconds - 1));
        Assert.False(TimeUtility.IsBeforeThisWeek(seconds));
        // 1 April 2024 is a Monday, so the month begins at the same second as the week of the
        // first row.
        Assert.True(TimeUtility.IsBeforeThisMonth(TimeUtility.ParseToSeconds("2024-4-1 15:59:59")));
        Assert.False(TimeUtility.IsBeforeThisMonth(TimeUtility.ParseToSeconds("2024-4-1 16:00:00")));
    }

    [Theory]
    [InlineData(90061, "1", "days")]
    [InlineData(86399, "23", "hours")]
    [InlineData(3599, "59", "minutes")]
    [InlineData(0, "0", "seconds")]
    [InlineData(-5, "", "end")]
    public void The_remaining_time_is_shown_in_its_largest_unit(long seconds, string value, string unit)
    {
        // Each key leads to its bare word, so the expected units don't depend on real
        // translations. Zero still counts as "0 seconds"; only a negative rest is the end.
        TextTables.Set(LocalizedText.Table, Language.English, new[] { "days", "hours", "minutes", "seconds", "end" }.ToDictionary(word => "time-utility-" + word));
        Assert.Equal((value, unit), TimeUtility.RemainingTimePartsOrEnd(seconds));
    }

    /// <summary>
    /// Parts are compared as numbers, so 1.2 is below 1.10.0. A missing version, or a text such as
    /// "null" or "12", demands nothing.
    /// </summary>
    [Theory]
    [InlineData("1.2.3", "1.2.3", true)]
    [InlineData("1.2", "1.10.0", true)]
    [InlineData("1.3.0", "1.2.9", false)]
    [InlineData("null", "0.0.1", true)]
    [InlineData("12", "0.0.1", true)]
    [InlineData(null, "0.0.1", true)]
    public void A_row_can_require_a_client_version(string? required, string current, bool isEnough) =>
        Assert.Equal(isEnough, AppVersionCheck.IsAtLeast(required, current));

    [Fact]
    public void Constants_keep_dates_exactly_and_the_first_row_counts()
    {
        // The large number would lose its last digits in a float. -2.9 is cut towards zero to -2,
        // and "A" doesn't find "a", so the given default 7 comes back.
        DataContainers.Instance.Outgame.ParameterList =
            [new() { Keyword = "a", Number = 1_735_689_601 }, new() { Keyword = "a", Number = 2 }, new() { Keyword = "b", Number = -2.9 }];
        Assert.Equal((1_735_689_601, -2, 7), (CommonConstants.GetLong("a"), CommonConstants.GetInt("b"), CommonConstants.GetInt("A", 7)));
        DataContainers.Instance.Outgame.ParameterList = null;
        Assert.Equal(7, CommonConstants.GetInt("a", 7));
    }
}
