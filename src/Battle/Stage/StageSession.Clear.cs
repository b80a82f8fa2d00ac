namespace Ostra.InGame;

// A cleared stage: it is recorded, counted and rewarded.
public sealed partial class StageSession
{
    bool _isRankUp;

    /// <summary>What the last clear brought, in the order in which it is shown.</summary>
    public IReadOnlyList<StageRewardDto> Rewards { get; private set; } = [];
    /// <summary>The last clear beat the player's best score on this stage.</summary>
    public bool IsHighScore { get; private set; }

    /// <summary>What the player had reached on this stage; none on the first visit.</summary>
    StageBest? FindBest()
    {
        var (id, host) = (Setup.StageId, StageHost.Current);
        return Setup.StageType switch
        {
            StageType.Normal => StageAPI.GetStage(id) is { } row ? new(row.ClearCount, row.ClearRank, row.Score, row.IsReceiveSRankReward) : null,
            StageType.Training => TrainingStageDetailAPI.Get(id) is { } row ? new(row.ClearCount, row.ClearRank, row.Score, row.IsReceiveSRankReward) : null,
            StageType.Special => SpecialStageDetailAPI.Find(id) is { } row ? new(row.ClearCount, row.ClearRank, row.Score, row.IsReceiveSRankReward) : null,
            StageType.Marathon => MarathonStageAPI.FindLevel(host.MarathonId, id, host.BossStageLevel) is { } row
                ? new(row.ClearCount, row.ClearRank, row.Score, row.IsReceiveSRankReward) : null,
            StageType.Idle => IdleBattleStageAPI.Find(id, host.IdleStageLevel) is { } row ? new(row.ClearCount, row.ClearRank, row.Score, row.IsReceiveSRankReward) : null,
            _ => null,
        };
    }

    /// <param name="HasRankReward">The reward for rank S was received.</param>
    readonly record struct StageBest(int ClearCount, int Rank, long Score, bool HasRankReward);

    // Before the clear is recorded.
    void CountFirstClear()
    {
        if (Setup.StageType is not (StageType.Normal or StageType.Training or StageType.Marathon) || FindBest() is not { ClearCount: <= 0 }) return;
        if (Setup.StageType == StageType.Normal)
        {
            var country = MapMasterAPI.CountryOfId(Setup.StageId);
            if (StatusMapAPI.IsFirstClearNormalStage(country)) return;
            StatusMapAPI.SetFirstClearNormalStage(country, true);
        }
        if (Setup.StageType == StageType.Marathon) MarathonAPI.SetFirstClearStage(StageHost.Current.MarathonId, true);
        StageMissions.CountFirstClear(Occasion);
    }

    /// <summary>Whatever fails on the way, the player keeps the clear and sees the result.</summary>
    async Task FinishClearAsync(StageClearSequenceMessage message, CancellationToken cancellation)
    {
        var (type, model) = (Setup.StageType, ScoreModel.Instance);
        if (type is StageType.Marathon or StageType.Idle) EventBus.Instance.Publish(new AddScoreMessage(model.ClearBonusScore));
        var (score, rank) = (model.Score.CurrentValue, model.Rank);
        var before = FindBest() ?? default;
        (_isRankUp, IsHighScore, Rewards) = (before.ClearCount > 0 && before.Rank < (int)rank, before.Score < score, []);

        List<Task> deliveries = [];
        // As a whole: a game that is closed in the middle has either all of it or still the stage to play.
        RecordStore.Instance.Together(() =>
        {
            Try(() => RecordClear(rank, score));
            Try(() => CountClear(rank, score));
            Try(GainExperience);
            Try(() => Rewards = BuildRewards(Setup.StageId, type, rank, before.ClearCount, before.HasRankReward, StageRewardLines.BuildMultipliers(Setup.SkillDeckBonus.Effects)));
            deliveries = [.. StartDeliveries(cancellation)];
            Try(EventPassAPI.CountPlay);
            // Nothing is broken off any more, so nothing is given back.
            LastInGameStateAPI.SetStateAndNote(InGameInterruptionState.CompleteInGame, "");
        });
        if (type != StageType.Normal) Analytics.StageClear(Setup.StageId, type);
        ActionLog.Send(ActionLogType.StageClear, $"{Setup.StageId},{rank}");
        foreach (var delivery in deliveries) await LogFailure(delivery);
        EventBus.Instance.Publish(new FinalScoreMessage(score, rank));
    }

