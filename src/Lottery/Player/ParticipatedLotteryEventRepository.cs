/*
 * Keeps one record for each event and player, which remembers whether the results were shown.
 * Setup adds the records for new events, and PresentWinningResult loads the unannounced ones and
 * saves them with the flag set.
 */
namespace SharedOutGame.Lottery;

public static class ParticipatedLotteryEventRepository
{
    public static int NextId() => LotteryPorts.DataSource.NextParticipatedLotteryEventId;

    /// <summary>
    /// Rows of events that have left the master data are dropped before Make, which has to look the
    /// event up by its id.
    /// </summary>
    public static List<ParticipatedLotteryEvent> GetUnannounced() =>
        [.. LotteryPorts.DataSource.ParticipatedLotteryEvents.Where(row => !row.IsAnnouncedWinning
            && LotteryPorts.DataSource.LotteryEvents.Any(each => each.LotteryEventId == row.LotteryEventId)).Select(Make)];

    public static void SaveAll(IEnumerable<ParticipatedLotteryEvent> events) =>
        LotteryPorts.DataSource.SaveParticipatedLotteryEvents([.. events.Select(taken => new Row
        {
            ParticipatedLotteryEventId = taken.ParticipatedLotteryEventId,
            LotteryEventId = taken.LotteryEvent.LotteryEventId,
            IsAnnouncedWinning = taken.IsAnnouncedWinning,
        })]);

    static ParticipatedLotteryEvent Make(ParticipatedLotteryEventRecord row) =>
        new(row.ParticipatedLotteryEventId, LotteryEventRepository.Get(row.LotteryEventId)) { IsAnnouncedWinning = row.IsAnnouncedWinning };

    sealed class Row : ParticipatedLotteryEventRecord
    {
        public int ParticipatedLotteryEventId { get; set; }
        public int LotteryEventId { get; set; }
        public bool IsAnnouncedWinning { get; set; }
    }
}
