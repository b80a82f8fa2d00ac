/*
 * Checks the progress that players make in marathons, raids and the idle event, together with
 * event points, unsent scores and the puzzle log. The constructor opens the store and initializes
 * the status. Each test then sets up master lists or the clock as far as it needs them, calls the
 * APIs in the order of play and compares the stored rows. Later assertions in a test build on the
 * earlier calls, so the order of the steps matters.
 */
using Ostra.InGame;

namespace Ostra;

public sealed class EventProgressTests : RulesTest
{
    public EventProgressTests()
    {
        OpenStore();
        StatusAPI.InitializeStatus();
    }

    [Fact]
    public void A_marathon_opens_step_by_step_and_its_boss_level_by_level()
    {
        Master.Marathon.MarathonBaseList =
            [new() { MarathonId = 7, StartDate = "2026-6-1 0:00:00", EndDate = "2026-6-20 0:00:00", FirstEventPoint = 300, IsRevival = true }];
        Master.Marathon.MarathonDetailList = [new() { MarathonDetailId = 71 }, new() { MarathonDetailId = 72 }];
        // Detail 71 leads from stage 701 to boss 702, and detail 72 starts with 703. The boss has
        // a stage row for level 1 and for level 2, while 701 has no levels and uses 0.
        Master.Marathon.MarathonMapNodeList =
        [
            new() { MarathonId = 7, MarathonDetailId = 71, MarathonStageId = 701, NodeType = 1 },
            new() { MarathonId = 7, MarathonDetailId = 71, MarathonStageId = 702, NodeType = 2 },
            new() { MarathonId = 7, MarathonDetailId = 72, MarathonStageId = 703, NodeType = 1 },
        ];
        Master.Marathon.MarathonStageList =
        [
            new() { MarathonId = 7, MarathonStageId = 701 },
            new() { MarathonId = 7, MarathonStageId = 702, StageLevel = 1 }, new() { MarathonId = 7, MarathonStageId = 702, StageLevel = 2 },
        ];

        MarathonAPI.GetOrCreate(7);
        // Spending more than the 300 starting points empties the balance instead of being refused,
        // unlike SpendRaidPoint and TrySpend.
        MarathonAPI.SpendPoints(7, 500);
        Assert.Equal((0, 0), (MarathonAPI.Find(7)!.MarathonPoint, MarathonAPI.GetWithRewardPending().Count));

        MarathonStageAPI.Initialize(7);
        MarathonStageAPI.RecordClear(7, 701, 0, (int)ScoreRank.A, 900);
        // Rank and score are kept as separate bests: the worse rank B leaves A in place while 950
        // replaces 900.
        MarathonStageAPI.RecordClear(7, 701, 0, (int)ScoreRank.B, 950);
        // Level 0 for a boss is stored as its first level, 1. The unlocked stage also becomes the
        // one where the player stays.
        MarathonStageAPI.Unlock(7, 71, 702, level: 0);
        Assert.Equal([(701, 0, 2, (int)ScoreRank.A, 950), (702, 1, 0, 0, 0)],
            MarathonStageAPI.GetAll().Select(row => (row.StageId, row.StageLevel, row.ClearCount, row.ClearRank, row.Score)));
        Assert.Equal((702, true, false),
            (MarathonAPI.Find(7)!.StayMarathonStageId, MarathonStageAPI.IsBossOpen(7, 71, 1), MarathonStageAPI.IsBossCleared(7, 71, 1)));

        MarathonStageAPI.RecordClear(7, 702, 1, (int)ScoreRank.S, 10);
        // Unlocking past level 1 gives 2 also when repeated, without adding a second row. Level 2
        // is the last in the master list, so the answer is 0.
        Assert.Equal([2, 2, 0], new[] { 1, 1, 2 }.Select(level => MarathonStageAPI.UnlockNextLevel(7, 702, level)));
        // By now the first stage of the next detail, 703, is open as well.
        Assert.Equal((703, 2), (MarathonStageAPI.FindLatest(7)!.StageId, MarathonStageAPI.FindHighestLevel(7, 702)!.StageLevel));
        // Stage 701 was cleared twice and the boss once; the status counts the sum of both.
        Assert.Equal((2, 1), MarathonStageAPI.CountClears(7));
        Assert.Equal(3, StatusAPI.GetStageClearCount());

        // The marathon ended on June 20. After 40 days its four rows are still there (701, 702 at
        // two levels, 703), and after 42 days they are gone.
        NowIs("2026-7-30 0:00:00");
        MarathonStageAPI.DeleteFinished();
        Assert.Equal(4, MarathonStageAPI.GetAll().Count);
        NowIs("2026-8-1 0:00:00");
        MarathonStageAPI.DeleteFinished();
        Assert.Empty(MarathonStageAPI.GetAll());
    }

