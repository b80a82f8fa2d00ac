using Ostra.InGame;

namespace Ostra.Stores;

// The stops on the course, and the stories that are played there.
partial class IdleEventModel
{
    /// <summary>The player's choices in the current story.</summary>
    readonly List<StoryDetailDTO> _choices = [];

    /// <summary>The bike has come to a battle or a story.</summary>
    public Signal<IdleCourseDto> StageReached { get; } = new();
    public Signal<StageKey> StageDetailRequested { get; } = new();

    int OpeningStoryId => IdleEventConstants.GetInt(CourseType == IdleContentKind.Limited ? "limited_op_story_id" : "normal_op_story_id");

    /// <summary>Whether this is the opening story of one of the two courses.</summary>
    public static bool IsOpening(int storyId) =>
        storyId == IdleEventConstants.GetInt("normal_op_story_id") || storyId == IdleEventConstants.GetInt("limited_op_story_id");

    StageKey KeyOf(int stageId, int level) => new(StageType.Idle, stageId, EventId, level);

    /// <summary>Only bosses have levels, beginning with 1.</summary>
    StageKey KeyOf(IdleCourseDto stop) => KeyOf(stop.StageId, stop.IsBoss ? 1 : 0);

    // Stops

    void ArriveAtStage()
    {
        if (_ride?.Next is not { } stop) return;
        IsDriving = false;
        stop.MapNode = NodeOf(stop);
        StageReached.Publish(stop);
        SetSpeedState(IdleBikeSpeed.Stop, IdleSpeedChange.Down);
        if (IdleCurrentLapStageAPI.Find(EventId, stop.StageId) is { IsShowBikeStopAnimation: true }) StandAt(stop);
        else IdleCurrentLapStageAPI.RecordStage(EventId, stop.ChapterId, stop.StageId, (int)stop.Kind, isConditionMet: false,
            isFinished: false);
    }

    /// <summary>Shows the bike at a stop without the animation, which the player has already seen.</summary>
    void StandAt(IdleCourseDto stop)
    {
        _speed.Value = 0;
        _boostCountdown.Stop();
        SetState(IdleCharacterState.StopBikeForStageEvent, course: stop);
    }

    void StartStageStop()
    {
        if (_ride?.Next is not { } stop) return;
        var isStopping = _characterState.Value.State is IdleCharacterState.StartStopBikeForStageEvent
            or IdleCharacterState.EndStopBikeForStageEvent or IdleCharacterState.StopBikeForStageEvent;
        if (isStopping) return;
        EndBoostTime();
        AcquirePresent(mayBoost: false);
        PlayStopCurve(() => SetState(IdleCharacterState.StartStopBikeForStageEvent, course: stop),
            () => SetState(IdleCharacterState.EndStopBikeForStageEvent, course: stop));
    }

    Tween? _stopCurve;

    /// <summary>Slows down to the ordinary speed, rolls, and comes to a halt.</summary>
    void PlayStopCurve(Action onStart, Action onEnd)
    {
        StopBurst();
        var slow = SpeedLevels[0].BaseSpeed;
        _stopCurve = new Sequence().Then(Tween.Value(_speed.Value, slow, 1, Show).Ease(Ease.Linear)).Call(onStart).Pause(1)
            .Then(Tween.Value(slow, 0, 1, Show).Ease(Ease.Linear)).OnEnd(onEnd);

        void Show(float speed) => _speed.Value = speed;
    }

    MapNode NodeOf(IdleCourseDto stop) => stop.Kind == IdleCourseKind.Story
        ? new() { NodeType = NodeKind.NPC, LockState = StageState.UnLock, NpcUniqId = stop.CharacterUniqId }
        : new()
        {
            NodeType = NodeKind.Boss, LockState = StageState.UnLock, Label = stop.IsBoss ? LocalizedText.Get("literal-boss") : $"{stop.CourseNumber}",
            Bosses = EnemiesAt(stop)
        };

    /// <summary>The first three enemies at a stop. If there are bosses, only those.</summary>
    public List<ICharacterEntity> EnemiesAt(IdleCourseDto stop)
    {
        var enemies = StageKind.Of(StageType.Idle).BuildParameter(KeyOf(stop)).Enemies;
        var bosses = enemies.Where(enemy => enemy.Type.IsBoss()).ToList();
        return [.. (bosses.Count > 0 ? bosses : enemies).Take(3)
            .Select(enemy => CharacterMasterAPI.GetCharacterEntity(enemy.CharacterUniqId)).OfType<ICharacterEntity>()];
    }

