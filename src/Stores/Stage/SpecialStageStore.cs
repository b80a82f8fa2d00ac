using System.Globalization;
using Ostra.InGame;
using Shared.Utility;

namespace Ostra.Stores;

/// <summary>Series of stages and stories that are available for a limited time: what is open, which rewards are left, and the rewards of stories.</summary>
public sealed class SpecialStageStore : LazySingleton<SpecialStageStore>, IRefreshedStore
{
    readonly ReactiveProperty<bool> _playBlocked = new(true);
    readonly OneAtATime _stories = new();

    public IReadOnlyList<SpecialStageGroupDTO> SpecialSeries { get; private set; } = [];
    public Signal<SpecialStageDetail> StageDetailRequested { get; } = new();
    public Signal<SpecialStageDetailDTO> StorySelected { get; } = new();
    public Signal<StageEnemyDto> EnemyDetail { get; } = new();
    public Signal<StageDetailHeaderDto> StageLimitAccepted { get; } = new();
    public Signal<string> StageLimitCaution { get; } = new();

    /// <summary>Whether the start button in a stage's details is enabled, despite the name. False as soon as the stage is about to start.</summary>
    public ReadOnlyReactiveProperty<bool> PlayBlocked => _playBlocked;
    public Signal<IReadOnlyList<StageRewardDto>> RewardsShown { get; } = new();
    public Signal<(int SeriesId, int StageId)> SeriesSelected { get; } = new();
    public int SelectedSeriesId { get; set; }
    public int SelectedStageId { get; private set; }

    public void Initialize()
    {
        _playBlocked.Value = true;
        SpecialSeries = [.. SpecialStageMasterAPI.GetOpenSpecialStageBases().Select(BuildSeries)];
        if (!SpecialSeries.Any(series => series.GroupId == SelectedSeriesId)) SetSelection(0, 0);
    }

    public void RegisterActions(EventBus bus)
    {
        bus.Register<SelectSpecialEntryAction>(OnSelectEntry);
        bus.RegisterAsync<PlaySpecialStoryAction>(OnStoryPlayedAsync);
        bus.Register<SelectSpecialSeriesAction>(OnSelectSeries);
        bus.Register<ClearSpecialSelectionAction>(_ => SelectedSeriesId = 0);
        bus.Register<CheckSpecialStageLimitAction>(OnCheckLimit);
        bus.Register<ShowSpecialEnemyAction>(action => EnemyDetail.Publish(StageEnemyDetails.Of(action.Enemy)));
    }

    public void SetSelection(int seriesId, int stageId) => (SelectedSeriesId, SelectedStageId) = (seriesId, stageId);

    static SpecialStageGroupDTO BuildSeries(SpecialStageBaseEntity series)
    {
        var steps = SpecialStageMasterAPI.GetSpecialStagesOf(series.SpecialStageId);
        SpecialStageDetailAPI.InitializeStages(series.SpecialStageId, steps);
        var played = SpecialStageDetailAPI.GetDetailsOf(series.SpecialStageId);
        var stages = steps.Select((step, index) => BuildStage(series, step, index == 0 ? null : steps[index - 1]));
        return new(series.SpecialStageId, TimeUtility.ParseToSeconds(series.StartDate), series.EndDate, series.BannerPath, series.Title,
            [.. stages], played.TrueForAll(stage => stage.ClearCount > 0), series.BgPath);
    }

    static SpecialStageDetailDTO BuildStage(SpecialStageBaseEntity series, SpecialStageDetailEntity step,
        SpecialStageDetailEntity? previous)
    {
        var id = step.SpecialStageDetailId;
        var kind = (SpecialStageKind)step.SpecialStageType;
        var played = SpecialStageDetailAPI.Find(id);
        var state = (StageState)(played?.StageState ?? 0);
        var isLocked = state == StageState.Lock;
        var isStory = kind == SpecialStageKind.Story;
        var isNew = state == StageState.UnLock && played is not { ClearCount: > 0 };
        var lockText = isLocked ? LockText(series, step, previous) : "";
        var story = isStory ? SpecialStageStoryMasterAPI.GetStory(id) : null;
        var face = story?.CharacterUniqId ?? FindPortrait(id, kind);
        var release = SpecialStageMasterAPI.GetReleaseCondition(step.ReleaseConditionId);
        var isBeforePeriod = release is not null && !IsReleased(release);
        return new(
            GroupId: series.SpecialStageId,
            StageId: id,
            CharacterId: face,
            Title: series.Title,
            LockText: lockText,
            Kind: kind,
            LockState: state,
            Rank: (ScoreRank)(played?.ClearRank ?? 0),
            StageNumber: step.StepNumber,
            RecommendPower: isLocked || isStory ? 0 : step.RecommendPower,
            HighScore: played?.Score ?? 0,
            IsNew: isNew,
            IconName: story?.BackGroundName ?? "",
            StoryPath: story?.StoryPath ?? "",
            Rewards: BuildEntryRewards(id, kind, played),
            StageLimitId: step.LimitPatternId,
            Conditions: StageLimitPatternAPI.GetLimitDetails(step.LimitPatternId),
            IsBeforePeriod: isBeforePeriod,
            ReleaseGroup: step.ReleaseConditionId,
            Period: release,
            LimitStageDetailId: NumberText.OrZero(step.StageDetailId));
    }

