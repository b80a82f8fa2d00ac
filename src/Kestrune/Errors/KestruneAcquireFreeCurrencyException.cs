namespace Kestrune;

/// <summary>Free currency was reported more than once under the same id.</summary>
public sealed class KestruneAcquireFreeCurrencyException(long errorCode, string message,
    IReadOnlyList<(string Id, string SettledAt)> details)
    : KestruneException(errorCode, message)
{
    public IReadOnlyList<(string Id, string SettledAt)> DuplicateFreeGems { get; } = details;
}
