using System.Reflection;

namespace Ostra.InGame;

/// <summary>Whole battles of the Big Job, without a screen.</summary>
public sealed class RaidBattleTests : StoredBattleTest
{
    const int RaidId = 2, StageId = 201;

    static readonly StageKey Key = new(StageType.Raid, StageId, RaidId, 1);

    /// <summary>The boss's whole strength.</summary>
    const long Health = 136_000;

    static RaidInGameModel Raid => RaidInGameModel.Instance;
    static PlayerRaidStageRecord Progress => RaidStageAPI.Find(StageId)!;

    public RaidBattleTests()
    {
        RecordStore.Instance.Save(new PlayerStatusRecord { Id = 1, Level = 1, TutorialStatus = 6 });
        RecordStore.Instance.Save(new PlayerLastInGameStateRecord { Id = 1 });
        RaidAPI.GetOrCreate(RaidId);
        RaidStageAPI.InitializeStages(RaidId);
    }

    /// <param name="level">Of all couriers.</param>
    static ScreenlessBattle Begin(int level) => new(() =>
    {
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
            battle.Pass(2);
        }
    }

    [Fact]
    public void Three_teams_fight_against_the_clock_and_what_the_boss_loses_stays_lost()
    {
        // Nobody could beat him at once.
        Progress.CurrentEnemyHpBig = 100_000_000;
        List<(int Team, float Second)> changes = [];
        var strikes = new List<(EnemyKind Attacker, float Second)>();
        long damage, left;
        using (var battle = Begin(level: 1))
        {
            PartyModel.Instance.DeckIndex.Skip(1).Subscribe(team => changes.Add((team, Raid.Elapsed)));
            RaidEnemyModel.Instance.SkillStarted.Subscribe(unit => strikes.Add((unit.Info.Kind, Raid.Elapsed)));
            Assert.Equal(100_000_000, battle.Setup.Enemies[0].Hp.CurrentValue);
            PlayToTheEnd(battle);
            Assert.Equal(GameEndReason.Timeover, battle.LostBy);
            (damage, left) = (ScoreModel.Instance.Score.CurrentValue, battle.Setup.Enemies[0].Hp.CurrentValue);
        }
        // One of the couriers wounds him at every turn's end, for no score.
        Assert.True(left < 100_000_000 - damage, $"{left} left after {damage}");
        Assert.Equal([1, 2], changes.Select(change => change.Team));
        Assert.Equal([60, 120], changes.Select(change => (int)change.Second));
        Assert.Equal([EnemyKind.BossBig, EnemyKind.BossSub, EnemyKind.BossBig, EnemyKind.BossSub, EnemyKind.BossBig],
            strikes.Select(strike => strike.Attacker));
        Assert.All(RaidTimePatternMasterAPI.GetTimePatterns(1).Zip(strikes),
            pair => Assert.InRange(pair.Second.Second, pair.First.StartTime, pair.First.EndTime + 1));
        Assert.Equal((left, damage, 180), (Progress.CurrentEnemyHpBig, Progress.TotalCurrentStageScoreBig, Progress.TimeToDefeat));
        // 300 for the stage, and what the damage is worth.
        Assert.Equal(300 + RaidMasterAPI.GetDamageBonusPoint(1, damage), RaidAPI.Find(RaidId)!.RaidPoint);
    }

    /// <summary>Has room as soon as the player is asked for it.</summary>
    sealed class FullDisk : IStageHost, IDisposable
    {
        readonly IStageHost _before = StageHost.Current;

        public FullDisk()
        {
            StageHost.Current = this;
            Refuse(true);
        }

        public bool IsAsked { get; private set; }

        static void Refuse(bool isFull) => typeof(RecordStore).GetMethod("Execute", BindingFlags.Instance | BindingFlags.NonPublic)!
            .Invoke(RecordStore.Instance, [$"PRAGMA query_only = {isFull};"]);

        public Task AskForRoomAsync()
        {
            IsAsked = true;
            Refuse(false);
            return Task.CompletedTask;
        }

        public void Dispose() => StageHost.Current = _before;
    }

    [Fact]
    public void What_a_battle_out_of_time_was_worth_waits_for_room_on_the_disk()
    {
        using var battle = Begin(level: 1);
        Publish(new AddScoreMessage(5000));
        while (Raid.RemainingObservable.CurrentValue > 1) battle.Pass(1);
        using var disk = new FullDisk();
        battle.Pass(5);
        Assert.Equal((true, GameEndReason.Timeover), (disk.IsAsked, battle.LostBy));
        Assert.Equal((5000, Raid.Result!.PointsGained), (Progress.TotalCurrentStageScoreBig, RaidAPI.Find(RaidId)!.RaidPoint));
    }

