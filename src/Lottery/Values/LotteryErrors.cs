namespace SharedOutGame.Lottery;

/// <summary>Rows that don't fit together: one is missing, or a number in it means nothing.</summary>
public sealed class LotteryDataMismatchException(string detail) : LotteryException("LotteryDataMismatchException: " + detail);

/// <summary>The lottery could not be prepared for use.</summary>
public sealed class LotteryFailedToSetupException(string detail) : LotteryException("LotteryFailedToSetupException: " + detail);