    [Fact]
    public void Stories_of_a_marathon_are_registered_once()
    {
        Master.Marathon.MarathonDetailList = [new() { MarathonDetailId = 121 }, new() { MarathonDetailId = 122 }];
        Master.Marathon.MarathonLevelStoryList = [new() { MarathonId = 12, StoryJsonPath = "extra" }];
        MarathonStoryAPI.RegisterStories(12);
        MarathonStoryAPI.RegisterStories(12);
        // The number of the marathon is padded to three digits. The first part opens with op and
        // the second with area2, and the boss scenes are numbered 10 and 20. The extra story comes
        // last.
        var scenes = "op battle1 clear1 Boss10 area2 battle2 clear2 Boss20".Split(' ').Select(scene => "MarathonEvent/event_012_" + scene);
        Assert.Equal([.. scenes, "MarathonEvent/extra"], MarathonStoryAPI.GetAll().Select(row => row.StoryJsonPath));
    }

    [Fact]
    public void A_raid_boss_stays_damaged_until_it_is_beaten()
    {
        Master.Raid.RaidBaseList = [new() { RaidId = 3, FirstEventPoint = 50 }];
        Master.Raid.RaidStageList =
        [
            new() { RaidId = 3, RaidStageId = 32, StageLevel = 2, StartDate = "0", EndDate = "0" },
            new() { RaidId = 3, RaidStageId = 31, StageLevel = 1, LimitTime = 60, StageDetailId = "100031", StartDate = "0", EndDate = "0" },
        ];
        RaidAPI.GetOrCreate(3);
        // The rows exist before InitializeStages runs, so it must keep the damaged boss and add no
        // duplicates. The amounts exceed the range of int, which makes the test fail if a value is
        // narrowed on the way.
        Store.SaveList<PlayerRaidStageRecord>(
        [
            new() { Id = 1, RaidId = 3, StageId = 31, StageState = 1, IsShowUnlockEffect = true, CurrentEnemyHpBig = 9_000_000_000 },
            new() { Id = 2, RaidId = 3, StageId = 32 },
        ]);
        RaidStageAPI.InitializeStages(3);   // as on every visit
        Assert.Equal(2, RaidStageAPI.GetStagesOfRaid(3).Count);
        RaidStageAPI.RecordPlay(31, 5_000_000_000, 7, 4_000_000_000);
        RaidStageAPI.RecordPlay(31, 1, 3, 3_999_999_999);
        var stage = RaidStageAPI.Find(31)!;
        // Remaining hit points are replaced, damage is summed up (5,000,000,000 + 1) and the best
        // turn stays at 7. TimeToDefeat adds the limit of 60 for each of the two plays.
        Assert.Equal((3_999_999_999, 5_000_000_001, 7L, 120f),
            (stage.CurrentEnemyHpBig, stage.TotalCurrentStageScoreBig, stage.MaxTurnScoreBig, stage.TimeToDefeat));
        Assert.Null(RaidStageAPI.FindNewlyUnlockedStage(3));

        // A clear resets the damage total and keeps the best rank and score, so the weaker second
        // one changes just the count. The row found earlier is read again, so it must be the one
        // that RecordClear updates.
        RaidStageAPI.RecordClear(31, 80, (int)ScoreRank.S);
        RaidStageAPI.RecordClear(31, 70, (int)ScoreRank.D);
        Assert.Equal((2, (int)ScoreRank.S, 80L, 0L, true),
            (stage.ClearCount, stage.ClearRank, stage.Score, stage.TotalCurrentStageScoreBig, stage.IsReceiveSRankReward));
        // The clear opened stage 32, but the player stays at 31.
        Assert.Equal((32, 31), (RaidStageAPI.FindNewlyUnlockedStage(3)!.StageId, RaidAPI.Find(3)!.StayRaidStageId));
        // 51 is more than the 50 points owned, so nothing is deducted.
        RaidAPI.SpendRaidPoint(3, 51);
        Assert.Equal(50, RaidAPI.Find(3)!.RaidPoint);
    }

