using Shared.Utility;

namespace Ostra.Data;

/// <summary>
/// The one way to stored records. Whoever holds a table in memory hears of every row that is loaded or saved.
/// The file is opened on first use, and again after <see cref="Close"/>.
/// </summary>
public sealed class RecordStore : LazySingleton<RecordStore>
{
    readonly Dictionary<Type, ITableSchema> _tables = [];
    readonly Dictionary<string, MasterTable> _masterTables = [];
    GameDatabaseContext? _context;
    SqliteConnection? _connection;

    /// <summary>Opens the database, creates and upgrades its tables and makes the master tables known.</summary>
    public void Setup(GameDatabaseContext context)
    {
        Close();
        _context = context;
        MasterDataRegistrar.RegisterMasterTables(this);
        MasterDataRegistrar.RegisterUserTables(this);
        var connection = Connection();
        if (context.Location.Key is not null && connection.CipherVersion() == "")
            throw new SqliteException("SQLCipherが使用されていません、ビルド設定を確認してCipher以外のSqlite依存を排除して下さい");
        connection.InTransaction(() => connection.Ensure(_tables.Values.OfType<ISqlTable>()));
    }

    public void Bind(ITableSchema table)
    {
        _tables[table.RowType] = table;
        if (table is MasterTable master) _masterTables[table.Name] = master;
    }

    /// <summary>Binds a table that isn't one of the player's, and creates it at once.</summary>
    public void Add(ISqlTable table)
    {
        Bind(table);
        Connection().InTransaction(() => Connection().Ensure([table]));
    }

    /// <exception cref="InvalidOperationException">The row type was never bound.</exception>
    public ITableSchema Table<T>() where T : class, IEntity => _tables.GetValueOrDefault(typeof(T))
        ?? throw new InvalidOperationException($"{typeof(T).Name} is not Bind, use Bind");

    internal MasterTable? FindMasterTable(string name) => _masterTables.GetValueOrDefault(name);

    /// <summary>The first row, or nothing. Flagged rows are left out unless asked for.</summary>
    public T? Load<T>(int division = 0, bool hideDeleted = true) where T : class, IRecord
    {
        var table = SqlTable<T>();
        var statements = table.Statements(division);
        var query = hideDeleted && table.IsLogicalDelete ? statements.SelectOneLiveSql : statements.SelectOneSql;
        if (Connection().Select<T>(query, table) is not [var row]) return null;
        _context!.Registry.Dispatch(row, table.DivisionOf(row));
        return row;
    }

    /// <inheritdoc cref="Load"/>
    public List<T> LoadList<T>(int division = 0, bool hideDeleted = true) where T : class, IRecord
    {
        var table = SqlTable<T>();
        var statements = table.Statements(division);
        var rows = Connection().Select<T>(hideDeleted && table.IsLogicalDelete ? statements.SelectAllLiveSql : statements.SelectAllSql, table);
        Report(table, rows);
        return rows;
    }

    /// <summary>Adds the row, or puts it in the place of the one with its id.</summary>
    public void Save<T>(T row) where T : class, IRecord => SaveList([row]);

    /// <summary>Like saving each row, but all or none.</summary>
    public void SaveList<T>(IReadOnlyList<T> rows) where T : class, IRecord
    {
        if (rows.Count == 0) return;
        var table = SqlTable<T>();
        CheckSingle(table, rows);
        // A division that doesn't exist is refused here, before anything is written.
        var divisions = rows.GroupBy(table.DivisionOf).Select(group => (Statements: table.Statements(group.Key), Rows: group)).ToArray();
        var connection = Connection();
        connection.InTransaction(() =>
        {
            foreach (var (statements, group) in divisions) connection.Replace(table, statements, group);
        });
        Report(table, rows);
    }

    /// <summary>The table, or its division, then has this row alone.</summary>
    public void SaveKeyed<T>(T row, int division = 0) where T : class, IRecord => SaveKeyedList([row], division);

    /// <summary>The table, or its division, then has exactly these rows; with none it is empty.</summary>
    public void SaveKeyedList<T>(IReadOnlyList<T> rows, int division = 0) where T : class, IRecord
    {
        var table = SqlTable<T>();
        if (rows.Count > 0) CheckSingle(table, rows);
        var statements = table.Statements(division);
        if (rows.FirstOrDefault(row => table.DivisionOf(row) != (table.DivisionCount == 0 ? 0 : division)) is { } stray)
            throw new ArgumentException($"row {stray.Id} belongs to division {table.DivisionOf(stray)} of {table.Name}, not {division}", nameof(rows));
        var connection = Connection();
        connection.InTransaction(() => connection.Override(table, statements, rows));
        _context!.Registry.DispatchReplaced(rows, table.DivisionCount == 0 ? 0 : division);
    }

    /// <summary>Rows that the table has, flagged ones too. Nothing in memory changes.</summary>
    public int Count<T>(int division = 0) where T : class, IRecord => Connection().Count(SqlTable<T>().Statements(division));

    /// <summary>An id that no row of the table has, flagged ones included.</summary>
    public int NextId<T>(int division = 0) where T : class, IRecord => Connection().LargestId(SqlTable<T>().Statements(division)) + 1;

    internal void Execute(string query) => Connection().Execute(query);

    /// <summary>Lets go of the file, so that it can be copied or replaced. The next use opens it again.</summary>
    public void Close()
    {
        _connection?.Dispose();
        _connection = null;
    }

    public override void Release()
    {
        Close();
        base.Release();
    }

    SqliteConnection Connection()
    {
        if (_context is null) throw new InvalidOperationException("dao not setup, use Setup");
        return _connection ??= _context.Location.Open();
    }

    ISqlTable SqlTable<T>() where T : class, IRecord
    {
        if (_context is null) throw new InvalidOperationException("dao not setup, use Setup");
        return (ISqlTable)Table<T>();
    }

    void Report<T>(ISqlTable table, IReadOnlyList<T> rows) where T : class, IRecord
    {
        if (rows.Count == 0) return;
        var division = table.DivisionOf(rows[0]);
        if (rows.All(row => table.DivisionOf(row) == division)) _context!.Registry.Dispatch(rows, division);
        else
            foreach (var row in rows) _context!.Registry.Dispatch(row, table.DivisionOf(row));
    }

    static void CheckSingle<T>(ISqlTable table, IReadOnlyList<T> rows) where T : class, IRecord
    {
        if (!table.IsSingle || rows is [{ Id: 1 }]) return;
        throw new ArgumentException(rows is [var row]
            ? $"table attribute is Single, but PrimaryIndex not 1. PrimaryIndex:{row.Id}"
            : "table attribute is Single, but PrimaryIndex not 1 or entity count not 1. "
                + $"entity count:{rows.Count} / PrimaryIndexs:{string.Join(',', rows.Select(row => row.Id))}");
    }
}
