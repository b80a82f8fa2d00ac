namespace Ostra;

/// <summary>Bosses that enter a stage with a picture and a voice of their own.</summary>
public static class StageDetailImageAPI
{
    static readonly MasterIndex<BossAppearSettingEntity, string> Images = new(row => row.StageDetailId);

    public static IReadOnlyList<BossAppearSettingEntity> GetStageDetailImageEntities() =>
        DataContainers.Instance.Ingame.BossAppearSettingList.OrEmpty();

    public static BossAppearSettingEntity? GetStageDetailImageEntity(string stageDetailId) =>
        Images.Find(DataContainers.Instance.Ingame.BossAppearSettingList, stageDetailId);
}
