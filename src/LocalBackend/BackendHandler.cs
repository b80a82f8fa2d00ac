namespace LocalBackend;

/// <summary>Lets HTTP clients of this process speak to the backend without any network.</summary>
public sealed class BackendHandler(Task<Backend> starting) : HttpMessageHandler
{
    public BackendHandler(Backend backend) : this(Task.FromResult(backend)) { }

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
    {
        // Away from the caller's thread: the game goes on drawing while the backend works.
        var response = await Task.Run(async () => await (await starting).AnswerAsync(request), cancellationToken);
        response.RequestMessage = request;
        return response;
    }
}
