using System.Globalization;
using Ostra.InGame;
using Shared.Utility;

namespace Ostra.Stores;

/// <summary>
/// Skip tickets. A skipped stage gives what a clear with the highest rank gives. Tickets, clear, points and things change
/// hands in one step; only what the backend keeps comes after it, and waits in the gift box if it can't.
/// </summary>
public sealed partial class StageSkipStore : LazySingleton<StageSkipStore>
{
    readonly ReactiveProperty<int> _skipTicketCount = new();
    bool _isSkipping;

    public Signal<SkipClockResultDto> SkipResult { get; } = new();
    public ReadOnlyReactiveProperty<int> SkipTicketCount => _skipTicketCount;

    public void Initialize() => _skipTicketCount.Value = ItemInventoryAPI.GetAmount(ItemType.SkipTicket);

    public void RegisterActions()
    {
        EventBus.Instance.RegisterAsync<SkipStageAction>(OnSkipAsync);
        EventBus.Instance.Register<AddSkipTicketAction>(OnAddTickets);
    }

    void OnAddTickets(AddSkipTicketAction action) => AddTickets(action.Amount);

    public void AddTickets(int amount)
    {
        ItemInventoryAPI.SetItem($"{ItemType.SkipTicket}", new(ItemType.SkipTicket, ItemInventoryAPI.GetAmount(ItemType.SkipTicket) + amount));
        Initialize();
    }

    /// <summary>The levels that the experience passes, for the gauge.</summary>
    public static IReadOnlyList<int> GetLevelsPassed(int level, int exp) => level < UserLevelMasterAPI.GetLevelCap() ? UserLevelMasterAPI.GetNeedExpsBetween(level, exp) : [];

    async Task OnSkipAsync(SkipStageAction action, CancellationToken cancellation)
    {
        var cost = (long)action.SkipCostAmount * action.SkipCount;
        if (_isSkipping || action.SkipCount < 1 || cost > ItemInventoryAPI.GetAmount(ItemType.SkipTicket) || FindStage(action) is not { } stage) return;
        _isSkipping = true;
        try
        {
            List<StageRewardDto> rewards = [];
            var points = default((long Before, int Gained, float Rate));
            RecordStore.Instance.Together(() =>
            {
                AddTickets(-(int)cost);
                RecordClear(action);
                rewards = DrawRewards(action);
                CountMissions(action);
                points = AddEventPoints(action, stage);
                ItemAcquisitionActions.NotifyAcquired([.. Summarise(rewards).Where(reward => !RewardEntryFactory.IsServerCurrency(reward.ItemDto.Type))
                    .Select(reward => RewardEntryFactory.Create(reward.ItemDto, RouteOf(action, reward)))], isSendActionLog: true);
                EventPassAPI.CountPlay();
            });
            ActionLog.Send(ActionLogType.SpendItem, $"{ItemType.SkipTicket},0,{cost}");
            ActionLog.Send(ActionLogType.StageClear, $"{action.StageId},{ScoreRank.S},{action.SkipCount}");
            SkipResult.Publish(new(Summarise(rewards), action.StageType, stage.UserExp * action.SkipCount, points.Before, points.Gained, points.Before + points.Gained, points.Rate,
                action.StageType is StageType.Marathon or StageType.Raid ? action.RankSScore * action.SkipCount : 0));
            await GrantByBackendAsync(action, rewards, cancellation);
            await TellRankingsAsync(action, points.Rate, cancellation);
        }
        finally
        {
            _isSkipping = false;
        }
    }

    static IStageData? FindStage(SkipStageAction action) => action.StageType switch
    {
        StageType.Normal => StageMasterAPI.GetMapStage(action.StageId),
        StageType.Training => TrainingStageMasterAPI.GetAnyTrainingStage(action.StageId),
        StageType.Special => SpecialStageMasterAPI.GetSpecialStage(action.StageId),
        StageType.Marathon => MarathonStageMasterAPI.GetStageEntity(action.EventId, action.StageId, action.EventStageLevel),
        StageType.Raid => RaidStageMasterAPI.GetStageByRaidStageId(action.StageId),
        StageType.Idle => IdleStageLevelAPI.GetStageLevel(action.StageId, action.EventStageLevel) as IStageData,
        _ => null,
    };

    static void RecordClear(SkipStageAction action)
    {
        var (id, rank, score) = (action.StageId, (int)ScoreRank.S, (int)Math.Min(action.RankSScore, int.MaxValue));
        switch (action.StageType)
        {
            case StageType.Normal: StageAPI.ClearStage(id, rank, score); break;
            case StageType.Training:
                TrainingStageDetailAPI.Clear(id, rank, score);
                if (Enum.TryParse(TrainingStageMasterAPI.GetAnyTrainingStage(id)?.TrainingStageType, out TrainingStageKind type)) TrainingStageStore.Instance.AddChallenges(type, action.SkipCount);
                break;
            case StageType.Special: SpecialStageDetailAPI.RecordClear(id, rank, score); break;
            case StageType.Marathon: MarathonStageAPI.RecordClear(action.EventId, id, action.EventStageLevel, rank, score); break;
            case StageType.Raid: RaidStageAPI.RecordClear(id, action.RankSScore, rank); break;
            case StageType.Idle:
                IdleBattleStageAPI.RecordClear(id, action.EventStageLevel, rank, score);
                IdleChapters.Advance(action.EventId, id, action.StageType, action.EventStageLevel);
                break;
        }
    }

