/*
 * Saves the outcome of a raid battle and builds the result to show. A loss goes through
 * RecordLoss, reached from OnGameOver or, when time runs out, from EndInTimeAsync; a clear goes
 * through FinishClearAsync, which calculates the score and saves in one transaction. Each path
 * calls Close before saving, and its _isSaved flag lets just the first of them through. Both
 * outcomes use GainPoints to credit event points and complete the result.
 */
namespace Ostra.InGame;

// This part: how the battle ends. Everything that it has brought is saved before any of it is shown.
public sealed partial class RaidInGameModel
{
    /// <summary>
    /// _isSaved is set before saving starts, and the scheduled steps also test it after their waits
    /// to stop early. _isFirstClear comes from the handler of RaidStageClearMessage, so that
    /// message must precede the clear result action.
    /// </summary>
    bool _isSaved, _isRankUp, _isFirstClear;

    public bool IsCleared { get; private set; }
    /// <summary>Null for a battle that was given up.</summary>
    public RaidEventResultDto? Result { get; private set; }
    public IReadOnlyList<StageRewardDto> Rewards { get; private set; } = [];
    /// <summary>Whether the clear beat the player's best score on this stage.</summary>
    public bool IsHighScore { get; private set; }

    void Close()
    {
        // Must come before the lock is published: RecordWhetherPlayerCanAct then returns early,
        // and this lock isn't recorded as a moment in which the player can't act.
        _isSaved = true;
        _time.End();
        Publish(new BoardLockMessage(true));
    }

    void OnGameOver(GameOverMessage message)
    {
        // EndInTimeAsync has already saved the loss when it publishes its GameOverMessage, so this
        // keeps it from being recorded twice.
        if (_isSaved) return;
        Close();
        RecordStore.Instance.InTransaction(() => RecordLoss(message.Reason));
    }

    /// <summary>Saves the damage to the boss and the points for it, unless the player has given up.</summary>
    void RecordLoss(GameEndReason reason)
    {
        LastInGameStateAPI.Finish();
        // After giving up, or without a stage row, Result stays null and no damage or points are
        // recorded.
        if (reason == GameEndReason.Escape || StageRow is not { } stage) return;
        var model = ScoreModel.Instance;
        // BeginAsync put the score of earlier battles into this one, so it is taken off here: 800
        // with 500 from before gives 300.
        var damage = model.Score.CurrentValue - _earlierScore;
        var boss = RaidEnemyModel.Instance.Enemies.CurrentValue.FirstOrDefault(enemy => enemy.Kind == EnemyKind.BossBig);
        RaidStageAPI.RecordPlay(Setup.StageId, damage, model.MaxMoveScore, boss?.Hp.CurrentValue ?? long.MaxValue);
        if (reason == GameEndReason.Timeover) StageMissionCounter.CountPieces();
        var points = RaidPoints.OfLoss(stage, damage, Setup.EventPointRate);
        Result = GainPoints(new() { Damage = damage }, points, RewardRoute.RaidFailResult);
    }

    void CountFirstClear()
    {
        // Without an event record, or with its flag already set, nothing is counted; setting the
        // flag below keeps later clears in the event from counting.
        if (!_isFirstClear || RaidAPI.Find(Setup.Key.EventId) is not { IsFirstClearStayStage: false }) return;
        RaidAPI.SetFirstClearStayStage(Setup.Key.EventId, true);
        StageMissions.CountFirstClear(Occasion);
    }

    /// <summary>Whatever fails on the way, the player keeps the clear and sees the result.</summary>
    async Task FinishClearAsync(RaidStageClearResultAction message, CancellationToken cancellation)
    {
        if (_isSaved) return;
        Close();
        IsCleared = true;
        var model = ScoreModel.Instance;
        // Read before the transaction stores this clear, as the high score, clear count and rank
        // reward below are judged against the old record.
        var before = RaidStageAPI.Find(Setup.StageId);
        var result = Score(model, before);
        // Adds just the difference, so the running score ends at the final one: 1000 with a result
        // of 1250 adds 250.
        Publish(new AddScoreMessage(result.Score - model.Score.CurrentValue));
        var key = Setup.Key;
        var score = result.Score;
        var rank = model.Rank;
        result.ClearRank = rank;
        _isRankUp = RaidStageAPI.IsRankImprovement(Setup.StageId, (int)rank);
        IsHighScore = (before?.Score ?? 0) < score;

        List<Task> deliveries = [];
        // One transaction: if the game is closed in the middle, either everything is saved or the boss is still to be beaten.
        await ClearSteps.SaveAsync(Setup.StageId, () =>
        {
            var clearCount = before?.ClearCount ?? 0;
            var hasRankReward = before?.IsReceiveSRankReward ?? false;
            ClearSteps.Try(CountFirstClear);
            ClearSteps.Try(() => StageKind.Of(key.Type).RecordClear(key, rank, score));
            ClearSteps.Try(() => CountClear(rank));
            if (StageRow is { } stage)
                ClearSteps.Try(() =>
                {
                    var points = RaidPoints.OfClear(stage, rank, result.Damage, Setup.EventPointRate);
                    Result = GainPoints(result, points, RewardRoute.StageClear);
                });
            // Must precede StartDeliveries, which takes Rewards. The clear count passed here is
            // the one before this clear.
            ClearSteps.Try(() => Rewards = StageSession.BuildRewards(key, rank, clearCount, hasRankReward,
                StageRewardLines.BuildMultipliers(Setup.SkillDeckBonus.Effects)));
            ClearSteps.Try(() => EventRankings.StoreScores(EventKind.Raid, key.EventId, score, score));
            deliveries = ClearSteps.StartDeliveries(key, Rewards, cancellation);
            ClearSteps.Try(EventPassAPI.CountPlay);
            LastInGameStateAPI.Finish();
        });
        // Without a stage row, or if awarding points failed, the result is shown without points.
        Result ??= result;
        Analytics.StageClear(Setup.StageId, key.Type);
        ActionLog.Send(ActionLogType.StageClear, $"{Setup.StageId},{rank}");
        await ClearSteps.FinishAsync(deliveries, Setup.StageId);
        Publish(new FinalScoreMessage(score, rank));
    }

