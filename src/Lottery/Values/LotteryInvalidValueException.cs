namespace SharedOutGame.Lottery;

/// <summary>A value breaks one of the library's rules.</summary>
public sealed class LotteryInvalidValueException(string detail) : LotteryException("LotteryInvalidValueException: " + detail);
