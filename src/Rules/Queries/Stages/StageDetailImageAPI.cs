namespace Ostra;

/// <summary>Bosses that enter a stage with a picture and a voice of their own.</summary>
public static class StageDetailImageAPI
{
    static readonly MasterIndex<BossAppearSettingEntity, string> Images = new(row => row.StageDetailId);

    public static IReadOnlyList<BossAppearSettingEntity> GetStageDetailImageEntities() => DataContainers.Instance.Ingame.BossAppearSettingList.OrEmpty();

    public static BossAppearSettingEntity? GetStageDetailImageEntity(string stageDetailId) => Images.Find(DataContainers.Instance.Ingame.BossAppearSettingList, stageDetailId);

    /// <param name="marathonId">The event of a marathon stage.</param>
    /// <param name="idleStageLevel">The level at which a stage of the idle event is played.</param>
    public static BossAppearSettingEntity? GetStageDetailImageEntity(int stageId, StageType type, int marathonId = 0, int idleStageLevel = 0)
    {
        var stage = type switch
        {
            StageType.Normal => StageMasterAPI.GetMapStage(stageId),
            StageType.Training => TrainingStageMasterAPI.GetAnyTrainingStage(stageId),
            StageType.Marathon => MarathonStageMasterAPI.GetStageEntity(marathonId, stageId),
            StageType.Raid => RaidStageMasterAPI.GetStageByRaidStageId(stageId),
            StageType.Special => SpecialStageMasterAPI.GetSpecialStage(stageId),
            StageType.Idle => IdleStageLevelAPI.GetStageLevel(stageId, idleStageLevel) as IStageData,
            _ => null,
        };
        return stage is null ? null : GetStageDetailImageEntity(stage.StageDetailId);
    }
}
