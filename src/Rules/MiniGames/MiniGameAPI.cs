/*
 * Stores one row per mini-game and type, plus a short history of cleared nut stages. Plays and
 * undos are counted through FindToday, which clears yesterday's counts before a new one is added.
 * Both counts share LastPlayDate as the sign of a new day, so whatever raises them must set it
 * too. Compensation is kept in separate counters that the daily reset leaves alone. RecordClear
 * limits the history by reusing its rows instead of deleting them.
 */
namespace Ostra;

/// <summary>
/// The player's progress in the mini-games, and how often they were played today. Extra plays and undos given as compensation are used up first.
/// </summary>
public static class MiniGameAPI
{
    public static IReadOnlyList<PlayerMiniGameRecord> GetAll() => Player.PlayerMiniGameList;
    public static IReadOnlyList<PlayerMiniGameNutsRecentlyClearHistoryRecord> GetClearHistory() =>
        Player.PlayerMiniGameNutsRecentlyClearHistoryList;
    public static PlayerMiniGameRecord? Find(int miniGameId, MiniGameType type) =>
        Player.PlayerMiniGameList.Find(row => row.MiniGameId == miniGameId && row.MiniGameType == (int)type);

    /// <summary>
    /// Overwrites every value passed in, so a caller must hand back those it wants to keep. The
    /// compensation counters aren't among them and stay as they are.
    /// </summary>
    public static PlayerMiniGameRecord SaveState(int miniGameId, MiniGameType type, int dailyPlayCount, int totalPlayCount,
        long lastClearDate, long lastPlayDate, int bestScore, int currentStage, int currentStageNumber, int dailyRevertCount)
    {
        var game = Find(miniGameId, type)
            ?? new() { Id = Store.NextId<PlayerMiniGameRecord>(), MiniGameId = miniGameId, MiniGameType = (int)type };
        Store.Change(game, row =>
        {
            row.DailyPlayCount = dailyPlayCount;
            row.TotalPlayCount = totalPlayCount;
            row.DailyRevertCount = dailyRevertCount;
            row.LastClearDate = lastClearDate;
            row.LastPlayDate = lastPlayDate;
            row.BestScore = bestScore;
            row.CurrentStage = currentStage;
            row.CurrentStageNumber = currentStageNumber;
        });
        return game;
    }

    /// <summary>Returns the player's state in the nut puzzle, which is created on the first call.</summary>
    public static PlayerMiniGameRecord GetNuts(int miniGameId)
    {
        const MiniGameType Nuts = MiniGameType.Nuts;
        return FindToday(miniGameId, Nuts) ?? Begin(miniGameId, Nuts);
    }

    /// <summary>
    /// A last play date of 0 stands for never played, and FindToday doesn't reset such a row.
    /// </summary>
    static PlayerMiniGameRecord Begin(int miniGameId, MiniGameType type) =>
        SaveState(miniGameId, type, 0, 0, 0, 0, 0, currentStage: 1, currentStageNumber: 1, 0);

    /// <summary>
    /// Like <see cref="Find"/>, but first resets the daily counts if a new day has begun since the last play, even in the middle of a game.
    /// </summary>
    public static PlayerMiniGameRecord? FindToday(int miniGameId, MiniGameType type)
    {
        var row = Find(miniGameId, type);
        // Skips the write when there is nothing to reset. After a reset both counts are 0, so
        // further calls on the same day don't write again although LastPlayDate is still old.
        var hasCounts = row is { LastPlayDate: > 0 } && row.DailyPlayCount + row.DailyRevertCount > 0;
        if (hasCounts && TimeUtility.HasDayChangedSince(row!.LastPlayDate))
        {
            Store.Change(row, game =>
            {
                game.DailyPlayCount = 0;
                game.DailyRevertCount = 0;
            });
        }
        return row;
    }

    /// <summary>
    /// FindToday has to run before LastPlayDate is set, or the change of day would go unnoticed.
    /// With 3 plays from yesterday, the first play today gives 1. With 2 compensation plays left,
    /// it uses one of them and the daily count stays at 0; the total rises either way.
    /// </summary>
    public static void CountPlay(int miniGameId, MiniGameType type) => Store.Change(FindToday(miniGameId, type), row =>
    {
        row.LastPlayDate = TimeUtility.NowSeconds;
        if (row.CompDailyPlayCount < 1) row.DailyPlayCount++;
        else row.CompDailyPlayCount--;
        row.TotalPlayCount++;
    });

    /// <summary>
    /// Sets LastPlayDate as well, because an undo count without a date would never be reset.
    /// </summary>
    public static void CountRevert(int miniGameId, MiniGameType type) => Store.Change(FindToday(miniGameId, type), row =>
    {
        row.LastPlayDate = TimeUtility.NowSeconds;
        if (row.CompDailyRevertCount < 1) row.DailyRevertCount++;
        else row.CompDailyRevertCount--;
    });

    /// <summary>
    /// Begins a state if there is none, so compensation can be given before the first play. It adds
    /// to what is left: 1 and 2 more make 3.
    /// </summary>
    public static void AddCompPlayCount(int miniGameId, MiniGameType type, int count) =>
        Store.Change(Find(miniGameId, type) ?? Begin(miniGameId, type), row => row.CompDailyPlayCount += count);
    public static void AddCompRevertCount(int miniGameId, MiniGameType type, int count) =>
        Store.Change(Find(miniGameId, type) ?? Begin(miniGameId, type), row => row.CompDailyRevertCount += count);

    // The last stages that were cleared, so that they aren't drawn again at once. Unused rows have stage 0 and are reused.

    public static List<PlayerMiniGameNutsRecentlyClearHistoryRecord> GetRecentClears(int miniGameId) =>
        Player.PlayerMiniGameNutsRecentlyClearHistoryList.FindAll(row => row.MiniGameId == miniGameId && row.StageId > 0);

    public static void RecordClear(int miniGameId, int stageId, int keepCount, long clearDate)
    {
        if (keepCount < 1) return;
        // Oldest first. Emptied rows have date 0 and so come before the real clears, which makes
        // them the first to be reused.
        var places = Player.PlayerMiniGameNutsRecentlyClearHistoryList.Where(row => row.MiniGameId == miniGameId)
            .OrderBy(row => row.ClearDate).ToList();
        var place = places.Count < keepCount
            ? new() { Id = Store.NextId<PlayerMiniGameNutsRecentlyClearHistoryRecord>(), MiniGameId = miniGameId } : places[0];
        Store.InTransaction(() =>
        {
            // Empties surplus rows after keepCount was lowered. With 5 rows and keepCount 3, the
            // oldest takes the new clear, the next two are emptied and the newest two stay, which
            // makes 3. With keepCount rows or fewer, nothing is emptied.
            Store.ChangeList(places.Skip(1).SkipLast(keepCount - 1).ToList(), row => Set(row, 0, 0));
            Store.Change(place, row => Set(row, stageId, clearDate));
        });

        static void Set(PlayerMiniGameNutsRecentlyClearHistoryRecord row, int stageId, long clearDate)
        {
            row.StageId = stageId;
            row.ClearDate = clearDate;
        }
    }
}
