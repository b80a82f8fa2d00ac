namespace Ostra.Tests;

/// <summary>There is no connection.</summary>
public sealed class Silence : HttpMessageHandler
{
    /// <summary>From the moment on at which the player has paid.</summary>
    public static void BeginAt(ReadOnlyReactiveProperty<int> purse)
    {
        var before = purse.CurrentValue;
        purse.Where(left => left < before).Take(1).Subscribe(_ => BackendConnection.Handler = new Silence());
    }

    protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken) =>
        throw new HttpRequestException("no way through");
}
