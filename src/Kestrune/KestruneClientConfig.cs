namespace Kestrune;

/// <summary>How the client reaches its backend: everything that differs between deployments.</summary>
public sealed record KestruneClientConfig(
    int MaxRetryCount,
    int RetryIntervalMilliseconds,
    string DomainPath,
    TimeSpan Timeout,
    IKestruneLogger Logger,
    int IvLength,
    string ServerKey,
    int PlatformId)
{
    HttpClient? _http;

    /// <summary>Sends the requests, for example to a backend in this process. Null to use the network.</summary>
    public HttpMessageHandler? Handler { get; init; }

    /// <summary>Culture name of the language that the player has chosen; told to the backend at registration.</summary>
    public Func<string?> DisplayLanguage { get; init; } = () => null;

    /// <summary>1 when the player has confirmed to be over sixteen; told to the backend at registration.</summary>
    public Func<int> IsAgeOverSixteen { get; init; } = () => 0;

    /// <summary>Times out by <see cref="Timeout"/> per request, so the HTTP client's own limit is off.</summary>
    internal HttpClient Http => _http ??= new HttpClient(Handler ?? new SocketsHttpHandler(), disposeHandler: false)
    {
        Timeout = System.Threading.Timeout.InfiniteTimeSpan,
    };
}
