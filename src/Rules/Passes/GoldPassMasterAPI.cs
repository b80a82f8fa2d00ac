/*
 * Looks up VIP passes, their benefits and their purchase rewards in the master data. A pass can be
 * found by its id, by the id of its normal or sale purchase, or by its type. The rewards belong to
 * a group that several passes can share, and GetPurchaseRewards works out which of them a given
 * number of purchases earns, even beyond the end of the table.
 */
namespace Ostra;

/// <summary>The VIP passes: gold and platinum, each bought in the app or elsewhere.</summary>
public static class GoldPassMasterAPI
{
    static GoldPassMasterContainer Rows => DataContainers.Instance.GoldPass;

    public static IReadOnlyList<GoldPassBaseEntity> GetGoldPasses() => Rows.GoldPassBaseList.OrEmpty();
    public static IReadOnlyList<GoldPassPurchaseRewardEntity> GetGoldPassRewards() => Rows.GoldPassPurchaseRewardList.OrEmpty();
    public static IReadOnlyList<GoldPassBenefitEntity> GetVipPasses() => Rows.GoldPassBenefitList.OrEmpty();

    public static GoldPassBaseEntity? FindGoldPass(int goldPassId) => Rows.GoldPassBaseList?.Find(row => row.GoldPassId == goldPassId);
    /// <summary>
    /// Differs from FindGoldPass in that the pass must also be open.
    /// </summary>
    public static GoldPassBaseEntity? FindAvailableGoldPass(int goldPassId) =>
        Rows.GoldPassBaseList?.Find(row => row.GoldPassId == goldPassId && row.IsOpen());
    public static GoldPassBaseEntity? FindGoldPassByIap(int iapId) => Rows.GoldPassBaseList?.Find(row => row.IapId == iapId);
    public static GoldPassBaseEntity? FindGoldPassBySaleIap(int saleIapId) =>
        Rows.GoldPassBaseList?.Find(row => row.SaleIapId == saleIapId);
    public static List<GoldPassBaseEntity> GetGoldPassesOfRewardGroup(int groupId) =>
        [.. GetGoldPasses().Where(row => row.PurchaseRewardGroupId == groupId)];

    /// <summary>
    /// A pass with an IapId other than 0 is bought in the app; 0 marks one that is given in another
    /// way, which FindAvailableFreeVipPass looks for.
    /// </summary>
    public static GoldPassBaseEntity? FindAvailablePaidVipPass(VipPassType type) =>
        Rows.GoldPassBaseList?.Find(row => row.VipPassType == (int)type && row.IapId != 0 && row.IsOpen());
    public static GoldPassBaseEntity? FindAvailableFreeVipPass(VipPassType type) =>
        Rows.GoldPassBaseList?.Find(row => row.VipPassType == (int)type && row.IapId == 0 && row.IsOpen());
    public static GoldPassBenefitEntity? FindVipPass(VipPassType type) =>
        Rows.GoldPassBenefitList?.Find(row => row.VipPassType == (int)type);
    public static GoldPassPurchaseRewardEntity? FindGoldPassReward(int rewardId) =>
        Rows.GoldPassPurchaseRewardList?.Find(row => row.GoldPassRewardId == rewardId);

    /// <summary>Returns the rewards for each number of purchases, in the order of the table.</summary>
    public static List<KeyValuePair<int, List<GoldPassPurchaseRewardEntity>>> GetRewardsByPurchaseCount(int groupId) =>
        [.. GetGoldPassRewards().Where(row => row.GroupId == groupId).GroupBy(row => row.PurchaseCount)
            .Select(group => KeyValuePair.Create(group.Key, group.ToList()))];

    /// <summary>
    /// Returns the rewards for the given number of purchases. After the highest number in the table, the rewards
    /// repeat, beginning with those for the number that the group's constant "repeat_line" contains.
    /// </summary>
    public static List<GoldPassPurchaseRewardEntity> GetPurchaseRewards(int groupId, int purchaseCount)
    {
        // One entry for each purchase count. An entry that isn't found is a default pair with a
        // null value, which Of turns into an empty list.
        var rewards = GetRewardsByPurchaseCount(groupId);
        List<GoldPassPurchaseRewardEntity> Of(int count) => rewards.Find(entry => entry.Key == count).Value ?? [];
        // Rows for exactly this number come first; the repetition applies only where there are
        // none.
        if (Of(purchaseCount) is { Count: > 0 } own) return own;
        var line = GoldPassConstants.GetInt($"purchase_reward_group_id_{groupId}_repeat_line");
        // Below the start of the repetition, a number without rows simply has no rewards.
        if (purchaseCount < line) return [];
        // The last entry is taken as the highest number, so the table must list each group's
        // purchase counts in ascending order. With 10 as the last and 6 as the line, the cycle is
        // 5 long: 6 to 10.
        var cycle = rewards.LastOrDefault().Key - line + 1;
        // In that example purchase 11 gets the rewards of 6, and 13 gets those of 8, as 6 + 7 % 5
        // = 8. A line just after the last number makes the cycle 0, which would divide by zero;
        // the lookup then uses the number itself and finds nothing.
        return Of(cycle == 0 ? purchaseCount : line + (purchaseCount - line) % cycle);
    }
}
