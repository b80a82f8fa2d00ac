using Ostra.InGame;
using Shared.Utility;

namespace Ostra.Stores;

public sealed record RefreshRaidStagesAction;

/// <summary>The player has been told what was due.</summary>
public sealed record RaidTaleHeardAction(RaidTale Tale);

/// <summary>A level that has opened may show it now.</summary>
public sealed record CheckRaidStageUnlockAction;

/// <summary>What the player is told in the raid's home.</summary>
/// <param name="Story">Empty when they know it from an earlier raid.</param>
public readonly record struct RaidTale(IdleStoryTiming Timing, string Story);

/// <summary>The home of a raid: its levels, and what is told there when the player comes.</summary>
public sealed class RaidEventStore : LazySingleton<RaidEventStore>, IStore
{
    readonly ReactiveProperty<IReadOnlyList<RaidStageDto>> _stages = new([]);

    public int RaidId { get; private set; }
    public RaidBaseEntity? Raid => RaidMasterAPI.GetRaidBase(RaidId);

    /// <summary>From the easiest.</summary>
    public ReadOnlyReactiveProperty<IReadOnlyList<RaidStageDto>> Stages => _stages;

    /// <summary>The number of a level that has just opened.</summary>
    public Signal<int> StageUnlocked { get; } = new();

    /// <summary>Whoever comes for the first time joins.</summary>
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
        // Whoever joins gets the first tickets, and teams.
        ChallengeTicketStore.Instance.Initialize();
        ((IRefreshedStore)TeamDeckStore.Instance).Initialize();
        Refresh();
    }

    public void RegisterActions(EventBus bus)
    {
        bus.Register<RefreshRaidStagesAction>(_ => Refresh());
        bus.Register<RaidTaleHeardAction>(action => MarkHeard(action.Tale));
        bus.Register<CheckRaidStageUnlockAction>(_ => ShowUnlocked());
    }

    void Refresh() => _stages.Value = [.. RaidStageMasterAPI.GetStagesOfRaid(RaidId).Select(Describe).OfType<RaidStageDto>()];

    static RaidStageDto? Describe(RaidStageEntity row)
    {
        if (RaidStageAPI.Find(row.RaidStageId) is not { } progress || StageMasterAPI.GetStageDetail(row.StageDetailId) is not { } detail)
            return null;
        var stage = new StageKey(StageType.Raid, row.RaidStageId, row.RaidId, row.StageLevel);
        var enemies = StageEnemies.Of(detail);
        return new(stage,
            Half: RaidMasterAPI.GetHalf(row.RaidDetailId),
            IsLocked: progress is { StageState: (int)StageState.Lock } or { StageState: (int)StageState.UnLock, IsShowUnlockEffect: false }
                || !TimeUtility.IsWithinPeriod(row.StartDate, row.EndDate),
            Opens: row.StartDate != AppConstants.UnsetText && TimeUtility.ParseToSeconds(row.StartDate) > TimeUtility.NowSeconds
                ? TimeUtility.FormatDateTime(row.StartDate, withZone: true) : "",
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

    /// <summary>The level with which the home opens: one that is new, or where the player was last.</summary>
    public int FindStay() => RaidStageAPI.FindNewlyUnlockedStage(RaidId)?.StageId ?? RaidAPI.Find(RaidId)?.StayRaidStageId ?? 0;

    /// <summary>On the first visit, and after the first win of a level.</summary>
    public RaidTale FindTale()
    {
        if (RaidAPI.Find(RaidId) is not { } raid) return default;
        if (!raid.IsShowOpening) return new(IdleStoryTiming.Opening, StoryOf(0));
        if (!raid.IsFirstClearStayStage) return default;
        var isLast = RaidStageMasterAPI.GetLastStageOfRaid(RaidId)?.RaidStageId == raid.StayRaidStageId;
        return new(isLast ? IdleStoryTiming.Ending : IdleStoryTiming.StageClear, StoryOf(raid.StayRaidStageId));
    }

    string StoryOf(int raidStageId) =>
        RaidStoryMasterAPI.GetStoryPath(RaidId, raidStageId) is var story && RaidStoryAPI.IsShown(story) ? "" : story;

    void MarkHeard(RaidTale tale) => RecordStore.Instance.InTransaction(() =>
    {
        if (tale.Timing == IdleStoryTiming.Opening) RaidAPI.MarkOpeningShown(RaidId);
        else if (tale.Timing == IdleStoryTiming.Ending) RaidAPI.MarkEndingShown(RaidId);
        RaidAPI.SetFirstClearStayStage(RaidId, false);
        RaidStoryAPI.MarkShown(RaidId, tale.Story);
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
