namespace Ostra;

/// <summary>Whether the offer wall is shown, for each version of the client.</summary>
public static class OfferWallAPI
{
    public static IReadOnlyList<OfferWallConditionEntity> GetSettingEntities() =>
        DataContainers.Instance.FastDeploy.OfferWallConditionList.OrEmpty();

    /// <summary>Returns the row for the newest version that this client has reached. A row without a version is the last choice.</summary>
    public static OfferWallConditionEntity? GetSettingEntity() =>
        GetSettingEntities().Where(row => AppVersionCheck.IsCurrentAppAtLeast(row.VersionIos, row.VersionAndroid)).MaxBy(PriorityOf);

    static (int, int, int, int) PriorityOf(OfferWallConditionEntity row) =>
        Version.TryParse(row.VersionAndroid, out var version) ? (version.Major, version.Minor, version.Build, row.Id) : (-1, -1, -1, row.Id);
}
