/*
 * Loads winning tickets by joining their rows with the tickets from LotteryRepository, and
 * attaches grade and prize from the master data. Validate saves new winners here, GetWinningResult
 * reads those of one event, and GrantWinningPrizes loads the ungranted ones and saves them back as
 * granted.
 */
namespace SharedOutGame.Lottery;

public static class WinningLotteryRepository
{
    public static int NextId() => LotteryPorts.DataSource.NextWinningLotteryId;

    public static List<WinningLottery> GetByEvent(int eventId) =>
        Make(LotteryPorts.DataSource.WinningLotteries, LotteryRepository.GetByEvent(eventId));

    /// <summary>Returns the winning tickets of all events whose prizes haven't been granted yet.</summary>
    public static List<WinningLottery> GetUngranted() =>
        Make(LotteryPorts.DataSource.WinningLotteries.Where(row => !row.IsGrantedPrize), LotteryRepository.GetKnown());

    public static void SaveAll(IEnumerable<WinningLottery> lotteries) => LotteryPorts.DataSource.SaveWinningLotteries([.. lotteries.Select(winner => new Row
    {
        WinningLotteryId = winner.WinningLotteryId,
        LotteryId = winner.Lottery.LotteryId,
        GradeId = winner.LotteryGrade.LotteryGradeId,
        PrizeId = winner.LotteryPrize.LotteryPrizeId,
        IsGrantedPrize = winner.IsGrantedPrize,
    })]);

    /// <summary>
    /// Rows whose ticket isn't in the list drop out. This is how GetByEvent narrows the whole table
    /// to one event.
    /// </summary>
    static List<WinningLottery> Make(IEnumerable<WinningLotteryRecord> rows, List<Lottery> tickets) =>
        [.. rows.Join(tickets, row => row.LotteryId, ticket => ticket.LotteryId, Make)];

    /// <summary>The prize is the one that the ticket's grade has now, whatever was stored.</summary>
    static WinningLottery Make(WinningLotteryRecord row, Lottery ticket)
    {
        // Found by event and grade, so it throws if the grade no longer has a prize. The grade is
        // then taken from the prize, which keeps the two consistent.
        var prize = LotteryPrizeRepository.Get(ticket.LotteryEvent.LotteryEventId, row.GradeId);
        return new(row.WinningLotteryId, ticket, prize.LotteryGrade, prize) { IsGrantedPrize = row.IsGrantedPrize };
    }

    sealed class Row : WinningLotteryRecord
    {
        public int WinningLotteryId { get; set; }
        public int LotteryId { get; set; }
        public int GradeId { get; set; }
        /// <summary>
        /// Written but not read back. When a loaded winner is saved again, the id of its current
        /// prize replaces the stored one.
        /// </summary>
        public int PrizeId { get; set; }
        public bool IsGrantedPrize { get; set; }
    }
}
