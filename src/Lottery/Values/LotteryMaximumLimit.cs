/*
 * Keeps both limits between 1 and what LotterySet and LotteryNumber accept, so LotteryPublisher
 * can draw any number up to them.
 */
namespace SharedOutGame.Lottery;

/// <summary>The highest set and number that an event's tickets carry.</summary>
public sealed record LotteryMaximumLimit
{
    const string Set = "LotteryMaximumLimit.MaxSetValue", Number = "LotteryMaximumLimit.MaxNumberValue";

    public LotteryMaximumLimit(int maxSetValue, int maxNumberValue)
    {
        ArgumentCheck.AtLeast(1, maxSetValue, Set);
        ArgumentCheck.AtLeast(1, maxNumberValue, Number);
        MaxSetValue = ArgumentCheck.AtMost(LotterySet.MaxValue, maxSetValue, Set);
        // The product of both limits is at most 999 × 9999 = 9,989,001, which fits an int.
        MaxNumberValue = ArgumentCheck.AtMost(LotteryNumber.MaxValue, maxNumberValue, Number);
    }

    public int MaxSetValue { get; }
    public int MaxNumberValue { get; }
}
