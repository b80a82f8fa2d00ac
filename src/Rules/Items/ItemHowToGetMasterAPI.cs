namespace Ostra;

/// <summary>Where costumes and skill voices are to be had.</summary>
public static class ItemHowToGetMasterAPI
{
    public static IReadOnlyList<SkinVoiceHowToGetEntity> GetRows() => DataContainers.Instance.Outgame.SkinVoiceHowToGetList.OrEmpty();

    /// <summary>None for every other kind of item.</summary>
    public static SkinVoiceHowToGetEntity? Find(ItemType type, int itemId) => type is not (ItemType.AnotherCostume or ItemType.SkillVoice) ? null
        : GetRows().FirstOrDefault(row => row.ItemType == (int)type && row.ItemId == itemId
            && TimeUtility.IsWithinPeriodForVersion(row.AvailableStartDate, row.AvailableEndDate, row.VersionIos, row.VersionAndroid));
}
