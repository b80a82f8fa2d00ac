namespace Ostra.Data;

/// <summary>A download that failed, with what the server or the connection said.</summary>
public sealed class WebRequestFailedException(string message, Exception? cause = null) : Exception("Result:" + message, cause);

/// <summary>Downloads one file, and tries again when that fails.</summary>
public sealed class WebRequestAgent(HttpClient client, TimeSpan timeout, int retryCount, TimeSpan retryInterval)
{
    public async Task<byte[]> GetAsync(string url, CancellationToken cancellation)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(retryCount);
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
        try
        {
            using var answer = await client.GetAsync(url, limit.Token);
            if (!answer.IsSuccessStatusCode) throw new WebRequestFailedException($"ProtocolError : {(int)answer.StatusCode} {answer.ReasonPhrase}");
            return await answer.Content.ReadAsByteArrayAsync(limit.Token);
        }
        catch (Exception error) when (error is HttpRequestException or IOException)
        {
            throw new WebRequestFailedException("ConnectionError : " + error.Message, error);
        }
        catch (OperationCanceledException error) when (!cancellation.IsCancellationRequested)
        {
            throw new WebRequestFailedException("ConnectionError : no answer in time", error);
        }
    }
}
