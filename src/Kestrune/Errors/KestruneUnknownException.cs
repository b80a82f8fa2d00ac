namespace Kestrune;

/// <summary>A call ended without an answer that can be read: late, cancelled or garbled.</summary>
public sealed class KestruneUnknownException(string message, Exception? innerException)
    : KestruneException((long)ErrorType.UnknownError, message, innerException);
