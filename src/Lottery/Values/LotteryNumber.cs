namespace SharedOutGame.Lottery;

/// <summary>The second part of a ticket: its number within the set, 1 to 9999.</summary>
public readonly record struct LotteryNumber(int Value)
{
    public const int MaxValue = 9999;
    public const int DigitCount = 4;

    public int Value { get; } = ArgumentCheck.AtMost(MaxValue, ArgumentCheck.AtLeast(1, Value, "LotteryNumber.Value"),
        "LotteryNumber.Value");

    public static implicit operator LotteryNumber(int value) => new(value);
    public static implicit operator int(LotteryNumber number) => number.Value;
}
