namespace Kestrune;

/// <summary>A call ended without a readable answer, for example after a timeout.</summary>
public sealed class KestruneUnknownException(string message, Exception? innerException)
    : KestruneException((long)ErrorType.UnknownError, message, innerException);
