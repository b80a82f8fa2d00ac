using Kestrune;

namespace Ostra;

/// <summary>The backend refused a request or did not answer.</summary>
public sealed class BackendErrorException(string title, string message, FollowUpAction followUp, Exception cause)
    : GameException(title, message, followUp, cause)
{
    /// <summary>As players and support read it.</summary>
    public int ErrorCode { get; } = ErrorCodes.CodeOf(cause);

    /// <summary>As the backend sent it; <see cref="ErrorType.UnknownError"/> when it sent none.</summary>
    public ErrorType ErrorType { get; } = (cause as KestruneException)?.ErrorType ?? ErrorType.UnknownError;

    /// <inheritdoc cref="KestruneException.IsRefusal"/>
    public bool IsRefused { get; } = cause is KestruneException { IsRefusal: true };
}
