namespace Ostra.InGame;

/// <summary>A base for tests that write to the player's database: each test has its own.</summary>
public abstract class StoredBattleTest : BattleTest, IDisposable
{
    readonly string _data = Files.DataFolder;

    protected StoredBattleTest()
    {
        Files.DataFolder = Directory.CreateTempSubdirectory("fernquill-battle-").FullName;
        RecordStore.Instance.Setup(new GameDatabaseContext());
    }

    public virtual void Dispose()
    {
        RecordStore.Instance.Release();
        Directory.Delete(Files.DataFolder, recursive: true);
        Files.DataFolder = _data;
        GC.SuppressFinalize(this);
    }
}
