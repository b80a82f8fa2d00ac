using LocalBackend;
using Shared.Utility.Resource.Provider;

// Stores, clocks and the backend's session are static.
[assembly: CollectionBehavior(DisableTestParallelization = true)]

namespace Ostra.Tests;

/// <summary>
/// A new player in the real game: its master data, a database of their own and a backend in this process. The game's clock
/// stands still until a test moves it.
/// </summary>
public abstract class StoresTest : IDisposable
{
    /// <summary>The database of a new player. Creating its tables for each test would take longer than most tests.</summary>
    static byte[]? _begun;

    readonly string _before = Files.DataFolder;
    readonly string _folder = Directory.CreateTempSubdirectory("fernquill-stores-").FullName;

    protected StoresTest()
    {
        Log.ToConsole = false;
        Files.DataFolder = _folder;
        Singletons.ForgetAll();
        EventBus.Listeners = AllStores.Listen;
        RecordStore.RolledBack = AllStores.Recount;
        Loop.Reset();
        Settings.DeleteAll();
        NowIs("2026-6-15 12:00:00");
        BeginAnew();
        // In the game, this has happened before anything can be played.
        StaminaStore.Instance.Initialize();
        Connection = StartBackend();
    }

    protected virtual BackendSettings BackendSettings =>
        new() { DataFolder = Path.GetDirectoryName(Files.Path(Book))!, DownloadFolder = GameContent.Downloads, SimulatedPlayerCount = 0 };

    UnreliableConnection StartBackend()
    {
        Backend = new Backend(BackendSettings);
        var connection = new UnreliableConnection(new BackendHandler(Backend));
        BackendConnection.Handler = connection;
        return connection;
    }

    protected static UserDataStore Player => DataContainers.Instance.PlayerData;
    protected static EventBus Bus => EventBus.Instance;

    /// <summary>The state file of the backend, in the player's folder.</summary>
    protected const string Book = "backend/backend.state";

    protected Backend Backend { get; private set; } = null!;

    /// <summary>All requests go through here, and can get lost.</summary>
    protected UnreliableConnection Connection { get; private set; }

    /// <summary>Signs in, which is needed before using the backend.</summary>
    protected static async Task SignIn()
    {
        AccountAPI.Initialize();
        GameApi.Instance.Setup(BackendConnection.Settings() with { MaxRetryCount = 0 }, new ApiErrorHandler(), null);
        await GameApi.Instance.RegisterOrLoginServer();
    }

    /// <summary>Stops the game clock at this time, which is written like stored dates.</summary>
    protected static void NowIs(string gameTime)
    {
        TimeUtility.Device = new StoppedClock();
        TimeUtility.SetServerTime(TimeUtility.ToSeconds(TimeUtility.Parse(gameTime)) - 9 * 3600);
    }

    protected static void Pass(long seconds) => NowIs(TimeUtility.FormatDate(TimeUtility.NowSeconds + seconds));

    /// <summary>Collects everything that a screen would receive from now on.</summary>
    protected static List<T> Hear<T>(Observable<T> stream)
    {
        var heard = new List<T>();
        stream.Subscribe(heard.Add);
        return heard;
    }

    /// <summary>Reads the player's data again, as after a restart.</summary>
    protected static void Reload() => Player.LoadAll();

    /// <summary>Like <see cref="Reload"/>, but also forgets everything that was only in memory.</summary>
    protected static void Restart()
    {
        RecordStore.Instance.Release();
        Singletons.ForgetAll();
        Boot();
    }

    /// <summary>Ends the game and the backend, changes their files, and starts both again.</summary>
    protected void StartFrom(Action files)
    {
        RecordStore.Instance.Release();
        Backend.Dispose();
        files();
        Singletons.ForgetAll();
        Loop.Reset();
        Connection = StartBackend();
        Boot();
    }

    static void BeginAnew()
    {
        var database = new DatabaseLocation().FilePath;
        if (_begun is not null) File.WriteAllBytes(database, _begun);
        Boot();
        if (_begun is not null) return;
        RecordStore.Instance.Close();
        _begun = File.ReadAllBytes(database);
    }

    static void Boot()
    {
        GameContent.Load();
        ResourceProvider.Instance.Setup(new DebugLogResourceProviderView(), new BuiltinContext("", ""));
        Locator.Instance.Register<IResourceProvider>(ResourceProvider.Instance);
        RecordStore.Instance.Setup(new GameDatabaseContext());
        Reload();
        PlayerInitializer.Run();
    }

    public virtual void Dispose()
    {
        TimeUtility.Device = TimeProvider.System;
        TimeUtility.ForgetServerTime();
        BackendConnection.Handler = new SocketsHttpHandler();
        Backend.Dispose();
        if (RecordStore.HasInstance) RecordStore.Instance.Release();
        Loop.Reset();
        Singletons.ForgetAll();
        try
        {
            Directory.Delete(_folder, recursive: true);
        }
        catch (IOException)
        {
            // A last line of the log was still being written.
            Thread.Sleep(100);
            Directory.Delete(_folder, recursive: true);
        }
        Files.DataFolder = _before;
        GC.SuppressFinalize(this);
    }

    /// <summary>The game's clock, for a backend that has to know which events are open.</summary>
    protected sealed class GameTime : TimeProvider
    {
        public override DateTimeOffset GetUtcNow() => new(TimeUtility.Now.AddHours(-9), TimeSpan.Zero);
    }

    sealed class StoppedClock : TimeProvider
    {
        public override long GetTimestamp() => 0;
    }
}
