/*
 * Runs the missions and play limits of the mini games against a store and small master lists. The
 * constructor opens the store and sets up one daily pattern of three missions; tests add main
 * missions or parameters themselves. Missions are first prepared from master data, then gain
 * progress by key, and are read back as player rows or as a built list. NowIs moves the clock to
 * begin a new day, and Reload checks what was stored.
 */
namespace Ostra.MiniGames;

public sealed class MiniGameTests : RulesTest
{
    const string From = "2026-1-1 0:00:00", Until = "2027-1-1 0:00:00";

    public MiniGameTests()
    {
        OpenStore();
        Master.Mission.MissionTemplateList =
        [
            new() { MissionTemplateId = 1, Key = "mini_game_merge_max_count" }, new() { MissionTemplateId = 2, Key = "mini_game_clear_mission" },
            new() { MissionTemplateId = 3, Key = "mini_game_clear_stage" },
        ];
        Master.MiniGame.MiniGameDailyMissionBaseList = [new() { PatternId = 4, StartDate = From, EndDate = Until }];
        // Mission 40 counts completed missions. Missions 41 and 42 share a key and differ in
        // Value4, the least value that counts, and 42 names 41 as the one that unlocks it.
        Master.MiniGame.MiniGameDailyMissionDetailList =
        [
            new() { DailyMissionDetailId = 40, PatternId = 4, MissionTemplateId = 2, Value1 = 2, ClearCount = 2, ItemType = 5, ItemValue = 10 },
            new() { DailyMissionDetailId = 41, PatternId = 4, MissionTemplateId = 1, Value1 = 2, Value4 = 5, ClearCount = 1, ItemType = 5 },
            new()
            {
                DailyMissionDetailId = 42, PatternId = 4, MissionTemplateId = 1, Value1 = 2, Value4 = 9, ClearCount = 1, ItemType = 5,
                UnlockMissionDetailId = 41,
            },
        ];
        Master.Outgame.ItemWordList = [new() { ItemType = 5, Name = "Coin" }];
    }

    /// <summary>
    /// Asks the API anew on each call, so two calls around a step show what that step changed.
    /// </summary>
    static int[] Progress() => [.. MiniGameMissionAPI.GetActiveDailyMissions().Select(row => row.Progress)];

    [Fact]
    public void Daily_missions_are_dealt_once_a_day_and_begin_at_zero()
    {
        MiniGameMissionBuilder.PrepareDailyMissions();
        MiniGameMissionBuilder.PrepareDailyMissions();
        Assert.Equal(3, MiniGameMissionAPI.GetDailyMissions().Count);

        // The 7 reaches the 5 of mission 41 but not the 9 of mission 42, so only the second row
        // moves.
        MiniGameMissionAPI.AddProgressByKey("mini_game_merge_max_count", new(2, Fourth: 7), 1);
        Assert.Equal([0, 1, 0], Progress());
        // Building the list has a side effect: mission 41 is complete, so mission 40 goes from 0
        // to 1, and the Progress call below finds that in the player rows, too. Mission 42 is
        // still inactive although 41 has reached its goal.
        var list = MiniGameMissionBuilder.BuildMissionList(MissionCategory.Daily, MiniGameType.Merge, 4);
        Assert.Equal([1, 1, 0], list.Select(mission => mission.CurrentCount));
        Assert.Equal([true, true, false], list.Select(mission => mission.IsActive));
        Assert.Equal([1, 1, 0], Progress());

        NowIs("2026-6-16 12:00:00");
        MiniGameMissionBuilder.PrepareDailyMissions();
        Reload();
        Assert.Equal([0, 0, 0], Progress());
        // Ids go on from the previous day: its three rows had 1 to 3, so the new ones begin at 4.
        Assert.Equal(4, Player.PlayerMiniGameMissionDailyList[0].Id);

        // If something fails while a day begins, the next try deals its missions once.
        NowIs("2026-6-17 12:00:00");
        // Progress is added before the new day's missions are prepared, and then the transaction
        // fails. The exception has to reach the caller, and the added 1 must be gone afterwards.
        Assert.Throws<IOException>(() => Store.InTransaction(() =>
        {
            MiniGameMissionAPI.AddProgressByKey("mini_game_merge_max_count", new(2, Fourth: 7), 1);
            throw new IOException();
        }));
        MiniGameMissionBuilder.PrepareDailyMissions();
        Reload();
        Assert.Equal([0, 0, 0], Progress());
    }

    [Fact]
    public void Main_missions_follow_the_master_data()
    {
        Master.MiniGame.MiniGameMainMissionList = [new() { MainMissionGroupId = 7, MainMissionId = 70, MissionTemplateId = 3, Value1 = 2 }];
        Master.MiniGame.MiniGameMainMissionDetailList = [new() { MainMissionDetailId = 700, MainMissionId = 70, ClearCount = 1000, ItemType = 5 }];
        MiniGameMissionBuilder.PrepareMainMissions();
        // The mission asks for 2 as first value and leaves the second at 0, which accepts the 5.
        MiniGameMissionAPI.AddProgressByKey("mini_game_clear_stage", new(2, 5), 300);

        Master.MiniGame.MiniGameMainMissionDetailList[0].ClearCount = 500;
        // Preparing again takes over the new goal and its title but keeps the 300 already made.
        MiniGameMissionBuilder.PrepareMainMissions();
        var mission = MiniGameMissionBuilder.BuildMissionList(MissionCategory.Main, MiniGameType.Nuts, 7).Single();
        Assert.Equal((300, 500, "500"), (mission.CurrentCount, mission.MaxCount, mission.Title));

        // A mission whose task has changed starts at zero.
        Master.MiniGame.MiniGameMainMissionList[0].Value1 = 3;
        MiniGameMissionBuilder.PrepareMainMissions();
        Assert.Equal(0, MiniGameMissionBuilder.BuildMissionList(MissionCategory.Main, MiniGameType.Nuts, 7).Single().CurrentCount);
    }

    [Fact]
    public void The_nut_puzzle_has_a_daily_limit_that_a_vip_pass_raises()
    {
        Master.MiniGame.MiniGameParameterList =
        [
            new() { Keyword = "nuts_non_vip_pass_daily_play_count_limit", Number = 3 }, new() { Keyword = "nuts_vip_pass_daily_play_count_limit", Number = 10 },
            new() { Keyword = "nuts_non_vip_pass_daily_play_count_appeal", Number = 2 },
        ];
        // Plays left are the limit plus CompDailyPlayCount minus DailyPlayCount: 3 + 0 - 0 = 3,
        // then 3 + 0 - 3 = 0, then 3 + 1 - 3 = 1. They are the fourth value of the status; the
        // third is the same number, here capped at 2 by the appeal parameter.
        var limits = new NutsPlayLimits(1, MiniGameType.Nuts);
        limits.Load(hasVipPass: false);
        Assert.Equal(new(true, false, 2, 3, 3, 10), limits.Status());

        Player.PlayerMiniGameList = [new() { MiniGameId = 1, MiniGameType = 2, DailyPlayCount = 3 }];
        limits.Refresh(hasVipPass: false);
        Assert.Equal(new(false, true, 0, 0, 3, 10), limits.Status());
        // CanPlay goes by its own argument, not by the last Refresh: 3 plays are below the VIP
        // limit of 10.
        Assert.True(limits.CanPlay(hasVipPass: true));
        Player.PlayerMiniGameList[0].CompDailyPlayCount = 1;
        limits.Load(hasVipPass: false);
        Assert.Equal(new(true, false, 1, 1, 3, 10), limits.Status());
    }
}
