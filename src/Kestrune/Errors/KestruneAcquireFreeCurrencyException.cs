namespace Kestrune;

/// <summary>Free currency was reported under ids that the backend has already recorded.</summary>
public sealed class KestruneAcquireFreeCurrencyException(long errorCode, string message,
    IReadOnlyList<(string Id, string SettledAt)> details)
    : KestruneException(errorCode, message)
{
    public IReadOnlyList<(string Id, string SettledAt)> DuplicateFreeGems { get; } = details;
}