    [Theory]
    [InlineData("2026-6-15 0:00:00", EventPhase.Open)]
    [InlineData("2026-6-15 0:00:01", EventPhase.Tally)]
    [InlineData("2026-6-17 0:00:00", EventPhase.Result)]
    [InlineData("2026-6-18 0:00:01", EventPhase.None)]
    public void A_raid_goes_through_its_phases(string now, EventPhase phase)
    {
        // The end of each period still belongs to it: at the end date the raid is open, one second
        // later the tally begins. It lasts until the results start, and after their end there is
        // no phase.
        Master.Raid.RaidBaseList =
        [
            new()
            {
                RaidId = 3, StartDate = "2026-6-1 0:00:00", EndDate = "2026-6-15 0:00:00",
                ResultStartDate = "2026-6-16 23:59:59", ResultEndDate = "2026-6-18 0:00:00",
            },
        ];
        NowIs(now);
        Assert.Equal(phase, RaidMasterAPI.GetPhase(3));
    }

    [Theory]
    [InlineData(99, 0, 0, 1.5)]
    [InlineData(100, 10, 5, 1.2)]
    [InlineData(5_000_000_000, 20, 5, 1)]
    public void The_highest_threshold_that_was_reached_counts(long damage, int score, int points, double rate)
    {
        // Damage counts from the threshold itself, so 100 gives 10 points of score and 99 none.
        // The bonus points come from the rows of the given stage level, hence 5 and not 6.
        Master.Raid.RaidMaxDamageBonusList = [new() { ScoreKey = 100, BonusScore = 10 }, new() { ScoreKey = 2_000_000_000, BonusScore = 20 }];
        Master.Raid.RaidDamageBonusList =
            [new() { StageLevel = 1, ScoreKey = 100, BonusEventPoint = 5 }, new() { StageLevel = 2, ScoreKey = 100, BonusEventPoint = 6 }];
        // For the time the smallest limit that is not exceeded decides: 99 gives 1.5, 100 falls
        // under 200 and gives 1.2, and anything slower gives 1.
        Master.Raid.RaidEarlyTimeBonusRateList = [new() { TimeToDefeat = 200, Rate = 1.2f }, new() { TimeToDefeat = 99, Rate = 1.5f }];
        Assert.Equal((score, points), (RaidMasterAPI.GetMaxDamageBonusScore(damage), RaidMasterAPI.GetDamageBonusPoint(1, damage)));
        // The comparison is exact, and (double)1.2f is about 1.20000005, so the method must not
        // pass on the raw float.
        Assert.Equal(rate, (double)RaidMasterAPI.GetEarlyTimeBonusRate(damage));
    }

    /// <summary>
    /// The list runs from high to low, and the first entry whose threshold is not above the
    /// percentage wins. Below the last threshold the result is a skill with ID 0, not null.
    /// </summary>
    [Theory]
    [InlineData(100, 1)]
    [InlineData(50, 1)]
    [InlineData(49, 2)]
    [InlineData(0, 0)]
    public void A_raid_boss_uses_the_skill_for_the_hit_points_that_he_has_left(int percent, int skill) =>
        Assert.Equal(skill, RaidEnemySkillMasterAPI.SelectSkill([(50, new() { EnemySkillId = 1 }), (1, new() { EnemySkillId = 2 })], percent).EnemySkillId);

