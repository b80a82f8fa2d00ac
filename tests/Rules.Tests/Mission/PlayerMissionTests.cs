/*
 * Covers how a player's main, daily and limited missions are created from master data, gain
 * progress and end. The constructor opens the store, initialises the status that holds the login
 * count and defines three mission keys. Tests then sync or add missions, report events by key and
 * compare the player rows, moving the clock or reloading where time or storage matters. A
 * mission's key joins the template key with its four values, as in "clear_stage.7.0.0.0", and
 * decides which events count.
 */
namespace Ostra;

public sealed class PlayerMissionTests : RulesTest
{
    public PlayerMissionTests()
    {
        OpenStore();
        StatusAPI.InitializeStatus();
        Master.Mission.MissionTemplateList =
        [
            new() { MissionTemplateId = 1, Key = "clear_stage" }, new() { MissionTemplateId = 2, Key = "sync_all_login_count" },
            new() { MissionTemplateId = 3, Key = "all_login_count" },
        ];
    }

    [Fact]
    public void Main_missions_follow_the_master_data()
    {
        // These logins precede the sync, so the login mission has to pick them up from the status
        // rather than from events.
        for (var login = 0; login < 5; login++) StatusAPI.IncrementLoginCount();
        MainMissionEntity[] missions =
        [
            new() { MainMissionId = 1, MissionTemplateId = 1, Value1 = 2 }, new() { MainMissionId = 2, MissionTemplateId = 2 },
            new() { MainMissionId = 3, MissionTemplateId = 99 },
        ];
        // Mission 3 has no steps and an unknown template; the sync has to pass over it without
        // adding a row.
        MainMissionDetailEntity[] steps =
        [
            new() { MainMissionId = 1, MainMissionDetailId = 11, ClearCount = 3 }, new() { MainMissionId = 1, MainMissionDetailId = 12, ClearCount = 9 },
            new() { MainMissionId = 2, MainMissionDetailId = 21, ClearCount = 3 }, new() { MainMissionId = 2, MainMissionDetailId = 22, ClearCount = 9 },
        ];
        PlayerMissionAPI.SyncMainMissions(missions, steps);
        // The total of 5 logins is cut to each step's goal: 3 of 3 and 5 of 9. Stage clears made
        // earlier are not counted, so those steps begin at 0.
        Assert.Equal([(11, 0), (12, 0), (21, 3), (22, 5)], PlayerMissionAPI.GetMainMissions().Select(row => (row.MainMissionDetailId, row.Progress)));
        PlayerMissionAPI.AddProgressByKey("clear_stage", 2, amount: 2);
        // Both steps stand at 2, so a plain int sum would overflow. The result must stop at the
        // goals, 3 and 9.
        PlayerMissionAPI.AddProgressByKey("clear_stage", 2, amount: int.MaxValue);
        Assert.Equal([3, 9, 3, 5], PlayerMissionAPI.GetMainMissions().Select(row => row.Progress));

        steps[0].ClearCount = 5;
        steps[1].ClearCount = 8;
        PlayerMissionAPI.SyncMainMissions(missions, steps);
        // Step 11 was completed at 3 and keeps that goal although the master now says 5. Step 12
        // takes the lower goal of 8.
        Assert.Equal([3, 8, 3, 9], PlayerMissionAPI.GetMainMissions().Select(row => row.ProgressMax));

        // A mission whose task has changed starts at zero, also after a restart.
        missions[0].Value1 = 7;
        // The changed value gives the mission another key, and progress made under the old key
        // must not carry over. The second sync after the reload must not bring it back either.
        PlayerMissionAPI.SyncMainMissions(missions, steps);
        Reload();
        PlayerMissionAPI.SyncMainMissions(missions, steps);
        var first = PlayerMissionAPI.GetActiveMainMissions().Where(row => row.MainMissionId == 1);
        Assert.Equal([("clear_stage.7.0.0.0", 0), ("clear_stage.7.0.0.0", 0)], first.Select(row => (row.MissionKey, row.Progress)));
    }

    /// <summary>The clock runs ahead and is set right; then a year passes.</summary>
    [Fact]
    public void Seasonal_missions_keep_their_progress_until_the_next_season()
    {
        Master.Mission.MainMissionList = [new() { MainMissionId = 1, MissionTemplateId = 1 }];
        Master.Mission.MainMissionTermList = [.. new[] { 2026, 2027 }.Select(year => new MainMissionTermEntity
        {
            MainMissionId = 1, StartDate = $"{year}-6-1 0:00:00", EndDate = $"{year}-7-1 0:00:00", VersionAndroid = "", VersionIos = "",
        })];
        // Null means that no mission is active. The 2 added on the first day must outlast the
        // closed period in July, since the clock returns to the same season on 2026-6-16. In 2027
        // the mission has the same id and key, yet another period, and so starts at 0.
        foreach (var (day, progress) in new (string, int?)[] { ("2026-6-15", 0), ("2026-7-15", null), ("2026-6-16", 2), ("2026-7-15", null), ("2027-6-15", 0) })
        {
            NowIs(day + " 12:00:00");
            Reload();
            PlayerMissionAPI.SyncMainMissions(MissionAPI.GetAvailableMainMissionEntities(),
                [new MainMissionDetailEntity { MainMissionId = 1, MainMissionDetailId = 11, ClearCount = 9 }]);
            Assert.Equal(progress, PlayerMissionAPI.GetActiveMainMissions().SingleOrDefault()?.Progress);
            if (day == "2026-6-15") PlayerMissionAPI.AddProgressByKey("clear_stage", amount: 2);
        }
    }

