/*
 * Reads and changes the player's scratch card rows, which are held in lists on Player and written
 * through Store. An event needs one scratch row, and one prize row for each grade that is to be
 * counted. These must be added before use: AddPrize creates the counter that RecordWin raises, and
 * RecordWin throws without it. The history is separate, with a row for each result passed to
 * AddHistory, and PurgeOldHistory later marks the old ones as deleted.
 */
namespace Ostra;

/// <summary>
/// The scratch cards of the player: events taken part in, prizes won of each grade, and what was scratched in the last months.
/// </summary>
public static class ScratchAPI
{
    public static IReadOnlyList<PlayerScratchRecord> GetScratches() => Player.PlayerScratchList;
    public static IReadOnlyList<PlayerScratchHistoryRecord> GetHistories() => Player.PlayerScratchHistoryList;
    public static IReadOnlyList<PlayerScratchPrizeRecord> GetPrizes() => Player.PlayerScratchPrizeList;

    public static PlayerScratchRecord? FindScratch(int eventId) => Player.PlayerScratchList.Find(row => row.ScratchEventId == eventId);
    public static List<PlayerScratchPrizeRecord> GetPrizesOfEvent(int eventId) =>
        Player.PlayerScratchPrizeList.FindAll(row => row.ScratchEventId == eventId);
    /// <summary>
    /// Rows hold the grade as a number, hence the cast. Null means that AddPrize hasn't been called
    /// for this event and grade.
    /// </summary>
    public static PlayerScratchPrizeRecord? FindPrize(int eventId, PrizeGrade grade) =>
        GetPrizesOfEvent(eventId).Find(row => row.PrizeGrade == (int)grade);

    /// <summary>All cards are counted, but only prizes are listed.</summary>
    public static ScratchHistoryDto GetHistoryPage(int eventId, int count)
    {
        var scratched = Player.PlayerScratchHistoryList.FindAll(row => row.ScratchEventId == eventId);
        // Grade 0 is a card without a prize. With 10 cards, 3 prizes and a count of 2, the page
        // holds a total of 10 and the 2 newest prizes.
        var prizes = scratched.Where(row => row.PrizeGrade > 0).OrderByDescending(row => row.CreatedTime).Take(count);
        return new(scratched.Count,
            [.. prizes.Select(row => new ScratchResultDto(row.ScratchEventId, (PrizeGrade)row.PrizeGrade, row.CreatedTime, 0))]);
    }

    /// <exception cref="InvalidOperationException">The player takes part already.</exception>
    public static void AddScratch(int eventId)
    {
        // Keeps one row per event, which FindScratch relies on because it returns the first match.
        if (FindScratch(eventId) is not null) throw new InvalidOperationException($"EventId:{eventId} は既に追加済みです (already added)");
        Store.Add(new PlayerScratchRecord { ScratchEventId = eventId, IsRegisterRanking = true });
    }

    /// <exception cref="InvalidOperationException">The grade is counted already.</exception>
    public static void AddPrize(int eventId, PrizeGrade grade)
    {
        if (FindPrize(eventId, grade) is not null)
            throw new InvalidOperationException($"EventId:{eventId} PrizeGrade:{grade} は既に追加済みです (already added)");
        Store.Add(new PlayerScratchPrizeRecord { ScratchEventId = eventId, PrizeGrade = (int)grade });
    }

    /// <exception cref="InvalidOperationException">The grade was never added.</exception>
    public static void RecordWin(int eventId, PrizeGrade grade)
    {
        // The result is false when there was no row to change, and that is turned into an
        // exception below so that a win can't go uncounted unnoticed.
        var isKnown = Store.Change(FindPrize(eventId, grade), row =>
        {
            row.IsWinning = true;
            row.TotalCount++;
        });
        if (!isKnown) throw new InvalidOperationException($"EventId:{eventId} PrizeGrade:{grade} が未登録です (never added)");
    }

    public static void AddHistory(ScratchResultDto result)
    {
        // The id is drawn first because the row carries it twice, as Id and as HistoryId.
        var id = Store.NextId<PlayerScratchHistoryRecord>();
        Store.Save(new PlayerScratchHistoryRecord
        {
            Id = id, HistoryId = id, ScratchEventId = result.EventId,
            PrizeGrade = (int)result.PrizeGrade, CreatedTime = result.ScratchedAt
        });
    }

    public static void PurgeOldHistory()
    {
        // The constant is added to the present time, so it has to be negative to reach into the
        // past. A row created exactly at the limit counts as old.
        var limit = TimeUtility.ToSeconds(TimeUtility.Now.AddMonths(AppConstants.MonthsBackLong));
        var old = Player.PlayerScratchHistoryList.FindAll(row => !row.IsLogicalDeleted && row.CreatedTime <= limit);
        // Rows are marked, not removed. The list is loaded again only if something was changed.
        if (Store.ChangeList(old, row => row.IsLogicalDeleted = true)) Player.LoadPlayerScratchHistoryList();
    }
}
