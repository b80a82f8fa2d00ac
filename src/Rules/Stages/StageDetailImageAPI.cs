namespace Ostra;

/// <summary>Bosses that enter a stage with a picture and a voice of their own.</summary>
public static class StageDetailImageAPI
{
    public static IReadOnlyList<BossAppearSettingEntity> GetStageDetailImageEntities() => DataContainers.Instance.Ingame.BossAppearSettingList.OrEmpty();

    public static BossAppearSettingEntity? GetStageDetailImageEntity(string stageDetailId) =>
        DataContainers.Instance.Ingame.BossAppearSettingList?.Find(row => row.StageDetailId == stageDetailId);
}
