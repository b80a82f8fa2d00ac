/*
 * Plays battles against the boss of a raid and compares the running models with the records that
 * are saved. The constructor creates the player's records, a test may then change the stage's
 * Progress, and Begin builds the battle from it, so that changes have to come first. Time only
 * passes through battle.Pass and Loop.RunFor or while a move is played, which makes the clock, the
 * change of teams and the boss's attacks repeatable. Results are read from Raid, Progress and
 * RaidAPI after the battle has ended.
 */
using System.Reflection;

namespace Ostra.InGame;

/// <summary>Whole battles of the Big Job, without a screen.</summary>
public sealed class RaidBattleTests : StoredBattleTest
{
    const int RaidId = 2, StageId = 201;

    static readonly StageKey Key = new(StageType.Raid, StageId, RaidId, 1);

    /// <summary>The boss's hit points at the start.</summary>
    const long Health = 136_000;

    static RaidInGameModel Raid => RaidInGameModel.Instance;
    /// <summary>
    /// Tests write to this record directly, and a battle begun afterwards uses the new values. It
    /// exists only after InitializeStages has run.
    /// </summary>
    static PlayerRaidStageRecord Progress => RaidStageAPI.Find(StageId)!;

    /// <summary>
    /// Runs before each test, so that none sees the progress of another. The record of the last
    /// game is needed too, as the battle notes in it whether the board can be touched.
    /// </summary>
    public RaidBattleTests()
    {
        RecordStore.Instance.Save(new PlayerStatusRecord { Id = 1, Level = 1, TutorialStatus = 6 });
        RecordStore.Instance.Save(new PlayerLastInGameStateRecord { Id = 1 });
        RaidAPI.GetOrCreate(RaidId);
        RaidStageAPI.InitializeStages(RaidId);
    }

    /// <param name="level">The level of all couriers.</param>
    static ScreenlessBattle Begin(int level) => new(() =>
    {
        // Fifteen couriers in chunks of five make three teams, which fight one after the other.
        var couriers = Team.Of(Enumerable.Range(1, 15), level);
        IReadOnlyList<IReadOnlyList<PartyCharacterProfile>> teams = [.. couriers.Chunk(5)];
        return StageSetupBuilder.Build(StageKind.Of(StageType.Raid).BuildParameter(Key), Key, "800201", "", teams);
    }, seed: 1);

    static void PlayToTheEnd(ScreenlessBattle battle)
    {
        var player = new CarefulPlayer(1);
        while (battle.End == BattleEnd.Running)
        {
            battle.Play(player.Choose(battle.Board));
            // Lets time pass after each move, so that the loop ends by the clock at the latest,
            // even if the boss can't be beaten.
            battle.Pass(2);
        }
    }

