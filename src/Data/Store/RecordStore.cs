using Shared.Utility;

namespace Ostra.Data;

/// <summary>
/// Loads and saves the player's records, and keeps the in-memory tables in sync: they receive every row
/// that is loaded or saved. The file is opened on first use, and reopened after <see cref="Close"/>.
/// </summary>
public sealed class RecordStore : LazySingleton<RecordStore>
{
    readonly Dictionary<Type, ITableSchema> _tables = [];
    readonly Dictionary<string, MasterTable> _masterTables = [];
    GameDatabaseContext? _context;
    SqliteConnection? _connection;
    /// <summary>
    /// Steps that restore the in-memory rows if the running transaction fails, to be run in reverse order. Null outside a transaction.
    /// </summary>
    List<Action>? _undoSteps;
    bool _isRolledBack;
    TaskCompletionSource<bool>? _outcome;

    /// <summary>Called after a transaction in which in-memory rows had to be restored: refresh whatever was derived from them.</summary>
    public static Action? RolledBack { get; set; }

    /// <summary>Whether <see cref="Setup"/> has been called.</summary>
    public bool IsSetUp => _context is not null;

    /// <summary>Opens the database, creates and upgrades its tables, and registers the master tables.</summary>
    public void Setup(GameDatabaseContext context)
    {
        Close();
        _context = context;
        MasterDataRegistrar.RegisterMasterTables(this);
        MasterDataRegistrar.RegisterUserTables(this);
        var connection = Connection();
        if (context.Location.Key is not null && connection.Cipher() == "")
            throw new SqliteException("SQLCipherが使用されていません、ビルド設定を確認してCipher以外のSqlite依存を排除して下さい (a SQLite that can't encrypt is in the way)");
        connection.InTransaction(() => connection.CreateTables(_tables.Values.OfType<ISqlTable>()));
    }

    public void Bind(ITableSchema table)
    {
        _tables[table.RowType] = table;
        if (table is MasterTable master) _masterTables[table.Name] = master;
    }

    /// <summary>Registers a table that is not one of the generated player tables, and creates it at once.</summary>
    public void Add(ISqlTable table)
    {
        Bind(table);
        Connection().InTransaction(() => Connection().CreateTables([table]));
    }

    /// <exception cref="InvalidOperationException">No table was registered for this row type with <see cref="Bind"/>.</exception>
    public ITableSchema Table<T>() where T : class, IEntity => _tables.GetValueOrDefault(typeof(T))
        ?? throw new InvalidOperationException($"{typeof(T).Name} is not Bind, use Bind");

    internal MasterTable? FindMasterTable(string name) => _masterTables.GetValueOrDefault(name);

    /// <summary>Returns the first row, or null. Rows flagged as deleted are skipped by default.</summary>
    public T? Load<T>(int division = 0, bool hideDeleted = true) where T : class, IRecord
    {
        var table = SqlTable<T>();
        var statements = table.Statements(division);
        var query = hideDeleted && table.IsLogicalDelete ? statements.SelectOneLiveSql : statements.SelectOneSql;
        if (Connection().Select<T>(query, table) is not [var row]) return null;
        _context!.Registry.Dispatch(row, table.DivisionOf(row));
        return row;
    }

    /// <summary>Returns all rows. Those flagged as deleted are left out by default.</summary>
    public List<T> LoadList<T>(int division = 0, bool hideDeleted = true) where T : class, IRecord
    {
        var table = SqlTable<T>();
        var statements = table.Statements(division);
        var query = hideDeleted && table.IsLogicalDelete ? statements.SelectAllLiveSql : statements.SelectAllSql;
        var rows = Connection().Select<T>(query, table);
        DispatchRows(table, rows);
        return rows;
    }

    /// <summary>Reads the stored rows, including those flagged as deleted, without updating the in-memory tables.</summary>
    public List<T> Read<T>(int division = 0) where T : class, IRecord =>
        Connection().Select<T>(SqlTable<T>().Statements(division).SelectAllSql, SqlTable<T>());

    /// <summary>
    /// Reloads a list into its in-memory holder. Within a transaction, the list can contain
    /// rows that are never committed, so it is reloaded once more if the transaction fails.
    /// </summary>
    internal void ReadList<T>(int division, Action<List<T>> hold) where T : class, IRecord
    {
        hold(LoadList<T>(division));
        _undoSteps?.Add(() => hold(LoadList<T>(division)));
    }

