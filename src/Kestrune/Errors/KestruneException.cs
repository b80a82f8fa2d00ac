namespace Kestrune;

/// <summary>The backend reported an error, or its answer was unreadable or missing.</summary>
public class KestruneException(long errorCode, string message, Exception? innerException = null)
    : Exception(message, innerException)
{
    public long ErrorCode { get; } = errorCode;
    public ErrorType ErrorType => (ErrorType)unchecked((int)ErrorCode);

    /// <summary>
    /// Whether the backend refused the request, so that nothing has changed there. After
    /// any other failure this is unknown: an earlier attempt may have got through.
    /// </summary>
    public bool IsRefusal => ErrorType is not (ErrorType.UnknownError or ErrorType.InternalServerError
        or ErrorType.InternalServerErrorNoMessage or ErrorType.TokenError or ErrorType.LoginTokenError);
}
