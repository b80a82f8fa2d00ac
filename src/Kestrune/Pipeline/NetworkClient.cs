/*
 * Builds a context for each post and walks it through the decorators, with this object as the last
 * link that does the HTTP exchange. PostAsync starts the walk, and InvokeRecursive hands itself to
 * each link as the way to the next. Answers come back through the same links in reverse. Failures
 * leave as a cancellation, a TimeoutException or a TransportException, so that outer links can
 * tell them apart.
 */
namespace Kestrune;

/// <summary>Runs a request through its chain; as the last link, posts the form and waits for the answer.</summary>
public sealed class NetworkClient : IAsyncDecorator
{
    readonly HttpClient _http;
    readonly string _basePath;
    readonly TimeSpan _timeout;
    readonly IProgress<float>? _progress;
    readonly IKestruneLogger? _logger;
    readonly WebRequestTracker? _tracker;
    readonly IAsyncDecorator[] _decorators;

    public NetworkClient(
        HttpClient http, string basePath, TimeSpan timeout, IProgress<float>? progress, IKestruneLogger? logger,
        WebRequestTracker? tracker, params IAsyncDecorator[] decorators)
    {
        _http = http;
        _basePath = basePath;
        _timeout = timeout;
        _progress = progress;
        _logger = logger;
        _tracker = tracker;
        // This object must come last: its SendAsync doesn't call next, so a link behind it would
        // not run.
        _decorators = [.. decorators, this];
    }

    /// <summary>
    /// The contexts share the decorator array, but each keeps its own position in it, so separate
    /// posts don't disturb each other.
    /// </summary>
    public Task<ResponseContext> PostAsync(
        string path, IReadOnlyDictionary<string, string>? headers, CancellationToken cancellationToken) =>
        InvokeRecursive(new RequestContext(_basePath, path, headers, _timeout, _decorators), cancellationToken);

    public async Task<T> PostAsync<T>(
        string path, IReadOnlyDictionary<string, string>? headers, CancellationToken cancellationToken) =>
        (await PostAsync(path, headers, cancellationToken)).GetResponseAs<T>();

    /// <summary>
    /// Each call moves the context one link on. With links A, B and this client the index goes 0,
    /// 1, 2. To repeat a request, A must first call Reset with itself, which puts the index back to
    /// 0 and makes B next; otherwise the index would become 3 and run past the array.
    /// </summary>
    Task<ResponseContext> InvokeRecursive(RequestContext context, CancellationToken cancellationToken) =>
        context.GetNextDecorator().SendAsync(context, cancellationToken, InvokeRecursive);

    public async Task<ResponseContext> SendAsync(
        RequestContext context, CancellationToken cancellationToken, Func<RequestContext, CancellationToken, Task<ResponseContext>> next)
    {
        var url = context.BasePath + context.Path;
        // Despite their name, RequestHeaders become the form body; the HTTP headers are added
        // separately below.
        using var request = new HttpRequestMessage(HttpMethod.Post, url) { Content = new FormUrlEncodedContent(context.RequestHeaders) };
        if (context.RequestId is not null) request.Headers.Add(Const.RequestIdHeader, context.RequestId);
        if (context.IsRecall) request.Headers.Add(Const.RecallHeader, "true");
        // Real time, not the game's: the timeout must also run while the game is paused.
        using var linked = CancellationTokenSource.CreateLinkedTokenSource(cancellationToken);
        // The timer is created per call, so a repeated request gets the full timeout again. It
        // covers reading the body as well, which uses the same token.
        linked.CancelAfter(context.Timeout);
        try
        {
            _progress?.Report(0);
            using var response = await _http.SendAsync(request, linked.Token);
            var bytes = await response.Content.ReadAsByteArrayAsync(linked.Token);
            // A header with several values is joined into one text, so each name maps to a single
            // string.
            var headers = response.Headers.Concat(response.Content.Headers).ToDictionary(h => h.Key, h => string.Join(", ", h.Value));
            var status = (long)response.StatusCode;
            var error = response.IsSuccessStatusCode ? null : $"HTTP/1.1 {status} {response.ReasonPhrase}";
            // Tracked before the status is judged, so an HTTP error is already on record when its
            // exception is thrown.
            Track(url, context, new(Render(headers), $"{bytes.Length} bytes", error, status));
            _progress?.Report(1);
            // The exception thrown here matches neither catch below, so it leaves unchanged and
            // isn't tracked twice.
            return error is null
                ? new ResponseContext(bytes, status, headers)
                : throw new TransportException(TransportResult.ProtocolError, status, error, headers);
        }
        catch (OperationCanceledException canceled)
        {
            _logger?.Warning("SendAsync OperationCanceled, api : " + url);
            // The caller's token is checked first, because the linked token is also cancelled when
            // the caller gives up. If the caller did not cancel, the time ran out and a
            // TimeoutException follows.
            cancellationToken.ThrowIfCancellationRequested();
            _logger?.Warning($"SendAsync throw TimeoutException, timeout:{context.Timeout}");
            throw new TimeoutException($"no answer within {context.Timeout}", canceled);
        }
        catch (Exception failure) when (failure is HttpRequestException or IOException)
        {
            // An IOException or an early end of the response means that the answer broke off;
            // other request failures count as connection errors.
            var isCutOff = failure is IOException or HttpRequestException { HttpRequestError: HttpRequestError.ResponseEnded };
            var result = isCutOff ? TransportResult.DataProcessingError : TransportResult.ConnectionError;
            Track(url, context, new("", "no data", failure.Message, 0));
            // Code 0 stands for no usable HTTP status, as no complete answer was received.
            throw new TransportException(result, 0, failure.Message, innerException: failure);
        }
    }

    void Track(string url, RequestContext context, WebRequestTracker.Response response) =>
        _tracker?.Track(new(url, "Post", string.Join(' ', context.RequestHeaders.Keys)), response);

    static string Render(IReadOnlyDictionary<string, string> headers) =>
        string.Concat(headers.Select(header => $"{header.Key}: {header.Value} "));
}
