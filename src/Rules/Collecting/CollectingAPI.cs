/*
 * Reads and changes the player's counts per collecting event and the history of bought passes.
 * Callers get an event's row from GetOrCreate and hand it to the setters, which write through
 * Store.Change. A count and the date of its last reset are stored separately, and nothing here
 * compares that date with the clock, so the caller decides when a count has to start again.
 */
namespace Ostra;

/// <summary>Which VIP pass of a collecting event the player has.</summary>
public enum CollectingVipStatus { None = 0, Gold = 1, Platinum = 2 }

/// <summary>The player's counts in the collecting events, and the passes bought for them.</summary>
public static class CollectingAPI
{
    public static IReadOnlyList<PlayerCollectingRecord> GetAll() => Player.PlayerCollectingList;
    public static IReadOnlyList<PlayerPurchaseCollectingVipPassHistoryRecord> GetVipPassHistory() =>
        Player.PlayerPurchaseCollectingVipPassHistoryList;
    public static List<PlayerPurchaseCollectingVipPassHistoryRecord> GetVipPassHistoryOf(int collectingId) =>
        Player.PlayerPurchaseCollectingVipPassHistoryList.FindAll(row => row.CollectingId == collectingId);

    /// <summary>Whether the player has this pass or a better one, so that buying it would be useless.</summary>
    public static bool HasVipPass(int collectingId, CollectingVipStatus status) =>
        GetVipPassHistoryOf(collectingId).Exists(row => row.PurchaseCollectingVipPass >= (int)status);

    public static void AddVipPassPurchase(int collectingId, CollectingVipStatus status)
    {
        // Compares for equality, unlike HasVipPass: a player with Gold (1) who buys Platinum (2)
        // gets a second row, while repeating the same purchase adds nothing.
        if (GetVipPassHistoryOf(collectingId).Exists(row => row.PurchaseCollectingVipPass == (int)status)) return;
        Store.Add(new PlayerPurchaseCollectingVipPassHistoryRecord
        {
            CollectingId = collectingId, PurchaseCollectingVipPass = (int)status, CreatedTime = TimeUtility.NowSeconds,
        });
    }

    /// <summary>
    /// A new row has both reset dates at the current time, so it counts as reset just now. It is
    /// stored at once, so even a caller that only wants to read may add a row.
    /// </summary>
    public static PlayerCollectingRecord GetOrCreate(int collectingId) =>
        Player.PlayerCollectingList.Find(row => row.CollectingId == collectingId) ?? Store.Add(new PlayerCollectingRecord
        {
            CollectingId = collectingId, DailyRewardCollectingItemCountResetDate = TimeUtility.NowSeconds,
            WatchMovieRewardTicketCountResetDate = TimeUtility.NowSeconds,
        });

    public static void SetWatchMovieTicketCount(PlayerCollectingRecord? row, int count) =>
        Store.Change(row, row => row.WatchMovieRewardTicketCount = count);
    /// <summary>
    /// Moves only the date; the count stays until SetWatchMovieTicketCount changes it.
    /// </summary>
    public static void ResetWatchMovieTicketDate(PlayerCollectingRecord? row) =>
        Store.Change(row, row => row.WatchMovieRewardTicketCountResetDate = TimeUtility.NowSeconds);
    public static void SetDailyRewardItemCount(PlayerCollectingRecord? row, int count) =>
        Store.Change(row, row => row.DailyRewardCollectingItemCount = count);
    public static void ResetDailyRewardDate(PlayerCollectingRecord? row) =>
        Store.Change(row, row => row.DailyRewardCollectingItemCountResetDate = TimeUtility.NowSeconds);
    public static void SetTutorialShown(PlayerCollectingRecord? row, bool isShown) =>
        Store.Change(row, row => row.IsAlreadyShowTutorial = isShown);
}