    [Fact]
    public void The_next_battle_goes_on_from_there_and_a_win_is_paid_for_all_of_them()
    {
        (Progress.CurrentEnemyHpBig, Progress.TotalCurrentStageScoreBig, Progress.TimeToDefeat) = (2000, Health - 2000, 180);
        using var battle = Begin(level: 40);
        var results = Heard<FinalScoreMessage>();
        Assert.Equal((2000, Health - 2000), (battle.Setup.Enemies[0].Hp.CurrentValue, ScoreModel.Instance.Score.CurrentValue));
        PlayToTheEnd(battle);
        Loop.RunFor(1);

        var result = Raid.Result!;
        Assert.Equal(BattleEnd.Cleared, battle.End);
        Assert.Equal([new(result.Score, result.ClearRank)], results);
        Assert.True(result.Score > Health && result.TimeToDefeat > 180, $"{result.Score} after {result.TimeToDefeat} s");
        // The boss is himself again, and the next level is open.
        Assert.Equal((1, 0, Health, result.Score), (Progress.ClearCount, Progress.TotalCurrentStageScoreBig, Progress.CurrentEnemyHpBig, Progress.Score));
        Assert.Equal((int)StageState.UnLock, RaidStageAPI.Find(202)!.StageState);
        var raid = RaidAPI.Find(RaidId)!;
        Assert.Equal((result.PointsGained, result.PointsAfter, true), (raid.RaidPoint, raid.RaidPoint, raid.IsFirstClearStayStage));
        Assert.Equal(result.BasePoints + result.DamageBonusPoints + result.ExtraBonusPoints + result.GearBonusPoints, result.PointsGained);
        Assert.Contains(Raid.Rewards, reward => reward.RewardType == StageRewardKind.First);
        Assert.NotEmpty(EventPoolScoreAPI.GetUnsent(RaidId * 10 + 2));
    }

    [Fact]
    public void What_began_in_time_counts_after_the_end_of_the_event()
    {
        Progress.CurrentEnemyHpBig = 2000;
        using var battle = Begin(level: 40);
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
    public void Who_gives_up_gets_nothing_and_the_boss_keeps_what_he_has()
    {
        using var battle = Begin(level: 30);
        var player = new CarefulPlayer(1);
        battle.Play(player.Choose(battle.Board));
        Publish(new GameOverMessage(GameEndReason.Escape));
        Assert.Null(Raid.Result);
        Assert.Equal((Health, 0, 0), (Progress.CurrentEnemyHpBig, Progress.TotalCurrentStageScoreBig, RaidAPI.Find(RaidId)!.RaidPoint));
    }

    /// <summary>The pause closes after the battle, and the boss's blow ends after that.</summary>
    [Fact]
    public void Who_gives_up_under_a_blow_is_left_alone()
    {
        using var battle = Begin(level: 1);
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
        Loop.RunFor(60);
        Assert.Equal((elapsed, 0), (Raid.Elapsed, PartyModel.Instance.DeckIndex.CurrentValue));
        Assert.True(battle.Board.IsBoardLocked);
    }

    [Fact]
    public void The_clock_stands_still_while_the_player_reads()
    {
        using var battle = Begin(level: 1);
        var countdowns = 0;
        Raid.CountdownStarted.Subscribe(_ => countdowns++);
        battle.Pass(30);
        Publish(new RaidTimerPauseMessage());
        var elapsed = Raid.Elapsed;
        // The board may come to rest meanwhile: that doesn't start it either.
        Publish(new EnemyPhaseStartMessage());
        Loop.RunFor(40);
        Assert.Equal((elapsed, 0), (Raid.Elapsed, countdowns));
        Publish(new RaidTimerResumeMessage());
        battle.Pass(28);
        Assert.Equal(1, countdowns);
        Assert.InRange(Raid.RemainingToNextProperty.CurrentValue, 0, 5);

        // Nor does it run on while a beaten boss falls.
        Publish(new PieceDamageMessage(battle.Board.Pieces[0], default, Health, 1));
        elapsed = Raid.Elapsed;
        Loop.RunFor(2);
        Assert.Equal(elapsed, Raid.Elapsed);
    }

    /// <summary>Under an offer, for example, that is made before the first team comes in.</summary>
    [Fact]
    public void Looking_away_doesnt_start_the_clock()
    {
        Assert.False(Raid.IsRunningObservable.CurrentValue);
        Publish(new RaidTimerPauseMessage());
        Publish(new RaidTimerResumeMessage());
        Loop.RunFor(1);
        Assert.False(Raid.IsRunningObservable.CurrentValue);
    }

    [Fact]
    public void Looking_away_while_pieces_fall_brings_no_time()
    {
        float[] TakenBy(bool looksAway)
        {
            using var battle = Begin(level: 1);
            var player = new CarefulPlayer(1);
            return [.. Enumerable.Range(0, 5).Select(_ =>
            {
                var before = Raid.Elapsed;
                if (looksAway) BoardModel.Instance.FallStarted.Take(1).Subscribe(_ => Publish(new RaidTimerPauseMessage()));
                battle.Play(player.Choose(battle.Board));
                if (looksAway) Publish(new RaidTimerResumeMessage());
                Loop.RunFor(.5f);
                return Raid.Elapsed - before;
            })];
        }
        Assert.Equal(TakenBy(looksAway: false), TakenBy(looksAway: true));
    }

    [Fact]
    public void A_game_that_breaks_off_while_the_boss_strikes_gives_the_tickets_back()
    {
        using var battle = Begin(level: 1);
        Assert.True(LastInGameStateAPI.Get()!.EnableTouch);
        Publish(new BoardLockMessage(true));
        Assert.False(LastInGameStateAPI.Get()!.EnableTouch);
    }
}
