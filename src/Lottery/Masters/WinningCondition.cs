namespace SharedOutGame.Lottery;

/// <summary>The drawn tickets.</summary>
public sealed record WinningNumberSet(int WinningNumberSetId, IReadOnlyList<(LotterySet Set, LotteryNumber Number)> Numbers);

/// <summary>What a ticket needs to win a grade.</summary>
/// <param name="WinningNumberSet">Null as long as nothing has been drawn.</param>
public sealed record WinningCondition(int WinningConditionId, WinningConditionLogicType LogicType, int LogicId,
    WinningNumberSet? WinningNumberSet, string DisplayExplain, WinningJudge Judging)
{
    public T? GetJudgeAs<T>() where T : WinningJudge => Judging as T;

    /// <summary>The winners among an event's tickets, in their order.</summary>
    public List<PossessionLottery> Judge(LotteryEvent targetEvent, IReadOnlyList<PossessionLottery> lotteries)
    {
        if (lotteries.Any(ticket => ticket.Lottery.LotteryEvent.LotteryEventId != targetEvent.LotteryEventId))
            throw new InvalidOperationException($"lotteries is dirty request, contain other event lottery. request event id is {targetEvent.LotteryEventId}");
        return Judging.Judge(lotteries);
    }
}
