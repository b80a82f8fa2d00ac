namespace SharedOutGame.Lottery;

/// <param name="RequestCount">So many tickets were handed out, or asked for in vain.</param>
public sealed record PublishResult(int RequestCount, IReadOnlyList<PossessionLotteryInfo>? PublishedLotteries = null)
{
    public bool IsPublished => PublishedLotteries is not null;

    public static PublishResult Empty(int requestCount) => new(requestCount);
}
