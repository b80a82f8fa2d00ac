namespace Ostra.Taps;

/// <summary>The way to the backend as it is on a train: slow, and now and then gone.</summary>
sealed class BadLine(HttpMessageHandler backend, int seed) : DelegatingHandler(backend)
{
    public const string NoWay = "no way ";

    readonly Random _random = new(seed);

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
    {
        int delay, fate;
        lock (_random) (delay, fate) = (_random.Next(400), _random.Next(20));
        await Task.Delay(delay, cancellationToken);
        if (fate == 0) throw new HttpRequestException(NoWay + "there");
        var answer = await base.SendAsync(request, cancellationToken);
        return fate == 1 ? throw new HttpRequestException(NoWay + "back") : answer;
    }
}
