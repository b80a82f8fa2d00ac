/*
 * Sends a GET or POST and returns the body as bytes or text. The public methods hand RetryAsync a
 * delegate that calls SendAsync, so each attempt has its own message and time limit. SendAsync
 * reports a limit that ran out as TimeoutException, which RetryAsync repeats like
 * HttpRequestException.
 */
using SharedOutGame.Common;

namespace SharedOutGame.Tallis;

/// <summary>
/// A request to one address that is repeated if it fails or takes too long. All times are real time, not the game's, which may be paused.
/// </summary>
public sealed class RetryingHttpRequest(
    string url, int timeoutMilliseconds, int retryCount, int retryIntervalMilliseconds,
    IReadOnlyDictionary<string, string>? formFields, IOutGameLogger? logger, HttpClient http)
{
    public Task<byte[]> Get(CancellationToken cancellation) =>
        RetryAsync(() => SendAsync(HttpMethod.Get, Bytes, cancellation), cancellation);
    public Task<string> GetText(CancellationToken cancellation) =>
        RetryAsync(() => SendAsync(HttpMethod.Get, Text, cancellation), cancellation);
    public Task<byte[]> Post(CancellationToken cancellation) =>
        RetryAsync(() => SendAsync(HttpMethod.Post, Bytes, cancellation), cancellation);
    public Task<string> PostText(CancellationToken cancellation) =>
        RetryAsync(() => SendAsync(HttpMethod.Post, Text, cancellation), cancellation);

    async Task<T> RetryAsync<T>(Func<Task<T>> getTargetTask, CancellationToken cancellation)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(retryCount);
        // The number of the running attempt. With a retryCount of 2, failures 1 and 2 lead to a
        // wait and another attempt; failure 3 no longer passes the filter and reaches the caller.
        for (var retry = 1; ; retry++)
        {
            try
            {
                return await getTargetTask();
            }
            catch (Exception failure) when (retry <= retryCount && failure is TimeoutException or HttpRequestException)
            {
                await Task.Delay(retryIntervalMilliseconds, cancellation);
                logger?.Warning(failure is TimeoutException ? "Tタイムアウトのためリトライ (too slow, asking again)"
                    : $"通信エラーのためリトライ:{retry} (no connection, asking again)");
            }
        }
    }

    async Task<T> SendAsync<T>(HttpMethod method, Func<HttpContent, CancellationToken, Task<T>> selector, CancellationToken cancellation)
    {
        // HttpClient refuses to send the same message twice, so it is built here, for each
        // attempt.
        using var request = new HttpRequestMessage(method, url);
        if (method == HttpMethod.Post) request.Content = new FormUrlEncodedContent(formFields ?? new Dictionary<string, string>());
        using var linkToken = CancellationTokenSource.CreateLinkedTokenSource(cancellation);
        // The limit covers reading the body too, since both steps take this token.
        linkToken.CancelAfter(timeoutMilliseconds);
        try
        {
            using var response = await http.SendAsync(request, linkToken.Token);
            // A status outside 200 to 299 throws HttpRequestException, so an answer of 404 or 500
            // is also retried.
            return await selector(response.EnsureSuccessStatusCode().Content, linkToken.Token);
        }
        catch (OperationCanceledException)
        {
            logger?.Warning($"PostAsync OperationCanceled, URL:{url} ");
            // Has to come before the TimeoutException: a cancellation by the caller must end the
            // request, not start a retry.
            cancellation.ThrowIfCancellationRequested();
            logger?.Warning("PostAsync throw TimeoutException, URL:" + url);
            throw new TimeoutException();
        }
    }

    static Task<byte[]> Bytes(HttpContent content, CancellationToken cancellation) => content.ReadAsByteArrayAsync(cancellation);
    static Task<string> Text(HttpContent content, CancellationToken cancellation) => content.ReadAsStringAsync(cancellation);
}