    [Fact]
    public void Three_teams_fight_against_the_clock_and_the_damage_to_the_boss_is_saved()
    {
        // Too many hit points for a single battle.
        Progress.CurrentEnemyHpBig = 100_000_000;
        // The goal is set so high that the battle can't complete the mission, and its progress can
        // be read as a plain count at the end.
        var mission = new PlayerMissionMainRecord
        {
            MainMissionDetailId = 1, MissionKey = PlayerMissionAPI.BuildMissionKey(MissionKeys.RemovePiece, default), ProgressMax = 10_000,
        };
        RecordStore.Instance.Add(mission);
        List<(int Team, float Second)> changes = [];
        var strikes = new List<(EnemyKind Attacker, float Second)>();
        long damage, left;
        using (var battle = Begin(level: 1))
        {
            // A new subscriber is told the current team at once. Skipping that leaves only the
            // changes, to the teams 1 and 2.
            PartyModel.Instance.DeckIndex.Skip(1).Subscribe(team => changes.Add((team, Raid.Elapsed)));
            RaidEnemyModel.Instance.SkillStarted.Subscribe(unit => strikes.Add((unit.Info.Kind, Raid.Elapsed)));
            Assert.Equal(100_000_000, battle.Setup.Enemies[0].Hp.CurrentValue);
            PlayToTheEnd(battle);
            Assert.Equal(GameEndReason.Timeover, battle.LostBy);
            // Read before the battle is disposed of, to be compared with the saved records
            // afterwards.
            damage = ScoreModel.Instance.Score.CurrentValue;
            left = battle.Setup.Enemies[0].Hp.CurrentValue;
        }
        // One courier's skill damages the boss at the end of each turn without scoring.
        Assert.True(left < 100_000_000 - damage, $"{left} left after {damage}");
        Assert.Equal([1, 2], changes.Select(change => change.Team));
        // Each team has 60 seconds. The cast drops the fraction, as the change comes with the
        // first step of the loop after the full minute.
        Assert.Equal([60, 120], changes.Select(change => (int)change.Second));
        Assert.Equal([EnemyKind.BossBig, EnemyKind.BossSub, EnemyKind.BossBig, EnemyKind.BossSub, EnemyKind.BossBig],
            strikes.Select(strike => strike.Attacker));
        // Pairs the planned attacks with the observed ones in order. An attack may come up to a
        // second after its window.
        Assert.All(RaidTimePatternMasterAPI.GetTimePatterns(1).Zip(strikes),
            pair => Assert.InRange(pair.Second.Second, pair.First.StartTime, pair.First.EndTime + 1));
        // All three teams used up their time, 3 times 60 seconds.
        Assert.Equal((left, damage, 180), (Progress.CurrentEnemyHpBig, Progress.TotalCurrentStageScoreBig, Progress.TimeToDefeat));
        // 300 for the stage, and what the damage is worth.
        Assert.Equal(300 + RaidMasterAPI.GetDamageBonusPoint(1, damage), RaidAPI.Find(RaidId)!.RaidPoint);
        Assert.InRange(mission.Progress, 100, 9_999);
    }

    /// <summary>A disk that is full until the game asks the player to make room.</summary>
    sealed class FullDisk : IStageHost, IDisposable
    {
        /// <summary>
        /// Set before the body of the constructor replaces the current host, so that Dispose can
        /// put the old one back.
        /// </summary>
        readonly IStageHost _before = StageHost.Current;

        public FullDisk()
        {
            StageHost.Current = this;
            Refuse(true);
        }

        public bool IsAsked { get; private set; }

        /// <summary>
        /// SQLite refuses to write while query_only is on, which stands in for a full disk. The
        /// method isn't public, hence the reflection.
        /// </summary>
        static void Refuse(bool isFull) => typeof(RecordStore).GetMethod("Execute", BindingFlags.Instance | BindingFlags.NonPublic)!
            .Invoke(RecordStore.Instance, [$"PRAGMA query_only = {isFull};"]);

        /// <summary>
        /// Makes room before the task completes, so that the game's next attempt to save succeeds.
        /// </summary>
        public Task AskToFreeDiskSpaceAsync()
        {
            IsAsked = true;
            Refuse(false);
            return Task.CompletedTask;
        }

        public void Dispose() => StageHost.Current = _before;
    }

    [Fact]
    public void The_result_of_a_battle_is_saved_once_a_full_disk_has_room_again()
    {
        using var battle = Begin(level: 1);
        Publish(new AddScoreMessage(5000));
        while (Raid.RemainingObservable.CurrentValue > 1) battle.Pass(1);
        // Only now, in the last second, does the disk become full, so that it is the result of the
        // battle that can't be saved at first.
        using var disk = new FullDisk();
        battle.Pass(5);
        Assert.Equal((true, GameEndReason.Timeover), (disk.IsAsked, battle.LostBy));
        Assert.Equal((5000, Raid.Result!.PointsGained), (Progress.TotalCurrentStageScoreBig, RaidAPI.Find(RaidId)!.RaidPoint));
    }