    [Fact]
    public void Unsent_scores_wait_in_order_and_rows_of_sent_ones_are_reused()
    {
        NowIs("2026-9-1 0:00:00");
        EventPoolScoreAPI.RecordScore(1, 10);
        // Compared as text, October (10) would come before September (9), so these dates reveal a
        // wrong order.
        NowIs("2026-10-1 0:00:00");
        EventPoolScoreAPI.RecordScore(1, 20);
        Assert.Equal([10, 20], EventPoolScoreAPI.GetUnsent(1).Select(row => row.ScoreBig));
        EventPoolScoreAPI.MarkSent(EventPoolScoreAPI.GetUnsent(1));
        EventPoolScoreAPI.RecordScore(2, 30);
        // The new score takes over row 1, the older of the two sent ones. Row IDs therefore say
        // nothing about the order of the scores.
        Assert.Equal([(1, 30L), (2, 20L)], EventPoolScoreAPI.GetAll().Select(row => (row.Id, row.ScoreBig)));
    }

    [Fact]
    public void Points_are_spent_only_when_there_are_enough()
    {
        Master.Idle.IdleBaseList = [new() { IdleId = 5, FirstEventPoint = 100 }];
        Master.Idle.IdleChapterNormalList = [new() { IdleId = 5, ChapterId = 11 }];
        // This is taken before any points exist and read after the spending, so it has to show the
        // current balance and not a copy.
        var points = EventPoints.Of(EventKind.Idle, 5);
        EventPoints.Add(EventKind.Idle, 5, 30, new(RewardRoute.StageClear));
        // The balance is 100 + 30 = 130. One point too many is refused and leaves it whole, then
        // exactly 130 empties it. Spending does not lower the total acquired.
        Assert.Equal([false, true, false], new[] { 131, 130, 1 }.Select(cost => EventPoints.TrySpend(EventKind.Idle, 5, cost)));
        Assert.Equal((0, 130), (points.CurrentValue, IdleAPI.Find(5)!.TotalAcquiredIdlePoint));
        // Event 6 has no master row, so its points are dropped without an error.
        EventPoints.Add(EventKind.Idle, 6, 30, new(RewardRoute.StageClear));
        Assert.Equal(0, EventPoints.Of(EventKind.Idle, 6).CurrentValue);
    }

    [Fact]
    public void Event_points_grow_with_the_level_of_the_boss_and_the_bonus_of_the_team()
    {
        Master.Marathon.MarathonStageList = [new() { MarathonId = 7, MarathonStageId = 702, StageLevel = 2, BasePoint = "100" }];
        Master.Marathon.MarathonBossLevelRateList = [new() { BossLevel = 2, BonusRate = 20, BonusScore = 500 }];
        Master.Marathon.MarathonParameterList =
            [new() { Keyword = "bonus_rate_clear_rank_S", Number = 1.5f }, new() { Keyword = "limit_break_rate_max", Number = 20 }];
        Master.Marathon.MarathonFeatureList =
            [new() { MarathonId = 7, CharacterUniqId = 11, BaseRate = 10, LimitBreakRate = 5, StartDate = "0", EndDate = "0" }];
        var runs = StageKind.Of(StageType.Marathon);
        var boss = new StageKey(StageType.Marathon, 702, EventId: 7, Level: 2);
        // 100 base points × 1.2 for the boss level × 1.5 for rank S × 1.25 for the team = 225.
        // Level 3 has no stage row and gives 0.
        Assert.Equal((225, 0), (runs.ClearPoints(boss, ScoreRank.S, 0, .25f), runs.ClearPoints(boss with { Level = 3 }, ScoreRank.S, 0, 0)));
        Assert.Equal(500, runs.ClearBonusScore(boss));

        Assert.Equal(0, EventBonusCalculator.RateOf(EventKind.Marathon, 7, [11]));
        Store.Add(new PlayerCharacterInventoryRecord { UniqId = 11 });
        // A featured courier counts once owned: 10 percent as base and nothing for limit breaks,
        // as there are none. 12 is not featured and 0 is no courier, so neither adds anything.
        Assert.Equal(.1f, EventBonusCalculator.RateOf(EventKind.Marathon, 7, [11, 12, 0]));
    }

