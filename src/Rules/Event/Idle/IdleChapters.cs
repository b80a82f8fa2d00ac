using System.Globalization;

namespace Ostra;

/// <summary>Advances the player through the idle event: to the next stage, the next chapter or the next lap.</summary>
public static class IdleChapters
{
    /// <summary>Records a cleared stage, and advances the player.</summary>
    /// <param name="movesUsed">Null if the stage was skipped.</param>
    public static void Advance(int idleId, int stageId, StageType type, int level, int? movesUsed = null)
    {
        var kind = IdleStageAPI.KindOfStage(stageId);
        if (IdleStageAPI.GetStage(idleId, stageId) is not { } stage) return;
        var isConditionMet = IdleCourseUtility.IsStageConditionMet(stage, type, level, movesUsed);
        IdleCurrentLapStageAPI.RecordStage(idleId, stage.ChapterId, stageId, stage.StageType, isConditionMet, isFinished: true);
        if (IdleAPI.Find(idleId) is not { } progress) return;

        var clear = (IdleClearType)progress.LastClearType;
        if (clear is not (IdleClearType.Chapter or IdleClearType.Lap))
        {
            if (IdleStageAPI.IsLastStageOfChapter(idleId, stageId)) clear = FinishChapter(idleId, stageId, stage.ChapterId, kind);
            else IdleAPI.SetLastClear(idleId, clear, stageId);
        }
        if (clear == IdleClearType.Lap) IdleCurrentLapStageAPI.ResetMap(idleId, kind);
    }

    static IdleClearType FinishChapter(int idleId, int stageId, int chapterId, IdleContentKind kind)
    {
        if (IdleChapterAPI.GetChapter(idleId, chapterId) is not { } chapter) return IdleClearType.Stage;
        var isMet = IdleCurrentLapStageAPI.CountConditionMet(idleId, chapterId) >= chapter.FlagCount;
        var chart = IdleChartMasterAPI.GetChartOfChapter(idleId, chapterId);
        if (chapter.FlagCount > 0)
        {
            var lastStory = IdleChartMasterAPI.ParseIdList(chart?.StoryIds ?? "").LastOrDefault();
            var lap = IdleAPI.GetMileageLap(idleId, kind);
            ActionLog.Send(ActionLogType.IdleEventConditionFlag,
                string.Create(CultureInfo.InvariantCulture, $"{stageId}, {lastStory}, ,{lap}, {(isMet ? 1 : 0)}"));
        }
        if (chart is not null) IdleChartAPI.Clear(idleId, chart.ChartId);
        PlayerMissionAPI.AddProgressByKey(MissionKeys.IdleClearChapterCount);
        Analytics.IdleClearChapterCount(idleId, kind, chapterId);
        IdleMileageAPI.ResetMileage(idleId, kind);

        var next = isMet ? chapter.FlagClearNextChapterId : chapter.FlagNotClearNextChapterId;
        if (next > 0)
        {
            IdleAPI.SetCurrentChapter(idleId, next);
            Unlock(idleId, IdleChartMasterAPI.GetChartOfChapter(idleId, next));
            IdleAPI.SetLastClear(idleId, IdleClearType.Chapter, stageId);
            return IdleClearType.Chapter;
        }
        var story = isMet ? chapter.FlagClearStoryId : chapter.FlagNotClearStoryId;
        Unlock(idleId, IdleChartMasterAPI.GetChartOfStory(idleId, kind, story));
        IdleAPI.AddLap(idleId, kind, stageId);
        PlayerMissionAPI.AddProgressByKey(MissionKeys.IdleClearLapCount);
        if (IdleChapterAPI.GetFirstChapter(idleId, kind) is { } first) IdleAPI.SetCurrentChapter(idleId, first.ChapterId);
        IdleAPI.SetLastClear(idleId, IdleClearType.Lap, story);
        return IdleClearType.Lap;
    }

    static void Unlock(int idleId, IIdleChartData? chart)
    {
        if (chart is not null && IdleChartAPI.Unlock(idleId, chart.ChartId))
            PlayerMissionAPI.AddProgressByKey(MissionKeys.IdleUnlockStoryChart);
    }
}