    /// <summary>Runs many reads in one transaction, which is faster than one for each.</summary>
    internal void ReadAll(Action read)
    {
        if (_undoSteps is null) Connection().InReadTransaction(read);
        else read();
    }

    /// <summary>Inserts the row, or replaces the one with the same id.</summary>
    public void Save<T>(T row) where T : class, IRecord => SaveList([row]);

    /// <summary>Saves all rows in one transaction.</summary>
    public void SaveList<T>(IReadOnlyList<T> rows) where T : class, IRecord
    {
        if (rows.Count == 0) return;
        var table = SqlTable<T>();
        CheckSingle(table, rows);
        // A division that doesn't exist is refused here, before anything is written.
        var divisions = rows.GroupBy(table.DivisionOf).Select(group => (Statements: table.Statements(group.Key), Rows: group)).ToArray();
        InTransaction(() => AddUndoStep(table, rows), () =>
        {
            foreach (var (statements, group) in divisions) Connection().Replace(table, statements, group);
            DispatchRows(table, rows);
        });
    }

    /// <summary>Saves a new row under the next free id.</summary>
    public T Add<T>(T row) where T : class, IRecord
    {
        AddList([row]);
        return row;
    }

    /// <summary>Saves new rows of one division under consecutive ids.</summary>
    public void AddList<T>(IReadOnlyList<T> rows) where T : class, IRecord
    {
        if (rows.Count == 0) return;
        var id = NextId<T>(SqlTable<T>().DivisionOf(rows[0]));
        foreach (var row in rows) row.Id = id++;
        SaveList(rows);
    }

    /// <summary>Changes and saves in one transaction. Returns false if there is no row to change.</summary>
    public bool Change<T>(T? row, Action<T> change) where T : class, IRecord => row is not null && ChangeList([row], change);

    /// <inheritdoc cref="Change"/>
    public bool ChangeList<T>(IReadOnlyList<T> rows, Action<T> change) where T : class, IRecord
    {
        if (rows.Count == 0) return false;
        InTransaction(() => AddUndoStep(SqlTable<T>(), rows), () =>
        {
            foreach (var row in rows) change(row);
            SaveList(rows);
        });
        return true;
    }

    /// <summary>
    /// Runs an action as one transaction: everything it saves is committed, or nothing. If it fails, the
    /// rows it saved are restored in memory too, so that the game never continues with state that isn't on
    /// disk. Calls can be nested: if an inner one fails, the outer one can catch the exception and continue.
    /// </summary>
    public void InTransaction(Action action) => InTransaction(() => { }, action);

    /// <summary>
    /// Completes with the running transaction: true if it was committed, or if there is none. Await this
    /// before telling the backend of a change, because even the commit itself can fail when the disk is full.
    /// </summary>
    public Task<bool> IsCommittedAsync() => _undoSteps is null ? Task.FromResult(true) : (_outcome ??= new()).Task;

    /// <summary>
    /// Saves without waiting for the disk, which can take longer than a frame. For minor records written during play:
    /// they survive a crash of the game, but a power cut may lose the latest, and on a full disk they are skipped.
    /// </summary>
    public void WithoutSync(Action action)
    {
        // Part of a transaction, whose own commit decides whether to wait for the disk.
        if (_undoSteps is not null)
        {
            action();
            return;
        }
        try
        {
            Connection().SyncsCommits = false;
            action();
        }
        catch (SqliteException refused) when (refused.IsDiskFullOrReadOnly)
        {
            Log.Once(LogKind.Error, $"notes of play are left out: {refused.Message}");
        }
        finally
        {
            if (_connection is not null) _connection.SyncsCommits = true;
        }
    }

    /// <param name="addUndoStep">
    /// Registers the rows to restore on failure. Called first, because they may already have been changed in memory.
    /// </param>
    void InTransaction(Action addUndoStep, Action action)
    {
        if (_undoSteps is { Count: var begin } whole)
        {
            try
            {
                addUndoStep();
                Connection().InSavepoint(action);
            }
            catch when (_connection is { IsInTransaction: true })
            {
                // Run these undo steps, but keep them in the list: their row objects may now be the ones in memory,
                // and must be restored again if the outer transaction fails, too.
                Undo(whole, begin);
                throw;
            }
            return;
        }
        _undoSteps = [];
        var isCommitted = false;
        try
        {
            addUndoStep();
            Connection().InTransaction(action);
            isCommitted = true;
        }
        catch
        {
            Undo(_undoSteps, 0);
            throw;
        }
        finally
        {
            _undoSteps = null;
            // Handlers of RolledBack may start a transaction, which needs an outcome of its own.
            (var outcome, _outcome) = (_outcome, null);
            if (_isRolledBack)
            {
                _isRolledBack = false;
                RolledBack?.Invoke();
            }
            outcome?.SetResult(isCommitted);
        }
    }

