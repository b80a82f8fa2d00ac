using Shared.Utility;

namespace Ostra;

/// <summary>Each test has a data folder of its own, no singleton from another test, and sets the clock itself.</summary>
[Collection("one by one")]
public abstract class RulesTest : IDisposable
{
    readonly string _before = Files.DataFolder;

    protected RulesTest()
    {
        Log.ToConsole = false;
        Files.DataFolder = Directory.CreateTempSubdirectory("fernquill-rules-").FullName;
        Singletons.ForgetAll();
        NowIs("2026-6-15 12:00:00");
    }

    protected static DataContainers Master => DataContainers.Instance;
    protected static UserDataStore Player => DataContainers.Instance.PlayerData;
    protected static RecordStore Store => RecordStore.Instance;

    /// <summary>Stops the game clock at this time, which is written like stored dates.</summary>
    protected static void NowIs(string gameTime)
    {
        TimeUtility.Device = new StoppedClock();
        TimeUtility.SetServerTime(TimeUtility.ToSeconds(TimeUtility.Parse(gameTime)) - 9 * 3600);
    }

    protected static void Constants(params (string Key, double Number)[] constants) =>
        Master.Outgame.ParameterList = [.. constants.Select(constant => new ParameterEntity { Keyword = constant.Key, Number = constant.Number })];

    /// <summary>Needed by tests that write to the player's database.</summary>
    protected static void OpenStore() => RecordStore.Instance.Setup(new GameDatabaseContext());

    /// <summary>Reads the player's data again, as after a restart.</summary>
    protected static void Reload() => Player.LoadAll();

    public virtual void Dispose()
    {
        TimeUtility.Device = TimeProvider.System;
        TimeUtility.ForgetServerTime();
        if (RecordStore.HasInstance) RecordStore.Instance.Release();
        Directory.Delete(Files.DataFolder, recursive: true);
        Files.DataFolder = _before;
        GC.SuppressFinalize(this);
    }

    sealed class StoppedClock : TimeProvider
    {
        public override long GetTimestamp() => 0;
    }
}
