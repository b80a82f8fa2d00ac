/*
 * Looks up the idle event's stages and their levels in master data, which keeps normal and limited
 * content in separate tables. The id passed in decides the table: stage, chapter and story ids all
 * go through KindOfStage, and only a Limited result leads to the limited one. Stages are then
 * matched by event id and own id together, levels by stage id alone. IdleStageLevelAPI asks
 * IdleStageAPI for the kind, so a stage and its levels come from tables of the same kind.
 */
namespace Ostra;

/// <summary>The stages along the road of the idle event, in the order in which they are met.</summary>
public static class IdleStageAPI
{
    /// <summary>
    /// The event id is part of the key, so the same stage id under two events gives two separate
    /// entries.
    /// </summary>
    static readonly MasterIndex<IIdleStageData, (int Idle, int Stage)> Stages = new(row => (row.IdleId, row.StageId));
    static readonly MasterIndex<IIdleStageData, (int Idle, int Chapter)> StagesByChapter = new(row => (row.IdleId, row.ChapterId));

    static IdleMasterContainer Rows => DataContainers.Instance.Idle;

    public static IReadOnlyList<IdleStageNormalEntity> GetNormalStages() => Rows.IdleStageNormalList.OrEmpty();
    public static IReadOnlyList<IdleStageLimitedEntity> GetLimitedStages() => Rows.IdleStageLimitedList.OrEmpty();
    public static IReadOnlyList<IdleBossLevelRateEntity> GetStageValues() => Rows.IdleBossLevelRateList.OrEmpty();
    public static IReadOnlyList<IdleStageBikeWashEntity> GetStageExtras() => Rows.IdleStageBikeWashList.OrEmpty();

    /// <summary>
    /// Here the chapter id, not a stage id, chooses the table.
    /// </summary>
    public static IReadOnlyList<IIdleStageData> GetStagesOfChapter(int idleId, int chapterId) =>
        StagesByChapter.All(TableOf(chapterId), (idleId, chapterId));
    public static IIdleStageData? GetStage(int idleId, int stageId) => Stages.Find(TableOf(stageId), (idleId, stageId));
    public static IIdleStageData? GetStageOfStory(int idleId, int storyId) =>
        TableOf(storyId).OrEmpty().FirstOrDefault(row => row.IdleId == idleId && row.StoryId == storyId);

    /// <summary>
    /// Compares with the last row of the chapter in the order of the list, not with the highest
    /// stage id, so the row order matters. An unknown stage gives false.
    /// </summary>
    public static bool IsLastStageOfChapter(int idleId, int stageId)
    {
        if (GetStage(idleId, stageId) is not { } stage) return false;
        return GetStagesOfChapter(idleId, stage.ChapterId).LastOrDefault()?.StageId == stageId;
    }

    /// <summary>Returns where the bike is washed before this stage, or null.</summary>
    public static IdleStageBikeWashEntity? GetStageExtra(int idleId, int stageId) =>
        GetStageExtras().FirstOrDefault(row => row.IdleId == idleId && row.StageId == stageId);
    public static IdleContentKind KindOfStage(int stageId) => IdleCourseUtility.GetCourseType(stageId);

    /// <summary>
    /// Each kind other than Limited falls back to the normal table. The result can be null, so
    /// callers pass it through OrEmpty or to an index that accepts null.
    /// </summary>
    static IReadOnlyList<IIdleStageData>? TableOf(int id) =>
        KindOfStage(id) == IdleContentKind.Limited ? Rows.IdleStageLimitedList : Rows.IdleStageNormalList;
}

/// <summary>The levels of the idle event's stages.</summary>
public static class IdleStageLevelAPI
{
    static readonly MasterIndex<IIdleBattleStageData, int> LevelsByStage = new(row => row.StageId);

    static IdleMasterContainer Rows => DataContainers.Instance.Idle;

    public static IReadOnlyList<IdleBattleStageNormalEntity> GetNormalLevels() => Rows.IdleBattleStageNormalList.OrEmpty();
    public static IReadOnlyList<IdleBattleStageLimitedEntity> GetLimitedLevels() => Rows.IdleBattleStageLimitedList.OrEmpty();

    public static IReadOnlyList<IIdleBattleStageData> GetStageLevels(int stageId)
    {
        var isLimited = IdleStageAPI.KindOfStage(stageId) == IdleContentKind.Limited;
        return LevelsByStage.All(isLimited ? Rows.IdleBattleStageLimitedList : Rows.IdleBattleStageNormalList, stageId);
    }

    /// <summary>
    /// Null when the stage has no row for exactly this level; no nearby level is substituted.
    /// </summary>
    public static IIdleBattleStageData? GetStageLevel(int stageId, int level) =>
        GetStageLevels(stageId).FirstOrDefault(row => row.StageLevel == level);
}