    static string LockText(SpecialStageBaseEntity series, SpecialStageDetailEntity step, SpecialStageDetailEntity? previous)
    {
        var isAfterStory = previous is { SpecialStageType: (int)SpecialStageKind.Story };
        var format = LocalizedText.Get(isAfterStory ? "special-stage-store-unlock-story" : "special-stage-store-unlock-stage");
        return string.Format(CultureInfo.InvariantCulture, format, $"{series.Title} {step.StepNumber - 1}");
    }

    /// <summary>Returns the character whose portrait the stage shows: its boss or first enemy. 0 for stories, which have no enemies.</summary>
    static int FindPortrait(int stageId, SpecialStageKind kind)
    {
        if (kind == SpecialStageKind.Story) return 0;
        var enemies = StageMasterAPI.BuildSpecialStageParameter(stageId).Enemies;
        var enemy = kind == SpecialStageKind.BossStage ? enemies.Find(other => other.Type.IsBoss()) : enemies.FirstOrDefault();
        return enemy?.CharacterUniqId ?? 0;
    }

    static bool IsReleased(SpecialStageReleaseConditionEntity release) =>
        TimeUtility.IsWithinPeriodForVersion(release.StartDate, release.EndDate, release.VersionIos, release.VersionAndroid);

    static IReadOnlyList<StageRewardDto> BuildEntryRewards(int stageId, SpecialStageKind kind, PlayerSpecialStageDetailRecord? played)
    {
        var kinds = StageRewardLines.KindsLeft(played?.ClearCount ?? 0, played is { IsReceiveSRankReward: true }, withTerm: false);
        // Stories only give a reward the first time.
        if (kind == SpecialStageKind.Story) kinds = kinds.Where(reward => reward == StageRewardKind.First);
        return StageRewardLines.Preview(kinds, reward => StageRewardMasterAPI.GetSpecialStageRewards(stageId, reward));
    }

    void OnSelectEntry(SelectSpecialEntryAction action)
    {
        var entry = action.Entry;
        if (entry.Kind == SpecialStageKind.Story)
        {
            StorySelected.Publish(entry);
            return;
        }
        SelectedStageId = entry.StageId;
        StageDetailRequested.Publish(new(StageMasterAPI.BuildSpecialStageParameter(entry.StageId), entry,
            StaminaStore.Instance.Stamina.CurrentValue,
            StageExceptionMasterAPI.IsSkipTarget(StageType.Special, entry.GroupId), ItemInventoryAPI.GetAmount(ItemType.SkipTicket)));
    }

    void OnSelectSeries(SelectSpecialSeriesAction action)
    {
        SetSelection(action.SeriesId, 0);
        SeriesSelected.Publish((action.SeriesId, 0));
    }

    void OnCheckLimit(CheckSpecialStageLimitAction action)
    {
        SelectedStageId = action.Entry.StageId;
        var isAccepted = StageLimitPatternAPI.IsSatisfiedByCurrentDeck(action.Entry.StageLimitId);
        // An accepted team is about to start, so prevent a second tap. Without stamina, the player has to be able to tap again.
        _playBlocked.Value = !isAccepted || StatusAPI.GetStaminaCount() == 0;
        if (isAccepted) StageLimitAccepted.Publish(action.StageDetailInfo);
        else
            StageLimitCaution.Publish($"{CommonTexts.GetText("stage_limit_caution_header")}\n"
                + StageLimitPatternAPI.BuildDescription(action.Entry.StageLimitId, showAll: false));
    }

    /// <summary>
    /// Gives the reward of a story. Whether there is one depends on the saved progress, not on the tapped cell, so a second tap gives nothing.
    /// </summary>
    Task OnStoryPlayedAsync(PlaySpecialStoryAction action, CancellationToken cancellation) => _stories.RunAsync(async () =>
    {
        var entry = action.Entry;
        var id = entry.StageId;
        var played = SpecialStageDetailAPI.Find(id);
        var isNew = played is not { ClearCount: > 0 };
        var rewards = BuildEntryRewards(id, entry.Kind, played);
        var isShown = rewards.Count > 0;
        try
        {
            await PurchaseTransaction.DeliverAsync(() => SpecialStageDetailAPI.RecordClear(id, 0, 0),
                [.. rewards.Select(reward => ToEntry(id, reward))]);
        }
        catch (GiftBoxFallbackException waiting)
        {
            isShown = false;
            await waiting.ShowAsync();
        }
        if (!isNew) return;
        Initialize();
        SeriesSelected.Publish((entry.GroupId, SelectedStageId));
        if (isShown) RewardsShown.Publish(rewards);
    });

    static RewardEntry ToEntry(int stageId, StageRewardDto reward)
    {
        var route = new RewardRouteKey(RewardRoute.StageClear, [(int)StageType.Special, reward.StageRewardDetailId, stageId]);
        return RewardEntryFactory.Create(reward.ItemDto, route, reward.ValidateId,
            item => RewardKeyFactory.ForSpecialStageClearReward(stageId, reward.RewardType, item));
    }
}
