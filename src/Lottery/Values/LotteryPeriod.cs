/*
 * Tests moments against a period, whose constructor refuses a start after the end.
 */
namespace SharedOutGame.Lottery;

/// <summary>From one moment to another, both included.</summary>
public readonly record struct LotteryPeriod(DateTime StartAt, DateTime EndAt)
{
    public DateTime StartAt { get; } = StartAt <= EndAt ? StartAt
        : throw new LotteryInvalidValueException("StartAt is more than EndAt in LotteryPeriod");

    public bool Contains(DateTime time) => StartAt <= time && time <= EndAt;
    /// <summary>
    /// Ignores the end, so it stays true afterwards.
    /// </summary>
    public bool HasStarted(DateTime time) => StartAt <= time;
}
