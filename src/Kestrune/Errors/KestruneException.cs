namespace Kestrune;

/// <summary>The backend refused a request.</summary>
public class KestruneException(long errorCode, string message, Exception? innerException = null)
    : Exception(message, innerException)
{
    public long ErrorCode { get; } = errorCode;
    public ErrorType ErrorType => (ErrorType)unchecked((int)ErrorCode);
}
