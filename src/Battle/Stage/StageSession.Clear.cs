namespace Ostra.InGame;

// A cleared stage: it is recorded, counted and rewarded.
public sealed partial class StageSession
{
    bool _isRankUp;

    /// <summary>What the last clear brought, in the order in which it is shown.</summary>
    public IReadOnlyList<StageRewardDto> Rewards { get; private set; } = [];
    /// <summary>The last clear beat the player's best score on this stage.</summary>
    public bool IsHighScore { get; private set; }

    StageBest? FindBest()
    {
        var id = Setup.StageId;
        return Setup.StageType switch
        {
            StageType.Normal => StageAPI.GetStage(id) is { } row ? new(row.ClearCount, row.ClearRank, row.Score, row.IsReceiveSRankReward) : null,
            StageType.Training => TrainingStageDetailAPI.Get(id) is { } row ? new(row.ClearCount, row.ClearRank, row.Score, row.IsReceiveSRankReward) : null,
            StageType.Special => SpecialStageDetailAPI.Find(id) is { } row ? new(row.ClearCount, row.ClearRank, row.Score, row.IsReceiveSRankReward) : null,
            StageType.Marathon or StageType.Idle => StageHost.Current.FindEventStageBest(Setup.StageType, id),
            _ => null,
        };
    }

    // Before the clear is recorded.
    void CountFirstClear()
    {
        if (FindBest() is not { ClearCount: <= 0 }) return;
        if (Setup.StageType == StageType.Normal)
        {
            var country = MapMasterAPI.CountryOfId(Setup.StageId);
            if (StatusMapAPI.IsFirstClearNormalStage(country)) return;
            StatusMapAPI.SetFirstClearNormalStage(country, true);
        }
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

        Try(() => RecordClear(rank, score));
        Try(() => CountClear(rank, score));
        ActionLog.Send(ActionLogType.StageClear, $"{Setup.StageId},{rank}");
        Try(() => Rewards = BuildRewards(Setup.StageId, type, rank, before.ClearCount, before.HasRankReward, ClearRewardRates(Setup.SkillDeckBonus.Effects)));
        await GrantRewardsAsync(cancellation);
        Try(EventPassAPI.CountPlay);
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
        var (id, points) = (Setup.StageId, (int)Math.Min(score, int.MaxValue));
        switch (Setup.StageType)
        {
            case StageType.Normal:
                if (!StatusAPI.IsTutorialFinished() && id == CommonConstants.GetInt("tutorial_last_stage_id")) StageHost.Current.AdvanceTutorial();
                StageAPI.ClearStage(id, (int)rank, points);
                break;
            case StageType.Training: TrainingStageDetailAPI.Clear(id, (int)rank, points); break;
            case StageType.Special: SpecialStageDetailAPI.RecordClear(id, (int)rank, points); break;
            case StageType.Marathon or StageType.Idle: StageHost.Current.RecordEventClear(Setup, rank, score); break;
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

    async Task GrantRewardsAsync(CancellationToken cancellation)
    {
        // What the backend keeps comes last: without a network it is only that which has to wait.
        var entries = Rewards.Select(ToEntry).OrderBy(entry => RewardEntryFactory.IsServerCurrency(entry.Item.Type)).ToList();
        foreach (var part in entries.GroupBy(entry => RewardEntryFactory.IsServerCurrency(entry.Item.Type)))
        {
            try
            {
                await StageHost.Current.GrantAsync([.. part], cancellation);
            }
            catch (Exception error)
            {
                Log.Error($"rewards of stage {Setup.StageId} were not given: {error}");
            }
        }
        var texts = entries.Where(entry => entry.Item.Type != ItemType.Parts)
            .Select(entry => $"{entry.Item.Type},{entry.Item.OptionId},{entry.Item.Amount},{entry.RouteKey.Type},{entry.RouteKey.IdText}");
        ActionLog.Send(ActionLogType.AcquireItem, [.. texts]);
    }

    RewardEntry ToEntry(StageRewardDto reward)
    {
        var (type, host) = (Setup.StageType, StageHost.Current);
        List<int> place = [(int)type, reward.StageRewardDetailId, Setup.StageId];
        if (!RewardEntryFactory.IsServerCurrency(reward.ItemDto.Type)) return RewardEntryFactory.Create(reward.ItemDto, new(RewardRoute.StageClear, place));

        if (type == StageType.Marathon) place.AddRange([host.MarathonId, host.BossStageLevel]);
        if (type == StageType.Idle) place.AddRange([host.IdleEventId, host.IdleStageLevel]);
        return RewardEntryFactory.Create(reward.ItemDto, new(RewardRoute.StageClear, place), reward.ValidateId, KeyOf(reward));
    }

    RewardKey KeyOf(StageRewardDto reward)
    {
        var (host, id, kind, item, set, line) = (StageHost.Current, Setup.StageId, reward.RewardType, reward.ItemDto, reward.StageRewardId, reward.StageRewardDetailId);
        var isDrop = kind == StageRewardKind.Common;
        return Setup.StageType switch
        {
            StageType.Marathon => isDrop
                ? RewardKeyFactory.ForMarathonEventStageClearDrops(host.MarathonId, host.BossStageLevel, id, set, line, item)
                : RewardKeyFactory.ForMarathonEventStageClearReward(host.MarathonId, host.BossStageLevel, id, kind, item),
            StageType.Idle => isDrop
                ? RewardKeyFactory.ForIdleEventStageClearDrops(host.IdleEventId, host.IdleStageLevel, id, set, line, item)
                : RewardKeyFactory.ForIdleEventStageClearReward(host.IdleEventId, host.IdleStageLevel, id, kind, item),
            StageType.Special => isDrop
                ? RewardKeyFactory.ForSpecialStageClearDrops(id, set, line, item) : RewardKeyFactory.ForSpecialStageClearReward(id, kind, item),
            _ when kind == StageRewardKind.Term => RewardKeyFactory.ForStageClearTermDrops(id, set, line, item),
            _ => isDrop ? RewardKeyFactory.ForStageClearDrops(id, set, line, item) : RewardKeyFactory.ForStageClearReward(id, kind, item),
        };
    }
}
