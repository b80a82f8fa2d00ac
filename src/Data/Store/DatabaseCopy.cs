namespace Ostra.Data;

/// <summary>
/// Replaces the player's database with another copy: a backup after damage, or the database from the player's old device.
/// The copy is prepared while the current database is still in place, so a crash at any moment leaves a usable one.
/// </summary>
public static class DatabaseCopy
{
    /// <summary>
    /// The <c>RequestKind</c> of the row that holds the number from which this copy counts its requests to the backend; see <see cref="Prepare"/>.
    /// </summary>
    public const string FirstRequestNumberKind = "first count of this copy";

    /// <summary>
    /// Makes the copy count its requests from a new random number, so that it never reuses a request key that the backend already knows.
    /// </summary>
    /// <param name="change">Further changes to make in the same transaction.</param>
    /// <exception cref="SqliteException">The copy can't be read, or the disk is full.</exception>
    public static void Prepare(string path, Action<RecordStore>? change = null)
    {
        var store = new RecordStore();
        try
        {
            store.Setup(new(new DatabaseLocation() with { FilePath = path }, new EmptyTableRegistry()));
            store.InTransaction(() =>
            {
                var first = store.LoadList<PlayerServerCurrencyRequestRecord>().Find(row => row.RequestKind == FirstRequestNumberKind)
                    ?? new() { Id = store.NextId<PlayerServerCurrencyRequestRecord>(), RequestKind = FirstRequestNumberKind };
                first.RequestCount = Random.Shared.NextInt64(1L << 40, 1L << 62);
                store.Save(first);
                change?.Invoke(store);
            });
            store.CheckpointAndClose();
        }
        finally
        {
            store.Close();
        }
    }

    /// <summary>Deletes a copy that is no longer needed, to free its disk space.</summary>
    public static void Delete(string path)
    {
        foreach (var ending in DatabaseLocation.CompanionSuffixes.Prepend("")) File.Delete(path + ending);
    }

    /// <summary>Moves the copy to the place of the player's database, which must be closed.</summary>
    public static void PutInPlace(string path)
    {
        var database = new DatabaseLocation().FilePath;
        // SQLite would apply leftover journals to the new file.
        foreach (var ending in DatabaseLocation.CompanionSuffixes) File.Delete(database + ending);
        File.Move(path, database, overwrite: true);
    }

    sealed class EmptyTableRegistry : TableRegistry;
}
