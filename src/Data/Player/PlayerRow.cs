namespace Ostra.Data;

/// <summary>The single row of a player table, or of one division. Null until it is first saved.</summary>
public sealed class PlayerRow<T> : TableHandlers<T> where T : class, IRecord
{
    public T? Row { get; set; }

    public override void Upsert(T row) => Row = row;

    public override void Upsert(IReadOnlyList<T>? rows)
    {
        if (rows is { Count: > 0 }) Row = rows[^1];
    }

    public override void Replace(IReadOnlyList<T> rows) => Row = rows.Count == 0 ? null : rows[^1];

    public override void Remove(T row)
    {
        if (ReferenceEquals(Row, row)) Row = null;
    }

    public void Load(int division) => Row = RecordStore.Instance.Load<T>(division);

    public void Save()
    {
        if (Row is not null) RecordStore.Instance.Save(Row);
    }
}
