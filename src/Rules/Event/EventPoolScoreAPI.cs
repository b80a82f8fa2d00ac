namespace Ostra;

/// <summary>Event scores that wait to be sent. Records of sent scores are reused.</summary>
public static class EventPoolScoreAPI
{
    static List<PlayerEventPoolScoreRecord> Rows => Player.PlayerEventPoolScoreList;

    public static IReadOnlyList<PlayerEventPoolScoreRecord> GetAll() => Rows;

    public static PlayerEventPoolScoreRecord RecordScore(int eventId, long score)
    {
        var record = OldestFirst(row => row.IsSend).FirstOrDefault() ?? new() { Id = Store.NextId<PlayerEventPoolScoreRecord>() };
        Store.Change(record, row =>
        {
            row.EventId = eventId;
            row.CreatedAt = NowText;
            row.IsSend = false;
            row.ScoreBig = score;
            row.SentTotal = 0;
        });
        return record;
    }

    public static List<PlayerEventPoolScoreRecord> GetUnsent(int eventId) => [.. OldestFirst(row => !row.IsSend && row.EventId == eventId)];
    /// <summary>Stores a total before it is sent. If the response gets lost, the backend's own total shows whether it has arrived.</summary>
    public static void SetSentTotal(IReadOnlyList<PlayerEventPoolScoreRecord> sent, long total) =>
        Store.ChangeList(sent, row => row.SentTotal = total);
    public static void MarkSent(IReadOnlyList<PlayerEventPoolScoreRecord> sent) => Store.ChangeList(sent, row => row.IsSend = true);

    static IEnumerable<PlayerEventPoolScoreRecord> OldestFirst(Func<PlayerEventPoolScoreRecord, bool> fits) =>
        Rows.Where(fits).OrderBy(row => TimeUtility.ParseToSeconds(row.CreatedAt));
}
