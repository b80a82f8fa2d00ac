namespace LocalBackend;

/// <summary>Lets HTTP clients of this process speak to the backend without any network.</summary>
/// <param name="start">Runs at once, and after a failure again with the next request: on a full disk the player may have made room.</param>
public sealed class BackendHandler(Func<Backend> start) : HttpMessageHandler
{
    readonly Lock _lock = new();
    Task<Backend> _starting = Task.Run(start);

    public BackendHandler(Backend backend) : this(() => backend) { }

    /// <summary>Ends the backend. One that could not start has nothing to end.</summary>
    public void End()
    {
        if (Task.WhenAny(_starting).GetAwaiter().GetResult().IsCompletedSuccessfully) _starting.Result.Dispose();
    }

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
    {
        // Away from the caller's thread: the game goes on drawing while the backend works.
        var answering = Task.Run(async () => await (await StartAsync()).AnswerAsync(request), cancellationToken);
        await Task.Yield();   // no answer is here before the next frame, just as if it came from afar
        var response = await answering;
        response.RequestMessage = request;
        return response;
    }

    Task<Backend> StartAsync()
    {
        lock (_lock)
        {
            return _starting.IsFaulted ? _starting = Task.Run(start) : _starting;
        }
    }
}
