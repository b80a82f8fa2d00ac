/*
 * Checks that WebRequestAgent gives up on a silent server, with a message handler in place of the
 * network.
 */
namespace Ostra.Data.Master;

public sealed class WebRequestAgentTests
{
    [Fact]
    public async Task A_request_fails_if_the_server_never_answers()
    {
        using var client = new HttpClient(new Silence());
        var agent = new WebRequestAgent(client, TimeSpan.FromHours(1), retryCount: 1, TimeSpan.Zero) { LongestSilence = TimeSpan.FromMilliseconds(1) };
        await Assert.ThrowsAsync<WebRequestFailedException>(() => agent.GetAsync("http://town/master", TestContext.Current.CancellationToken));
    }

    sealed class Silence : HttpMessageHandler
    {
        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
        {
            // Ends only when the token is cancelled, so the agent itself has to cancel the request
            // for the test to finish.
            await Task.Delay(Timeout.Infinite, cancellationToken);
            return new();
        }
    }
}
