namespace Ostra;

/// <summary>The passes for the player's level follow one another; the one with the highest id is the current one.</summary>
public static class UserLevelPassAPI
{
    public const int FirstPassId = 1;

    public static IReadOnlyList<PlayerUserLevelPassRecord> GetPasses() => Player.PlayerUserLevelPassList;
    public static IReadOnlyList<PlayerUserLevelPassRewardRecord> GetRewards() => Player.PlayerUserLevelPassRewardList;

    /// <summary>Returns the current pass. Starts the first one if there is none yet.</summary>
    public static PlayerUserLevelPassRecord GetCurrent() => Player.PlayerUserLevelPassList.MaxBy(row => row.UserLevelPassId)
        ?? Store.Add(new PlayerUserLevelPassRecord { UserLevelPassId = FirstPassId, IsNew = true });

    public static PlayerUserLevelPassRecord? GetPass(int passId) =>
        Player.PlayerUserLevelPassList.Find(row => row.UserLevelPassId == passId);
    public static PlayerUserLevelPassRewardRecord? GetReward(int rewardId) =>
        Player.PlayerUserLevelPassRewardList.Find(row => row.UserLevelPassRewardId == rewardId);

    public static List<PlayerUserLevelPassRewardRecord> GetRewardsByPassId(int passId)
    {
        var ids = UserLevelPassMasterAPI.GetRewardsOfPass(passId).Select(reward => reward.UserLevelPassRewardId).ToHashSet();
        return Player.PlayerUserLevelPassRewardList.FindAll(row => ids.Contains(row.UserLevelPassRewardId));
    }

    /// <summary>Whether the player has come to this pass. The premium track of later ones can't be granted yet.</summary>
    public static bool HasReached(int passId) => passId <= GetCurrent().UserLevelPassId;

    public static bool HasNew() => Player.PlayerUserLevelPassList.Exists(row => row.IsNew);
    public static bool IsPastFirstPass() => GetCurrent().UserLevelPassId > FirstPassId;

    public static void SetAllNew(bool isNew) => Store.ChangeList([.. Player.PlayerUserLevelPassList], row => row.IsNew = isNew);

    public static void SetCurrentPremium() => SetPremium(GetCurrent());
    public static void SetPremium(int passId) => SetPremium(GetPass(passId));
    public static void SetPremiumOf(IUserLevelPassBaseEntity pass) => SetPremium(pass.UserLevelPassId);

    /// <summary>Begins the next pass that master data has. Nothing happens after the last.</summary>
    public static void StartNextPass()
    {
        if (UserLevelPassMasterAPI.GetPassAfter(GetCurrent().UserLevelPassId) is not { } next) return;
        Store.Add(new PlayerUserLevelPassRecord { UserLevelPassId = next.UserLevelPassId });
    }

    public static void ReceiveReward(int rewardId) => ReceiveRewards([rewardId]);

    public static void ReceiveRewards(IEnumerable<int> rewardIds)
    {
        var id = Store.NextId<PlayerUserLevelPassRewardRecord>();
        var rewards = rewardIds.Distinct()
            .Select(rewardId => GetReward(rewardId) ?? new() { Id = id++, UserLevelPassRewardId = rewardId }).ToList();
        Store.ChangeList(rewards, row => row.IsReceived = true);
    }

    static void SetPremium(PlayerUserLevelPassRecord? pass)
    {
        if (pass is { IsPremium: false }) Store.Change(pass, row => row.IsPremium = true);
    }
}
