namespace LocalBackend;

/// <summary>Lets HTTP clients of this process speak to the backend without any network.</summary>
/// <param name="start">Starts the backend. Runs at once, and after a failure again
/// with the next request: on a full disk the player may have made room.</param>
public sealed class BackendHandler(Func<Backend> start) : HttpMessageHandler
{
    const int MaxConcurrentRequests = 64;
    readonly SemaphoreSlim _freeSlots = new(MaxConcurrentRequests);
    readonly Lock _lock = new();
    Task<Backend> _starting = Task.Run(start);

    public BackendHandler(Backend backend) : this(() => backend) { }

    /// <summary>Whether a request is being answered.</summary>
    public bool IsBusy => _freeSlots.CurrentCount < MaxConcurrentRequests;

    /// <summary>Ends the backend, if it could be started.</summary>
    public void End()
    {
        if (Task.WhenAny(_starting).GetAwaiter().GetResult().IsCompletedSuccessfully) _starting.Result.Dispose();
    }

    /// <summary>Ends the backend once it has answered all open requests, runs the action, and starts the backend again.</summary>
    public async Task RunWhileStoppedAsync(Action change)
    {
        for (var taken = 0; taken < MaxConcurrentRequests; taken++) await _freeSlots.WaitAsync();
        try
        {
            End();
            await Task.Run(change);
        }
        finally
        {
            lock (_lock) _starting = Task.Run(start);
            _freeSlots.Release(MaxConcurrentRequests);
        }
    }

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
    {
        // Away from the caller's thread: the game goes on drawing while the backend works.
        var answering = Task.Run(() => AnswerAsync(request, cancellationToken), cancellationToken);
        await Task.Yield();   // no answer arrives before the next frame, as with a real server
        var response = await answering.WaitAsync(cancellationToken);
        response.RequestMessage = request;
        return response;
    }

    async Task<HttpResponseMessage> AnswerAsync(HttpRequestMessage request, CancellationToken cancellation)
    {
        await _freeSlots.WaitAsync(cancellation);
        try
        {
            return await (await StartAsync()).AnswerAsync(request);
        }
        finally
        {
            _freeSlots.Release();
        }
    }

    Task<Backend> StartAsync()
    {
        lock (_lock)
        {
            return _starting.IsFaulted ? _starting = Task.Run(start) : _starting;
        }
    }
}
