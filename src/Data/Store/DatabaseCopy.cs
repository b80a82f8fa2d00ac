namespace Ostra.Data;

/// <summary>
/// Another copy of a player's database that is to take the place of the present one: an older one after damage, or the one from the
/// player's old device. It is made ready while the present one still stands, so that there is a whole game at every moment.
/// </summary>
public static class DatabaseCopy
{
    /// <summary>Stands among the kinds of requests that are counted.</summary>
    public const string FirstCountKind = "first count of this copy";

    /// <summary>Names that it gives to requests from now on are none that the backend knows from the database before it.</summary>
    /// <param name="change">What else has to be different in it.</param>
    /// <exception cref="SqliteException">It can't be read, or there is no room for the change.</exception>
    public static void Prepare(string path, Action<RecordStore>? change = null)
    {
        var store = new RecordStore();
        try
        {
            store.Setup(new(new DatabaseLocation() with { FilePath = path }, new NobodyListens()));
            store.Together(() =>
            {
                var first = store.LoadList<PlayerServerCurrencyRequestRecord>().Find(row => row.RequestKind == FirstCountKind)
                    ?? new() { Id = store.NextId<PlayerServerCurrencyRequestRecord>(), RequestKind = FirstCountKind };
                first.RequestCount = Random.Shared.NextInt64(1L << 40, 1L << 62);
                store.Save(first);
                change?.Invoke(store);
            });
            store.CloseWhole();
        }
        finally
        {
            store.Close();
        }
    }

    /// <summary>One that isn't wanted any more would take room that the player needs.</summary>
    public static void Delete(string path)
    {
        foreach (var ending in DatabaseLocation.Companions.Prepend("")) File.Delete(path + ending);
    }

    /// <summary>The player's database must be closed.</summary>
    public static void PutInPlace(string path)
    {
        var database = new DatabaseLocation().FilePath;
        // Left beside the new one, they would be taken for its own.
        foreach (var ending in DatabaseLocation.Companions) File.Delete(database + ending);
        File.Move(path, database, overwrite: true);
    }

    sealed class NobodyListens : TableRegistry;
}
