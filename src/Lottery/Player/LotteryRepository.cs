/*
 * Loads tickets together with their events and saves them as flat rows. The repositories of held
 * and winning tickets join their own rows with these tickets by LotteryId, so a ticket that isn't
 * returned here is missing there, too.
 */
namespace SharedOutGame.Lottery;

public static class LotteryRepository
{
    /// <summary>
    /// All higher ids are free as well, so a caller with several new tickets asks once and counts
    /// up itself.
    /// </summary>
    public static int NextId() => LotteryPorts.DataSource.NextLotteryId;

    public static List<Lottery> GetByEvent(int eventId)
    {
        var lotteryEvent = LotteryEventRepository.Get(eventId);
        return [.. LotteryPorts.DataSource.Lotteries.Where(row => row.LotteryEventId == eventId).Select(row => Make(row, lotteryEvent))];
    }

    /// <summary>Returns the tickets of events that are still in the master data. The others are of no use any more.</summary>
    public static List<Lottery> GetKnown() =>
        [.. LotteryPorts.DataSource.Lotteries.Join(LotteryEventRepository.GetAll(), row => row.LotteryEventId, on => on.LotteryEventId, Make)];

    /// <summary>
    /// Only the event's id is stored. The event itself is looked up in the master data again when
    /// the ticket is loaded.
    /// </summary>
    public static void SaveAll(IEnumerable<Lottery> lotteries) => LotteryPorts.DataSource.SaveLotteries([.. lotteries.Select(ticket => new Row
    {
        LotteryId = ticket.LotteryId,
        LotteryEventId = ticket.LotteryEvent.LotteryEventId,
        LotterySet = ticket.LotterySet,
        LotteryNumber = ticket.LotteryNumber,
    })]);

    static Lottery Make(LotteryRecord row, LotteryEvent lotteryEvent) =>
        new(row.LotteryId, lotteryEvent, row.LotterySet, row.LotteryNumber);

    sealed class Row : LotteryRecord
    {
        public int LotteryId { get; set; }
        public int LotteryEventId { get; set; }
        public int LotterySet { get; set; }
        public int LotteryNumber { get; set; }
    }
}
