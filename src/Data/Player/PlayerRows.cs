namespace Ostra.Data;

/// <summary>The rows of one player table, or of one division.</summary>
public sealed class PlayerRows<T> : TableHandlers<T> where T : class, IRecord
{
    public List<T> Rows { get; set; } = [];

    public override void Upsert(T row) => UpsertInto(Rows, row);
    public override void Upsert(IReadOnlyList<T>? rows) => UpsertInto(Rows, rows ?? []);
    public override void Replace(IReadOnlyList<T> rows) => ReplaceIn(Rows, rows);
    public override void Remove(T row) => Rows.Remove(row);

    /// <summary>Loads all rows except those flagged as deleted.</summary>
    public void Load(int division) => RecordStore.Instance.ReadList<T>(division, rows => Rows = rows);

    public void Save() => RecordStore.Instance.SaveList(Rows);
}
