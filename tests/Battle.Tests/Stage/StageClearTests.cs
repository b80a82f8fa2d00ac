namespace Ostra.InGame;

public sealed class StageClearTests : StoredBattleTest
{
    const int StageId = 1005, TrainingStageId = 210001;

    sealed class Host : IStageHost
    {
        public List<RewardEntry> Granted { get; } = [];
        public StageExit? Exit { get; private set; }
        public bool IsOffline { get; init; }

        public Task GrantAsync(IReadOnlyList<RewardEntry> rewards, CancellationToken cancellation)
        {
            if (IsOffline) throw new IOException("no network");
            Granted.AddRange(rewards);
            return Task.CompletedTask;
        }

        public void Leave(StageExit exit) => Exit = exit;
    }

    readonly IStageHost _before = StageHost.Current;
    readonly List<FinalScoreMessage> _results;

    public StageClearTests()
    {
        RecordStore.Instance.Save(new PlayerStatusRecord { Id = 1, Level = 1, TutorialStatus = 6 });
        StageAPI.InitializeFirstStage();
        StageAPI.AddStage(StageId);
        _ = ScoreModel.Instance;
        _ = BoardModel.Instance;
        _ = EnemyManager.Instance;
        _ = PartyModel.Instance;
        _ = StageSession.Instance;
        _results = Heard<FinalScoreMessage>();
    }

    public override void Dispose()
    {
        StageHost.Current = _before;
        base.Dispose();
    }

    static void Start(StageType type = StageType.Normal)
    {
        var stage = StageMasterAPI.BuildMapStageParameter(StageId, withEnemies: true);
        Publish(new InGameInitializeMessage(StageSetupBuilder.Build(stage, new(type, StageId), "100000", "", [Team.Default()], null), 1, false));
    }

    static void Clear(long score)
    {
        Publish(new AddScoreMessage(score));
        Publish(new StageClearedMessage());
        Publish(new StageClearSequenceMessage());
    }

    [Fact]
    public void A_clear_is_recorded_and_rewarded_and_the_first_clear_brings_more()
    {
        var host = new Host();
        StageHost.Current = host;
        Start();
        Assert.Equal(1, StatusAPI.GetStatus()!.StagePlayCount);
        Clear(9_000_000);

        var session = StageSession.Instance;
        Assert.Equal((9_000_000, ScoreRank.S), (_results[0].Score, _results[0].Rank));
        Assert.Equal([StageRewardKind.First, StageRewardKind.Rank], session.Rewards.Select(reward => reward.RewardType).Distinct().Take(2));
        Assert.Equal(session.Rewards.Select(reward => reward.ItemDto).ToHashSet(), host.Granted.Select(entry => entry.Item).ToHashSet());
        Assert.All(host.Granted, entry => Assert.Equal(RewardEntryFactory.IsServerCurrency(entry.Item.Type), entry.RewardKey is not null));
        Assert.True(session.IsHighScore && StageAPI.GetStage(StageId) is { ClearCount: 1, Score: 9_000_000, IsReceiveSRankReward: true });

        Start();
        Clear(8_999_999);   // the same rank
        Assert.False(session.IsHighScore);
        Assert.DoesNotContain(session.Rewards, reward => reward.RewardType is StageRewardKind.First or StageRewardKind.Rank);

        Publish(new ResultClosedMessage());
        Assert.Equal(new(new(StageType.Normal, StageId), IsCleared: false, IsRankUp: false), host.Exit);
    }

    /// <summary>The result counts up to the total that the player owns from now on.</summary>
    [Theory]
    [InlineData(StageType.Marathon, 101)]
    [InlineData(StageType.Idle, 20)]
    public void The_result_shows_the_same_event_points_as_the_wallet(StageType type, int stage)
    {
        var kind = StageKind.Of(type);
        var key = new StageKey(type, stage, 1);
        EventPoints.Add(kind.Event, key.EventId, 100, new(RewardRoute.Debug));
        Publish(new InGameInitializeMessage(StageSetupBuilder.Build(kind.BuildParameter(key), key, "100000", "", [Team.Default()], null), 1, false));
        Clear(9_000_000);
        var told = StageSession.Instance.Outcome!;
        Assert.True(told.PointsGained > 0);
        Assert.Equal((100, 100 + told.PointsGained, told.PointsAfter),
            (told.PointsBefore, told.PointsAfter, EventPoints.Of(kind.Event, key.EventId).CurrentValue));
    }

    [Fact]
    public void The_bonus_for_a_boss_is_part_of_the_final_score()
    {
        var key = new StageKey(StageType.Marathon, 120, 1, 1);
        var kind = StageKind.Of(key.Type);
        Publish(new InGameInitializeMessage(StageSetupBuilder.Build(kind.BuildParameter(key), key, "100000", "", [Team.Default()], null), 1, false));
        Clear(1000);
        Assert.True(kind.ClearBonusScore(key) > 0);
        Assert.Equal(1000 + kind.ClearBonusScore(key), _results.Single().Score);
    }

    [Fact]
    public void The_result_appears_without_a_network_too()
    {
        StageHost.Current = new Host { IsOffline = true };
        Start();
        Clear(100);
        Assert.Single(_results);
        Assert.NotEmpty(StageSession.Instance.Rewards);
    }

