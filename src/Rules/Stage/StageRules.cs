namespace Ostra;

/// <summary>Stages that a skip ticket can't clear. For special stages, the id is that of the series.</summary>
public static class StageExceptionMasterAPI
{
    static readonly MasterIndex<SkipNgStageEntity, (int Type, int Id)> Stages = new(row => (row.StageType, row.StageId));

    public static IReadOnlyList<SkipNgStageEntity> GetRows() => DataContainers.Instance.Ingame.SkipNgStageList.OrEmpty();
    public static bool IsSkipTarget(StageType type, int stageId) =>
        Stages.Find(DataContainers.Instance.Ingame.SkipNgStageList, ((int)type, stageId)) is null;
}

/// <summary>The conditions of stages in the idle event. How many the player meets in a chapter decides which chapter or ending follows.</summary>
public static class StageClearConditionMasterAPI
{
    public static IReadOnlyList<StageClearConditionEntity> GetRows() => DataContainers.Instance.Ingame.StageClearConditionList.OrEmpty();
    public static StageClearConditionEntity? Find(int conditionId) => GetRows().FirstOrDefault(row => row.ConditionId == conditionId);
}
