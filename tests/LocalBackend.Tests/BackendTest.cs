using Kestrune;
using LocalBackend;

// The client under test keeps its session in static fields.
[assembly: CollectionBehavior(DisableTestParallelization = true)]

namespace LocalBackendTests;

/// <summary>A backend with a folder and a clock of its own, and the real client to speak to it.</summary>
public abstract class BackendTest : IDisposable, IKestruneLogger
{
    readonly string _folder = Path.Combine(Path.GetTempPath(), "backend-tests", Guid.NewGuid().ToString("N"));
    LoopbackServer? _server;

    protected BackendTest()
    {
        Clock = new TestClock();
        Backend = new Backend(Settings);
    }

    protected TestClock Clock { get; }
    protected Backend Backend { get; private set; }

    protected virtual BackendSettings Settings => new() { DataFolder = _folder, Time = Clock, DownloadFolder = Path.Combine(_folder, "downloads") };

    protected KestruneClientConfig Config => new(
        2, 1, "http://backend", TimeSpan.FromSeconds(20), this, 16, Settings.ServerKey, (int)PlatformId.Google)
    { Handler = new BackendHandler(Backend) };

    protected KestruneClientConfig ConfigOverPort()
    {
        _server ??= new LoopbackServer(Backend);
        return Config with { DomainPath = _server.Address, Handler = null };
    }

    /// <summary>Registers a player and makes them the client's session.</summary>
    protected async Task<(RegisterUserResponse Credentials, string Id)> Join(KestruneClientConfig? config = null)
    {
        var credentials = await KestruneClient.Setup(config ?? Config, null, null);
        return (credentials, (await KestruneClient.FetchUserInformation(new(0))).DisplayableUserId);
    }

    protected Task Return(RegisterUserResponse credentials) => KestruneClient.Setup(Config, credentials.KestruneUserId, credentials.LoginToken);

    /// <summary>Ends the backend and starts it again from what it has stored.</summary>
    protected void Restart()
    {
        Backend.Dispose();
        Backend = new Backend(Settings);
    }

    protected static async Task<ErrorType> Refused(Func<Task> call) => (await Assert.ThrowsAnyAsync<KestruneException>(call)).ErrorType;

    public virtual void Dispose()
    {
        _server?.Dispose();
        Backend.Dispose();
        Directory.Delete(_folder, recursive: true);
        GC.SuppressFinalize(this);
    }

    void IKestruneLogger.Log(string text)
    {
    }

    void IKestruneLogger.Warning(string text)
    {
    }

    void IKestruneLogger.Error(string text)
    {
    }

    protected sealed class TestClock : TimeProvider
    {
        DateTimeOffset _now = new(2026, 3, 5, 8, 0, 0, TimeSpan.Zero);

        public void Pass(TimeSpan time) => _now += time;

        public override DateTimeOffset GetUtcNow() => _now;
    }
}
