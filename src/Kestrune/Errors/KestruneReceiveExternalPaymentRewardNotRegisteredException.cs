namespace Kestrune;

/// <summary>External payments were claimed that the backend does not know.</summary>
public sealed class KestruneReceiveExternalPaymentRewardNotRegisteredException(long errorCode, string message,
    IReadOnlyList<string> details)
    : KestruneException(errorCode, message)
{
    public IReadOnlyList<string> NotRegisteredTransactionIds { get; } = details;
}