    [Fact]
    public void Without_new_daily_missions_the_old_ones_stay()
    {
        DailyMissionPatternEntity[] patterns = [new() { PatternId = 4, MissionTemplateId = 1 }];
        DailyMissionDetailEntity[] steps = [new() { DailyMissionDetailId = 1, PatternId = 4, MissionTemplateId = 1, ClearCount = 2 }];
        Assert.True(PlayerMissionAPI.AddDailyMissions(patterns, steps));
        PlayerMissionAPI.SetDailyReceived(1, true, "2026-6-15 12:00:00", sendLog: false);
        // With no steps there is nothing to deal: the call returns false and the received mark
        // stays. The next call has steps and replaces the row, even though its id is the same, so
        // the mark is gone.
        Assert.False(PlayerMissionAPI.AddDailyMissions(patterns, []));
        Assert.True(PlayerMissionAPI.GetDailyMissions().Single().IsReceived);
        Assert.True(PlayerMissionAPI.AddDailyMissions(patterns, steps));
        Assert.False(PlayerMissionAPI.GetDailyMissions().Single().IsReceived);
    }

    [Fact]
    public void Limited_missions_count_todays_login_and_nothing_after_their_end()
    {
        Master.Mission.LimitedMissionBaseList =
        [
            new() { LimitedMissionId = 6, StartDate = "2026-6-1 0:00:00", EndDate = "2026-6-16 0:00:00", VersionAndroid = "0", VersionIos = "0" },
        ];
        LimitedMissionPatternEntity[] patterns =
            [new() { Id = 1, PatternId = 4, MissionTemplateId = 3 }, new() { Id = 2, PatternId = 4, MissionTemplateId = 1 }];
        // The index points to the Id of a pattern row, 1 for logins and 2 for stage clears.
        LimitedMissionDetailEntity Step(int id, int index, int template, int goal) => new()
        {
            LimitedMissionDetailId = id, LimitedMissionPatternIndex = index, PatternId = 4, MissionTemplateId = template, ClearCount = goal,
        };
        // The day is stamped before the sync, and the login mission then stands at 1 without any
        // event being reported for it.
        DateAPI.StampDailyMissionUpdate();
        PlayerMissionAPI.SyncLimitedMissions(6, patterns, [Step(1, 1, 3, 2), Step(2, 2, 1, 3)]);
        PlayerMissionAPI.AddProgressByKey("clear_stage", 5);
        Assert.Equal([1, 1], PlayerMissionAPI.GetLimitedMissions().Select(row => row.Progress));

        // One second after the end. The event is ignored, but the rows stay until
        // RetireEndedLimitedMissions hands them back and leaves none active.
        NowIs("2026-6-16 0:00:01");
        PlayerMissionAPI.AddProgressByKey("clear_stage", 5);
        Assert.Equal([1, 1], PlayerMissionAPI.GetLimitedMissions().Select(row => row.Progress));
        Assert.Equal((2, 0), (PlayerMissionAPI.RetireEndedLimitedMissions().Count, PlayerMissionAPI.GetActiveLimitedMissions().Count));
    }

    /// <summary>
    /// The rise from 10 to 12 passes levels 11 and 12, not the starting level 10. A 0 in the key
    /// accepts any value, so "character_level.0.0.0.0" counts both levels. The 9 does not match the
    /// event's third value, 4, and another template key does not count at all.
    /// </summary>
    [Theory]
    [InlineData("character_level.11.0.0.0", 1)]
    [InlineData("character_level.12.0.0.0", 1)]
    [InlineData("character_level.10.0.0.0", 0)]
    [InlineData("character_level.13.0.0.0", 0)]
    [InlineData("character_level.0.0.0.0", 2)]
    [InlineData("character_level.11.0.9.0", 0)]
    [InlineData("support_card_level.0.0.0.0", 0)]
    public void A_level_up_counts_for_missions_on_each_level_that_it_passes(string key, int progress)
    {
        Store.SaveList<PlayerMissionDailyRecord>([new() { Id = 1, MissionKey = key, ProgressMax = 2 }]);
        PlayerMissionAPI.AddUpgradeProgress("character_level", new(0, 3, 4, 5), 12, 10);
        var mission = Player.PlayerMissionDailyList[0];
        Assert.Equal((progress, progress == 2), (mission.Progress, mission.CompletedAt != ""));
        NowIs("2026-6-17 12:00:00");
        PlayerMissionAPI.AddUpgradeProgress("character_level", new(0, 3, 4, 5), 12, 10);
        // A mission completed by the first call keeps its date of 2026-6-15 and does not exceed 2.
        // One that stood below 2 may complete only now, with the later date.
        Assert.True(mission.Progress <= 2 && (mission.CompletedAt == "" || progress < 2 || mission.CompletedAt.StartsWith("2026-6-15")));
    }
}
