namespace Ostra.Tests;

public enum Loss
{
    None,
    /// <summary>The request is lost before it reaches the backend.</summary>
    Request,
    /// <summary>The backend has handled the request, but its answer is lost.</summary>
    Answer,
}

/// <summary>A connection to the backend that fails when a test wants it.</summary>
public sealed class UnreliableConnection(HttpMessageHandler backend) : DelegatingHandler(backend)
{
    string _path = "";
    Loss _loss;

    public bool IsDown { get; set; }

    /// <summary>Loses the next request to this path, or its answer, however many others are sent meanwhile.</summary>
    public void Lose(string path, Loss loss) => (_path, _loss) = (path, loss);

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
    {
        if (IsDown) throw new HttpRequestException("no way there");
        if (request.RequestUri!.AbsolutePath != _path) return await base.SendAsync(request, cancellationToken);
        _path = "";
        await Task.Yield();   // like a real connection, never answers at once
        if (_loss == Loss.Request) throw new HttpRequestException("no way there");
        var answer = await base.SendAsync(request, cancellationToken);
        return _loss == Loss.Answer ? throw new HttpRequestException("no way back") : answer;
    }
}
