namespace Ostra.Taps;

/// <summary>Simulates the connection to the backend on a train: slow, and sometimes lost.</summary>
sealed class BadLine(HttpMessageHandler backend, int seed) : DelegatingHandler(backend)
{
    public const string LostMessage = "simulated loss of the ";

    readonly Random _random = new(seed);

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
    {
        int delay, fate;
        lock (_random) (delay, fate) = (_random.Next(400), _random.Next(20));
        await Task.Delay(delay, cancellationToken);
        if (fate == 0) throw new HttpRequestException(LostMessage + "request");
        var answer = await base.SendAsync(request, cancellationToken);
        return fate == 1 ? throw new HttpRequestException(LostMessage + "answer") : answer;
    }
}
