namespace SharedOutGame.Lottery;

/// <summary>Some digits at the beginning or the end must be those drawn.</summary>
public sealed class PartialMatchJudge : WinningJudge
{
    readonly int _bound;

    public PartialMatchJudge(WinningConditionLogicType logicType, int logicId, WinningNumberSet? winningNumbers,
        LotteryPartialMatchTargetType target, LotteryPartialMatchDirectionType direction, int digit) : base(logicType, winningNumbers)
    {
        if (logicType < WinningConditionLogicType.NumberPartialMatch) throw new InvalidOperationException($" {logicType} is not partial match type.");
        (PartialMatchLogicId, Target, Direction, Digit) = (logicId, target, direction, digit);
        _bound = (int)Math.Pow(10, digit);
    }

    public int PartialMatchLogicId { get; }
    public LotteryPartialMatchTargetType Target { get; }
    public LotteryPartialMatchDirectionType Direction { get; }
    public int Digit { get; }

    protected override int Pick(LotterySet set, LotteryNumber number) => (LogicType, Direction) switch
    {
        (WinningConditionLogicType.NumberPartialMatch, LotteryPartialMatchDirectionType.Last) => number % _bound,
        // Players see numbers with all their places, 0123, so the zeros count.
        (WinningConditionLogicType.NumberPartialMatch, _) => number / (int)Math.Pow(10, Math.Max(0, LotteryNumber.DigitCount - Digit)),
        (_, LotteryPartialMatchDirectionType.Last) => set % _bound,
        _ => FirstDigits(set),
    };

    int FirstDigits(int value)
    {
        while (value >= _bound) value /= 10;
        return value;
    }
}
