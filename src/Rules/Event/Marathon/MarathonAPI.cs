/*
 * Holds the player's state for each marathon and for each area with its own ranking, with rows
 * read from the player's lists and written through Store. GetOrCreate has to come first, because
 * the setters look the record up and do not create one. Most setters in MarathonAPI pass through
 * its private Change, which turns an event id into a record, while the two for movie rewards take
 * the record itself. MarathonDetailAPI follows the same pattern with area ids, but tracks only the
 * reward for the total score.
 */
namespace Ostra;

/// <summary>
/// The marathons that the player has joined, with their points, the current stage,
/// the stories and popups that were shown, and the rewards that were received.
/// </summary>
public static class MarathonAPI
{
    static List<PlayerMarathonRecord> Rows => Player.PlayerMarathonList;

    public static IReadOnlyList<PlayerMarathonRecord> GetAll() => Rows;
    public static PlayerMarathonRecord? Find(int marathonId) => Rows.Find(row => row.MarathonId == marathonId);

    /// <summary>
    /// Returns the player's record. The first call joins the event. If it is run for a second
    /// time, its ranking rewards count as received, as they were granted the first time.
    /// </summary>
    public static PlayerMarathonRecord? GetOrCreate(int marathonId)
    {
        // An existing record is returned before master data is consulted, so a joined event stays
        // readable even if its master row is gone.
        if (Find(marathonId) is { } joined) return joined;
        if (MarathonMasterAPI.GetMarathonEntity(marathonId) is not { } marathon) return null;
        // Without a first stage there is nowhere to place the player, so no record is made and the
        // caller gets null.
        if (MarathonStageMasterAPI.GetFirstStageEntityOfMarathon(marathonId) is not { } first) return null;
        return Store.Add(new PlayerMarathonRecord
        {
            MarathonId = marathonId, JoinAt = TimeUtility.NowSeconds, LastSendScoreTime = TimeUtility.NowSeconds,
            StayMarathonStageId = first.MarathonStageId,
            IsReceiveTotalScoreRankReward = marathon.IsRevival, IsReceiveHighScoreRankReward = marathon.IsRevival,
            MarathonPoint = marathon.FirstEventPoint, WatchMovieRewardCountResetDate = NowText,
        });
    }

    /// <summary>
    /// Finds the record anew on each call and never joins the event. For an event the player has
    /// not joined, Store.Change is handed null.
    /// </summary>
    static void Change(int marathonId, Action<PlayerMarathonRecord> change) => Store.Change(Find(marathonId), change);

    public static void AddPoints(int marathonId, int amount) => Change(marathonId, row => row.MarathonPoint += amount);
    /// <summary>
    /// The balance stops at zero: spending 50 from 30 leaves 0, not -20. The caller is not told of
    /// the shortfall.
    /// </summary>
    public static void SpendPoints(int marathonId, int amount) =>
        Change(marathonId, row => row.MarathonPoint = Math.Max(0, row.MarathonPoint - amount));

    /// <summary>
    /// The pattern fails both for a missing record and for a flag already set, so Store is called
    /// only for the first showing.
    /// </summary>
    public static void MarkOpeningShown(int marathonId)
    {
        if (Find(marathonId) is { IsShowOpening: false }) Change(marathonId, row => row.IsShowOpening = true);
    }

    public static void MarkEndingShown(int marathonId)
    {
        if (Find(marathonId) is { IsShowEnding: false }) Change(marathonId, row => row.IsShowEnding = true);
    }

    /// <summary>
    /// Unlike the opening and ending flags, this one is written on every call, even when it is
    /// already true.
    /// </summary>
    public static void MarkFinishEventPopupShown(int marathonId) => Change(marathonId, row => row.IsShownFinishEventPopup = true);
    public static void SetStayStage(int marathonId, int marathonStageId) =>
        Change(marathonId, row => row.StayMarathonStageId = marathonStageId);
    public static void SetFirstClearStage(int marathonId, bool isFirst) => Change(marathonId, row => row.IsFirstClearStage = isFirst);
    public static void SetTotalScoreRankingFailed(int marathonId, bool isFailed) =>
        Change(marathonId, row => row.IsFailTotalScoreRankingUserInformation = isFailed);
    public static void SetHighScoreRankingFailed(int marathonId, bool isFailed) =>
        Change(marathonId, row => row.IsFailHighScoreRankingUserInformation = isFailed);

