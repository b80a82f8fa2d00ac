namespace Ostra.Data;

/// <summary>Keeps an in-memory list in sync with its table. It holds the very row objects that are loaded and saved, not copies.</summary>
public abstract class TableHandlers<T> where T : class, IEntity
{
    /// <summary>Replaces the row with the same id, or appends the new one.</summary>
    public abstract void Upsert(T row);

    public abstract void Upsert(IReadOnlyList<T>? rows);

    public abstract void Replace(IReadOnlyList<T> rows);

    /// <summary>Removes a row that was never committed.</summary>
    public abstract void Remove(T row);

    private protected static void UpsertInto(List<T> held, T row)
    {
        var place = held.FindIndex(other => other.Id == row.Id);
        if (place < 0) held.Add(row);
        else held[place] = row;
    }

    /// <summary>
    /// Gives the same result as upserting one by one, but looks up ids in a
    /// dictionary: large tables would take too long to scan for each row.
    /// </summary>
    private protected static void UpsertInto(List<T> held, IReadOnlyList<T> rows)
    {
        if (ReferenceEquals(held, rows)) return;
        if (rows.Count < 8)
        {
            foreach (var row in rows) UpsertInto(held, row);
            return;
        }
        var places = new Dictionary<int, int>(held.Count + rows.Count);
        for (var place = 0; place < held.Count; place++) places.TryAdd(held[place].Id, place);
        foreach (var row in rows)
        {
            if (places.TryAdd(row.Id, held.Count)) held.Add(row);
            else held[places[row.Id]] = row;
        }
    }

    private protected static void ReplaceIn(List<T> held, IReadOnlyList<T> rows)
    {
        if (ReferenceEquals(held, rows)) return;
        held.Clear();
        held.AddRange(rows);
    }
}
