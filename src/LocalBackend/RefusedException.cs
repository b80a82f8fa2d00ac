using Kestrune;

namespace LocalBackend;

/// <summary>The backend refuses a request. The client gets the error code, the reason and the ids concerned.</summary>
public sealed class RefusedException(ErrorType error, string reason, string details = "") : Exception(reason)
{
    public ErrorType Error { get; } = error;
    public string Details { get; } = details;
}
