namespace SharedOutGame.Tallis;

/// <param name="TimeoutMilliseconds">For one attempt.</param>
/// <param name="RetryCount">Attempts after the first.</param>
public sealed record RetrySettings(int TimeoutMilliseconds, int RetryCount, int RetryIntervalMilliseconds);
