namespace Ostra.Data;

/// <summary>The rows of one master table, or of one division. Null if the last download lacked the table.</summary>
public sealed class MasterRows<T> : TableHandlers<T> where T : class, IMasterEntity
{
    public List<T>? Rows { get; set; } = [];

    public override void Upsert(T row) => UpsertInto(Rows ??= [], row);

    /// <summary>Replaces the whole list, as a download contains all rows.</summary>
    public override void Upsert(IReadOnlyList<T>? rows) => Rows = rows as List<T>;

    public override void Replace(IReadOnlyList<T> rows) => ReplaceIn(Rows ??= [], rows);
    public override void Remove(T row) => Rows?.Remove(row);
}
