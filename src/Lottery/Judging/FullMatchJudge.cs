/*
 * Compares whole sets or numbers for WinningJudge, which calls Pick for drawn and owned tickets
 * alike and looks for equal results.
 */
namespace SharedOutGame.Lottery;

/// <summary>The set, the number or both must be those drawn.</summary>
public sealed class FullMatchJudge : WinningJudge
{
    public FullMatchJudge(WinningConditionLogicType logicType, WinningNumberSet? winningNumbers) : base(logicType, winningNumbers)
    {
        // Relies on the order of the enum's values.
        if (logicType > WinningConditionLogicType.SetFullMatch) throw new InvalidOperationException($" {logicType} is not full match type.");
    }

    /// <summary>
    /// Set and number are encoded into one value, so both must match the same drawn pair.
    /// </summary>
    protected override int Pick(LotterySet set, LotteryNumber number) => LogicType switch
    {
        WinningConditionLogicType.SetAndNumberFullMatch => Lottery.Encode(set, number),
        WinningConditionLogicType.NumberFullMatch => number,
        _ => set,
    };
}
