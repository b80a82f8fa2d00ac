/*
 * Reads and changes what the player has done in raids: one class works on the record of a whole
 * raid, the other on the record of a raid's half. Both find rows in the lists of Player and hand
 * each change to Store. Rows come into being in the GetOrCreate methods, while the setters just
 * look for an existing one, so a raid has to be joined before its points, tickets or flags can be
 * changed. MigrateBigScores stands apart: it works on stage, score and puzzle records and guards
 * itself with a flag in the player's status.
 */
namespace Ostra;

/// <summary>
/// The raids that the player has joined, with their points and tickets, the current stage,
/// the stories and popups that were shown, and the rewards that were received.
/// </summary>
public static class RaidAPI
{
    static List<PlayerRaidRecord> Rows => Player.PlayerRaidList;

    public static IReadOnlyList<PlayerRaidRecord> GetAll() => Rows;
    public static PlayerRaidRecord? Find(int raidId) => Rows.Find(row => row.RaidId == raidId);
    /// <summary>
    /// A separate question from joining: GetOrCreate doesn't ask it, so the caller has to.
    /// </summary>
    public static bool CanJoin() => CharacterAPI.Count() >= RaidEventConstants.GetInt("join_raid_has_character_count");

    /// <summary>Returns the player's record. The first call joins the event.</summary>
    public static PlayerRaidRecord? GetOrCreate(int raidId)
    {
        // A record that exists is returned as it is, so the starting points and tickets below are
        // given just once per raid.
        if (Find(raidId) is { } joined) return joined;
        if (RaidMasterAPI.GetRaidBase(raidId) is not { } raid) return null;
        // The new record needs a stage to stay on, so a raid without stages can't be joined and
        // gives null, like an unknown raid.
        if (RaidStageMasterAPI.GetFirstStageOfRaid(raidId) is not { } first) return null;
        // Fills both the current and the total count: with a constant of 5, the player starts with
        // 5 tickets and a total of 5.
        var tickets = RaidEventConstants.GetInt("event_start_challenge_ticket_count");
        return Store.Add(new PlayerRaidRecord
        {
            RaidId = raidId, JoinAt = TimeUtility.NowSeconds, LastSendScoreTime = TimeUtility.NowSeconds,
            StayRaidStageId = first.RaidStageId,
            RaidPoint = raid.FirstEventPoint, TotalRaidPoint = raid.FirstEventPoint, ChallengeTicketCount = tickets,
            TotalChallengeTicketCount = tickets,
            WatchMovieRewardPointCountResetDate = NowText, WatchMovieRewardTicketCountResetDate = NowText,
        });
    }

    static bool Change(int raidId, Action<PlayerRaidRecord> change) => Store.Change(Find(raidId), change);

    // Points and tickets

    public static void AddRaidPoint(int raidId, int amount) => Change(raidId, row => row.RaidPoint += amount);

    /// <summary>Spends points. If there aren't enough, it spends none.</summary>
    public static void SpendRaidPoint(int raidId, int amount)
    {
        // With 100 points, spending 100 leaves 0, but spending 101 leaves 100. The caller isn't
        // told which happened. The total stays as it was in both cases.
        if (Find(raidId) is { } raid && raid.RaidPoint >= amount) Change(raidId, row => row.RaidPoint -= amount);
    }

    /// <summary>
    /// Takes the new total, not a difference. AddRaidPoint raises just the balance that can be
    /// spent, so the total has to be set separately.
    /// </summary>
    public static void SetTotalRaidPoint(int raidId, long points) => Change(raidId, row => row.TotalRaidPoint = points);
    public static bool SetChallengeTicketCount(int raidId, int count) => Change(raidId, row => row.ChallengeTicketCount = count);
    public static void SetTotalChallengeTicketCount(int raidId, int count) => Change(raidId, row => row.TotalChallengeTicketCount = count);
    public static void SetWatchMovieRewardPointCount(PlayerRaidRecord? row, int count) =>
        Store.Change(row, row => row.WatchMovieRewardPointCount = count);
    public static void SetWatchMovieRewardTicketCount(PlayerRaidRecord? row, int count) =>
        Store.Change(row, row => row.WatchMovieRewardTicketCount = count);
    /// <summary>
    /// Stamps the current time but leaves the count alone. Starting the count again also takes a
    /// call of SetWatchMovieRewardPointCount.
    /// </summary>
    public static void ResetWatchMovieRewardPointDate(PlayerRaidRecord? row) =>
        Store.Change(row, row => row.WatchMovieRewardPointCountResetDate = NowText);
    public static void ResetWatchMovieRewardTicketDate(PlayerRaidRecord? row) =>
        Store.Change(row, row => row.WatchMovieRewardTicketCountResetDate = NowText);

    // The current stage, and the stories and popups that were shown

    public static void SetStayStage(int raidId, int raidStageId) => Change(raidId, row => row.StayRaidStageId = raidStageId);
    public static void SetFirstClearStayStage(int raidId, bool isFirst) => Change(raidId, row => row.IsFirstClearStayStage = isFirst);
    public static void MarkFinishEventPopupShown(int raidId) => Change(raidId, row => row.IsShownFinishEventPopup = true);

    public static void MarkOpeningShown(int raidId)
    {
        // The pattern fails both for a raid that wasn't joined and for an opening already marked,
        // so neither leads to a write.
        if (Find(raidId) is { IsShowOpening: false }) Change(raidId, row => row.IsShowOpening = true);
    }

    public static void MarkEndingShown(int raidId)
    {
        if (Find(raidId) is { IsShowEnding: false }) Change(raidId, row => row.IsShowEnding = true);
    }

