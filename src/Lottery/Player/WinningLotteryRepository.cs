namespace SharedOutGame.Lottery;

public static class WinningLotteryRepository
{
    public static int NextId() => LotteryPorts.DataSource.NextWinningLotteryId;

    public static List<WinningLottery> GetByEvent(int eventId) =>
        [.. WithTickets(LotteryPorts.DataSource.WinningLotteries).Where(pair => pair.Ticket.LotteryEvent.LotteryEventId == eventId).Select(Make)];

    /// <summary>Winners of all events whose prize the player doesn't have yet.</summary>
    public static List<WinningLottery> GetUngranted() =>
        [.. WithTickets(LotteryPorts.DataSource.WinningLotteries.Where(row => !row.IsGrantedPrize)).Select(Make)];

    public static void SaveAll(IEnumerable<WinningLottery> lotteries) => LotteryPorts.DataSource.SaveWinningLotteries([.. lotteries.Select(winner => new Row
    {
        WinningLotteryId = winner.WinningLotteryId,
        LotteryId = winner.Lottery.LotteryId,
        GradeId = winner.LotteryGrade.LotteryGradeId,
        PrizeId = winner.LotteryPrize.LotteryPrizeId,
        IsGrantedPrize = winner.IsGrantedPrize,
    })]);

    static IEnumerable<(WinningLotteryRecord Row, Lottery Ticket)> WithTickets(IEnumerable<WinningLotteryRecord> rows)
    {
        var known = LotteryRepository.GetKnownIds();
        return rows.Where(row => known.Contains(row.LotteryId)).Select(row => (row, LotteryRepository.Get(row.LotteryId)));
    }

    /// <summary>The prize is the one that the ticket's grade has now, whatever was stored.</summary>
    static WinningLottery Make((WinningLotteryRecord Row, Lottery Ticket) winner)
    {
        var prize = LotteryPrizeRepository.Get(winner.Ticket.LotteryEvent.LotteryEventId, winner.Row.GradeId);
        return new(winner.Row.WinningLotteryId, winner.Ticket, prize.LotteryGrade, prize) { IsGrantedPrize = winner.Row.IsGrantedPrize };
    }

    sealed class Row : WinningLotteryRecord
    {
        public int WinningLotteryId { get; set; }
        public int LotteryId { get; set; }
        public int GradeId { get; set; }
        public int PrizeId { get; set; }
        public bool IsGrantedPrize { get; set; }
    }
}
