namespace Ostra;

/// <summary>Stages that a skip ticket can't clear.</summary>
public static class StageExceptionMasterAPI
{
    static readonly MasterIndex<SkipNgStageEntity, (int Type, int Id)> Stages = new(row => (row.StageType, row.StageId));

    public static IReadOnlyList<SkipNgStageEntity> GetRows() => DataContainers.Instance.Ingame.SkipNgStageList.OrEmpty();
    public static bool IsSkipTarget(StageType type, int stageId) =>
        Stages.Find(DataContainers.Instance.Ingame.SkipNgStageList, ((int)type, stageId)) is null;
}

/// <summary>What a stage of the idle event demands for its bonus.</summary>
public static class StageClearConditionMasterAPI
{
    public static IReadOnlyList<StageClearConditionEntity> GetRows() => DataContainers.Instance.Ingame.StageClearConditionList.OrEmpty();
    public static StageClearConditionEntity? Find(int conditionId) => GetRows().FirstOrDefault(row => row.ConditionId == conditionId);
}
