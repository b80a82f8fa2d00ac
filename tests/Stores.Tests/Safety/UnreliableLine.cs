namespace Ostra.Tests;

public enum Loss
{
    None,
    /// <summary>Before the backend heard of it.</summary>
    Request,
    /// <summary>The backend has booked it, and nobody knows.</summary>
    Answer,
}

/// <summary>The way to the backend, as bad as a test wants it.</summary>
public sealed class UnreliableLine(HttpMessageHandler backend) : DelegatingHandler(backend)
{
    string _path = "";
    Loss _loss;

    public bool IsDown { get; set; }

    /// <summary>The next request of one kind, however many others go out meanwhile.</summary>
    public void Lose(string path, Loss loss) => (_path, _loss) = (path, loss);

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
    {
        if (IsDown) throw new HttpRequestException("no way there");
        if (request.RequestUri!.AbsolutePath != _path) return await base.SendAsync(request, cancellationToken);
        _path = "";
        await Task.Yield();   // as a real one: never at once
        if (_loss == Loss.Request) throw new HttpRequestException("no way there");
        var answer = await base.SendAsync(request, cancellationToken);
        return _loss == Loss.Answer ? throw new HttpRequestException("no way back") : answer;
    }
}