    [Fact]
    public void A_battle_continues_with_the_damage_done_before_and_a_win_rewards_all_of_it()
    {
        // As if an earlier battle of 180 seconds had left the boss 2000 of his hit points. Damage
        // and time have to continue from there.
        Progress.CurrentEnemyHpBig = 2000;
        Progress.TotalCurrentStageScoreBig = Health - 2000;
        Progress.TimeToDefeat = 180;
        var mission = new PlayerMissionMainRecord
        {
            MainMissionDetailId = 1, MissionKey = PlayerMissionAPI.BuildMissionKey(MissionKeys.ClearStageUniqCharacter, 1), ProgressMax = 9,
        };
        RecordStore.Instance.Add(mission);
        using var battle = Begin(level: 40);
        // Listens before the battle is played, as the message would be missed otherwise.
        var results = Heard<FinalScoreMessage>();
        Assert.Equal((2000, Health - 2000), (battle.Setup.Enemies[0].Hp.CurrentValue, ScoreModel.Instance.Score.CurrentValue));
        PlayToTheEnd(battle);
        Loop.RunFor(1);

        var result = Raid.Result!;
        Assert.Equal(BattleEnd.Cleared, battle.End);
        Assert.Equal([new(result.Score, result.ClearRank)], results);
        // The damage of both battles counts, so the score exceeds the boss's full hit points, and
        // the time includes the 180 seconds from before.
        Assert.True(result.Score > Health && result.TimeToDefeat > 180, $"{result.Score} after {result.TimeToDefeat} s");
        Assert.True(result.MaxDamageBonus > 0);
        // Fractions are rounded up: a ratio of 1.5 with 136,000 points and a bonus of 1001 gives
        // 205,501.5 and thus 205,502.
        Assert.Equal((long)Math.Ceiling(result.TimeBonusRatio * (result.BaseScore + result.MaxDamageBonus)), result.Score);
        Assert.Equal(1, mission.Progress);
        // The boss has all his hit points again, and the next level is unlocked.
        Assert.Equal((1, 0, Health, result.Score), (Progress.ClearCount, Progress.TotalCurrentStageScoreBig, Progress.CurrentEnemyHpBig, Progress.Score));
        Assert.Equal((int)StageState.UnLock, RaidStageAPI.Find(202)!.StageState);
        var raid = RaidAPI.Find(RaidId)!;
        Assert.Equal((result.PointsGained, result.PointsAfter, true), (raid.RaidPoint, raid.RaidPoint, raid.IsFirstClearStayStage));
        Assert.Equal(result.BasePoints + result.DamageBonusPoints + result.ExtraBonusPoints + result.GearBonusPoints, result.PointsGained);
        Assert.Contains(Raid.Rewards, reward => reward.RewardType == StageRewardKind.First);
        Assert.NotEmpty(EventPoolScoreAPI.GetUnsent(RaidId * 10 + 2));
    }

    [Fact]
    public void A_battle_that_began_before_the_end_of_the_event_still_counts()
    {
        Progress.CurrentEnemyHpBig = 2000;
        using var battle = Begin(level: 40);
        // This row belongs to the shared master data. Its end date is changed only after the
        // battle has begun, and put back even if the test fails, as other tests read it too.
        var raid = RaidMasterAPI.GetRaidBase(RaidId)!;
        var end = raid.EndDate;
        try
        {
            raid.EndDate = TimeUtility.FormatDate(TimeUtility.NowSeconds - 1);
            PlayToTheEnd(battle);
            Loop.RunFor(1);
        }
        finally
        {
            raid.EndDate = end;
        }
        Assert.True(Raid.Result!.PointsGained > 0);
        Assert.Equal((1, Raid.Result.PointsGained), (Progress.ClearCount, RaidAPI.Find(RaidId)!.RaidPoint));
        Assert.NotEmpty(EventPoolScoreAPI.GetUnsent(RaidId * 10 + 1));
    }

    [Fact]
    public void Giving_up_brings_no_points_and_does_not_damage_the_boss()
    {
        using var battle = Begin(level: 30);
        var player = new CarefulPlayer(1);
        battle.Play(player.Choose(battle.Board));
        Publish(new GameOverMessage(GameEndReason.Escape));
        Assert.Null(Raid.Result);
        // The move played before giving up leaves no trace: the boss keeps all his hit points, and
        // neither damage nor points are saved.
        Assert.Equal((Health, 0, 0), (Progress.CurrentEnemyHpBig, Progress.TotalCurrentStageScoreBig, RaidAPI.Find(RaidId)!.RaidPoint));
    }

