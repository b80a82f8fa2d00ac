namespace Ostra.Tests.Players;

public sealed class DayTests : StoresTest
{
    const int Day = 24 * 3600;

    /// <summary>By how many days the clock moves, and whether that day brings what comes daily.</summary>
    [Fact]
    public void Each_day_brings_its_new_things_once_wherever_the_clock_has_been()
    {
        foreach (var (days, isNew) in new[] { (0, true), (0, false), (400, true), (-400, false), (1, true), (399, false), (1, true), (-400, false), (1, true) })
        {
            Pass(days * Day);
            Restart();
            LivedDays.BeginToday();
            Assert.Equal(isNew, DateAPI.IsDailyMissionDue());
            if (isNew) MissionStore.Instance.Initialize();
        }
    }

    /// <summary>A week is lived for the first time, left, and entered again: its goods come anew once, however often it is entered.</summary>
    [Fact]
    public void What_is_sold_so_many_times_a_week_is_sold_anew_once_a_week()
    {
        foreach (var (days, isNew) in new[] { (1, true), (1, false), (69, true), (-70, false), (2, false), (5, true), (63, false), (7, true), (-77, false), (14, true) })
        {
            Pass(days * Day);
            LivedDays.BeginToday();
            var before = DateAPI.Get()?.LastWeeklyResetShopItemBuyCountTime;
            ShopPackStore.ResetBuyCountsIfDue();
            Assert.Equal(isNew, DateAPI.Get()?.LastWeeklyResetShopItemBuyCountTime != before);
        }
    }

    [Fact]
    public void A_free_draw_of_a_day_that_has_not_come_takes_none_away()
    {
        var draw = new PlayerGachaHistoryRecord { GachaId = 1, GachaDetailId = 2, CreatedTime = TimeUtility.NowSeconds + 3 * Day };
        RecordStore.Instance.Add(draw);
        Assert.Equal(0, GachaHistoryAPI.CountDraws(1, 2, isDailyCount: true));
        Pass(3 * Day);
        Assert.Equal(1, GachaHistoryAPI.CountDraws(1, 2, isDailyCount: true));
    }
}
