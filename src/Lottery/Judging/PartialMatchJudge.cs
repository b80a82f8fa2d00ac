namespace SharedOutGame.Lottery;

/// <summary>Some digits of the number, at its beginning or its end, must be those drawn.</summary>
public sealed class PartialMatchJudge : WinningJudge
{
    readonly int _modulus;

    public PartialMatchJudge(WinningConditionLogicType logicType, int logicId, WinningNumberSet? winningNumbers,
        LotteryPartialMatchTargetType target, LotteryPartialMatchDirectionType direction, int digit) : base(logicType, winningNumbers)
    {
        if (logicType != WinningConditionLogicType.NumberPartialMatch) throw new InvalidOperationException($" {logicType} is not partial match type.");
        PartialMatchLogicId = logicId;
        Target = target;
        Direction = direction;
        Digit = digit;
        _modulus = (int)Math.Pow(10, digit);
    }

    public int PartialMatchLogicId { get; }
    public LotteryPartialMatchTargetType Target { get; }
    public LotteryPartialMatchDirectionType Direction { get; }
    public int Digit { get; }

    protected override int Pick(LotterySet set, LotteryNumber number)
    {
        if (Direction == LotteryPartialMatchDirectionType.Last) return number % _modulus;
        // Players see numbers with leading zeros, such as 0123, so these count as digits.
        return number / (int)Math.Pow(10, Math.Max(0, LotteryNumber.DigitCount - Digit));
    }
}
