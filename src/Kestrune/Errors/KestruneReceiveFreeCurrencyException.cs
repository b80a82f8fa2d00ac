namespace Kestrune;

/// <summary>Free currency was claimed under ids that had been claimed before, or were never reported.</summary>
public sealed class KestruneReceiveFreeCurrencyException(long errorCode, string message,
    IReadOnlyList<(string Id, string SettledAt)> details)
    : KestruneException(errorCode, message)
{
    public IReadOnlyList<(string Id, string SettledAt)> DuplicateFreeGems { get; } = details;
}
