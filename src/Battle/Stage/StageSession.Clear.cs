namespace Ostra.InGame;

// A cleared stage: it is recorded, counted and rewarded.
public sealed partial class StageSession
{
    bool _isRankUp, _isFirstClear;

    /// <summary>What the last clear brought, in the order in which it is shown.</summary>
    public IReadOnlyList<StageRewardDto> Rewards { get; private set; } = [];
    /// <summary>Whether the last clear beat the player's best score on this stage.</summary>
    public bool IsHighScore { get; private set; }
    /// <summary>What the last clear brought for its event; already saved. Null outside of events.</summary>
    public IdleEventResultDto? Outcome { get; private set; }

    /// <summary>The player's best result on this stage so far; null if there is none.</summary>
    StageBest? FindBest() => StageKind.Of(Setup.StageType).FindBest(Setup.Key);

    void CountFirstClear()
    {
        if (!_isFirstClear || Setup.StageType is not (StageType.Normal or StageType.Training or StageType.Marathon)) return;
        if (Setup.StageType == StageType.Normal)
        {
            var country = MapMasterAPI.CountryOfId(Setup.StageId);
            if (StatusMapAPI.IsFirstClearNormalStage(country)) return;
            StatusMapAPI.SetFirstClearNormalStage(country, true);
        }
        if (Setup.StageType == StageType.Marathon) MarathonAPI.SetFirstClearStage(Setup.Key.EventId, true);
        StageMissions.CountFirstClear(Occasion);
    }

    /// <summary>Whatever fails on the way, the player keeps the clear and sees the result.</summary>
    async Task FinishClearAsync(StageClearSequenceMessage message, CancellationToken cancellation)
    {
        var type = Setup.StageType;
        var model = ScoreModel.Instance;
        if (model.ClearBonusScore > 0) EventBus.Instance.Publish(new AddScoreMessage(model.ClearBonusScore));
        var score = model.Score.CurrentValue;
        var rank = model.Rank;
        var before = FindBest() ?? default;
        _isRankUp = before.ClearCount > 0 && before.Rank < (int)rank;
        IsHighScore = before.Score < score;
        Rewards = [];
        Outcome = null;

        List<Task> deliveries = [];
        // One transaction: if the game is closed in the middle, either everything is saved or the stage is still to be played.
        await ClearSteps.SaveAsync(Setup.StageId, () =>
        {
            ClearSteps.Try(CountFirstClear);
            ClearSteps.Try(() => RecordClear(rank, score));
            ClearSteps.Try(() => CountClear(rank, score));
            ClearSteps.Try(GainExperience);
            ClearSteps.Try(() => Outcome = AddEventPoints(rank, score));
            ClearSteps.Try(() => Rewards = BuildRewards(Setup.Key, rank, before.ClearCount, before.HasRankReward,
                StageRewardLines.BuildMultipliers(Setup.SkillDeckBonus.Effects)));
            deliveries = ClearSteps.StartDeliveries(Setup.Key, Rewards, cancellation);
            ClearSteps.Try(EventPassAPI.CountPlay);
            LastInGameStateAPI.Finish();
        });
        if (type != StageType.Normal) Analytics.StageClear(Setup.StageId, type);
        ActionLog.Send(ActionLogType.StageClear, $"{Setup.StageId},{rank}");
        await ClearSteps.FinishAsync(deliveries, Setup.StageId);
        EventBus.Instance.Publish(new FinalScoreMessage(score, rank));
    }

    void RecordClear(ScoreRank rank, long score)
    {
        var isTutorial = Setup.StageType == StageType.Normal && !StatusAPI.IsTutorialFinished();
        if (isTutorial && Setup.StageId == CommonConstants.GetInt("tutorial_last_stage_id")) StageHost.Current.AdvanceTutorial();
        StageKind.Of(Setup.StageType).RecordClear(Setup.Key, rank, score, BoardModel.Instance.MoveBonusStartTurn);
    }

    /// <summary>Returns null outside of events.</summary>
    IdleEventResultDto? AddEventPoints(ScoreRank rank, long score)
    {
        var key = Setup.Key;
        var kind = StageKind.Of(Setup.StageType);
        if (kind.Event == EventKind.None) return null;
        var before = EventPoints.Of(kind.Event, key.EventId).CurrentValue;
        var gained = kind.ClearPoints(key, rank, score, Setup.EventPointRate);
        EventPoints.Add(kind.Event, key.EventId, gained, new(RewardRoute.StageClear));
        EventRankings.StoreScores(kind.Event, key.EventId, score, score);
        var result = kind.Event == EventKind.Marathon ? new MarathonEventResultDto() : new IdleEventResultDto();
        result.Score = score;
        result.ClearRank = rank;
        result.BossLevelBonus = kind.LevelBonusScore(key);
        result.PointsBefore = before;
        result.PointsGained = gained;
        result.PointsAfter = before + gained;
        if (result is MarathonEventResultDto run)
        {
            run.ShowMovieReward = EventVideoAds.Draw(kind.Event, key.EventId);
            run.MovieRewardBonusRate = EventVideoAds.RateOf(kind.Event);
            run.MovieRewardPoints = run.ShowMovieReward ? (int)(run.MovieRewardBonusRate * gained) : gained;
            run.MovieRewardPointsAfter = before + run.MovieRewardPoints;
            run.UnlockNextLevel = MarathonStageAPI.FindLevel(key.EventId, key.StageId, key.Level + 1) is null ? 0 : key.Level + 1;
        }
        return result;
    }

    void CountClear(ScoreRank rank, long score)
    {
        var team = Team;
        var enemies = EnemyManager.Instance.Enemies.CurrentValue;
        StageMissions.CountClear(Occasion, rank, team);
        StageMissions.CountTeam(Setup.StageId, team);
        PlayerMissionAPI.AddProgressByKey(MissionKeys.ClearStageTurn, BoardModel.Instance.MoveBonusStartTurn);
        StageMissions.CountScore(score);
        StageMissionCounter.CountClear(enemies.Count, enemies.Count(enemy => enemy.IsBoss));
    }
}