    public async Task OpenStagePointAsync(IdleCourseDto stop)
    {
        if (EndIfOver()) return;
        if (stop.Kind != IdleCourseKind.Story) StageDetailRequested.Publish(KeyOf(stop));
        else if (StoryOf(stop.StoryId, IdleStoryTiming.Stage) is { } story)
        {
            var effect = EffectOf(IdleCourseEffectType.StageClear);
            await PlayAsync(story);
            await Shown(screen => screen.ShowCourseEffectAsync(effect));
            OpenTopScene();
        }
    }

    /// <summary>Each boss is introduced once a lap.</summary>
    public async Task IntroduceBossAsync(int stageId)
    {
        if (IdleStageAPI.GetStage(EventId, stageId) is not { BossStartStoryId: > 0 } stage
            || IdleCurrentLapStageAPI.Find(EventId, stageId) is { IsShowStartEffect: true }) return;
        if (StoryOf(stage.BossStartStoryId, IdleStoryTiming.None) is { } story) await PlayAsync(story);
        IdleCurrentLapStageAPI.SetShowStartEffect(EventId, stageId, true);
    }

    // What is shown when the player arrives

    /// <summary>Shows what has happened since the last visit, then starts the ride.</summary>
    public async Task RunTopScreenSequenceAsync(CancellationToken cancellation)
    {
        if (PlayerIdle is not { } player || _ride is null) return;
        var clear = (IdleClearType)player.LastClearType;
        var isFirst = MustShowSequenceFirst(clear);
        if (clear == IdleClearType.Lap && StoryOfBoss(player.LapBossStageId) is { } defeat) await PlayAsync(defeat);
        if (StoryToBeginWith(player, ref clear) is { } story)
        {
            await PlayAsync(story);
            if (story.Timing == IdleStoryTiming.Ending && await ShowCourseEndAsync(player, story)) return;
        }
        // A new player sees the ride before being told about the other course.
        var isNew = clear == IdleClearType.Opening;
        if (!isNew) await OpenLimitedCourseAsync(player);
        cancellation.ThrowIfCancellationRequested();
        await OfferPointsAdAsync(_pooledPoints);
        if (clear is IdleClearType.Opening or IdleClearType.Stage or IdleClearType.Chapter)
            await Shown(screen => screen.ShowCourseEffectAsync(EffectOf((IdleCourseEffectType)clear)));
        cancellation.ThrowIfCancellationRequested();
        IdleAPI.SetLastClear(EventId, IdleClearType.None, 0);
        StartDrive(isFirst);
        if (isNew) await OpenLimitedCourseAsync(player);
    }

    IdleStoryPlayDto? StoryToBeginWith(PlayerIdleRecord player, ref IdleClearType clear)
    {
        var isOpened = CourseType == IdleContentKind.Limited ? IsOpeningStoryShown : player.IsShowOpening;
        if (!isOpened)
        {
            clear = IdleClearType.Opening;
            UnlockChart(ChartOf(OpeningStoryId));
            return StoryOf(OpeningStoryId, IdleStoryTiming.Opening);
        }
        if (clear == IdleClearType.Chapter) return StoryOfBoss(player.LastClearId);
        if (clear != IdleClearType.Lap || StoryOf(player.LastClearId, IdleStoryTiming.Ending) is not { } ending) return null;
        if (CourseType == IdleContentKind.Normal)
            ending.Result = !player.IsShowNormalCompleteClearEffect && CompletesChart(ending.StoryId) ? IdleStoryResult.Complete
                : IdleStoryResult.Clear;
        return ending;
    }

    IdleStoryPlayDto? StoryOfBoss(int stageId) =>
        StoryOf(IdleStageAPI.GetStage(EventId, stageId)?.BossClearStoryId ?? 0, IdleStoryTiming.None);

    /// <summary>Whether this ending completes the story chart of the normal course.</summary>
    bool CompletesChart(int endingId)
    {
        var known = IdleChartAPI.GetCharts(EventId).Where(chart => chart.IsClear).Select(chart => chart.ChartId).ToHashSet();
        return IdleChartMasterAPI.GetCharts(IdleContentKind.Normal, EventId)
            .TrueForAll(chart => known.Contains(chart.ChartId) || IdleChartMasterAPI.ParseIdList(chart.StoryIds).Contains(endingId));
    }

