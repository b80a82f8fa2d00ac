namespace Ostra.Tests;

/// <summary>Loses the next request of one kind, however many others go out meanwhile.</summary>
public sealed class LossyOperation(HttpMessageHandler line) : DelegatingHandler(line)
{
    string _path = "";
    Loss _loss;

    public void Lose(string path, Loss loss) => (_path, _loss) = (path, loss);

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
    {
        if (request.RequestUri!.AbsolutePath != _path) return await base.SendAsync(request, cancellationToken);
        _path = "";
        await Task.Yield();   // as a real one: never at once
        if (_loss == Loss.Request) throw new HttpRequestException("no way there");
        using var lost = await base.SendAsync(request, cancellationToken);
        throw new HttpRequestException("no way back");
    }
}