    /// <summary>
    /// Sets the count to the given value rather than adding to it, and leaves the reset date alone;
    /// ResetWatchMovieRewardDate changes that separately.
    /// </summary>
    public static void SetWatchMovieRewardCount(PlayerMarathonRecord? row, int count) =>
        Store.Change(row, row => row.WatchMovieRewardCount = count);
    public static void ResetWatchMovieRewardDate(PlayerMarathonRecord? row) =>
        Store.Change(row, row => row.WatchMovieRewardCountResetDate = NowText);

    // Rewards of the rankings

    public static List<PlayerMarathonRecord> GetWithRewardPending() =>
        Rows.FindAll(row => !row.IsReceiveHighScoreRankReward || !row.IsReceiveTotalScoreRankReward);
    /// <summary>
    /// One received reward is enough here, and one missing reward is enough for
    /// GetWithRewardPending. A record with the high score reward received and the total score
    /// reward open is therefore in both lists.
    /// </summary>
    public static List<PlayerMarathonRecord> GetWithRewardReceived() =>
        Rows.FindAll(row => row.IsReceiveHighScoreRankReward || row.IsReceiveTotalScoreRankReward);
    /// <summary>
    /// False can mean that the reward is still open or that the player never joined.
    /// </summary>
    public static bool IsHighScoreRankRewardReceived(int marathonId) => Find(marathonId) is { IsReceiveHighScoreRankReward: true };
    public static bool IsTotalScoreRankRewardReceived(int marathonId) => Find(marathonId) is { IsReceiveTotalScoreRankReward: true };
    public static void SetHighScoreRankRewardReceived(int marathonId) => Change(marathonId, row => row.IsReceiveHighScoreRankReward = true);
    /// <summary>
    /// Clearing the flag puts the record back among those that GetWithRewardPending returns.
    /// </summary>
    public static void ResetHighScoreRankRewardReceived(int marathonId) =>
        Change(marathonId, row => row.IsReceiveHighScoreRankReward = false);
    public static void SetTotalScoreRankRewardReceived(int marathonId) =>
        Change(marathonId, row => row.IsReceiveTotalScoreRankReward = true);
    public static void ResetTotalScoreRankRewardReceived(int marathonId) =>
        Change(marathonId, row => row.IsReceiveTotalScoreRankReward = false);
}

/// <summary>The parts of a marathon that have a ranking of their own.</summary>
public static class MarathonDetailAPI
{
    static List<PlayerMarathonDetailRecord> Rows => Player.PlayerMarathonDetailList;

    public static IReadOnlyList<PlayerMarathonDetailRecord> GetAll() => Rows;
    public static PlayerMarathonDetailRecord? Find(int marathonDetailId) => Rows.Find(row => row.MarathonDetailId == marathonDetailId);

    /// <summary>
    /// Records are matched by area id alone; marathonId is only stored when a new one is made. An
    /// area without a master row gets no record and the result is null.
    /// </summary>
    public static PlayerMarathonDetailRecord? GetOrCreate(int marathonId, int marathonDetailId)
    {
        if (Find(marathonDetailId) is { } existing) return existing;
        if (MarathonMasterAPI.GetMarathonDetailEntity(marathonDetailId) is null) return null;
        return Store.Add(new PlayerMarathonDetailRecord { MarathonId = marathonId, MarathonDetailId = marathonDetailId });
    }

    public static bool IsTotalScoreRankRewardReceived(int marathonDetailId) =>
        Find(marathonDetailId) is { IsReceiveTotalScoreRankReward: true };
    /// <summary>
    /// Does not create the area's record, so GetOrCreate must have run before.
    /// </summary>
    public static void SetTotalScoreRankRewardReceived(int marathonDetailId) =>
        Store.Change(Find(marathonDetailId), row => row.IsReceiveTotalScoreRankReward = true);
    public static void ResetTotalScoreRankRewardReceived(int marathonDetailId) =>
        Store.Change(Find(marathonDetailId), row => row.IsReceiveTotalScoreRankReward = false);
    /// <summary>
    /// With a single flag per area, a record is either here or in GetWithRewardReceived, never in
    /// both, unlike the two lists in MarathonAPI.
    /// </summary>
    public static List<PlayerMarathonDetailRecord> GetWithRewardPending() => Rows.FindAll(row => !row.IsReceiveTotalScoreRankReward);
    public static List<PlayerMarathonDetailRecord> GetWithRewardReceived() => Rows.FindAll(row => row.IsReceiveTotalScoreRankReward);
}
