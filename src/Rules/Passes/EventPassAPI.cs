namespace Ostra;

/// <summary>The player's side of the reward tracks that run beside events.</summary>
public static class EventPassAPI
{
    public static IReadOnlyList<PlayerEventPassRecord> GetPasses() => Player.PlayerEventPassList;
    public static IReadOnlyList<PlayerEventPassRewardRecord> GetRewards() => Player.PlayerEventPassRewardList;
    public static PlayerEventPassRecord? FindPass(int eventPassId) =>
        Player.PlayerEventPassList.Find(row => row.EventPassId == eventPassId);
    public static PlayerEventPassRewardRecord? FindReward(int eventPassRewardId) =>
        Player.PlayerEventPassRewardList.Find(row => row.EventPassRewardId == eventPassRewardId);

    /// <summary>
    /// Returns the player's passes. Leaves out those under maintenance, and those whose remaining rewards were granted after the pass had ended.
    /// </summary>
    public static List<PlayerEventPassRecord> GetOpenPasses() =>
        Player.PlayerEventPassList.FindAll(row => !row.IsReceiveAfterTerm
            && EventPassMasterAPI.GetEventPassEntity(row.EventPassId) is not { IsMaintenance: true });

    static PlayerEventPassRecord FindOrNew(int eventPassId) =>
        FindPass(eventPassId) ?? new() { Id = Store.NextId<PlayerEventPassRecord>(), EventPassId = eventPassId };

    /// <summary>Adds the player's record, so that the rewards are granted when the pass ends, even if the player doesn't play until then.</summary>
    public static void Join(int eventPassId)
    {
        if (FindPass(eventPassId) is null) Store.Add(FindOrNew(eventPassId));
    }

    /// <summary>Adds a play to the pass that runs now, if one does.</summary>
    public static void CountPlay() => CountPlays(1);

    public static void CountPlays(int plays)
    {
        if (EventPassMasterAPI.GetOpenEventPassEntity() is { IsMaintenance: false } running)
            Store.Change(FindOrNew(running.EventPassId), row =>
            {
                row.PlayCount += plays;
                row.IsReceiveAfterTerm = false;
            });
    }

    public static void SetPremium(int eventPassId)
    {
        if (FindPass(eventPassId) is not { IsPremium: true })
            Store.Change(FindOrNew(eventPassId), row =>
            {
                row.IsPremium = true;
                row.IsReceiveAfterTerm = false;
            });
    }

    /// <summary>Records that the rewards that were left at the end have been granted.</summary>
    public static void SetReceiveAfterTerm(int eventPassId) => Store.Change(FindOrNew(eventPassId), row => row.IsReceiveAfterTerm = true);

    public static void MarkRewardReceived(int eventPassRewardId) => MarkRewardsReceived([eventPassRewardId]);
    public static void MarkRewardsReceived(IReadOnlyList<int> eventPassRewardIds) => Store.InTransaction(() =>
    {
        foreach (var id in eventPassRewardIds)
            if (!Store.Change(FindReward(id), row => row.IsReceived = true))
                Store.Add(new PlayerEventPassRewardRecord { EventPassRewardId = id, IsReceived = true });
    });

    /// <summary>Returns the rewards of passes that began months ago, have ended and have nothing left to give.</summary>
    public static List<PlayerEventPassRewardRecord> FindOldRewards()
    {
        var done = EventPassMasterAPI.GetEventPassEntities().Where(IsDone).Select(pass => pass.EventPassId).ToHashSet();
        var rewards = EventPassMasterAPI.GetEventPassRewardEntities().Where(reward => done.Contains(reward.EventPassId))
            .Select(reward => reward.EventPassRewardId).ToHashSet();
        return Player.PlayerEventPassRewardList.FindAll(row => rewards.Contains(row.EventPassRewardId));

        static bool IsDone(EventPassBaseEntity pass) => EventAge.IsOld(pass.StartDate) && EventAge.IsOver(pass.EndDate)
            && FindPass(pass.EventPassId) is { IsReceiveAfterTerm: true };
    }

    public static void CleanUpOldRewards()
    {
        if (Store.ChangeList(FindOldRewards(), row => row.IsLogicalDeleted = true)) Player.LoadPlayerEventPassRewardList();
    }
}
