namespace Ostra.Tests.Players;

public sealed class ClockChangeTests : StoresTest
{
    const int Day = 24 * 3600;

    /// <summary>The list has by how many days the clock moves, and whether new daily missions are due on that day.</summary>
    [Fact]
    public void Daily_missions_are_due_once_a_day_even_if_the_clock_is_moved()
    {
        foreach (var (days, isNew) in new[] { (0, true), (0, false), (400, true), (-400, false), (1, true), (399, false), (1, true), (-400, false), (1, true) })
        {
            Pass(days * Day);
            // Starting the game isn't enough: they stay due until the mission list is loaded.
            for (var starts = 0; starts < 2; starts++)
            {
                Restart();
                LivedDays.BeginToday();
                Assert.Equal(isNew, DateAPI.IsDailyMissionDue());
            }
            if (isNew) MissionStore.Instance.Initialize();
        }
    }

    /// <summary>The clock moves between weeks. The limits of a week are reset the first time it is entered, but not when the clock returns to it.</summary>
    [Fact]
    public void Weekly_shop_limits_are_reset_once_a_week_even_if_the_clock_is_moved()
    {
        (int Days, bool IsNew)[] visits =
            [(1, true), (1, false), (69, true), (-70, false), (2, false), (5, true), (63, false), (7, true), (-77, false), (14, true)];
        foreach (var (days, isNew) in visits)
        {
            Pass(days * Day);
            LivedDays.BeginToday();
            var before = DateAPI.Get()?.LastWeeklyResetShopItemBuyCountTime;
            ShopPackStore.ResetBuyCountsIfDue();
            Assert.Equal(isNew, DateAPI.Get()?.LastWeeklyResetShopItemBuyCountTime != before);
        }
    }

    [Fact]
    public void The_waiting_time_after_a_data_migration_ends_if_the_clock_was_ahead()
    {
        DataMigrationAPI.SetLimitReleaseAt(TimeUtility.Now + DataMigrationService.MigrationInterval);
        Assert.False(DataMigrationService.GetMigrationLimitState(TimeUtility.Now).IsReleased);
        Pass(-400 * Day);
        Assert.True(DataMigrationService.GetMigrationLimitState(TimeUtility.Now).IsReleased);
    }

    [Fact]
    public void A_free_draw_with_a_future_date_does_not_count_today()
    {
        var draw = new PlayerGachaHistoryRecord { GachaId = 1, GachaDetailId = 2, CreatedTime = TimeUtility.NowSeconds + 3 * Day };
        RecordStore.Instance.Add(draw);
        Assert.Equal(0, GachaHistoryAPI.CountDraws(1, 2, isDailyCount: true));
        Pass(3 * Day);
        Assert.Equal(1, GachaHistoryAPI.CountDraws(1, 2, isDailyCount: true));
    }

    /// <summary>With the clock a year ahead, all of this is over and is cleaned up.</summary>
    [Fact]
    public void Events_continue_after_the_clock_was_a_year_ahead()
    {
        ComeHome(0);
        var run = MarathonMasterAPI.GetOpenMarathonEntities()[0];
        var pass = EventPassMasterAPI.GetOpenEventPassEntity()!;
        MarathonAPI.GetOrCreate(run.MarathonId);
        MarathonStageAPI.Initialize(run.MarathonId);
        MarathonStageAPI.RecordClear(run.MarathonId, MarathonStageAPI.GetAll()[0].StageId, 0, 5, 100);
        RecordStore.Instance.Add(new PlayerBoxGachaHistoryRecord { GachaId = run.BoxGachaId, GachaLapCount = 1, CreatedTime = TimeUtility.NowSeconds });
        RecordStore.Instance.Add(new PlayerGachaHistoryRecord { GachaId = 1, GachaDetailId = 2, CreatedTime = TimeUtility.NowSeconds });
        PlayerMissionAPI.AddProgressByKey(MissionKeys.ClearMarathonStage);
        EventPassAPI.CountPlays(3);
        var before = Progress();
        Assert.All(before, part => Assert.NotEqual("", part));

        ComeHome(400);
        ComeHome(-400);
        Assert.Equal(before, Progress());
        // The pass of that year has yet to begin.
        Assert.Equal([true, false], EventPassAPI.GetPasses().Select(row => row.IsReceiveAfterTerm));

        // What is earned from now on still comes at the end.
        EventPassAPI.CountPlays(1000);
        NowIs(pass.EndDate);
        ComeHome(1);
        Assert.All(EventPassMasterAPI.GetEventPassRewardEntitiesOf(pass.EventPassId).Where(reward => !reward.IsPremium),
            reward => Assert.True(EventPassAPI.FindReward(reward.EventPassRewardId)?.IsReceived));

        string[] Progress() =>
        [
            string.Join(' ', MarathonStageAPI.GetStages(run.MarathonId).Select(row => (row.StageId, row.ClearCount))),
            string.Join(' ', BoxGachaHistoryAPI.GetAll().Select(row => row.GachaId)), string.Join(' ', GachaHistoryAPI.GetAll().Select(row => row.GachaId)),
            string.Join(' ', PlayerMissionAPI.GetActiveLimitedMissions().Where(row => row.Progress > 0).Select(row => (row.MissionDetailId, row.Progress))),
        ];
    }

    /// <summary>Restarts the game on another day, and opens everything that cleans up after old events.</summary>
    static void ComeHome(int days)
    {
        Pass(days * Day);
        Restart();
        LivedDays.BeginToday();
        MissionStore.Instance.Open(MissionCategory.Limited, 0);
        Bus.Publish(new RequestEventPassTopAction());
        MarathonStageAPI.DeleteFinished();
        BoxGachaHistoryAPI.CleanUpOld();
        GachaHistoryAPI.PurgeOldHistory();
    }
}
