namespace SharedOutGame.Lottery;

/// <summary>The first part of a ticket: its set, 1 to 999.</summary>
public readonly record struct LotterySet(int Value)
{
    public const int MaxValue = 999;

    /// <summary>The factor that joins a ticket's two parts into one number: set × factor + number.</summary>
    public const int EncodingBase = 10_000;

    public int Value { get; } = ArgumentCheck.AtMost(MaxValue, ArgumentCheck.AtLeast(1, Value, "LotterySet.Value"), "LotterySet.Value");

    public static implicit operator LotterySet(int value) => new(value);
    public static implicit operator int(LotterySet set) => set.Value;
}
