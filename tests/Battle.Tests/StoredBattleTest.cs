namespace Ostra.InGame;

/// <summary>A base for tests that write to the player's database: each test has its own.</summary>
public abstract class StoredBattleTest : BattleTest, IDisposable
{
    readonly string _data = Files.Data;

    protected StoredBattleTest()
    {
        Files.Data = Directory.CreateTempSubdirectory("fernquill-battle-").FullName;
        RecordStore.Instance.Setup(new GameDatabaseContext());
    }

    public virtual void Dispose()
    {
        RecordStore.Instance.Release();
        Directory.Delete(Files.Data, recursive: true);
        Files.Data = _data;
        GC.SuppressFinalize(this);
    }
}
