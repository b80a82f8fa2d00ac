namespace Kestrune;

/// <summary>The backend refused a request.</summary>
public class KestruneException(long errorCode, string message, Exception? innerException = null)
    : Exception(message, innerException)
{
    public long ErrorCode { get; } = errorCode;
    public ErrorType ErrorType => (ErrorType)unchecked((int)ErrorCode);

    /// <summary>
    /// The backend has answered, and booked nothing. After any other failure nobody knows: an earlier attempt may have got through.
    /// </summary>
    public bool IsRefusal => ErrorType is not (ErrorType.UnknownError or ErrorType.InternalServerError
        or ErrorType.InternalServerErrorNoMessage or ErrorType.TokenError or ErrorType.LoginTokenError);
}
