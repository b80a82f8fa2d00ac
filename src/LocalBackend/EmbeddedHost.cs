namespace LocalBackend;

/// <summary>
/// Answers for one host name in this process; everything else goes to the network. So each address in the deployment's
/// settings can be moved to a real server on its own.
/// </summary>
public sealed class EmbeddedHost(string name, BackendHandler backend) : HttpMessageHandler
{
    readonly HttpMessageInvoker _backend = new(backend);
    readonly HttpMessageInvoker _network = new(new SocketsHttpHandler());

    protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken) =>
        (request.RequestUri!.Host == name ? _backend : _network).SendAsync(request, cancellationToken);
}
