/*
 * Reads the player's pass and reward records from Player and writes changes through Store. A
 * reward record holds its state in two fields: ClearDate is 0 until the reward is reached, and
 * IsReceived is set once it is handed out. Two of the readers also write: GetPassesByDivision and
 * GetRewardsByDivision create what is missing with EnsurePass and RecordRewards, then read the
 * records again for their result. GamePassMasterAPI supplies the rewards and details to create
 * them from. Buying or granting the premium track ends in the private SetPremium, which needs an
 * existing pass record.
 */
namespace Ostra;

/// <summary>The player's training passes, and the state of their rewards: not reached, reached or received.</summary>
public static class GamePassAPI
{
    public static IReadOnlyList<PlayerGamePassRecord> GetAll() => Player.PlayerGamePassList;

    /// <summary>
    /// Both ids are needed, as a pass can have several details, each with its own record.
    /// </summary>
    public static PlayerGamePassRecord? Find(int gamePassId, int detailId) =>
        Player.PlayerGamePassList.Find(row => row.GamePassId == gamePassId && row.GamePassDetailId == detailId);

    public static List<PlayerGamePassRecord> FindByDivision(int gamePassId, int division) =>
        Player.PlayerGamePassList.FindAll(row => row.GamePassId == gamePassId && row.ReferenceDivisionIndex == division);

    /// <summary>
    /// Finds or creates the record, then sets IsNew in either case. Callers that only want a
    /// missing record check Find first; otherwise a pass that the player has already seen would
    /// count as new again.
    /// </summary>
    public static void EnsurePass(IGamePassDetailEntity? detail, bool isNew)
    {
        if (detail is null) return;
        // A new record needs its Id here, because Store.Change below is the only call that passes
        // it to the store.
        var pass = Find(detail.GamePassId, detail.GamePassDetailId) ?? new()
        {
            Id = Store.NextId<PlayerGamePassRecord>(), GamePassId = detail.GamePassId, GamePassDetailId = detail.GamePassDetailId,
            ReferenceDivisionIndex = detail.ReferenceDivisionIndex,
        };
        Store.Change(pass, row => row.IsNew = isNew);
    }

    /// <summary>
    /// Matches by detail id alone and takes the first such record. If there is none, or the flag
    /// already has this value, nothing is written.
    /// </summary>
    public static void SetNewByDetail(int detailId, bool isNew)
    {
        var pass = Player.PlayerGamePassList.Find(row => row.GamePassDetailId == detailId);
        if (pass is not null && pass.IsNew != isNew) Store.Change(pass, row => row.IsNew = isNew);
    }

    /// <summary>Returns the first record of a pass, or null if it has several divisions.</summary>
    public static PlayerGamePassRecord? FindSingleDivisionPass(int gamePassId)
    {
        var rows = Player.PlayerGamePassList.FindAll(row => row.GamePassId == gamePassId);
        // Records in divisions 3 and 3 give one distinct value and so the first record; 3 and 4
        // give two and so null. Without records the count is 0, which also gives null before
        // rows[0] could fail.
        return rows.Select(row => row.ReferenceDivisionIndex).Distinct().Count() == 1 ? rows[0] : null;
    }

    /// <summary>Returns one list for each division. If a division's first detail has no record, creates it.</summary>
    public static List<List<PlayerGamePassRecord>> GetPassesByDivision(IEnumerable<IGamePassDetailEntity> details)
    {
        List<List<PlayerGamePassRecord>> divisions = [];
        // DistinctBy keeps the first detail of each division, so the order of the input decides
        // which one is checked. Details 11 and 12 in division 1 and 13 in division 2 lead to
        // checks of 11 and 13, and to two lists.
        foreach (var first in details.DistinctBy(detail => detail.ReferenceDivisionIndex).ToList())
        {
            // The check keeps EnsurePass from resetting IsNew on a record that exists.
            if (Find(first.GamePassId, first.GamePassDetailId) is null) EnsurePass(first, isNew: true);
            // Read after the creation, so that the list includes a record just added.
            divisions.Add(FindByDivision(first.GamePassId, first.ReferenceDivisionIndex));
        }
        return divisions;
    }

    /// <summary>
    /// The latest record is the one with the highest detail id. MaxBy gives null for an empty
    /// division and OfType drops it, so the result can be shorter than the input.
    /// </summary>
    public static List<PlayerGamePassRecord> GetLatestPerDivision(IEnumerable<List<PlayerGamePassRecord>> divisions) =>
        [.. divisions.Select(rows => rows.MaxBy(row => row.GamePassDetailId)).OfType<PlayerGamePassRecord>()];

    // Rewards

    public static IReadOnlyList<PlayerGamePassRewardRecord> GetDivisionRewards(int division) =>
        Player.GetPlayerGamePassRewardList(division) ?? [];

    /// <summary>
    /// Filters the division's records by detail; a division without a list gives an empty result.
    /// </summary>
    public static List<PlayerGamePassRewardRecord> FindRewards(int detailId, int division) =>
        [.. GetDivisionRewards(division).Where(row => row.GamePassDetailId == detailId)];