    /// <summary>Calculates the score, with bonuses for the time left, the best move and an early end.</summary>
    RaidEventResultDto Score(ScoreModel model, PlayerRaidStageRecord? before)
    {
        var total = model.Score.CurrentValue;
        var timeLeft = _time.RemainingTime.CurrentValue;
        var timeBonus = (long)MathF.Ceiling(timeLeft * PartyModel.Instance.CurrentDeckPower * RaidEventConstants.GetFloat("time_bonus_rate"));
        var bestMove = Math.Max(before?.MaxTurnScoreBig ?? 0, model.MaxMoveScore);
        var bestMoveBonus = RaidMasterAPI.GetMaxDamageBonusScore(bestMove);
        // Adds the stored time to this battle's and cuts the sum to tenths: 60 + 35.27 gives 95.2.
        var seconds = MathF.Floor(((before?.TimeToDefeat ?? 0) + _time.Elapsed) * 10) / 10;
        var rate = RaidMasterAPI.GetEarlyTimeBonusRate(seconds);
        // The rate multiplies the bonuses too: 1.5 * (1000 + 200 + 50) gives a Score of 1875,
        // while BaseScore is 1200.
        return new()
        {
            Score = (long)Math.Ceiling(rate * (total + timeBonus + bestMoveBonus)),
            BaseScore = total + timeBonus,
            MaxDamage = bestMove,
            MaxDamageBonus = bestMoveBonus,
            TimeToDefeat = seconds,
            TimeBonusRatio = (float)rate,
            Damage = total - _earlierScore,
        };
    }

    void CountClear(ScoreRank rank)
    {
        var team = Team;
        var enemies = Setup.Enemies.Count;
        StageMissions.CountClear(Occasion, rank, team);
        StageMissions.CountClearedCharacters(team);
        StageMissionCounter.CountClear(enemies, enemies);
    }

    /// <summary>Gives the player the points at once; watching an ad may bring more.</summary>
    RaidEventResultDto GainPoints(RaidEventResultDto result, RaidPoints points, RewardRoute route)
    {
        var raidId = Setup.Key.EventId;
        var gained = points.Total;
        // Read before Add, or PointsAfter would include the gain twice.
        var before = EventPoints.Of(EventKind.Raid, raidId).CurrentValue;
        EventPoints.Add(EventKind.Raid, raidId, gained, new(route));
        result.PointsBefore = before;
        result.PointsGained = gained;
        result.PointsAfter = before + gained;
        result.BasePoints = points.Stage;
        result.DamageBonusPoints = points.Damage;
        result.ExtraBonusPoints = points.Defeat;
        result.GearBonusPoints = points.Gear;
        result.ScoreBonusRate = Setup.EventPointRate;
        result.ShowMovieReward = EventVideoAds.Draw(EventKind.Raid, raidId);
        result.MovieRewardBonusRate = EventVideoAds.RateOf(EventKind.Raid);
        // A total that replaces the normal gain, not an extra: from 100 points, a gain of 50 at
        // rate 1.5 gives 75, and 175 afterwards. Fractions are dropped.
        result.MovieRewardPoints = result.ShowMovieReward ? (int)(result.MovieRewardBonusRate * gained) : gained;
        result.MovieRewardPointsAfter = before + result.MovieRewardPoints;
        result.RaidId = raidId;
        result.RaidStageId = Setup.StageId;
        result.PlayTicketCount = StageRow?.PlayTicketCount ?? 0;
        result.Half = RaidMasterAPI.GetHalf(StageRow?.RaidDetailId ?? 0);
        return result;
    }
}
