/*
 * Looks up stage clear passes and their rewards in the master data that also holds the other game
 * passes. Only the methods with "Open" in their name check the period.
 */
namespace Ostra;

/// <summary>The passes that reward clearing maps.</summary>
public static class StageClearPassMasterAPI
{
    static GamePassMasterContainer Rows => DataContainers.Instance.GamePass;

    public static IReadOnlyList<StageClearPassBaseEntity> GetPasses() => Rows.StageClearPassBaseList.OrEmpty();
    public static IReadOnlyList<StageClearPassRewardEntity> GetRewards() => Rows.StageClearPassRewardList.OrEmpty();
    public static List<StageClearPassBaseEntity> GetOpenPasses() => [.. GetPasses().Where(row => row.IsOpen())];
    public static StageClearPassBaseEntity? GetOpenPass(int passId) =>
        Rows.StageClearPassBaseList?.Find(row => row.StageClearPassId == passId && row.IsOpen());
    /// <summary>
    /// Includes passes that aren't open, and StageClearPassModel builds its state for a country on
    /// them.
    /// </summary>
    public static List<StageClearPassBaseEntity> GetPassesOfCountry(CountryType country) =>
        [.. GetPasses().Where(row => row.CountryId == (int)country)];
    public static StageClearPassRewardEntity? GetReward(int rewardId) =>
        Rows.StageClearPassRewardList?.Find(row => row.StageClearPassRewardId == rewardId);
    /// <summary>
    /// Takes single ids or a collection. Without ids the result is empty, not all rewards.
    /// </summary>
    public static List<StageClearPassRewardEntity> GetRewardsOfPass(params IReadOnlyCollection<int> passIds) =>
        [.. GetRewards().Where(row => passIds.Contains(row.StageClearPassId))];
}
