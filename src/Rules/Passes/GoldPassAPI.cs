/*
 * Keeps a record for each purchase of a VIP pass, identified by GoldPassId and PurchaseCount,
 * which counts up from 1 for each pass. The purchase with the highest count is therefore the
 * latest one of that pass, and its count is also the number of purchases. Purchase adds a record
 * once the previous one has expired, RecordLogin counts logins on the latest one, and the rewards
 * for purchases have records of their own. GoldPassMasterAPI tells the type and reward group of a
 * pass.
 */
namespace Ostra;

/// <summary>The VIP passes that the player has bought or received, one record each time.</summary>
public static class GoldPassAPI
{
    public static IReadOnlyList<PlayerGoldPassRecord> GetAll() => Player.PlayerGoldPassList;
    public static IReadOnlyList<PlayerGoldPassRewardRecord> GetAllRewards() => Player.PlayerGoldPassRewardList;
    public static int Count() => Player.PlayerGoldPassList.Count;

    public static PlayerGoldPassRecord? FindLatest(int goldPassId) =>
        Player.PlayerGoldPassList.Where(row => row.GoldPassId == goldPassId).MaxBy(row => row.PurchaseCount);

    /// <summary>
    /// Chooses the highest PurchaseCount among all passes of the type. Records whose pass isn't in
    /// the master data don't match, as their type is null.
    /// </summary>
    public static PlayerGoldPassRecord? FindLatestOfType(VipPassType type)
    {
        if (type == VipPassType.Undefined) return null;
        var passes = Player.PlayerGoldPassList.Where(row => GoldPassMasterAPI.FindGoldPass(row.GoldPassId)?.VipPassType == (int)type);
        return passes.MaxBy(row => row.PurchaseCount);
    }

    public static PlayerGoldPassRecord? Find(int goldPassId, int purchaseCount) =>
        Player.PlayerGoldPassList.Find(row => row.GoldPassId == goldPassId && row.PurchaseCount == purchaseCount);
    /// <summary>
    /// The end must be later than the given time, while IsNotExpired also accepts an end equal to
    /// the current second.
    /// </summary>
    public static List<PlayerGoldPassRecord> GetEndingAfter(long seconds) =>
        Player.PlayerGoldPassList.FindAll(row => TimeUtility.ParseToSeconds(row.EndDate) > seconds);
    public static bool IsNotExpired(string endDate) => TimeUtility.ParseToSeconds(endDate) >= TimeUtility.NowSeconds;

    /// <summary>Adds a purchase, which ends with the last of its game days. Returns null if the previous one is still running.</summary>
    public static PlayerGoldPassRecord? Purchase(int goldPassId, int days)
    {
        var latest = FindLatest(goldPassId);
        // Only purchases of the same pass id block a new one.
        if (latest is not null && IsNotExpired(latest.EndDate)) return null;
        // Read once, so that the start, the end and the check of the hour use the same moment.
        var now = TimeUtility.Now;
        // With a reset hour of 5 and 7 days, a purchase on the 1st at 03:00 ends on the 7th at
        // 05:00, since the running day counts as the first. At 06:00 it ends on the 8th at 05:00.
        var resetHour = CommonConstants.GetInt("date_reset_hour");
        // Before the reset hour the day that began yesterday is still running.
        var end = now.Date.AddDays(now.Hour < resetHour ? days - 1 : days).AddHours(resetHour);
        // Without an earlier purchase the count starts at 1. NextLoginValidateAt begins at the
        // time of purchase, and RecordLogin moves it on.
        return Store.Add(new PlayerGoldPassRecord
        {
            GoldPassId = goldPassId, PurchaseCount = (latest?.PurchaseCount ?? 0) + 1,
            StartDate = TimeUtility.FormatDate(now), EndDate = TimeUtility.FormatDate(end),
            NextLoginValidateAt = TimeUtility.FormatDate(now),
        });
    }

    public static List<PlayerGoldPassRecord> GetLoginBonusPending() =>
        Player.PlayerGoldPassList.FindAll(row => !row.IsReceivedAllLoginBonus);
    public static List<PlayerGoldPassRewardRecord> GetUnreceivedRewards() =>
        Player.PlayerGoldPassRewardList.FindAll(row => !row.IsReceived);

    /// <summary>
    /// Does nothing if this reward already has a record for this purchase count, so it can be
    /// called repeatedly. The new record is unreceived.
    /// </summary>
    public static void AddReward(int purchaseCount, int rewardId)
    {
        if (Player.PlayerGoldPassRewardList.Exists(row => row.PurchaseCount == purchaseCount && row.GoldPassRewardId == rewardId)) return;
        Store.Add(new PlayerGoldPassRewardRecord { GoldPassRewardId = rewardId, PurchaseCount = purchaseCount });
    }

    public static void ReceiveReward(int purchaseCount, int rewardId)
    {
        // Received records are left out of the search, so a second call doesn't find the reward
        // again.
        var reward = Player.PlayerGoldPassRewardList
            .Find(row => row.PurchaseCount == purchaseCount && row.GoldPassRewardId == rewardId && !row.IsReceived);
        Store.Change(reward, row => row.IsReceived = true);
    }

    /// <summary>
    /// Works on the latest purchase of the pass. Each call adds one to LoginCount;
    /// NextLoginValidateAt is set but not compared here.
    /// </summary>
    public static void RecordLogin(int goldPassId) => Store.Change(FindLatest(goldPassId), pass =>
    {
        pass.LoginCount++;
        pass.NextLoginValidateAt = TimeUtility.FormatDate(TimeUtility.NextUtcMinus7DayStartAt(TimeSpan.Zero));
    });

    /// <summary>
    /// Marks one specific purchase, which can be older than the latest. GetLoginBonusPending then
    /// leaves it out.
    /// </summary>
    public static void SetAllLoginBonusReceived(int goldPassId, int purchaseCount) =>
        Store.Change(Find(goldPassId, purchaseCount), pass => pass.IsReceivedAllLoginBonus = true);

    /// <summary>The latest purchase of each pass of a group. Passes of one group count together for their rewards.</summary>
    public static List<PlayerGoldPassRecord> GetLatestOfGroup(int rewardGroupId) =>
        [.. GoldPassMasterAPI.GetGoldPassesOfRewardGroup(rewardGroupId).Select(pass => pass.GoldPassId).Distinct()
            .Select(FindLatest).OfType<PlayerGoldPassRecord>().OrderByDescending(row => row.PurchaseCount)];

    /// <summary>
    /// Adds up the highest count of each pass in the group: a pass bought 3 times and another
    /// bought twice give 5. Group ids below 1 mean no group and give 0.
    /// </summary>
    public static int TotalPurchaseCount(int rewardGroupId) =>
        rewardGroupId < 1 ? 0 : GetLatestOfGroup(rewardGroupId).Sum(row => row.PurchaseCount);
}
