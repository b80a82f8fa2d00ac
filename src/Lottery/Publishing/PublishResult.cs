namespace SharedOutGame.Lottery;

/// <param name="RequestCount">The number of tickets that were handed out or, if there were none, requested.</param>
public sealed record PublishResult(int RequestCount, IReadOnlyList<PossessionLotteryInfo>? PublishedLotteries = null)
{
    public bool IsPublished => PublishedLotteries is not null;

    public static PublishResult Empty(int requestCount) => new(requestCount);
}