    /// <summary>Shows what the player has achieved. The limited course is over with its ending, and the player returns to the normal one.</summary>
    /// <returns>Whether the player has been moved to the other course.</returns>
    async Task<bool> ShowCourseEndAsync(PlayerIdleRecord player, IdleStoryPlayDto ending)
    {
        if (CourseType == IdleContentKind.Normal)
        {
            await Shown(screen => screen.ShowLapAsync(player.MileageNormalLap, ChartOf(ending.StoryId)?.Title ?? "",
                CompletesChart(ending.StoryId)));
            return false;
        }
        if (player.IsShowClearLimitedCoursePopup) return false;
        await Shown(screen => screen.ShowLimitedCourseClearAsync());
        RecordStore.Instance.InTransaction(() =>
        {
            RecordStore.Instance.Change(player, row => row.IsShowClearLimitedCoursePopup = true);
            // Only the limited course is over: the lap on the normal course continues.
            IdleAPI.SetLastClear(EventId, IdleClearType.None, 0);
        });
        SelectCourse(IdleContentKind.Normal);
        return true;
    }

    /// <summary>The courier who opens the limited course, for players who don't own them yet.</summary>
    public CharacterSummaryDto? LimitedCourseOpener =>
        EventMaster is { } master ? AppealItems.Character(master.LimitedUnlockConditionValue, null) : null;

    /// <summary>Opens the limited course if the player owns its courier, and tells them. If they leave before that, they are told next time.</summary>
    async Task OpenLimitedCourseAsync(PlayerIdleRecord player)
    {
        var opener = EventMaster!.LimitedUnlockConditionValue;
        if (player.CurrentLimitedChapterId < 1 && IdleChapterAPI.GetFirstChapter(EventId, IdleContentKind.Limited) is { } first
            && CharacterAPI.IsOwned(opener))
            RecordStore.Instance.InTransaction(() => UnlockLimitedCourse(player, first.ChapterId));
        if (!player.IsLimitedCourseNews) return;
        await Shown(screen => screen.ShowLimitedCourseOpenAsync(CharacterMasterAPI.GetCharacterEntity(opener)?.SkinName ?? ""));
        RecordStore.Instance.Change(player, row => row.IsLimitedCourseNews = false);
    }

    void UnlockLimitedCourse(PlayerIdleRecord player, int firstChapterId)
    {
        RecordStore.Instance.Change(player, row =>
        {
            row.MileageLimitedLap = 1;
            row.CurrentLimitedChapterId = firstChapterId;
            row.IsLimitedCourseNews = true;
        });
        UnlockChart(IdleChartMasterAPI.GetChartOfStory(EventId, IdleContentKind.Limited, IdleEventConstants.GetInt("limited_op_story_id")));
        UnlockChart(IdleChartMasterAPI.GetChartOfChapter(EventId, firstChapterId));
    }

    /// <summary>Whether something has to be shown before the ride. Afterwards, the riders enter from the side.</summary>
    bool MustShowSequenceFirst(IdleClearType clear)
    {
        if (clear is IdleClearType.Opening or IdleClearType.Stage or IdleClearType.Chapter or IdleClearType.Lap) return true;
        return CourseType == IdleContentKind.Normal ? PlayerIdle is { IsShowOpening: false } : !IsOpeningStoryShown;
    }

    bool IsOpeningStoryShown => IdleStoryAPI.GetStories(EventId).Exists(row => row.StoryId == OpeningStoryId && row.IsShown);

    IdleCourseEffectDto EffectOf(IdleCourseEffectType effect)
    {
        var chapter = _chapterInfo.Value!;
        return new(IdleCourseUtility.GetChapterNumberInCourse(chapter.ChapterId, CourseType), effect, chapter.CurrentCourseNumber,
            chapter.CourseCount);
    }

    /// <summary>A screen that fails must not hold up the ride.</summary>
    async Task Shown(Func<IIdleEventScreen, Task> show)
    {
        if (_screen is not { } screen) return;
        try
        {
            await show(screen);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Log.Exception(failure);
        }
    }

    // Stories

    IdleStoryPlayDto? StoryOf(int storyId, IdleStoryTiming timing) =>
        IdleStoryMasterAPI.GetStory(EventId, storyId) is { } story ? new(storyId, "IdleEvent/" + story.StoryJsonPath, timing)
        { IsKnown = timing == IdleStoryTiming.Opening && IdleStoryAPI.IsShownByName(story.StoryJsonPath) } : null;

