/*
 * Looks up passes, their details and their rewards in the master data container; nothing here
 * writes. Methods with "Open" in their name also check IsOpen, while the others find rows whatever
 * their period. A pass has details, each detail refers to a division, and the rewards are stored
 * by division and then filtered by detail. GetRewardsByDivision goes through all three steps.
 */
namespace Ostra;

/// <summary>The game passes of all types, and what the training passes give.</summary>
public static class GamePassMasterAPI
{
    /// <summary>
    /// Read from the container on each access, so no table is kept here. Its lists can be null,
    /// hence OrEmpty and the null checks below.
    /// </summary>
    static GamePassMasterContainer Rows => DataContainers.Instance.GamePass;

    public static IReadOnlyList<GamePassBaseEntity> GetGamePasses() => Rows.GamePassBaseList.OrEmpty();
    public static IReadOnlyList<GamePassDetailEntity> GetGamePassDetails() => Rows.GamePassDetailList.OrEmpty();

    public static GamePassBaseEntity? FindOpenGamePass(int gamePassId) =>
        Rows.GamePassBaseList?.Find(row => row.GamePassId == gamePassId && row.IsOpen());
    /// <summary>
    /// If several passes of the type are open, the first in the table wins.
    /// </summary>
    public static GamePassBaseEntity? FindOpenGamePassByType(GamePassType type) =>
        Rows.GamePassBaseList?.Find(row => row.GamePassType == (int)type && row.IsOpen());
    /// <summary>
    /// Returns null if the pass exists but has another type, so it also serves as a type check, as
    /// in GamePassAPI.GrantPremium.
    /// </summary>
    public static GamePassBaseEntity? FindGamePass(int gamePassId, GamePassType type) =>
        Rows.GamePassBaseList?.Find(row => row.GamePassId == gamePassId && row.GamePassType == (int)type);
    public static List<GamePassBaseEntity> GetOpenGamePasses() => [.. GetGamePasses().Where(row => row.IsOpen())];

    public static GamePassDetailEntity? FindDetail(int gamePassId, int detailId) =>
        Rows.GamePassDetailList?.Find(row => row.GamePassId == gamePassId && row.GamePassDetailId == detailId);
    public static GamePassDetailEntity? FindOpenDetail(int gamePassId, int detailId) =>
        Rows.GamePassDetailList?.Find(row => row.GamePassId == gamePassId && row.GamePassDetailId == detailId && row.IsOpen());
    public static GamePassDetailEntity? FindDetailByIap(int iapId) => Rows.GamePassDetailList?.Find(row => row.IapId == iapId);

    /// <summary>
    /// The order by detail id matters: GetRewardsByDivision takes over the order of divisions and
    /// details from here.
    /// </summary>
    public static List<GamePassDetailEntity> GetOpenDetails(int gamePassId) =>
        [.. GetGamePassDetails().Where(row => row.GamePassId == gamePassId && row.IsOpen()).OrderBy(row => row.GamePassDetailId)];

    /// <summary>
    /// Includes details that aren't open.
    /// </summary>
    public static List<GamePassDetailEntity> GetDetailsOfDivision(int gamePassId, int division) =>
        [.. GetGamePassDetails().Where(row => row.GamePassId == gamePassId && row.ReferenceDivisionIndex == division).OrderBy(row => row.GamePassDetailId)];

    /// <summary>
    /// Can return several rows, one for each pass that uses the id.
    /// </summary>
    public static List<GamePassDetailEntity> GetDetailsById(int detailId) =>
        [.. GetGamePassDetails().Where(row => row.GamePassDetailId == detailId)];

    /// <summary>Returns an empty list if the division doesn't exist.</summary>
    public static IReadOnlyList<GamePassRewardEntity> GetDivisionRewards(int division) => Rows.GetGamePassRewardList(division).OrEmpty();

    /// <summary>
    /// Keeps the order of the division's list. An unknown division or detail gives an empty list.
    /// </summary>
    public static List<GamePassRewardEntity> GetDetailRewards(int detailId, int division) =>
        [.. GetDivisionRewards(division).Where(row => row.GamePassDetailId == detailId)];

    /// <summary>
    /// Returns the rewards of all open details, grouped by division and then by detail. Details without rewards are left out.
    /// </summary>
    public static List<List<List<GamePassRewardEntity>>> GetRewardsByDivision(int gamePassId)
    {
        // GroupBy keeps the order in which the divisions first appear. Details 1 and 3 in division
        // 7 and 2 in division 8 give division 7 with the rewards of 1 and 3, then division 8 with
        // those of 2.
        return [.. GetOpenDetails(gamePassId).GroupBy(detail => detail.ReferenceDivisionIndex).Select(RewardsOf)];

        static List<List<GamePassRewardEntity>> RewardsOf(IGrouping<int, GamePassDetailEntity> division)
        {
            var rewards = division.Select(detail => GetDetailRewards(detail.GamePassDetailId, division.Key));
            // Only empty details are dropped. A division whose details all lack rewards stays as
            // an empty list, so the outer list still has one entry per division.
            return [.. rewards.Where(group => group.Count > 0)];
        }
    }
}
