/*
 * Reads and writes the player's records of stage clear passes and their rewards. AddMissingPasses
 * and AddMissingRewards create records from master data; until they have run, GetPass and
 * GetReward give null for new ids. After that, the other methods only switch flags: premium, new
 * and received. SetPremium is the exception, as it can create the pass record itself.
 */
namespace Ostra;

/// <summary>Which of the passes for cleared maps the player holds, and which of their rewards were received.</summary>
public static class StageClearPassAPI
{
    public static IReadOnlyList<PlayerStageClearPassRecord> GetPasses() => Player.PlayerStageClearPassList;
    public static IReadOnlyList<PlayerStageClearPassRewardRecord> GetRewards() => Player.PlayerStageClearPassRewardList;
    public static PlayerStageClearPassRecord? GetPass(int passId) =>
        Player.PlayerStageClearPassList.Find(row => row.StageClearPassId == passId);
    public static PlayerStageClearPassRewardRecord? GetReward(int rewardId) =>
        Player.PlayerStageClearPassRewardList.Find(row => row.StageClearPassRewardId == rewardId);
    public static List<PlayerStageClearPassRewardRecord> GetRewardsOf(IReadOnlyCollection<int> rewardIds) =>
        Player.PlayerStageClearPassRewardList.FindAll(row => rewardIds.Contains(row.StageClearPassRewardId));

    public static void AddMissingPasses(IEnumerable<IStageClearPassBaseEntity> passes)
    {
        // Distinct keeps an id that occurs twice from getting two records. The list is complete
        // before Store.AddList is called, so the lookups see the state before the change.
        var missing = passes.Select(pass => pass.StageClearPassId).Where(passId => GetPass(passId) is null).Distinct();
        Store.AddList([.. missing.Select(passId => new PlayerStageClearPassRecord { StageClearPassId = passId, IsNew = true })]);
    }

    public static void AddMissingRewards(IEnumerable<IStageClearPassRewardEntity> rewards)
    {
        var known = GetRewards().Select(row => row.StageClearPassRewardId).ToHashSet();
        // Add returns false for an id already in the set, so this one filter drops rewards that
        // have a record as well as duplicates in the input.
        var missing = rewards.Select(reward => reward.StageClearPassRewardId).Where(known.Add);
        Store.AddList([.. missing.Select(rewardId => new PlayerStageClearPassRewardRecord { StageClearPassRewardId = rewardId })]);
    }

    public static void SetPremium(int passId)
    {
        // The pass can be bought before its record exists. The new record needs its own Id, since
        // it goes through Store.Change and not AddList.
        var pass = GetPass(passId) ?? new() { Id = Store.NextId<PlayerStageClearPassRecord>(), StageClearPassId = passId, IsNew = true };
        Store.Change(pass, row => row.IsPremium = true);
    }

    public static void ClearNewFlags(IReadOnlyCollection<int> passIds)
    {
        // Checks IsNew first, so records whose flag is already cleared aren't written again.
        var passes = Player.PlayerStageClearPassList.FindAll(row => row.IsNew && passIds.Contains(row.StageClearPassId));
        Store.ChangeList(passes, row => row.IsNew = false);
    }

    /// <summary>
    /// Ids without a record are ignored, so the records must have been added before.
    /// </summary>
    public static void MarkRewardsReceived(IReadOnlyCollection<int> rewardIds) =>
        Store.ChangeList(GetRewardsOf(rewardIds), row => row.IsReceived = true);
}
