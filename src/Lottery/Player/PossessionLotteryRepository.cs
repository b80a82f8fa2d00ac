/*
 * Joins the stored rows of held tickets with the tickets from LotteryRepository, then adds the
 * campaign and the acquisition date. Which tickets are passed to Make decides the result: those of
 * one event, or those of all known events. A row without a matching ticket is left out silently.
 */
namespace SharedOutGame.Lottery;

public static class PossessionLotteryRepository
{
    public static int NextId() => LotteryPorts.DataSource.NextPossessionLotteryId;

    /// <summary>Returns the player's tickets of an event. `IsValidateWinning` isn't loaded and is always false.</summary>
    public static List<PossessionLottery> GetByEvent(int eventId) =>
        Make(LotteryPorts.DataSource.PossessionLotteries, LotteryRepository.GetByEvent(eventId));

    /// <summary>Returns the tickets of all events that haven't been compared with the drawn numbers yet.</summary>
    public static List<PossessionLottery> GetUnvalidated() =>
        Make(LotteryPorts.DataSource.PossessionLotteries.Where(row => !row.IsValidateWinning), LotteryRepository.GetKnown());

    /// <summary>
    /// Saving replaces the row with the same id, including IsValidateWinning. Tickets from
    /// GetByEvent must therefore not be saved back, since their flag is always false and judged
    /// tickets would count as unjudged again.
    /// </summary>
    public static void SaveAll(IEnumerable<PossessionLottery> lotteries) => LotteryPorts.DataSource.SavePossessionLotteries([.. lotteries.Select(held => new Row
    {
        PossessionLotteryId = held.PossessionLotteryId,
        LotteryId = held.Lottery.LotteryId,
        IsValidateWinning = held.IsValidateWinning,
        CampaignId = held.Campaign.CampaignId,
        AcquireDateAt = LotteryPorts.Environment.FormatDate(held.AcquireDateAt),
        AttachedInfo = held.AttachedInfo,
    })]);

    /// <summary>
    /// The join keeps the order of the rows. Rows for tickets 5, 9 and 7 joined with tickets 7 and
    /// 9 give 9, then 7.
    /// </summary>
    static List<PossessionLottery> Make(IEnumerable<PossessionLotteryRecord> rows, List<Lottery> tickets) =>
        [.. rows.Join(tickets, row => row.LotteryId, ticket => ticket.LotteryId, Make)];

    static PossessionLottery Make(PossessionLotteryRecord row, Lottery ticket) => new(row.PossessionLotteryId, ticket,
        PublishCampaignRepository.Get(row.CampaignId), LotteryPorts.Environment.ParseDate(row.AcquireDateAt), row.AttachedInfo);

    sealed class Row : PossessionLotteryRecord
    {
        public int PossessionLotteryId { get; set; }
        public int LotteryId { get; set; }
        public bool IsValidateWinning { get; set; }
        public int CampaignId { get; set; }
        public required string AcquireDateAt { get; set; }
        public required string AttachedInfo { get; set; }
    }
}
