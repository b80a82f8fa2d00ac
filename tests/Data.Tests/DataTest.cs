using Shared.Utility;

namespace Ostra.Data;

/// <summary>Each test has a data folder of its own and no singleton from another test.</summary>
[Collection("one by one")]
public abstract class DataTest : IDisposable
{
    readonly string _before = Files.DataFolder;

    protected DataTest()
    {
        Log.ToConsole = false;
        Files.DataFolder = Directory.CreateTempSubdirectory("fernquill-data-").FullName;
        Singletons.ForgetAll();
    }

    protected static RecordStore Store => RecordStore.Instance;
    protected static UserDataStore Player => DataContainers.Instance.PlayerData;

    /// <summary>Restarts the game: everything is read from the disk again.</summary>
    protected static void Restart()
    {
        if (RecordStore.HasInstance) Store.Release();
        Singletons.ForgetAll();
        Store.Setup(new GameDatabaseContext());
        Player.LoadAll();
    }

    public virtual void Dispose()
    {
        if (RecordStore.HasInstance) Store.Release();
        Directory.Delete(Files.DataFolder, recursive: true);
        Files.DataFolder = _before;
        GC.SuppressFinalize(this);
    }
}
