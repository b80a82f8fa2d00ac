using Kestrune;

namespace Ostra;

/// <summary>The backend refused a request or did not answer.</summary>
public sealed class BackendErrorException(string title, string message, FollowUpAction followUp, Exception cause)
    : GameException(title, message, followUp, cause)
{
    /// <summary>The code that players and support see.</summary>
    public int ErrorCode { get; } = ErrorCodes.CodeOf(cause);

    /// <summary>The error that the backend sent, or <see cref="ErrorType.UnknownError"/> if it sent none.</summary>
    public ErrorType ErrorType { get; } = (cause as KestruneException)?.ErrorType ?? ErrorType.UnknownError;

    /// <inheritdoc cref="KestruneException.IsRefusal"/>
    public bool IsRefused { get; } = cause is KestruneException { IsRefusal: true };
}
