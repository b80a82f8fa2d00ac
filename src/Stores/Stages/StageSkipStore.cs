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
        var (key, kind, cost) = (action.Stage, StageKind.Of(action.Stage.Type), (long)action.SkipCostAmount * action.SkipCount);
        if (_isSkipping || action.SkipCount < 1 || cost > ItemInventoryAPI.GetAmount(ItemType.SkipTicket) || kind.FindRow(key) is not { } stage) return;
        _isSkipping = true;
        try
        {
            List<StageRewardDto> rewards = [];
            var bonusRate = SkillDeckConverter.EventClearRewardRate(action.SkillDeckSkills);
            var gained = kind.ClearPoints(key, ScoreRank.S, action.RankSScore, bonusRate) * action.SkipCount;
            var before = EventPoints.Of(kind.Event, key.EventId).CurrentValue;
            RecordStore.Instance.Together(() =>
            {
                AddTickets(-(int)cost);
                kind.RecordClear(key, ScoreRank.S, action.RankSScore);
                if (key.Type == StageType.Training) CountTraining(key.StageId, action.SkipCount);
                rewards = DrawRewards(action);
                CountMissions(action);
                EventPoints.Add(kind.Event, key.EventId, gained, new(RewardRoute.SkipStage));
                EventRankings.Note(kind.Event, key.EventId, action.RankSScore, action.RankSScore * action.SkipCount);
                ItemAcquisitionActions.NotifyAcquired([.. Summarise(rewards).Where(reward => !RewardEntryFactory.IsServerCurrency(reward.ItemDto.Type))
                    .Select(reward => RewardEntryFactory.Create(reward.ItemDto, RouteOf(key, reward)))], isSendActionLog: true);
                EventPassAPI.CountPlay();
            });
            ActionLog.Send(ActionLogType.SpendItem, $"{ItemType.SkipTicket},0,{cost}");
            ActionLog.Send(ActionLogType.StageClear, $"{key.StageId},{ScoreRank.S},{action.SkipCount}");
            SkipResult.Publish(new(Summarise(rewards), key.Type, stage.UserExp * action.SkipCount, before, gained, before + gained, 1 + bonusRate,
                kind.Event is EventKind.Marathon or EventKind.Raid ? action.RankSScore * action.SkipCount : 0));
            await GrantByBackendAsync(action, rewards, cancellation);
            await EventRankings.SendAsync(kind.Event, key.EventId);
        }
        finally
        {
            _isSkipping = false;
        }
    }

    static void CountTraining(int stageId, int count)
    {
        if (Enum.TryParse(TrainingStageMasterAPI.GetAnyTrainingStage(stageId)?.TrainingStageType, out TrainingStageKind type)) TrainingStageStore.Instance.AddChallenges(type, count);
    }

    static void CountMissions(SkipStageAction action)
    {
        var (key, count) = (action.Stage, action.SkipCount);
        var couriers = key.Type == StageType.Raid ? RaidDeckAPI.GetAll().Select(row => row.CharacterSlot) : DeckAPI.GetCurrentDeck().Select(row => row.ChracterSlot);
        var team = couriers.Where(id => id > 0).Select(CharacterMasterAPI.GetCharacterEntity).OfType<CharacterEntity>().ToList();
        var occasion = new StageOccasion(key, key.Level > 0);
        StageMissions.CountScore(action.RankSScore);
        StageMissions.CountTeam(key.StageId, team, count);
        StageMissions.CountPlay(occasion, count);
        StageMissions.CountClear(occasion, ScoreRank.S, team, count);
    }
}
