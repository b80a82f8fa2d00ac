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
    public Loss Next { get; set; }
    public bool IsDown { get; set; }

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
    {
        var loss = Next;
        Next = Loss.None;
        if (IsDown || loss == Loss.Request) throw new HttpRequestException("no way there");
        var answer = await base.SendAsync(request, cancellationToken);
        return loss == Loss.Answer ? throw new HttpRequestException("no way back") : answer;
    }
}
