using Ostra.InGame;

namespace Ostra;

/// <summary>The stages of the lap that the player is riding.</summary>
public static class IdleCurrentLapStageAPI
{
    static List<PlayerIdleCurrentLapStageRecord> Rows => Player.PlayerIdleCurrentLapStageList;

    public static IReadOnlyList<PlayerIdleCurrentLapStageRecord> GetAll() => Rows;
    public static PlayerIdleCurrentLapStageRecord? Find(int idleId, int stageId) =>
        Rows.Find(row => row.IdleId == idleId && row.StageId == stageId);
    public static List<PlayerIdleCurrentLapStageRecord> GetChapterStages(int idleId, int chapterId) =>
        Rows.FindAll(row => row.IdleId == idleId && row.ChapterId == chapterId);
    public static int CountConditionMet(int idleId, int chapterId) => GetChapterStages(idleId, chapterId).Count(row => row.IsConditionFlag);

    /// <summary>
    /// Records the state of a stage. Once its condition is met, it stays met for this lap. The bike waits at the stage, and rides on when it is finished.
    /// </summary>
    public static void RecordStage(int idleId, int chapterId, int stageId, int stageType, bool isConditionMet, bool isFinished)
    {
        var stage = Find(idleId, stageId) ?? new()
        {
            Id = Store.NextId<PlayerIdleCurrentLapStageRecord>(), IdleId = idleId, ChapterId = chapterId, StageId = stageId,
            StageType = stageType,
        };
        var isNewlyFinished = isFinished && !stage.IsFinishStage;
        if (isNewlyFinished) IdleMileageAPI.SkipElapsedTime(idleId);
        if (stage.IsConditionFlag && !isNewlyFinished) return;
        Store.Change(stage, row =>
        {
            row.IsShowBikeStopAnimation = true;
            row.IsConditionFlag |= isConditionMet;
            row.IsFinishStage = isFinished;
        });
    }

    public static void ResetMap(int idleId, IdleContentKind kind)
    {
        var stages = Rows.FindAll(row => row.IdleId == idleId && IdleCourseUtility.GetCourseType(row.StageId) == kind);
        Store.ChangeList(stages, row =>
        {
            row.IsConditionFlag = false;
            row.IsShowBikeStopAnimation = false;
            row.IsFinishStage = false;
            row.IsShowStartEffect = false;
        });
    }

    public static void SetShowStartEffect(int idleId, int stageId, bool isShown) =>
        Store.Change(Find(idleId, stageId), row => row.IsShowStartEffect = isShown);

    /// <summary>Repairs the data of one event, in which three stages were marked as finished by mistake, so that players couldn't ride on.</summary>
    public static void FixFinishFlags()
    {
        const int spoiltEvent = 25;
        int[] spoiltStages = [60, 63, 1_000_016];
        var spoilt = Rows.FindAll(row => row.IdleId == spoiltEvent && row.IsFinishStage && spoiltStages.Contains(row.StageId));
        Store.ChangeList(spoilt, row => row.IsFinishStage = false);
    }
}

/// <summary>The best results in the battles on the way, for each level.</summary>
public static class IdleBattleStageAPI
{
    public static IReadOnlyList<PlayerIdleBattleStageRecord> GetAll() => Player.PlayerIdleBattleStageList;
    public static PlayerIdleBattleStageRecord? Find(int stageId, int stageLevel) =>
        Player.PlayerIdleBattleStageList.Find(row => row.StageId == stageId && row.StageLevel == stageLevel);
    public static PlayerIdleBattleStageRecord GetOrCreate(int stageId, int stageLevel) =>
        Find(stageId, stageLevel) ?? Store.Add(new PlayerIdleBattleStageRecord { StageId = stageId, StageLevel = stageLevel });

    public static void RecordClear(int stageId, int stageLevel, int rank, int score) => Store.InTransaction(() =>
    {
        Store.Change(GetOrCreate(stageId, stageLevel), row =>
        {
            row.ClearCount++;
            row.ClearRank = Math.Max(row.ClearRank, rank);
            row.Score = Math.Max(row.Score, score);
            if (rank == (int)ScoreRank.S) row.IsReceiveSRankReward = true;
        });
        StatusAPI.IncrementStageClearCount();
    });
}

/// <summary>The story charts that the player has opened and read.</summary>
public static class IdleChartAPI
{
    static List<PlayerIdleChartRecord> Rows => Player.PlayerIdleChartList;

    public static IReadOnlyList<PlayerIdleChartRecord> GetAll() => Rows;
    public static List<PlayerIdleChartRecord> GetCharts(int idleId) => Rows.FindAll(row => row.IdleId == idleId);
    public static List<PlayerIdleChartRecord> GetChartsOfMap(int idleId, IdleContentKind kind) =>
        GetCharts(idleId).FindAll(row => IdleCourseUtility.GetCourseType(row.ChartId) == kind);

    public static PlayerIdleChartRecord GetOrCreate(int idleId, int chartId) =>
        Rows.Find(row => row.IdleId == idleId && row.ChartId == chartId) ?? Store.Add(new PlayerIdleChartRecord { IdleId = idleId, ChartId = chartId });

    /// <returns>Whether it was still closed.</returns>
    public static bool Unlock(int idleId, int chartId)
    {
        var chart = GetOrCreate(idleId, chartId);
        return !chart.IsUnlock && Store.Change(chart, row => row.IsUnlock = true);
    }

    /// <summary>Marks a chart as read. Returns false if it already was.</summary>
    public static bool Clear(int idleId, int chartId)
    {
        var chart = GetOrCreate(idleId, chartId);
        if (chart.IsClear) return false;
        return Store.Change(chart, row =>
        {
            row.IsClear = true;
            row.IsUnlock = true;
        });
    }
}