    static void CountMissions(SkipStageAction action)
    {
        var (type, id, level, count) = (action.StageType, action.StageId, action.EventStageLevel, action.SkipCount);
        var team = DeckAPI.GetCurrentDeck().Select(row => CharacterMasterAPI.GetCharacterEntity(row.ChracterSlot)).OfType<CharacterEntity>().ToList();
        var map = type == StageType.Marathon ? (MarathonMasterAPI.GetMarathonDetailEntityOfStage(action.EventId, id)?.MarathonDetailId ?? 0) % 10 : 0;
        var occasion = new StageOccasion(type, id, map, level, level > 0);
        StageMissions.CountScore(action.RankSScore);
        StageMissions.CountTeam(id, team, count);
        StageMissions.CountPlay(occasion, count);
        StageMissions.CountClear(occasion, ScoreRank.S, team, count);
        if (type == StageType.Raid) CountRaid(level, count, RaidStageMasterAPI.GetStageByRaidStageId(id)?.RaidId ?? action.EventId);
    }

    static void CountRaid(int level, int count, int raidId)
    {
        PlayerMissionAPI.AddProgressByKey(MissionKeys.PlayRaidStage, level, amount: count);
        PlayerMissionAPI.AddProgressByKey(MissionKeys.ClearRaidStage, level, (int)ScoreRank.S, amount: count);
        if (!StageMasterAPI.BuildRaidStageParameter(raidId, level).Enemies.Exists(enemy => enemy.Type.IsBoss())) return;
        PlayerMissionAPI.AddProgressByKey(MissionKeys.ClearRaidBossStage, level, amount: count);
        var team = RaidDeckAPI.GetAll().Select(row => row.CharacterSlot).Where(id => id > 0).ToList();
        foreach (var id in team) PlayerMissionAPI.AddProgressByKey(MissionKeys.ClearRaidBossStageCharacter, level, id, amount: count);
        if (team.Select(id => CharacterMasterAPI.GetCharacterBattleEntity(id)?.PieceColor ?? 0).Distinct().ToList() is [var color])
            PlayerMissionAPI.AddProgressByKey(MissionKeys.ClearRaidBossStageColor, level, color, amount: count);
    }

    /// <summary>The points that the event's shop takes.</summary>
    static (long Before, int Gained, float Rate) AddEventPoints(SkipStageAction action, IStageData stage)
    {
        var (id, level, count) = (action.EventId, action.EventStageLevel, action.SkipCount);
        var rate = SkillDeckConverter.EventClearRewardRate(action.SkillDeckSkills) + 1;
        var rank = $"bonus_rate_clear_rank_{ScoreRank.S}";
        switch (stage)
        {
            case MarathonStageEntity marathon:
                var levelRate = 1 + (MarathonStageMasterAPI.GetBossBonusEntities().FirstOrDefault(row => row.BossLevel == level)?.BonusRate ?? 0) / 100;
                var (before, gained) = (MarathonAPI.Find(id)?.MarathonPoint ?? 0L, Round(levelRate * (MarathonEventConstants.GetFloat(rank) * Points(marathon.BasePoint)) * rate * count));
                MarathonAPI.AddPoints(id, gained);
                PlayerMissionAPI.SetProgressByKey(MissionKeys.MarathonStageTotalScore, 0, 0, 0, 0, (int)Math.Min(before + gained, int.MaxValue));
                ActionLog.Send(ActionLogType.AcquireEventPoint, $"{id},{gained},{before + gained},{RewardRoute.SkipStage},");
                return (before, gained, rate);
            case RaidStageEntity raid:
                (before, gained) = (RaidAPI.Find(id)?.RaidPoint ?? 0L, Round(RaidEventConstants.GetFloat(rank) * Points(raid.BasePoint) * rate * count));
                RaidAPI.AddRaidPoint(id, gained);
                return (before, gained, rate);
            case IIdleBattleStageData idle:
                levelRate = 1 + (IdleStageAPI.GetStageValues().FirstOrDefault(row => row.BossLevel == level)?.BonusRate ?? 0) / 100;
                (before, gained) = (IdleAPI.Find(id)?.IdlePoint ?? 0L, Round(levelRate * (IdleEventConstants.GetFloat(rank) * Points(idle.BasePoint)) * rate * count));
                if (IdleAPI.Find(id) is { } joined)
                    RecordStore.Instance.Change(joined, row => (row.IdlePoint, row.TotalAcquiredIdlePoint) = (row.IdlePoint + gained, row.TotalAcquiredIdlePoint + gained));
                ActionLog.Send(ActionLogType.AcquireIdleEventPoint, $"{id},{gained},{before + gained},{RewardRoute.SkipStage},");
                return (before, gained, rate);
            default: return default;
        }
    }

    static int Points(string text) => int.TryParse(text, CultureInfo.InvariantCulture, out var points) ? points : 0;
    static int Round(float points) => (int)MathF.Round(points);

    /// <summary>Rankings take what they missed with the next score.</summary>
    static async Task TellRankingsAsync(SkipStageAction action, float rate, CancellationToken cancellation)
    {
        var (id, score, total) = (action.EventId, action.RankSScore, action.RankSScore * action.SkipCount);
        if (action.StageType == StageType.Marathon)
            await EventBus.Instance.PublishAsync(new MarathonApplyStageResultAction(id, action.StageId, ScoreRank.S, action.EventStageLevel, score, rate, total), cancellation);
        if (action.StageType == StageType.Raid) await EventBus.Instance.PublishAsync(new SendRaidScoresAction(id, score, total), cancellation);
    }
}
