namespace SharedOutGame.Lottery;

/// <summary>One prize of a raffle with the player's tickets that won it.</summary>
public sealed record GradeResult(LotteryGradeInfo Grade, LotteryPrizeInfo Prize, IReadOnlyList<WinningLotteryInfo> Winners);

/// <param name="ByGrade">Every prize of the event, also those that the player didn't win.</param>
public sealed record EventWinningResult(LotteryEventInfo LotteryEvent, IReadOnlyDictionary<WinningGrade, GradeResult> ByGrade)
{
    public bool HasAny => ByGrade.Values.Any(result => result.Winners.Count > 0);
}

/// <summary>The text in place of a digit that isn't shown.</summary>
public static class LotteryDigitText
{
    public const string NotCountedDigit = "-", UnrevealedDigit = "?";
}
