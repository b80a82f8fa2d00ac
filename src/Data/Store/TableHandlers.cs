namespace Ostra.Data;

/// <summary>Keeps one list in memory in step with its table. Rows are held as they come, never copied.</summary>
public abstract class TableHandlers<T> where T : class, IEntity
{
    /// <summary>Takes the place of the row with its id, else joins at the end.</summary>
    public abstract void Upsert(T row);

    public abstract void Upsert(IReadOnlyList<T>? rows);

    public abstract void Replace(IReadOnlyList<T> rows);

    /// <summary>The row was never stored.</summary>
    public abstract void Remove(T row);

    private protected static void UpsertInto(List<T> held, T row)
    {
        var place = held.FindIndex(other => other.Id == row.Id);
        if (place < 0) held.Add(row);
        else held[place] = row;
    }

    /// <summary>Like one after the other, but finds each row's place at once: tables only grow.</summary>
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
