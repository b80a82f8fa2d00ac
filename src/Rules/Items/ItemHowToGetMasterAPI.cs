namespace Ostra;

/// <summary>Tells the player how to get costumes and skill voices.</summary>
public static class ItemHowToGetMasterAPI
{
    public static IReadOnlyList<SkinVoiceHowToGetEntity> GetRows() => DataContainers.Instance.Outgame.SkinVoiceHowToGetList.OrEmpty();

    /// <summary>Returns null for all other types of items.</summary>
    public static SkinVoiceHowToGetEntity? Find(ItemType type, int itemId) => type is not (ItemType.AnotherCostume or ItemType.SkillVoice) ? null
        : GetRows().FirstOrDefault(row => row.ItemType == (int)type && row.ItemId == itemId
            && TimeUtility.IsWithinPeriodForVersion(row.AvailableStartDate, row.AvailableEndDate, row.VersionIos, row.VersionAndroid));
}