    /// <summary>The pause popup closes after the battle has ended, and the boss's attack ends later still.</summary>
    [Fact]
    public void A_battle_that_is_given_up_during_a_boss_attack_stays_stopped()
    {
        using var battle = Begin(level: 1);
        // Pauses, gives up and resumes in the middle of the attack, in the order in which the
        // popup does it. The resume arrives when the battle is already over.
        RaidEnemyModel.Instance.SkillStarted.Subscribe(_ =>
        {
            Publish(new RaidTimerPauseMessage());
            Publish(new GameOverMessage(GameEndReason.Escape));
            Publish(new RaidTimerResumeMessage());
        });
        battle.Pass(40);
        Assert.Equal(GameEndReason.Escape, battle.LostBy);
        Publish(new RaidBossAttackEndMessage());
        Loop.RunFor(1);
        var elapsed = Raid.Elapsed;
        // As long as a team's whole turn: if the clock were still running, the time would move on
        // and the second team would take over.
        Loop.RunFor(60);
        Assert.Equal((elapsed, 0), (Raid.Elapsed, PartyModel.Instance.DeckIndex.CurrentValue));
        Assert.True(battle.Board.IsBoardLocked);
    }

    [Fact]
    public void The_clock_stops_while_the_battle_is_paused_or_the_boss_falls()
    {
        using var battle = Begin(level: 1);
        var countdowns = 0;
        Raid.CountdownStarted.Subscribe(_ => countdowns++);
        battle.Pass(30);
        Publish(new RaidTimerPauseMessage());
        var elapsed = Raid.Elapsed;
        // The board may come to rest meanwhile, which doesn't start the clock either.
        Publish(new EnemyPhaseStartMessage());
        // The clock stands at about 30 seconds. Another 40 would pass the change at 60, so a clock
        // that ran on would also start the countdown.
        Loop.RunFor(40);
        Assert.Equal((elapsed, 0), (Raid.Elapsed, countdowns));
        Publish(new RaidTimerResumeMessage());
        // Brings the clock to about 58 seconds, within the last 5 before the next team, where the
        // countdown has started once.
        battle.Pass(28);
        Assert.Equal(1, countdowns);
        Assert.InRange(Raid.RemainingToNextProperty.CurrentValue, 0, 5);

        // Nor does the clock run while a beaten boss falls.
        Publish(new PieceDamageMessage(battle.Board.Pieces[0], default, Health, 1));
        elapsed = Raid.Elapsed;
        Loop.RunFor(2);
        Assert.Equal(elapsed, Raid.Elapsed);
    }

    /// <summary>For example, an offer can open and close before the first team has arrived.</summary>
    [Fact]
    public void A_pause_before_the_start_does_not_start_the_clock()
    {
        Assert.False(Raid.IsRunningObservable.CurrentValue);
        Publish(new RaidTimerPauseMessage());
        Publish(new RaidTimerResumeMessage());
        Loop.RunFor(1);
        Assert.False(Raid.IsRunningObservable.CurrentValue);
    }

    [Fact]
    public void Pausing_while_pieces_fall_gains_no_time()
    {
        // Returns how much time each of five moves takes on the clock. Both runs use the same
        // seeds and so play the same moves, which allows an exact comparison.
        float[] TakenBy(bool pauses)
        {
            using var battle = Begin(level: 1);
            var player = new CarefulPlayer(1);
            return [.. Enumerable.Range(0, 5).Select(_ =>
            {
                var before = Raid.Elapsed;
                // Pauses at the first fall of the move only. The clock resumes after the move, and
                // the half second below shows that it runs again.
                if (pauses) BoardModel.Instance.FallStarted.Take(1).Subscribe(_ => Publish(new RaidTimerPauseMessage()));
                battle.Play(player.Choose(battle.Board));
                if (pauses) Publish(new RaidTimerResumeMessage());
                Loop.RunFor(.5f);
                return Raid.Elapsed - before;
            })];
        }
        Assert.Equal(TakenBy(pauses: false), TakenBy(pauses: true));
    }

    [Fact]
    public void A_game_that_ends_during_a_boss_attack_is_marked_for_a_refund_of_its_tickets()
    {
        using var battle = Begin(level: 1);
        Assert.True(LastInGameStateAPI.Get()!.EnableTouch);
        // Stands for the lock during a boss attack. The saved state has to change at once, as a
        // game that is cut off can't save it later.
        Publish(new BoardLockMessage(true));
        Assert.False(LastInGameStateAPI.Get()!.EnableTouch);
    }
}
