using Ostra.InGame;
using Shared.Utility;

namespace Ostra.Stores;

/// <summary>
/// Skip tickets: clear a stage without playing it, which counts as rank S. The price, the clear and all rewards are saved in one transaction.
/// </summary>
public sealed partial class StageSkipStore : LazySingleton<StageSkipStore>, IRefreshedStore
{
    readonly ReactiveProperty<int> _skipTicketCount = new();

    public Signal<SkipClockResultDto> SkipResult { get; } = new();
    public ReadOnlyReactiveProperty<int> SkipTicketCount => _skipTicketCount;

    public void Initialize() => _skipTicketCount.Value = ItemInventoryAPI.GetAmount(ItemType.SkipTicket);
    void IStore.Recount() => Initialize();

    public void RegisterActions(EventBus bus)
    {
        bus.RegisterAsync<SkipStageAction>(OnSkipAsync);
        // No screen publishes this action at present.
        bus.Register<AddSkipTicketAction>(action => AddTickets(action.Amount));
    }

    public void AddTickets(int amount)
    {
        ItemInventoryAPI.SetItem($"{ItemType.SkipTicket}",
            new(ItemType.SkipTicket, ItemInventoryAPI.GetAmount(ItemType.SkipTicket) + amount));
        Initialize();
    }

    /// <summary>Returns the experience needed for each level from the given one to the first that isn't reached. Empty at the highest level.</summary>
    public static IReadOnlyList<int> GetLevelsPassed(int level, int exp) =>
        level < UserLevelMasterAPI.GetLevelCap() ? UserLevelMasterAPI.GetNeedExpsBetween(level, exp) : [];

    /// <summary>Clears a stage several times. Does nothing if the player can't pay for all of it, or if the stage is closed.</summary>
    async Task OnSkipAsync(SkipStageAction action, CancellationToken cancellation)
    {
        var key = action.Stage;
        var kind = StageKind.Of(action.Stage.Type);
        var count = action.SkipCount;
        var tickets = (long)action.TicketCost * count;
        var price = action.PlayCost * count;
        if (count < 1 || tickets > ItemInventoryAPI.GetAmount(ItemType.SkipTicket)) return;
        if (kind.FindRow(key) is not { } stage || !kind.IsOpen(key)) return;
        var isRaid = key.Type == StageType.Raid;
        if (price > (isRaid ? RaidAPI.Find(key.EventId)?.ChallengeTicketCount ?? 0 : StatusAPI.GetStaminaCount())) return;

        List<StageRewardDto> rewards = [];
        IReadOnlyList<PendingGrant> goods = [];
        var level = StatusAPI.GetLevel();
        var exp = StatusAPI.GetExp();
        var bonusRate = SkillDeckConverter.EventClearRewardRate(action.SkillDeckSkills);
        var gained = kind.ClearPoints(key, ScoreRank.S, action.RankSScore, bonusRate) * count;
        var before = EventPoints.Of(kind.Event, key.EventId).CurrentValue;
        var levelReport = Task.CompletedTask;
        RecordStore.Instance.InTransaction(() =>
        {
            if (isRaid) ChallengeTicketStore.Instance.TrySpend(key.EventId, price);
            else if (price > 0) StaminaStore.Instance.UseStamina(price, key.StageId, TimeUtility.NowSeconds);
            AddTickets(-(int)tickets);
            kind.RecordClear(key, ScoreRank.S, action.RankSScore);
            if (key.Type == StageType.Training) CountTraining(key.StageId, count);
            rewards = DrawRewards(action);
            CountMissions(action);
            EventPoints.Add(kind.Event, key.EventId, gained, new(RewardRoute.SkipStage));
            EventRankings.StoreScores(kind.Event, key.EventId, action.RankSScore, action.RankSScore * count);
            levelReport = UserProfileActions.AddExpAsync(stage.UserExp * count, CancellationToken.None);
            goods = HandOver(key, rewards);
            EventPassAPI.CountPlays(count);
        });
        ActionLog.Send(ActionLogType.SpendItem, $"{ItemType.SkipTicket},0,{tickets}");
        ActionLog.Send(ActionLogType.StageClear, $"{key.StageId},{ScoreRank.S},{count}");
        SkipResult.Publish(new(Summarise(rewards), key.Type, level, exp, stage.UserExp * count, before, gained, before + gained,
            1 + bonusRate, kind.Event is EventKind.Marathon or EventKind.Raid ? action.RankSScore * count : 0));
        await FetchAsync(goods, cancellation);
        await EventRankings.SendAsync(kind.Event, key.EventId);
        await AwaitLevelReportAsync(levelReport);
    }

    /// <summary>Waits until the backend knows the player's new level. If that fails, it is reported again later.</summary>
    static async Task AwaitLevelReportAsync(Task levelReport)
    {
        try
        {
            await levelReport;
        }
        catch (Exception unsent) when (unsent is not OperationCanceledException)
        {
            Log.Warning($"the player's new level was not reported: {unsent.Message}");
        }
    }

    static void CountTraining(int stageId, int count)
    {
        if (Enum.TryParse(TrainingStageMasterAPI.GetAnyTrainingStage(stageId)?.TrainingStageType, out TrainingStageKind type))
            TrainingStageStore.Instance.AddChallenges(type, count);
    }

    static void CountMissions(SkipStageAction action)
    {
        var key = action.Stage;
        var count = action.SkipCount;
        var couriers = key.Type == StageType.Raid ? RaidDeckAPI.GetAll().Select(row => row.CharacterSlot)
            : DeckAPI.GetCurrentDeck().Select(row => row.ChracterSlot);
        var team = couriers.Where(id => id > 0).Select(CharacterMasterAPI.GetCharacterEntity).OfType<CharacterEntity>().ToList();
        var occasion = new PlayedStage(key, key.Level > 0);
        StageMissions.CountScore(action.RankSScore);
        StageMissions.CountTeam(key.StageId, team, count);
        StageMissions.CountPlay(occasion, count);
        StageMissions.CountClear(occasion, ScoreRank.S, team, count);
    }
}