    [Fact]
    public void The_two_courses_of_the_night_ride_are_kept_apart()
    {
        Master.Idle.IdleBaseList = [new() { IdleId = 5, FirstEventPoint = 100 }];
        Master.Idle.IdleChapterNormalList = [new() { IdleId = 5, ChapterId = 11 }];
        IdleAPI.GetOrCreate(5);
        Assert.Null(IdleAPI.GetOrCreate(6));
        Assert.Equal([true, false], new[] { 100, 1 }.Select(cost => IdleAPI.SpendIdlePoint(5, cost)));
        IdleAPI.SetCurrentChapter(5, 1_000_001);
        // IDs above 1,000,000 belong to the limited course, so the normal course stays at its
        // first chapter, 11.
        Assert.Equal((11, 1_000_001), (IdleAPI.Find(5)!.CurrentNormalChapterId, IdleAPI.Find(5)!.CurrentLimitedChapterId));

        IdleCurrentLapStageAPI.RecordStage(5, 11, 1, 0, isConditionMet: true, isFinished: true);
        // A later run that misses the condition must not take back the one already met.
        IdleCurrentLapStageAPI.RecordStage(5, 11, 1, 0, isConditionMet: false, isFinished: false);
        IdleCurrentLapStageAPI.RecordStage(5, 1_000_001, 1_000_002, 0, isConditionMet: true, isFinished: true);
        IdleCurrentLapStageAPI.ResetMap(5, IdleContentKind.Limited);
        Assert.Equal((1, 0), (IdleCurrentLapStageAPI.CountConditionMet(5, 11), IdleCurrentLapStageAPI.CountConditionMet(5, 1_000_001)));
        // Clear runs first, and a cleared chart cannot be unlocked again.
        Assert.Equal([true, false], new[] { IdleChartAPI.Clear(5, 3), IdleChartAPI.Unlock(5, 3) });
    }

    [Fact]
    public void A_battle_is_logged_move_by_move()
    {
        DeckAPI.Initialize();
        Assert.Equal("", PuzzleLogAPI.BuildUploadText());
        // These moves leave three rows behind, which the log begun next has to reuse.
        for (var move = 1; move <= 3; move++) PuzzleLogAPI.AddMove(move, new(1, 2), new(3, 4), .5f);
        PuzzleLogAPI.BeginLog(StageType.Normal, 77, 1001, 0);
        PuzzleLogAPI.AddSkillTouch(1, new(5, 6), 1.5f);
        PuzzleLogAPI.AddMove(2, new(1, 2), new(3, 4), .5f);
        Reload();
        // Two entries overwrite the first two rows, and the third is emptied rather than deleted.
        Assert.Equal(["5,6,1.5", "1,2,3,4,0.5", ""], PuzzleLogAPI.GetDetails().Select(row => row.Parameters));
        Assert.Equal((new BoardCell(1, 2), new BoardCell(3, 4), .5f), PuzzleLogAPI.ParseMove("1,2,3,4,0.5"));
        // Text with too few numbers gives default values instead of an exception.
        Assert.Equal((default, default, 0), PuzzleLogAPI.ParseMove("1,2,3"));
        var text = Uri.UnescapeDataString(PuzzleLogAPI.BuildUploadText());
        Assert.StartsWith("""
            {"PlayerPuzzleLog":{"StageType":1,"RandomSeed":77,"StageId":1001,"Hp":0,"IsUseBoosterChance":false},"PlayerPuzzleLogDetails":[{"MoveCount":1,
            """, text);
        // The emptied row is left out of the upload.
        Assert.Equal(2, text.Split("\"MoveCount\"").Length - 1);
    }
}
