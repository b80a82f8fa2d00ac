namespace Ostra.Data;

/// <summary>The database that the record store opens, and the registry of its in-memory tables.</summary>
public sealed class GameDatabaseContext(DatabaseLocation location, TableRegistry registry)
{
    public GameDatabaseContext() : this(new DatabaseLocation(), DataContainers.Instance.PlayerData) { }

    public DatabaseLocation Location => location;
    public TableRegistry Registry => registry;
}
