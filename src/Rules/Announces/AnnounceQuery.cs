/*
 * Reads the news tables from the master data and filters them by period and version, or by
 * announcement id. A missing table reads as empty, so callers needn't check for null.
 */
namespace Ostra;

/// <summary>The news, with the gachas and awakenings that belong to it.</summary>
public static class AnnounceQuery
{
    public static IReadOnlyList<AnnounceV2Entity> GetAnnounces() => DataContainers.Instance.FastDeploy.AnnounceV2List ?? [];
    public static IReadOnlyList<AnnounceGachaDataEntity> GetAnnounceGachaData() =>
        DataContainers.Instance.Outgame.AnnounceGachaDataList ?? [];
    public static IReadOnlyList<AnnounceAwakeningDataEntity> GetAnnounceAwakeningData() =>
        DataContainers.Instance.Outgame.AnnounceAwakeningDataList ?? [];

    /// <summary>
    /// The period is checked during the call, and the result is a new list that doesn't follow
    /// later changes.
    /// </summary>
    public static List<AnnounceV2Entity> GetOpenAnnounces() =>
        [.. GetAnnounces().Where(news => TimeUtility.IsWithinPeriodForVersion(news.StartDate, news.EndDate, news.VersionIos, news.VersionAndroid))];

    /// <summary>
    /// Gives an empty list if no row has this id.
    /// </summary>
    public static List<AnnounceGachaDataEntity> GetAnnounceGachaData(int announceId) =>
        [.. GetAnnounceGachaData().Where(row => row.AnnounceId == announceId)];

    public static List<AnnounceAwakeningDataEntity> GetAnnounceAwakeningData(int announceId) =>
        [.. GetAnnounceAwakeningData().Where(row => row.AnnounceId == announceId)];
}
