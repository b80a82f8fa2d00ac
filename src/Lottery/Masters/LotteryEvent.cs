namespace SharedOutGame.Lottery;

/// <summary>A raffle. Tickets are handed out in one period, and the winners are found and shown in another.</summary>
/// <param name="PublishLimitMax">No player gets more tickets than this.</param>
public sealed record LotteryEvent(
    int LotteryEventId, LotteryPeriod DistributionPeriod, LotteryPeriod PresentationPeriod, LotteryMaximumLimit MaximumLimit,
    string EventDisplayName, PublishLimit DefaultPublishLimit, int PublishLimitMax, LotteryOptionSet LotteryOptionSet)
{
    public string EventDisplayName { get; } = ArgumentCheck.NotNullOrEmpty(EventDisplayName, "LotteryEvent.EventDisplayName");
    public int PublishLimitMax { get; } = ArgumentCheck.AtLeast(1, PublishLimitMax, "LotteryPublishLimitMax.Value");

    public bool IsInPeriod(DateTime time) => DistributionPeriod.Contains(time) || PresentationPeriod.Contains(time);
}

/// <param name="Options">For each set, the id of the courier that stands for it.</param>
public sealed record LotteryOptionSet(int LotteryOptionSetId, IReadOnlyDictionary<int, string> Options);

/// <param name="LimitValue">The most tickets that a player may be given.</param>
public sealed record PublishLimit(int PublishLimitId, int LimitValue)
{
    public int LimitValue { get; } = ArgumentCheck.AtLeast(0, LimitValue, "LimitValue.Value");
}

/// <summary>The occasion on which tickets were handed out.</summary>
public sealed record PublishCampaign(int CampaignId, string CampaignDisplayName)
{
    public string CampaignDisplayName { get; } = ArgumentCheck.NotNullOrEmpty(CampaignDisplayName, "PublishCampaign.CampaignDisplayName");
}
