namespace SharedOutGame.Lottery;

public static class PossessionLotteryRepository
{
    public static int NextId() => LotteryPorts.DataSource.NextPossessionLotteryId;

    /// <summary>The player's tickets of an event, all as if not yet judged.</summary>
    public static List<PossessionLottery> GetByEvent(int eventId)
    {
        var tickets = LotteryPorts.DataSource.Lotteries.Where(row => row.LotteryEventId == eventId).Select(row => row.LotteryId)
            .ToHashSet();
        return [.. LotteryPorts.DataSource.PossessionLotteries.Where(row => tickets.Contains(row.LotteryId)).Select(Make)];
    }

    /// <summary>Of all events.</summary>
    public static List<PossessionLottery> GetUnvalidated()
    {
        var known = LotteryRepository.GetKnownIds();
        return [.. LotteryPorts.DataSource.PossessionLotteries.Where(row => !row.IsValidateWinning && known.Contains(row.LotteryId))
            .Select(Make)];
    }

    public static void SaveAll(IEnumerable<PossessionLottery> lotteries) => LotteryPorts.DataSource.SavePossessionLotteries([.. lotteries.Select(held => new Row
    {
        PossessionLotteryId = held.PossessionLotteryId,
        LotteryId = held.Lottery.LotteryId,
        IsValidateWinning = held.IsValidateWinning,
        CampaignId = held.Campaign.CampaignId,
        AcquireDateAt = LotteryPorts.Environment.FormatDate(held.AcquireDateAt),
        AttachedInfo = held.AttachedInfo,
    })]);

    static PossessionLottery Make(PossessionLotteryRecord row) => new(row.PossessionLotteryId, LotteryRepository.Get(row.LotteryId),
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
