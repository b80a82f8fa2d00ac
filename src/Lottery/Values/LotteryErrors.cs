namespace SharedOutGame.Lottery;

/// <summary>Inconsistent data: a row is missing, or a number in it is invalid.</summary>
public sealed class LotteryDataMismatchException(string detail) : LotteryException("LotteryDataMismatchException: " + detail);

/// <summary>The lottery could not be prepared for use.</summary>
public sealed class LotteryFailedToSetupException(string detail) : LotteryException("LotteryFailedToSetupException: " + detail);
