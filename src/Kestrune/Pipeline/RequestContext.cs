namespace Kestrune;

/// <summary>A request on its way through the chain.</summary>
public sealed class RequestContext
{
    readonly IAsyncDecorator[] _decorators;
    int _decoratorIndex = -1;

    public RequestContext(
        string basePath, string path, IReadOnlyDictionary<string, string>? headers, TimeSpan timeout, IAsyncDecorator[] decorators)
    {
        BasePath = basePath;
        Path = path;
        Timeout = timeout;
        Timestamp = DateTimeOffset.UtcNow;
        _decorators = decorators;
        foreach (var (key, value) in headers ?? new Dictionary<string, string>()) RequestHeaders[key] = value;
    }

    public string BasePath { get; }
    public string Path { get; }
    public TimeSpan Timeout { get; }
    public DateTimeOffset Timestamp { get; set; }

    /// <summary>Identifies the request, so that the backend carries it out only once even if it is repeated.</summary>
    public string? RequestId { get; set; }

    /// <inheritdoc cref="KestruneCall.IsRecall"/>
    public bool IsRecall { get; set; }

    /// <summary>Sent as the fields of the form, in the order in which they were added.</summary>
    public OrderedDictionary<string, string> RequestHeaders { get; } = [];

    public IAsyncDecorator GetNextDecorator() => _decorators[++_decoratorIndex];

    public void Reset(IAsyncDecorator currentDecorator)
    {
        _decoratorIndex = Array.IndexOf(_decorators, currentDecorator);
        Timestamp = DateTimeOffset.UtcNow;
    }
}
