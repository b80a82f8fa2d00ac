/*
 * Downloads a file into memory. GetAsync runs the attempts and the pauses between them, and
 * TryGetAsync makes one attempt. Failed statuses, connection errors and timeouts all become
 * WebRequestFailedException, the one type that GetAsync retries; cancellation by the caller passes
 * through and ends everything.
 */
using Shared.Utility;

namespace Ostra.Data;

/// <summary>A failed download, with the reason given by the server or the connection.</summary>
public sealed class WebRequestFailedException(string message, Exception? cause = null) : Exception("Result:" + message, cause);

/// <summary>Downloads one file, and tries again when that fails.</summary>
/// <param name="timeout">The limit for the whole file, in each attempt. A slow connection may need long.</param>
public sealed class WebRequestAgent(HttpClient client, TimeSpan timeout, int retryCount, TimeSpan retryInterval)
{
    /// <summary>If no data arrives for this long, the connection counts as lost.</summary>
    public TimeSpan LongestSilence { get; init; } = TimeSpan.FromSeconds(10);

    public async Task<byte[]> GetAsync(string url, CancellationToken cancellation)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(retryCount);
        // With a retryCount of 2, left runs 2, 1, 0, which makes three attempts. At 0 the filter
        // below no longer matches, so the last failure reaches the caller.
        for (var left = retryCount; ; left--)
        {
            try
            {
                return await TryGetAsync(url, cancellation);
            }
            catch (WebRequestFailedException error) when (left > 0)
            {
                Log.Warning($"fail web request: {error.Message}, retry remain:{left} ");
            }
            await Task.Delay(retryInterval, cancellation);
        }
    }

    async Task<byte[]> TryGetAsync(string url, CancellationToken cancellation)
    {
        using var limit = CancellationTokenSource.CreateLinkedTokenSource(cancellation);
        limit.CancelAfter(timeout);
        // Linked to limit, so this one token reports the caller's cancellation, the total timeout
        // and the silence.
        using var silence = CancellationTokenSource.CreateLinkedTokenSource(limit.Token);
        silence.CancelAfter(LongestSilence);
        try
        {
            // Returns once the headers are in. If it buffered the body too, LongestSilence would
            // limit the whole download instead of each gap.
            using var answer = await client.GetAsync(url, HttpCompletionOption.ResponseHeadersRead, silence.Token);
            if (!answer.IsSuccessStatusCode) throw new WebRequestFailedException($"ProtocolError : {(int)answer.StatusCode} {answer.ReasonPhrase}");
            await using var body = new LimitedStream(await answer.Content.ReadAsStreamAsync(silence.Token), ArchiveUnpacker.MaxFileBytes);
            var file = new MemoryStream();
            var part = new byte[81920];
            while (await body.ReadAsync(part, silence.Token) is > 0 and var length)
            {
                file.Write(part, 0, length);
                // Restarts the countdown after each part; the total set in limit keeps running.
                silence.CancelAfter(LongestSilence);
            }
            return file.ToArray();
        }
        catch (Exception error) when (error is HttpRequestException or IOException)
        {
            throw new WebRequestFailedException("ConnectionError : " + error.Message, error);
        }
        catch (OperationCanceledException error) when (!cancellation.IsCancellationRequested)
        {
            // The caller hasn't cancelled, so one of the two timers has fired. Converting the
            // error makes it count for a retry.
            throw new WebRequestFailedException("ConnectionError : no answer in time", error);
        }
    }
}
