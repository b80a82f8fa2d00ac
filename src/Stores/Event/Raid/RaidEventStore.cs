using Ostra.InGame;
using Shared.Utility;

namespace Ostra.Stores;

public sealed record RefreshRaidStagesAction;

/// <summary>Marks what the main screen has shown on arrival as seen, even if there was no story.</summary>
public sealed record RaidArrivalStoryShownAction(RaidArrivalStory Arrival);

/// <summary>Shows that a new level was unlocked, if there is one.</summary>
public sealed record CheckRaidStageUnlockAction;

/// <summary>What the main screen of a raid shows on arrival.</summary>
/// <param name="StoryPath">Empty if there is none, or if the player knows it from an earlier raid.</param>
public readonly record struct RaidArrivalStory(IdleStoryTiming Timing, string StoryPath);

/// <summary>The main screen of a raid: its levels, and the stories on arrival.</summary>
public sealed class RaidEventStore : LazySingleton<RaidEventStore>, IStore
{
    readonly ReactiveProperty<IReadOnlyList<RaidStageDto>> _stages = new([]);

    public int RaidId { get; private set; }
    public RaidBaseEntity? Raid => RaidMasterAPI.GetRaidBase(RaidId);

    /// <summary>The raid's levels, beginning with the easiest.</summary>
    public ReadOnlyReactiveProperty<IReadOnlyList<RaidStageDto>> Stages => _stages;

    /// <summary>The number of a level that has just opened.</summary>
    public Signal<int> StageUnlocked { get; } = new();

    /// <summary>Loads a raid. A player who opens it for the first time joins it.</summary>
    public void Initialize(int raidId)
    {
        RaidId = raidId;
        RecordStore.Instance.InTransaction(() =>
        {
            RaidAPI.GetOrCreate(raidId);
            RaidStageAPI.InitializeStages(raidId);
            RaidStoryAPI.RegisterStories(raidId);
            RaidDeckAPI.InitializeDecks();
        });
        // Read the tickets and teams again: a player who has just joined has only now received them.
        ChallengeTicketStore.Instance.Initialize();
        ((IRefreshedStore)TeamDeckStore.Instance).Initialize();
        Refresh();
    }

    public void RegisterActions(EventBus bus)
    {
        bus.Register<RefreshRaidStagesAction>(_ => Refresh());
        bus.Register<RaidArrivalStoryShownAction>(action => MarkStoryShown(action.Arrival));
        bus.Register<CheckRaidStageUnlockAction>(_ => ShowUnlocked());
    }

    void Refresh() => _stages.Value = [.. RaidStageMasterAPI.GetStagesOfRaid(RaidId).Select(Describe).OfType<RaidStageDto>()];

    static RaidStageDto? Describe(RaidStageEntity row)
    {
        if (RaidStageAPI.Find(row.RaidStageId) is not { } progress || StageMasterAPI.GetStageDetail(row.StageDetailId) is not { } detail)
            return null;
        var stage = new StageKey(StageType.Raid, row.RaidStageId, row.RaidId, row.StageLevel);
        var enemies = StageEnemies.Of(detail);
        var isLocked = progress is { StageState: (int)StageState.Lock } or { StageState: (int)StageState.UnLock, IsShowUnlockEffect: false };
        var isAhead = row.StartDate != AppConstants.UnsetText && TimeUtility.ParseToSeconds(row.StartDate) > TimeUtility.NowSeconds;
        return new(stage,
            Half: RaidMasterAPI.GetHalf(row.RaidDetailId),
            IsLocked: isLocked || !TimeUtility.IsWithinPeriod(row.StartDate, row.EndDate),
            Opens: isAhead ? TimeUtility.FormatDateTime(row.StartDate, withZone: true) : "",
            Tickets: row.PlayTicketCount,
            BossHp: progress.CurrentEnemyHpBig,
            FullHp: RaidStageAPI.GetBossParameter(enemies).Hp,
            Enemies: enemies,
            RecommendPower: row.RecommendPower,
            RankScoreS: NumberText.OrZero(row.RankScoreS),
            ClearCount: progress.ClearCount,
            BestRank: (ScoreRank)progress.ClearRank,
            Rewards: StageKind.Of(StageType.Raid).PreviewRewards(stage));
    }

    /// <summary>Returns the id of the level that the raid's main screen shows first: a new one, or the one where the player was last.</summary>
    public int FindInitialStage() => RaidStageAPI.FindNewlyUnlockedStage(RaidId)?.StageId ?? RaidAPI.Find(RaidId)?.StayRaidStageId ?? 0;

    /// <summary>What to show on arrival: there is something on the first visit, and after the first victory in a level.</summary>
    public RaidArrivalStory FindArrivalStory()
    {
        if (RaidAPI.Find(RaidId) is not { } raid) return default;
        if (!raid.IsShowOpening) return new(IdleStoryTiming.Opening, StoryOf(0));
        if (!raid.IsFirstClearStayStage) return default;
        var isLast = RaidStageMasterAPI.GetLastStageOfRaid(RaidId)?.RaidStageId == raid.StayRaidStageId;
        return new(isLast ? IdleStoryTiming.Ending : IdleStoryTiming.StageClear, StoryOf(raid.StayRaidStageId));
    }

    string StoryOf(int raidStageId)
    {
        var story = RaidStoryMasterAPI.GetStoryPath(RaidId, raidStageId);
        return RaidStoryAPI.IsShown(story) ? "" : story;
    }

    void MarkStoryShown(RaidArrivalStory arrival) => RecordStore.Instance.InTransaction(() =>
    {
        if (arrival.Timing == IdleStoryTiming.Opening) RaidAPI.MarkOpeningShown(RaidId);
        else if (arrival.Timing == IdleStoryTiming.Ending) RaidAPI.MarkEndingShown(RaidId);
        RaidAPI.SetFirstClearStayStage(RaidId, false);
        RaidStoryAPI.MarkShown(RaidId, arrival.StoryPath);
    });

    void ShowUnlocked()
    {
        if (RaidStageAPI.FindNewlyUnlockedStage(RaidId) is not { } stage) return;
        RecordStore.Instance.InTransaction(() =>
        {
            RaidStageAPI.SetShowUnlockEffect(stage.StageId, true);
            RaidAPI.SetStayStage(RaidId, stage.StageId);
        });
        StageUnlocked.Publish(RaidStageMasterAPI.GetStageByRaidStageId(stage.StageId)?.StageLevel ?? 0);
    }
}
