namespace Ostra;

/// <summary>
/// How far the player is in the mini-games, and how often they were played today. What was given as amends is used up first.
/// </summary>
public static class MiniGameAPI
{
    public static IReadOnlyList<PlayerMiniGameRecord> GetAll() => Player.PlayerMiniGameList;
    public static IReadOnlyList<PlayerMiniGameNutsRecentlyClearHistoryRecord> GetClearHistory() =>
        Player.PlayerMiniGameNutsRecentlyClearHistoryList;
    public static PlayerMiniGameRecord? Find(int miniGameId, MiniGameType type) =>
        Player.PlayerMiniGameList.Find(row => row.MiniGameId == miniGameId && row.MiniGameType == (int)type);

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

    /// <summary>The player's bench. A new day brings new plays and new undos.</summary>
    public static PlayerMiniGameRecord GetNuts(int miniGameId)
    {
        const MiniGameType Nuts = MiniGameType.Nuts;
        return FindToday(miniGameId, Nuts) ?? Begin(miniGameId, Nuts);
    }

    static PlayerMiniGameRecord Begin(int miniGameId, MiniGameType type) =>
        SaveState(miniGameId, type, 0, 0, 0, 0, 0, currentStage: 1, currentStageNumber: 1, 0);

    /// <summary>With the counts of this day, also for who has played past midnight.</summary>
    public static PlayerMiniGameRecord? FindToday(int miniGameId, MiniGameType type)
    {
        var row = Find(miniGameId, type);
        var hasCounts = row is { LastPlayDate: > 0 } && row.DailyPlayCount + row.DailyRevertCount > 0;
        if (hasCounts && TimeUtility.HasDayChangedSince(row!.LastPlayDate))
            Store.Change(row, game => (game.DailyPlayCount, game.DailyRevertCount) = (0, 0));
        return row;
    }

    public static void CountPlay(int miniGameId, MiniGameType type) => Store.Change(FindToday(miniGameId, type), row =>
    {
        row.LastPlayDate = TimeUtility.NowSeconds;
        if (row.CompDailyPlayCount < 1) row.DailyPlayCount++;
        else row.CompDailyPlayCount--;
        row.TotalPlayCount++;
    });

    public static void CountRevert(int miniGameId, MiniGameType type) => Store.Change(FindToday(miniGameId, type), row =>
    {
        row.LastPlayDate = TimeUtility.NowSeconds;
        if (row.CompDailyRevertCount < 1) row.DailyRevertCount++;
        else row.CompDailyRevertCount--;
    });

    public static void AddCompPlayCount(int miniGameId, MiniGameType type, int count) =>
        Store.Change(Find(miniGameId, type) ?? Begin(miniGameId, type), row => row.CompDailyPlayCount += count);
    public static void AddCompRevertCount(int miniGameId, MiniGameType type, int count) =>
        Store.Change(Find(miniGameId, type) ?? Begin(miniGameId, type), row => row.CompDailyRevertCount += count);

    // The last stages that were cleared, so that they don't come again at once. An emptied place has stage 0 and is used again.

    public static List<PlayerMiniGameNutsRecentlyClearHistoryRecord> GetRecentClears(int miniGameId) =>
        Player.PlayerMiniGameNutsRecentlyClearHistoryList.FindAll(row => row.MiniGameId == miniGameId && row.StageId > 0);

    public static void RecordClear(int miniGameId, int stageId, int keepCount, long clearDate)
    {
        if (keepCount < 1) return;
        var places = Player.PlayerMiniGameNutsRecentlyClearHistoryList.Where(row => row.MiniGameId == miniGameId)
            .OrderBy(row => row.ClearDate).ToList();
        var place = places.Count < keepCount
            ? new() { Id = Store.NextId<PlayerMiniGameNutsRecentlyClearHistoryRecord>(), MiniGameId = miniGameId } : places[0];
        Store.InTransaction(() =>
        {
            Store.ChangeList(places.Skip(1).SkipLast(keepCount - 1).ToList(), row => (row.StageId, row.ClearDate) = (0, 0));
            Store.Change(place, row => (row.StageId, row.ClearDate) = (stageId, clearDate));
        });
    }
}
