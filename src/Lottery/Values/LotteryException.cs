/*
 * Gives the lottery's exceptions a common base, so that one catch clause covers them.
 */
namespace SharedOutGame.Lottery;

/// <summary>The library's own errors.</summary>
public class LotteryException : Exception
{
    public LotteryException() : base("") { }
    public LotteryException(Exception inner) : base(inner.Message, inner) { }
    protected LotteryException(string message) : base(message) { }
}
