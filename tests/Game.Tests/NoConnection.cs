namespace Ostra.Tests;

/// <summary>Fails every request, as without a connection.</summary>
public sealed class NoConnection : HttpMessageHandler
{
    /// <summary>Breaks the connection as soon as the player has paid.</summary>
    public static void BeginAt(ReadOnlyReactiveProperty<int> purse)
    {
        var before = purse.CurrentValue;
        purse.Where(left => left < before).Take(1).Subscribe(_ => BackendConnection.Handler = new NoConnection());
    }

    protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken) =>
        throw new HttpRequestException("no connection");
}
