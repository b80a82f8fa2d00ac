namespace Kestrune;

/// <summary>How a request failed on its way.</summary>
public enum TransportResult
{
    ConnectionError,
    ProtocolError,
    DataProcessingError,
}

/// <summary>The request did not reach the backend, the answer was cut off, or it was an HTTP error. Worth another attempt.</summary>
public sealed class TransportException(
    TransportResult result, long responseCode, string error, IReadOnlyDictionary<string, string>? responseHeaders = null,
    Exception? innerException = null)
    : Exception($"{error} ({result}, {responseCode})", innerException)
{
    public TransportResult Result { get; } = result;
    public long ResponseCode { get; } = responseCode;
    public string Error { get; } = error;
    public IReadOnlyDictionary<string, string> ResponseHeaders { get; } = responseHeaders ?? new Dictionary<string, string>();
}
