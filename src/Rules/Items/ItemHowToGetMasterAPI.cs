namespace Ostra;

/// <summary>Tells the player how to get costumes and skill voices.</summary>
public static class ItemHowToGetMasterAPI
{
    public static IReadOnlyList<SkinVoiceHowToGetEntity> GetRows() => DataContainers.Instance.Outgame.SkinVoiceHowToGetList.OrEmpty();

    /// <summary>Returns null for all other types of items.</summary>
    public static SkinVoiceHowToGetEntity? Find(ItemType type, int itemId)
    {
        if (type is not (ItemType.AnotherCostume or ItemType.SkillVoice)) return null;
        return GetRows().FirstOrDefault(row => row.ItemType == (int)type && row.ItemId == itemId && IsAvailable(row));
    }

    static bool IsAvailable(SkinVoiceHowToGetEntity row) =>
        TimeUtility.IsWithinPeriodForVersion(row.AvailableStartDate, row.AvailableEndDate, row.VersionIos, row.VersionAndroid);
}
