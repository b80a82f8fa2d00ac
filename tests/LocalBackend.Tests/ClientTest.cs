using Ostra;
using Ostra.Data;
using Shared.Utility;

namespace LocalBackendTests;

/// <summary>A base for tests that also need the game: a player's database and the API facade, connected to this test's backend.</summary>
public abstract class ClientTest : BackendTest
{
    readonly string _dataBefore = Files.DataFolder;

    protected ClientTest()
    {
        Log.ToConsole = false;
        Files.DataFolder = Path.Combine(Settings.DataFolder, "player");
        Singletons.ForgetAll();
        RecordStore.Instance.Setup(new GameDatabaseContext());
        AccountAPI.Initialize();
        Api.Setup(Config, new ApiErrorHandler(), Screen);
    }

    protected static GameApi Api => GameApi.Instance;
    protected LoadingScreenDouble Screen { get; } = new();

    public override void Dispose()
    {
        if (RecordStore.HasInstance) RecordStore.Instance.Release();
        Files.DataFolder = _dataBefore;
        base.Dispose();
        GC.SuppressFinalize(this);
    }

    protected sealed class LoadingScreenDouble : ILoadingScreen
    {
        int _shown;

        public bool IsShowing => _shown > 0;

        public Task ShowAsync(LoadingScreenKind kind, CancellationToken cancellation)
        {
            cancellation.ThrowIfCancellationRequested();
            _shown++;
            return Task.CompletedTask;
        }

        public Task HideAsync(CancellationToken cancellation, LoadingScreenKind kind)
        {
            cancellation.ThrowIfCancellationRequested();
            _shown--;
            return Task.CompletedTask;
        }
    }
}
