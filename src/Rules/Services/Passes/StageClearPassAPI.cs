/*
 * Keeps one list of records for the passes and one for their rewards, both searched by the id from
 * the master data and not by the record's own Id. Reads go straight to the lists in
 * DataContainers, while each change edits records and then hands them to RecordStore. A reward
 * needs its row from AddMissingRewards before MarkRewardsReceived can mark it, whereas SetPremium
 * creates a missing pass row itself.
 */
namespace Ostra;

/// <summary>Which of the passes for cleared maps the player holds, and which of their rewards were received.</summary>
public static class StageClearPassAPI
{
    static UserDataStore Player => DataContainers.Instance.PlayerData;
    static RecordStore Store => RecordStore.Instance;

    public static IReadOnlyList<PlayerStageClearPassRecord> GetPasses() => Player.PlayerStageClearPassList;
    public static IReadOnlyList<PlayerStageClearPassRewardRecord> GetRewards() => Player.PlayerStageClearPassRewardList;
    public static PlayerStageClearPassRecord? GetPass(int passId) => Player.PlayerStageClearPassList.Find(row => row.StageClearPassId == passId);
    public static PlayerStageClearPassRewardRecord? GetReward(int rewardId) => Player.PlayerStageClearPassRewardList.Find(row => row.StageClearPassRewardId == rewardId);
    public static List<PlayerStageClearPassRewardRecord> GetRewardsOf(IReadOnlyCollection<int> rewardIds) =>
        Player.PlayerStageClearPassRewardList.FindAll(row => rewardIds.Contains(row.StageClearPassRewardId));

    public static void AddMissingPasses(IEnumerable<IStageClearPassBaseEntity> passes)
    {
        var id = Store.NextId<PlayerStageClearPassRecord>();
        // Ids are counted up from one NextId, as the new rows are saved only together at the end.
        // With NextId 8, pass 5 held and passes 3, 3 and 5 given, one row is added: Id 8 for pass
        // 3.
        Store.SaveList([.. passes.Select(pass => pass.StageClearPassId).Where(passId => GetPass(passId) is null).Distinct().ToList()
            .Select(passId => new PlayerStageClearPassRecord { Id = id++, StageClearPassId = passId, IsNew = true })]);
    }

    public static void AddMissingRewards(IEnumerable<IStageClearPassRewardEntity> rewards)
    {
        var known = GetRewards().Select(row => row.StageClearPassRewardId).ToHashSet();
        var id = Store.NextId<PlayerStageClearPassRewardRecord>();
        // Add returns false for an id that is stored already or came earlier in the same input, so
        // this one test also drops duplicates.
        Store.SaveList([.. rewards.Where(reward => known.Add(reward.StageClearPassRewardId)).ToList()
            .Select(reward => new PlayerStageClearPassRewardRecord { Id = id++, StageClearPassRewardId = reward.StageClearPassRewardId })]);
    }

    public static void SetPremium(int passId)
    {
        // A pass that is already held keeps its IsNew flag; only a row created here starts as new.
        var pass = GetPass(passId) ?? new() { Id = Store.NextId<PlayerStageClearPassRecord>(), StageClearPassId = passId, IsNew = true };
        pass.IsPremium = true;
        Store.Save(pass);
    }

    public static void ClearNewFlags(IReadOnlyCollection<int> passIds)
    {
        var rows = Player.PlayerStageClearPassList.FindAll(row => row.IsNew && passIds.Contains(row.StageClearPassId));
        foreach (var row in rows) row.IsNew = false;
        Store.SaveList(rows);
    }

    public static void MarkRewardsReceived(IReadOnlyCollection<int> rewardIds)
    {
        // Ids without a row are skipped without an error.
        var rows = GetRewardsOf(rewardIds);
        foreach (var row in rows) row.IsReceived = true;
        Store.SaveList(rows);
    }
}
