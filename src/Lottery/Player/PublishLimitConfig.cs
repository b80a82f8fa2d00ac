/*
 * Holds the ticket limit of one event and keeps it within the event's PublishLimitMax when it is
 * set.
 */
namespace SharedOutGame.Lottery;

/// <summary>The most tickets that this player can get in an event.</summary>
public sealed class PublishLimitConfig
{
    public PublishLimitConfig(int publishLimitConfigId, int lotteryEventId, PublishLimit publishLimit)
    {
        PublishLimitConfigId = publishLimitConfigId;
        LotteryEventId = lotteryEventId;
        PublishLimit = ArgumentCheck.NotNull(publishLimit, "PublishLimitConfig.PublishLimit");
        // Throws if the limit is too high, so no config with such a limit can be created.
        SetPublishLimit(publishLimit);
    }

    public int PublishLimitConfigId { get; }
    public int LotteryEventId { get; }
    public PublishLimit PublishLimit { get; private set; }

    /// <exception cref="LotteryDataMismatchException">The event allows less.</exception>
    public void SetPublishLimit(PublishLimit limit)
    {
        // The maximum itself is allowed: with 10, a limit of 10 passes and 11 throws. A refused
        // change leaves the old limit in place.
        if (limit.LimitValue > LotteryEventRepository.Get(LotteryEventId).PublishLimitMax)
            throw new LotteryDataMismatchException($"Settings cannot exceed the maximum publication limit set for the event. EventId:{LotteryEventId}");
        PublishLimit = limit;
    }
}
