namespace Ostra;

/// <summary>Scores of events that wait to be sent. A record whose score was sent is used again.</summary>
public static class EventPoolScoreAPI
{
    static List<PlayerEventPoolScoreRecord> Rows => Player.PlayerEventPoolScoreList;

    public static IReadOnlyList<PlayerEventPoolScoreRecord> GetAll() => Rows;

    public static PlayerEventPoolScoreRecord RecordScore(int eventId, long score)
    {
        var record = OldestFirst(row => row.IsSend).FirstOrDefault() ?? new() { Id = Store.NextId<PlayerEventPoolScoreRecord>() };
        Store.Change(record,
            row => (row.EventId, row.CreatedAt, row.IsSend, row.ScoreBig, row.SentTotal) = (eventId, NowText, false, score, 0));
        return record;
    }

    public static List<PlayerEventPoolScoreRecord> GetUnsent(int eventId) => [.. OldestFirst(row => !row.IsSend && row.EventId == eventId)];
    /// <summary>Before a total goes out: when its answer gets lost, the backend's own total tells whether it has arrived.</summary>
    public static void SetSentTotal(IReadOnlyList<PlayerEventPoolScoreRecord> sent, long total) =>
        Store.ChangeList(sent, row => row.SentTotal = total);
    public static void MarkSent(IReadOnlyList<PlayerEventPoolScoreRecord> sent) => Store.ChangeList(sent, row => row.IsSend = true);

    static IEnumerable<PlayerEventPoolScoreRecord> OldestFirst(Func<PlayerEventPoolScoreRecord, bool> fits) =>
        Rows.Where(fits).OrderBy(row => TimeUtility.ParseToSeconds(row.CreatedAt));
}
