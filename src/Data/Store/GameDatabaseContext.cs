namespace Ostra.Data;

/// <summary>Which database the record store opens, and who holds its tables in memory.</summary>
public sealed class GameDatabaseContext(DatabaseLocation location, TableRegistry registry)
{
    public GameDatabaseContext() : this(new DatabaseLocation(), DataContainers.Instance.PlayerData) { }

    public DatabaseLocation Location => location;
    public TableRegistry Registry => registry;
}
