using Kestrune;

namespace Ostra.Tests;

public sealed class ExpiredSessionTests : OnlineTest
{
    [Fact]
    public void Many_calls_at_once_survive_the_end_of_a_session() => Play(async () =>
    {
        GameApi.Instance.Setup(BackendConnection.Settings() with { RetryIntervalMilliseconds = 1 }, new ApiErrorHandler(), null);
        await GameApi.Instance.RegisterOrLoginServer();
        for (var session = 0; session < 3; session++)
        {
            KestruneClient.DebugSetInvalidToken();
            await Task.WhenAll(Enumerable.Range(0, 12).Select(_ => GameApi.Instance.FetchUserInformation()));
        }
    });
}
