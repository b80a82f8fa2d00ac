namespace SharedOutGame.Lottery;

/// <summary>Finds the winning tickets among the player's. Without drawn numbers nobody wins.</summary>
public abstract class WinningJudge(WinningConditionLogicType logicType, WinningNumberSet? winningNumbers)
{
    public WinningConditionLogicType LogicType => logicType;
    public WinningNumberSet? WinningNumberSet => winningNumbers;

    public List<PossessionLottery> Judge(IReadOnlyList<PossessionLottery> lotteries)
    {
        var drawn = (winningNumbers?.Numbers ?? []).Select(pair => Pick(pair.Set, pair.Number)).ToHashSet();
        return [.. lotteries.Where(ticket => drawn.Contains(Pick(ticket.Lottery.LotterySet, ticket.Lottery.LotteryNumber)))];
    }

    /// <summary>Returns the part of a ticket that must match a drawn one, as a number.</summary>
    protected abstract int Pick(LotterySet set, LotteryNumber number);
}