    [Fact]
    public void Rewards_of_some_kinds_are_added_up_and_bike_parts_increase_them()
    {
        var rows = DataContainers.Instance.Ingame;
        rows.StageList1 = [new() { StageId = StageId, StageRewardIds = "1,2,3,4" }];
        rows.StageRewardList = [.. Enumerable.Range(1, 4).Select(id =>
            new StageRewardEntity { StageRewardId = id, StartDate = "0", EndDate = "0", VersionAndroid = "0", VersionIos = "0" })];
        rows.StageRewardDetailList = [Line(1, ItemType.Gasoline, 3), Line(2, ItemType.Gasoline, 4), Line(3, ItemType.Coin, 5), Line(4, ItemType.Coin, 3)];
        SkillDeckSkill More(float percent) => new(1, 1, "", 1, SkillWhenType.OnClear, SkillTargetType.ClearReward,
            SkillWhyType.AcquireItemAmount, (int)ItemType.Coin, percent, 0, SkillAppealType.None);

        var rates = StageRewardLines.BuildMultipliers([More(20), More(30)]);
        var rewards = StageSession.BuildRewards(new(StageType.Normal, StageId), ScoreRank.A, 1, false, rates)
            .Where(reward => reward.RewardType == StageRewardKind.Common);
        Assert.Equal([(ItemType.Coin, 8), (ItemType.Coin, 4), (ItemType.Gasoline, 7)],
            rewards.Select(reward => (reward.ItemDto.Type, reward.ItemDto.Amount)));

        static StageRewardDetailEntity Line(int id, ItemType type, int amount) =>
            new() { StageRewardId = id, StageRewardDetailId = id, Type = (int)type, Amount = amount, Percent = 100 };
    }

    [Theory]
    [InlineData(InGameInterruptionState.OnInGame, true, 0)]
    [InlineData(InGameInterruptionState.OnInGame, false, 1)]
    [InlineData(InGameInterruptionState.WaitLandingPiece, true, 1)]
    [InlineData(InGameInterruptionState.WaitLandingPiece, true, 1, StageType.Training)]
    [InlineData(InGameInterruptionState.WaitLandingPiece, true, 1, StageType.Idle)]
    [InlineData(InGameInterruptionState.WaitLandingPiece, true, 0, StageType.Training, true)]
    [InlineData(InGameInterruptionState.WaitLandingPiece, true, 0, StageType.Normal, false, 2)]
    public void An_interrupted_stage_refunds_its_stamina_and_training_challenge_once(InGameInterruptionState state, bool enableTouch, int given,
        StageType type = StageType.Normal, bool isBoosted = false, int tutorialStatus = 6)
    {
        // Boosted training has cost none, nor have the first lessons.
        StatusAPI.SetTrainingBoost(isBoosted, TimeUtility.FormatDate(TimeUtility.NowSeconds));
        StatusAPI.GetStatus()!.TutorialStatus = tutorialStatus;
        TrainingStageAPI.UseChallenge(TrainingStageKind.OstraCoin, 2);
        LastInGameStateAPI.Begin(type == StageType.Training ? TrainingStageId : StageId, "100000", type, "");
        LastInGameStateAPI.SetTouchAndNote(enableTouch, "");
        LastInGameStateAPI.SetStateAndNote(state, "");
        var before = StatusAPI.GetStatus()!.StaminaCount;
        AbnormalEndCompensation.CompensateAtStart();
        AbnormalEndCompensation.CompensateAtStart();
        Assert.Equal((before + given, type == StageType.Training ? 1 : 2),
            (StatusAPI.GetStatus()!.StaminaCount, TrainingStageAPI.GetOrCreate(TrainingStageKind.OstraCoin).ChallengeCount));
    }

    [Fact]
    public void A_cleared_stage_refunds_nothing_at_the_next_start()
    {
        LastInGameStateAPI.Begin(StageId, "100000", StageType.Normal, "");
        Start();
        LastInGameStateAPI.SetStateAndNote(InGameInterruptionState.WaitLandingPiece, "");
        Clear(100);
        var before = StatusAPI.GetStaminaCount();
        AbnormalEndCompensation.CompensateAtStart();
        Assert.Equal(before, StatusAPI.GetStaminaCount());
    }

    /// <summary>The game ends twice while the next stage is loading.</summary>
    [Theory]
    [InlineData(InGameInterruptionState.CompleteInGame, false)]
    [InlineData(InGameInterruptionState.OnInGame, true)]
    [InlineData(InGameInterruptionState.WaitLandingPiece, true)]
    public void Every_interrupted_start_refunds_its_stamina_and_keeps_the_report_on_the_last_stage(InGameInterruptionState last, bool hasReport)
    {
        LastInGameStateAPI.Begin(StageId, "100000", StageType.Normal, "uniqId:1");
        LastInGameStateAPI.SetStateAndNote(last, "");
        AbnormalEndCompensation.CompensateAtStart();
        var before = StatusAPI.GetStaminaCount();
        for (var way = 1; way < 3; way++)
        {
            LastInGameStateAPI.MarkPaid(StageId + 1, StageType.Normal);
            AbnormalEndCompensation.CompensateAtStart();
            Assert.Equal(before + way, StatusAPI.GetStaminaCount());
            Assert.Equal(hasReport, LastInGameStateAPI.UnsentReport.Contains($"stageId:{StageId} "));
        }
    }
}