    // Rewards of the rankings

    public static List<PlayerRaidRecord> GetWithRewardPending() =>
        Rows.FindAll(row => !row.IsReceiveHighScoreRankReward || !row.IsReceiveTotalScoreRankReward);
    /// <summary>
    /// Overlaps with GetWithRewardPending: a raid whose high score reward was received but whose
    /// total score reward wasn't is in both lists.
    /// </summary>
    public static List<PlayerRaidRecord> GetWithRewardReceived() =>
        Rows.FindAll(row => row.IsReceiveHighScoreRankReward || row.IsReceiveTotalScoreRankReward);
    /// <summary>
    /// Also false if the player has no record of the raid.
    /// </summary>
    public static bool IsHighScoreRankRewardReceived(int raidId) => Find(raidId) is { IsReceiveHighScoreRankReward: true };
    public static bool IsTotalScoreRankRewardReceived(int raidId) => Find(raidId) is { IsReceiveTotalScoreRankReward: true };
    public static void SetHighScoreRankRewardReceived(int raidId) => Change(raidId, row => row.IsReceiveHighScoreRankReward = true);
    public static void ResetHighScoreRankRewardReceived(int raidId) => Change(raidId, row => row.IsReceiveHighScoreRankReward = false);
    public static void SetTotalScoreRankRewardReceived(int raidId) => Change(raidId, row => row.IsReceiveTotalScoreRankReward = true);
    public static void ResetTotalScoreRankRewardReceived(int raidId) => Change(raidId, row => row.IsReceiveTotalScoreRankReward = false);
    public static void SetTotalScoreRankingFailed(int raidId, bool isFailed) =>
        Change(raidId, row => row.IsFailTotalScoreRankingUserInformation = isFailed);
    public static void SetHighScoreRankingFailed(int raidId, bool isFailed) =>
        Change(raidId, row => row.IsFailHighScoreRankingUserInformation = isFailed);

    /// <summary>Moves scores into larger columns, once, as they have outgrown those of the first versions.</summary>
    public static void MigrateBigScores()
    {
        // Stops if there is no status yet or the scores were already moved.
        if (StatusAPI.GetStatus() is not { CompletedMigrateBigScore: false } status) return;
#pragma warning disable CS0618 // The old columns are read here for the last time.
        // The copies and the completed flag share one transaction, so that the flag isn't stored
        // without the scores it vouches for.
        Store.InTransaction(() =>
        {
            Store.ChangeList(Player.PlayerRaidStageList, row =>
            {
                // The larger value wins, so a new column that is already ahead isn't overwritten:
                // old 500 and new 0 give 500, old 500 and new 9000 stay at 9000.
                row.CurrentEnemyHpBig = Math.Max(row.CurrentEnemyHpBig, row.CurrentEnemyHp);
                row.TotalCurrentStageScoreBig = Math.Max(row.TotalCurrentStageScoreBig, row.TotalCurrentStageScore);
                row.MaxTurnScoreBig = Math.Max(row.MaxTurnScoreBig, row.MaxTurnScore);
            });
            Store.ChangeList(Player.PlayerEventPoolScoreList, row => row.ScoreBig = Math.Max(row.ScoreBig, row.Score));
            // A single record, not a list as above.
            Store.Change(Player.PlayerPuzzleLog, row => row.HpBig = Math.Max(row.HpBig, row.Hp));
            Store.Change(status, row => row.CompletedMigrateBigScore = true);
        });
#pragma warning restore CS0618
    }
}

/// <summary>The halves of a raid that have a ranking of their own.</summary>
public static class RaidDetailAPI
{
    static List<PlayerRaidDetailRecord> Rows => Player.PlayerRaidDetailList;

    public static IReadOnlyList<PlayerRaidDetailRecord> GetAll() => Rows;
    public static PlayerRaidDetailRecord? Find(int raidDetailId) => Rows.Find(row => row.RaidDetailId == raidDetailId);

    /// <summary>
    /// The half's id is enough to find the record, as it contains the raid's: 121 belongs to raid
    /// 12. An id that the master data doesn't know gives null.
    /// </summary>
    public static PlayerRaidDetailRecord? GetOrCreate(int raidId, int raidDetailId)
    {
        if (Find(raidDetailId) is { } existing) return existing;
        if (RaidMasterAPI.GetRaidDetail(raidDetailId) is null) return null;
        return Store.Add(new PlayerRaidDetailRecord { RaidId = raidId, RaidDetailId = raidDetailId });
    }

    public static bool IsTotalScoreRankRewardReceived(int raidDetailId) => Find(raidDetailId) is { IsReceiveTotalScoreRankReward: true };
    public static void MarkTotalScoreRankRewardReceived(int raidDetailId) =>
        Store.Change(Find(raidDetailId), row => row.IsReceiveTotalScoreRankReward = true);
    public static void ClearTotalScoreRankRewardReceived(int raidDetailId) =>
        Store.Change(Find(raidDetailId), row => row.IsReceiveTotalScoreRankReward = false);
    /// <summary>
    /// Lists existing records only; a half for which GetOrCreate never ran is missing here. With a
    /// single flag per record, this list and ListReceived don't overlap.
    /// </summary>
    public static List<PlayerRaidDetailRecord> ListUnreceived() => Rows.FindAll(row => !row.IsReceiveTotalScoreRankReward);
    public static List<PlayerRaidDetailRecord> ListReceived() => Rows.FindAll(row => row.IsReceiveTotalScoreRankReward);
}
