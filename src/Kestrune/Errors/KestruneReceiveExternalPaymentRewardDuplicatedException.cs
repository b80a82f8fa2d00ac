/*
 * Passes the error code and message on to KestruneException and keeps the caller's list of id
 * pairs, uncopied.
 */
namespace Kestrune;

/// <summary>External payments were claimed a second time.</summary>
public sealed class KestruneReceiveExternalPaymentRewardDuplicatedException(long errorCode, string message,
    IReadOnlyList<(string Id, string SameId)> details)
    : KestruneException(errorCode, message)
{
    public IReadOnlyList<(string Id, string SameId)> DuplicateRewards { get; } = details;
}
