/*
 * Looks up the scratch lottery's master data: events, their prizes, and prizes reserved for single
 * players. Each method filters one of three lists taken from the data container, and nothing is
 * written or kept here. An event or prize that isn't found gives null, while the methods that
 * return lists give an empty one.
 */
namespace Ostra;

/// <summary>The scratch lottery.</summary>
public static class ScratchMasterAPI
{
    /// <summary>
    /// Fetched anew on each access, so no reference to an old container is held after the data is
    /// replaced.
    /// </summary>
    static ScratchMasterContainer Rows => DataContainers.Instance.Scratch;

    public static IReadOnlyList<ScratchBaseEntity> GetEvents() => Rows.ScratchBaseList.OrEmpty();
    public static IReadOnlyList<ScratchPrizeEntity> GetPrizes() => Rows.ScratchPrizeList.OrEmpty();
    public static IReadOnlyList<ScratchCampaignUsersEntity> GetCampaignPrizes() => Rows.ScratchCampaignUsersList.OrEmpty();

    public static ScratchBaseEntity? GetEvent(int eventId) => GetEvents().FirstOrDefault(row => row.ScratchEventId == eventId);

    /// <summary>Returns the event that runs now, or whose prizes can still be collected.</summary>
    public static ScratchBaseEntity? GetCurrentEvent() =>
        GetEvents().FirstOrDefault(row => TimeUtility.IsWithinPeriod(row.StartDate, row.PrizeReceiveEndDate));

    public static ScratchPrizeEntity? GetPrize(int uniqId) => GetPrizes().FirstOrDefault(row => row.UniqId == uniqId);
    /// <summary>
    /// A grade is only meaningful within its group. If a group had two rows of one grade, the first
    /// in the list would be returned.
    /// </summary>
    public static ScratchPrizeEntity? GetPrizeByGrade(int groupId, int prizeGrade) =>
        GetPrizes().FirstOrDefault(row => row.GroupId == groupId && row.PrizeGrade == prizeGrade);
    public static List<ScratchPrizeEntity> GetPrizes(int groupId) => [.. GetPrizes().Where(row => row.GroupId == groupId)];

    /// <summary>Returns the prizes that are reserved for one player.</summary>
    public static List<ScratchCampaignUsersEntity> GetCampaignPrizes(int campaignId, string userId) =>
        [.. GetCampaignPrizes().Where(row => row.CampaignId == campaignId && row.UserId == userId)];
}