    IIdleChartData? ChartOf(int storyId) => IdleChartMasterAPI.GetChartOfStory(EventId, CourseType, storyId);

    async Task PlayAsync(IdleStoryPlayDto story)
    {
        _choices.Clear();
        await Shown(screen => screen.PlayStoryAsync(story));
        FinishStory(story);
    }

    Task ReplayStoriesAsync(IReadOnlyList<int> storyIds) =>
        Shown(screen => screen.ReplayStoriesAsync([.. storyIds.Select(id => StoryOf(id, IdleStoryTiming.None)).OfType<IdleStoryPlayDto>()]));

    void FinishStory(IdleStoryPlayDto story)
    {
        var before = CountClearedCharts();
        RecordStore.Instance.InTransaction(() =>
        {
            FinishStop(story.StoryId);
            IdleStoryAPI.MarkShown(EventId, story.StoryId);
            switch (story.Timing)
            {
                case IdleStoryTiming.Opening:
                    RecordStore.Instance.Change(PlayerIdle, row => row.IsShowOpening = true);
                    ClearChart(story.StoryId);
                    IdleMileageAPI.SkipElapsedTime(EventId);
                    break;
                case IdleStoryTiming.Ending:
                    ClearChart(story.StoryId);
                    if (story.Result == IdleStoryResult.Complete)
                        RecordStore.Instance.Change(PlayerIdle, row => row.IsShowNormalCompleteClearEffect = true);
                    break;
                case IdleStoryTiming.Stage:
                    IdleAPI.SetLastClear(EventId, IdleClearType.Stage, 0);
                    IdleMileageAPI.ResetMileageOfStage(EventId, story.StoryId);
                    break;
            }
        });
        if (story.Timing == IdleStoryTiming.Opening) Analytics.IdleOpStoryComplete(EventId);
        if (story.Timing == IdleStoryTiming.Ending)
        {
            var now = CountClearedCharts();
            if (now != before && now == IdleChartMasterAPI.GetCharts(CourseType, EventId).Count)
                Analytics.IdleCompleteStoryChartCount(EventId, CourseType);
        }
        if (story.Timing is IdleStoryTiming.Opening or IdleStoryTiming.Stage) ReadRide();
    }

    int CountClearedCharts() => IdleChartAPI.GetChartsOfMap(EventId, CourseType).Count(chart => chart.IsClear);

    void ClearChart(int storyId)
    {
        if (ChartOf(storyId) is { } chart) IdleChartAPI.Clear(EventId, chart.ChartId);
    }

    void UnlockChart(IIdleChartData? chart) => RecordStore.Instance.InTransaction(() =>
    {
        if (chart is not null && IdleChartAPI.Unlock(EventId, chart.ChartId))
            PlayerMissionAPI.AddProgressByKey(MissionKeys.IdleUnlockStoryChart);
    });

    /// <summary>Marks the stop of this story as finished, and saves the player's choices, which decide how the course continues.</summary>
    void FinishStop(int storyId)
    {
        var stage = IdleStageAPI.GetStageOfStory(EventId, storyId);
        if (stage is not null && _choices.Count == 0)
            IdleCurrentLapStageAPI.RecordStage(EventId, stage.ChapterId, stage.StageId, stage.StageType, isConditionMet: false,
                isFinished: true);
        foreach (var choice in _choices)
        {
            if (stage is not null)
            {
                ActionLog.Send(ActionLogType.IdleEventConditionFlag,
                    $"{stage.StageId}, {storyId}, {IdleAPI.GetMileageLap(EventId, CourseType)}, {choice.Param4}");
                IdleCurrentLapStageAPI.RecordStage(EventId, stage.ChapterId, stage.StageId, stage.StageType, NumberText.OrZero(choice.Param4) != 0,
                    isFinished: true);
            }
            IdleStorySelectAPI.AddSelection(EventId, storyId, NumberText.OrZero(choice.Param5));
        }
        _choices.Clear();
    }

    // Courses

    public void SelectCourse(IdleContentKind course)
    {
        // The distance ridden so far belongs to the old course.
        CatchUp(TimeUtility.NowSeconds);
        IsDriving = false;
        RecordStore.Instance.Change(PlayerIdle, row => row.CurrentIdleMapType = (int)course);
        ReadRide();
        OpenTopScene();
    }
}