    void Undo(List<Action> undo, int begin)
    {
        for (var step = undo.Count - 1; step >= begin; step--) Undo(undo[step]);
        _isRolledBack = true;
    }

    static void Undo(Action rows)
    {
        try
        {
            rows();
        }
        catch (SqliteException unread)
        {
            // Let the caller see the original failure, not this one.
            Log.Error($"rows in memory may differ from those stored: {unread.Message}");
        }
    }

    /// <summary>Replaces the contents of the table, or of one division, with this row.</summary>
    public void SaveKeyed<T>(T row, int division = 0) where T : class, IRecord => SaveKeyedList([row], division);

    /// <summary>Replaces the contents of the table, or of one division, with these rows. An empty list clears it.</summary>
    public void SaveKeyedList<T>(IReadOnlyList<T> rows, int division = 0) where T : class, IRecord
    {
        var table = SqlTable<T>();
        if (rows.Count > 0) CheckSingle(table, rows);
        var statements = table.Statements(division);
        var place = table.DivisionCount == 0 ? 0 : division;
        if (rows.FirstOrDefault(row => table.DivisionOf(row) != place) is { } stray)
            throw new ArgumentException($"row {stray.Id} belongs to division {table.DivisionOf(stray)} of {table.Name}, not {division}", nameof(rows));
        InTransaction(() =>
        {
            _undoSteps!.Add(() => _context!.Registry.DispatchReplaced(Connection().Select<T>(statements.SelectAllSql, table), place));
            Connection().Override(table, statements, rows);
            _context!.Registry.DispatchReplaced(rows, place);
        });
    }

    /// <summary>Counts the stored rows, including those flagged as deleted.</summary>
    public int Count<T>(int division = 0) where T : class, IRecord => Connection().Count(SqlTable<T>().Statements(division));

    /// <summary>Returns an id above all that are in use, including those of rows flagged as deleted.</summary>
    public int NextId<T>(int division = 0) where T : class, IRecord => Connection().MaxId(SqlTable<T>().Statements(division)) + 1;

    internal void Execute(string query) => Connection().Execute(query);

    /// <inheritdoc cref="SqliteConnection.CheckpointLargeLog"/>
    public void CheckpointLargeLog()
    {
        try
        {
            _connection?.CheckpointLargeLog();
        }
        catch (SqliteException refused)
        {
            Log.Warning($"the player's folder stays large: {refused.Message}");
        }
    }

    /// <summary>Closes the file after merging the write-ahead log into it, so that it can be copied. The next use reopens it.</summary>
    /// <exception cref="SqliteException">The log could not be merged: a copy of the file would be incomplete.</exception>
    public void CheckpointAndClose()
    {
        _connection?.Checkpoint();
        Close();
    }

    /// <summary>Closes the file, so that it can be replaced. The next use reopens it.</summary>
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

    void DispatchRows<T>(ISqlTable table, IReadOnlyList<T> rows) where T : class, IRecord
    {
        if (rows.Count == 0) return;
        var division = table.DivisionOf(rows[0]);
        if (rows.All(row => table.DivisionOf(row) == division)) _context!.Registry.Dispatch(rows, division);
        else
            foreach (var row in rows) _context!.Registry.Dispatch(row, table.DivisionOf(row));
    }

    void AddUndoStep<T>(ISqlTable table, IReadOnlyList<T> rows) where T : class, IRecord
    {
        var touched = rows.ToArray();
        _undoSteps!.Add(() =>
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
        if (rows is [var only]) throw new ArgumentException($"table attribute is Single, but PrimaryIndex not 1. PrimaryIndex:{only.Id}");
        throw new ArgumentException("table attribute is Single, but PrimaryIndex not 1 or entity count not 1. "
            + $"entity count:{rows.Count} / PrimaryIndexs:{string.Join(',', rows.Select(row => row.Id))}");
    }
}