    /// <summary>Returns one list for each division. If the rewards of its first detail have no records, creates them.</summary>
    public static List<List<PlayerGamePassRewardRecord>> GetRewardsByDivision(IEnumerable<IGamePassDetailEntity> details)
    {
        List<List<PlayerGamePassRewardRecord>> divisions = [];
        foreach (var first in details.DistinctBy(detail => detail.ReferenceDivisionIndex).ToList())
        {
            // One existing record of this detail is enough to skip the creation below. New records
            // get clearDate 0, so a later RecordRewards can still date them.
            var id = first.GamePassDetailId;
            var division = first.ReferenceDivisionIndex;
            if (FindRewards(id, division).Count == 0)
                RecordRewards(GamePassMasterAPI.GetDetailRewards(id, division), isReceived: false, clearDate: 0);
            divisions.Add(FindRewards(id, division));
        }
        return divisions;
    }

    /// <summary>Records when rewards were reached. Those that already have a date aren't changed.</summary>
    public static void RecordRewards(IReadOnlyCollection<GamePassRewardEntity> rewards, bool isReceived, long clearDate)
    {
        // MinBy gives null for an empty collection, which ends the method. The division of the
        // reward with the lowest detail id is used for the whole call, so the rewards passed in
        // must belong to one division.
        if (rewards.MinBy(reward => reward.GamePassDetailId) is not { DivisionIndex: var division }) return;
        // Changing old records and adding new ones belong together, so both run in one
        // transaction.
        Store.InTransaction(() =>
        {
            // The key is the pair of detail and reward id, and the set also removes duplicates.
            // Suppose (5,1), (5,2) and (5,3) are wanted, (5,1) has a date and (5,2) has ClearDate
            // 0: the first stays as it is, the second is dated and the third is added.
            var wanted = rewards.Select(reward => (reward.GamePassDetailId, reward.GamePassRewardId)).ToHashSet();
            var existing = GetDivisionRewards(division)
                .Where(row => wanted.Contains((row.GamePassDetailId, row.GamePassRewardId))).ToList();
            // Only records without a date are touched, so reaching a reward again keeps its first
            // date and its received state.
            Store.ChangeList(existing.FindAll(row => row.ClearDate <= 0), row =>
            {
                row.ClearDate = clearDate;
                row.IsReceived = isReceived;
            });
            // Rewards without a record, for example new ones in the master data
            wanted.ExceptWith(existing.Select(row => (row.GamePassDetailId, row.GamePassRewardId)));
            // The set now holds just the pairs without a record.
            Store.AddList(wanted.Select(reward => new PlayerGamePassRewardRecord
            {
                DivisionIndex = division, GamePassDetailId = reward.GamePassDetailId, GamePassRewardId = reward.GamePassRewardId,
                ClearDate = clearDate, IsReceived = isReceived,
            }).ToList());
        });
    }

    public static void ReceiveReward(int division, int rewardId) => ReceiveRewards(division, [rewardId]);

    /// <summary>
    /// Looks rewards up by division and reward id, without the detail. Ids that have no unreceived
    /// record are skipped, and ClearDate plays no part in the choice.
    /// </summary>
    public static void ReceiveRewards(int division, IEnumerable<int> rewardIds)
    {
        // An id given twice finds the same record twice, hence Distinct.
        var unreceived = rewardIds
            .Select(id => GetDivisionRewards(division).FirstOrDefault(row => row.GamePassRewardId == id && !row.IsReceived))
            .OfType<PlayerGamePassRewardRecord>().Distinct().ToList();
        Store.ChangeList(unreceived, row => row.IsReceived = true);
    }

    // Purchases

    public static List<int> GetFreeDetailIds(int division) =>
        [.. Player.PlayerGamePassList.Where(row => row.ReferenceDivisionIndex == division && !row.IsPremium).Select(row => row.GamePassDetailId)];

    /// <summary>
    /// Without a record for this pass and detail nothing happens, so the record has to be created
    /// first, as GrantPremium does.
    /// </summary>
    public static void SetPremium(int gamePassId, int detailId) => SetPremium(Find(gamePassId, detailId));
    public static void SetPremiumForDetail(IGamePassDetailEntity detail) =>
        SetPremium(Player.PlayerGamePassList.Find(row => row.GamePassDetailId == detail.GamePassDetailId));

    /// <summary>Grants the premium track as an item, even if the player hasn't opened the pass yet.</summary>
    /// <returns>False if there is no such pass.</returns>
    public static bool GrantPremium(GamePassType type, int detailId)
    {
        // Several passes can use the same detail id, so the type of the pass decides which detail
        // is meant. FindGamePass doesn't look at the period, so a pass that isn't open is found
        // too.
        var detail = GamePassMasterAPI.GetDetailsById(detailId)
            .Find(row => GamePassMasterAPI.FindGamePass(row.GamePassId, type) is not null);
        if (detail is null) return false;
        // SetPremium ignores a missing record, so it must exist before the next call.
        if (Find(detail.GamePassId, detailId) is null) EnsurePass(detail, isNew: true);
        SetPremium(detail.GamePassId, detailId);
        return true;
    }

    /// <summary>
    /// The pattern fails for null and for a pass that is already premium, so repeated calls write
    /// nothing.
    /// </summary>
    static void SetPremium(PlayerGamePassRecord? row)
    {
        if (row is { IsPremium: false }) Store.Change(row, pass => pass.IsPremium = true);
    }
}
