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
    /// <summary>Brings back, last first, what the change that is running has touched in memory.</summary>
    List<Action>? _undo;
    bool _isTakenBack;
    TaskCompletionSource<bool>? _outcome;

    /// <summary>A change has failed, and the rows in memory are as they were: whoever shows something of them looks again.</summary>
    public static Action? TakenBack { get; set; }

    /// <summary>Opens the database, creates and upgrades its tables and makes the master tables known.</summary>
    public void Setup(GameDatabaseContext context)
    {
        Close();
        _context = context;
        MasterDataRegistrar.RegisterMasterTables(this);
        MasterDataRegistrar.RegisterUserTables(this);
        var connection = Connection();
        if (context.Location.Key is not null && connection.Cipher() == "")
            throw new SqliteException("SQLCipherが使用されていません、ビルド設定を確認してCipher以外のSqlite依存を排除して下さい (a SQLite that can't encrypt is in the way)");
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
        var rows = Connection()
            .Select<T>(hideDeleted && table.IsLogicalDelete ? statements.SelectAllLiveSql : statements.SelectAllSql, table);
        Report(table, rows);
        return rows;
    }

    /// <summary>The rows as they are stored, flagged ones too. Nothing in memory changes.</summary>
    public List<T> Read<T>(int division = 0) where T : class, IRecord =>
        Connection().Select<T>(SqlTable<T>().Statements(division).SelectAllSql, SqlTable<T>());

    /// <summary>
    /// For a list that is read anew in the middle of a change: those who go on with it have rows that may never be stored. After a
    /// failure it is read once more.
    /// </summary>
    internal void ReadList<T>(int division, Action<List<T>> hold) where T : class, IRecord
    {
        hold(LoadList<T>(division));
        _undo?.Add(() => hold(LoadList<T>(division)));
    }

    /// <summary>For reading many tables, which is faster together.</summary>
    internal void ReadAll(Action read)
    {
        if (_undo is null) Connection().InOneReading(read);
        else read();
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
        Together(() => Watch(table, rows), () =>
        {
            foreach (var (statements, group) in divisions) Connection().Replace(table, statements, group);
            Report(table, rows);
        });
    }

    /// <summary>Saves a new row under the next free id.</summary>
    public T Add<T>(T row) where T : class, IRecord
    {
        AddList([row]);
        return row;
    }

    /// <summary>Saves new rows of one division under ids that follow one another.</summary>
    public void AddList<T>(IReadOnlyList<T> rows) where T : class, IRecord
    {
        if (rows.Count == 0) return;
        var id = NextId<T>(SqlTable<T>().DivisionOf(rows[0]));
        foreach (var row in rows) row.Id = id++;
        SaveList(rows);
    }

    /// <summary>Changes a row and saves it. False when there is none.</summary>
    public bool Change<T>(T? row, Action<T> change) where T : class, IRecord => row is not null && ChangeList([row], change);

    /// <inheritdoc cref="Change"/>
    public bool ChangeList<T>(IReadOnlyList<T> rows, Action<T> change) where T : class, IRecord
    {
        if (rows.Count == 0) return false;
        Together(() => Watch(SqlTable<T>(), rows), () =>
        {
            foreach (var row in rows) change(row);
            SaveList(rows);
        });
        return true;
    }

    /// <summary>
    /// What an action saves is kept as a whole or not at all, also when it is a part of another that goes on without it. After a
    /// failure the rows in memory are as they are stored, so that nobody plays on with something that the next start doesn't know.
    /// </summary>
    public void Together(Action action) => Together(() => { }, action);

    /// <summary>
    /// Ends with the change that is running, if any: false when nothing of it was kept. Whoever would tell others of it waits for this, as a
    /// full disk may refuse it at the very end.
    /// </summary>
    public Task<bool> IsKeptAsync() => _undo is null ? Task.FromResult(true) : (_outcome ??= new()).Task;

    /// <summary>
    /// For notes in the middle of play: they don't wait for the disk, which can take longer than a frame. A crash of the game leaves
    /// them whole; a power cut may cost the last ones, and so does a full disk: play goes on without them.
    /// </summary>
    public void Lightly(Action action)
    {
        // Part of something that counts for more.
        if (_undo is not null)
        {
            action();
            return;
        }
        try
        {
            Connection().WaitsForDisk = false;
            action();
        }
        catch (SqliteException refused) when (refused.IsWithoutRoom)
        {
            Log.Once(LogKind.Error, $"notes of play are left out: {refused.Message}");
        }
        finally
        {
            if (_connection is not null) _connection.WaitsForDisk = true;
        }
    }

    /// <param name="watch">Tells which rows to bring back. They may have been changed already, so it comes before all that can
    /// fail.</param>
    void Together(Action watch, Action action)
    {
        if (_undo is { Count: var begin } whole)
        {
            try
            {
                watch();
                Connection().InPart(action);
            }
            catch when (_connection is { IsInTransaction: true })
            {
                // The rows stay watched: they may be held now in place of others.
                BringBack(whole, begin);
                throw;
            }
            return;
        }
        _undo = [];
        var isKept = false;
        try
        {
            watch();
            Connection().InTransaction(action);
            isKept = true;
        }
        catch
        {
            BringBack(_undo, 0);
            throw;
        }
        finally
        {
            _undo = null;
            // Whoever looks again may store something, which has an outcome of its own.
            (var outcome, _outcome) = (_outcome, null);
            if (_isTakenBack)
            {
                _isTakenBack = false;
                TakenBack?.Invoke();
            }
            outcome?.SetResult(isKept);
        }
    }

    void BringBack(List<Action> undo, int begin)
    {
        for (var step = undo.Count - 1; step >= begin; step--) BringBack(undo[step]);
        _isTakenBack = true;
    }

    static void BringBack(Action rows)
    {
        try
        {
            rows();
        }
        catch (SqliteException unread)
        {
            // What failed first is what counts.
            Log.Error($"rows in memory may differ from those stored: {unread.Message}");
        }
    }

    /// <summary>The table, or its division, then has this row alone.</summary>
    public void SaveKeyed<T>(T row, int division = 0) where T : class, IRecord => SaveKeyedList([row], division);

    /// <summary>The table, or its division, then has exactly these rows; with none it is empty.</summary>
    public void SaveKeyedList<T>(IReadOnlyList<T> rows, int division = 0) where T : class, IRecord
    {
        var table = SqlTable<T>();
        if (rows.Count > 0) CheckSingle(table, rows);
        var statements = table.Statements(division);
        var place = table.DivisionCount == 0 ? 0 : division;
        if (rows.FirstOrDefault(row => table.DivisionOf(row) != place) is { } stray)
            throw new ArgumentException($"row {stray.Id} belongs to division {table.DivisionOf(stray)} of {table.Name}, not {division}", nameof(rows));
        Together(() =>
        {
            _undo!.Add(() => _context!.Registry.DispatchReplaced(Connection().Select<T>(statements.SelectAllSql, table), place));
            Connection().Override(table, statements, rows);
            _context!.Registry.DispatchReplaced(rows, place);
        });
    }

    /// <summary>Rows that the table has, flagged ones too. Nothing in memory changes.</summary>
    public int Count<T>(int division = 0) where T : class, IRecord => Connection().Count(SqlTable<T>().Statements(division));

    /// <summary>An id that no row of the table has, flagged ones included.</summary>
    public int NextId<T>(int division = 0) where T : class, IRecord => Connection().LargestId(SqlTable<T>().Statements(division)) + 1;

    internal void Execute(string query) => Connection().Execute(query);

    /// <inheritdoc cref="SqliteConnection.Tidy"/>
    public void Tidy()
    {
        try
        {
            _connection?.Tidy();
        }
        catch (SqliteException refused)
        {
            Log.Warning($"the player's folder stays large: {refused.Message}");
        }
    }

    /// <summary>Lets go of the file with all that was saved in it, so that it can be copied. The next use opens it again.</summary>
    /// <exception cref="SqliteException">Part of it is still beside the file: a copy would be broken.</exception>
    public void CloseWhole()
    {
        _connection?.Gather();
        Close();
    }

    /// <summary>Lets go of the file, so that it can be replaced. The next use opens it again.</summary>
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

    void Watch<T>(ISqlTable table, IReadOnlyList<T> rows) where T : class, IRecord
    {
        var touched = rows.ToArray();
        _undo!.Add(() =>
        {
            foreach (var group in touched.GroupBy(table.DivisionOf))
            {
                var stored = Connection().Select<T>(table.Statements(group.Key).SelectAllSql, table).ToDictionary(row => row.Id);
                foreach (var row in group)
                    if (stored.TryGetValue(row.Id, out var before)) table.Copy(before, row);
                    else _context!.Registry.Handlers<T>(group.Key)?.Remove(row);
            }
        });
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