    static void Try(Action step)
    {
        try
        {
            step();
        }
        catch (Exception error)
        {
            Log.Error($"a step after a cleared stage failed: {error}");
        }
    }

    void RecordClear(ScoreRank rank, long score)
    {
        var (id, host, points) = (Setup.StageId, StageHost.Current, (int)Math.Min(score, int.MaxValue));
        switch (Setup.StageType)
        {
            case StageType.Normal:
                if (!StatusAPI.IsTutorialFinished() && id == CommonConstants.GetInt("tutorial_last_stage_id")) host.AdvanceTutorial();
                StageAPI.ClearStage(id, (int)rank, points);
                break;
            case StageType.Training: TrainingStageDetailAPI.Clear(id, (int)rank, points); break;
            case StageType.Special: SpecialStageDetailAPI.RecordClear(id, (int)rank, points); break;
            case StageType.Marathon:
                MarathonStageAPI.RecordClear(host.MarathonId, id, host.BossStageLevel, (int)rank, points);
                host.OnEventStageCleared(StageType.Marathon, id, host.BossStageLevel, rank);
                break;
            case StageType.Idle:
                IdleBattleStageAPI.RecordClear(id, host.IdleStageLevel, (int)rank, points);
                IdleChapters.Advance(host.IdleEventId, id, StageType.Idle, host.IdleStageLevel, BoardModel.Instance.MoveBonusStartTurn);
                host.OnEventStageCleared(StageType.Idle, id, host.IdleStageLevel, rank);
                break;
        }
    }

    void CountClear(ScoreRank rank, long score)
    {
        var (team, enemies) = (Team, EnemyManager.Instance.Enemies.CurrentValue);
        StageMissions.CountClear(Occasion, rank, team);
        StageMissions.CountTeam(Setup.StageId, team);
        PlayerMissionAPI.AddProgressByKey(MissionKeys.ClearStageTurn, BoardModel.Instance.MoveBonusStartTurn);
        StageMissions.CountScore(score);
        StageMissionCounter.CountClear(enemies.Count, enemies.Count(enemy => enemy.IsBoss));
    }

    IEnumerable<Task> StartDeliveries(CancellationToken cancellation)
    {
        // What the backend keeps comes last: without a network it is only that which has to wait.
        var entries = Rewards.Select(ToEntry).OrderBy(entry => RewardEntryFactory.IsServerCurrency(entry.Item.Type)).ToList();
        var texts = entries.Where(entry => entry.Item.Type != ItemType.Parts)
            .Select(entry => $"{entry.Item.Type},{entry.Item.OptionId},{entry.Item.Amount},{entry.RouteKey.Type},{entry.RouteKey.IdText}");
        ActionLog.Send(ActionLogType.AcquireItem, [.. texts]);
        foreach (var part in entries.GroupBy(entry => RewardEntryFactory.IsServerCurrency(entry.Item.Type)))
        {
            var delivery = Task.CompletedTask;
            Try(() => delivery = StageHost.Current.GrantAsync([.. part], cancellation));
            yield return delivery;
        }
    }

    async Task LogFailure(Task delivery)
    {
        try
        {
            await delivery;
        }
        catch (Exception error)
        {
            Log.Error($"rewards of stage {Setup.StageId} were not given: {error}");
        }
    }

    RewardEntry ToEntry(StageRewardDto reward)
    {
        var (type, host) = (Setup.StageType, StageHost.Current);
        List<int> place = [(int)type, reward.StageRewardDetailId, Setup.StageId];
        if (!RewardEntryFactory.IsServerCurrency(reward.ItemDto.Type)) return RewardEntryFactory.Create(reward.ItemDto, new(RewardRoute.StageClear, place));

        var (eventId, level) = type switch
        {
            StageType.Marathon => (host.MarathonId, host.BossStageLevel),
            StageType.Idle => (host.IdleEventId, host.IdleStageLevel),
            _ => (0, 0),
        };
        if (eventId > 0) place.AddRange([eventId, level]);
        return RewardEntryFactory.Create(reward.ItemDto, new(RewardRoute.StageClear, place), reward.ValidateId,
            RewardKeyFactory.ForStage(type, eventId, level, Setup.StageId, reward));
    }
}
