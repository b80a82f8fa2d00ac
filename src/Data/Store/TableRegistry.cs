namespace Ostra.Data;

/// <summary>Forwards loaded and saved rows to the in-memory tables, by row type and division.</summary>
public abstract class TableRegistry
{
    readonly Dictionary<TableKey, object> _handlers = [];

    /// <summary>Replaces an earlier registration of the same type and division.</summary>
    public void Register<T>(TableHandlers<T> handlers, int division) where T : class, IEntity =>
        _handlers[new(typeof(T), division)] = handlers;

    public TableHandlers<T>? Handlers<T>(int division) where T : class, IEntity =>
        _handlers.GetValueOrDefault(new(typeof(T), division)) as TableHandlers<T>;

    /// <summary>Call this when rows were loaded or saved.</summary>
    public void Dispatch<T>(T row, int division) where T : class, IEntity => Handlers<T>(division)?.Upsert(row);
    public void Dispatch<T>(IReadOnlyList<T>? rows, int division) where T : class, IEntity => Handlers<T>(division)?.Upsert(rows);

    /// <summary>Call this when the contents of a table were replaced.</summary>
    public void DispatchReplaced<T>(IReadOnlyList<T> rows, int division) where T : class, IEntity => Handlers<T>(division)?.Replace(rows);

    /// <summary>Registers the handlers of a divided table, starting with division 1.</summary>
    public void Register<T>(TableHandlers<T>[] divisions) where T : class, IEntity
    {
        for (var division = 1; division <= divisions.Length; division++) Register(divisions[division - 1], division);
    }

    protected static THolder[] Divide<THolder>(int count) where THolder : new()
    {
        var holders = new THolder[count];
        for (var place = 0; place < count; place++) holders[place] = new();
        return holders;
    }

    readonly record struct TableKey(Type RowType, int Division);
}
