using System.Text;
using SQLitePCL;

namespace Ostra.Data;

/// <summary>An open database file. Not thread-safe.</summary>
public sealed class SqliteConnection : IDisposable
{
    const long LargeLogBytes = 2_000_000;

    readonly string _path;
    sqlite3? _database;
    bool _isInTransaction;
    /// <summary>The last error.</summary>
    SqliteException? _lastError;

    static SqliteConnection()
    {
        Batteries_V2.Init();
        // Nothing reads SQLite's memory statistics, and keeping them slows down every allocation.
        raw.sqlite3_config(raw.SQLITE_CONFIG_MEMSTATUS, 0);
    }

    /// <param name="key">In SQLCipher's raw form, x'64 hex digits'; null for an unencrypted file.</param>
    /// <exception cref="SqliteException">The file can't be opened, is not a database, or has another key.</exception>
    public SqliteConnection(string path, string? key, bool canCreate = true)
    {
        _path = path;
        var flags = raw.SQLITE_OPEN_READWRITE | (canCreate ? raw.SQLITE_OPEN_CREATE : 0);
        var result = raw.sqlite3_open_v2(path, out _database, flags, null);
        try
        {
            Check(result, $"{path} can't be opened");
            // The game has no triggers or views. A manipulated save file might, and SQLite would run them on every save.
            Check(raw.sqlite3_db_config(_database, raw.SQLITE_DBCONFIG_ENABLE_TRIGGER, 0, out _), "triggers can't be switched off");
            Check(raw.sqlite3_db_config(_database, raw.SQLITE_DBCONFIG_ENABLE_VIEW, 0, out _), "views can't be switched off");
            if (key is not null)
            {
                // The format of all existing players' files.
                Execute("PRAGMA cipher = 'sqlcipher'; PRAGMA legacy = 4;");
                Check(raw.sqlite3_key(_database, Encoding.UTF8.GetBytes(key)), "the key was refused");
            }
            // The file is first read here, so a wrong key or a foreign file shows before anything relies on it.
            try
            {
                ReadNumber("SELECT count(*) FROM sqlite_master;");
            }
            catch (SqliteException error) when (error.IsUnreadable)
            {
                throw new SqliteException(error.Result, error.ExtendedResult,
                    $"{path} is damaged, no database of this game, or has another key. It was left as it is");
            }
            // In WAL mode a commit waits for the disk once instead of three times, or not at all if
            // SyncsCommits is off. The log is merged into the file on closing, or at 16 MB, and then truncated
            // to 1 MB. The limit is high because the commit that reaches it has to wait for the merge.
            Execute("PRAGMA journal_mode = WAL; PRAGMA wal_autocheckpoint = 4000; PRAGMA journal_size_limit = 1000000;");
            SyncsCommits = true;
        }
        catch
        {
            Dispose();
            throw;
        }
    }

    /// <summary>
    /// Whether a commit returns only when it is safely on disk. If not, a
    /// power cut can lose the latest commits; a crash of the game can't.
    /// </summary>
    public bool SyncsCommits { set => Execute($"PRAGMA synchronous = {(value ? "FULL" : "NORMAL")};"); }

    /// <summary>
    /// Merges a large write-ahead log into the file, to free disk space. This can take a while: call it when nobody is playing.
    /// </summary>
    public void CheckpointLargeLog()
    {
        if (new FileInfo(_path + "-wal") is { Exists: true, Length: > LargeLogBytes }) Checkpoint();
    }

    /// <summary>Merges the write-ahead log into the database file. Closing does so too, but ignores failures.</summary>
    /// <exception cref="SqliteException">The disk is full, or another connection is reading.</exception>
    public void Checkpoint()
    {
        const string query = "PRAGMA wal_checkpoint(TRUNCATE);";
        using var statement = Prepare(query);
        if (Step(statement, query) && raw.sqlite3_column_int(statement, 0) != 0)
            throw new SqliteException(SqliteResult.Busy, 0, $"{_path} is being read");
    }

    /// <summary>Checks every page for damage; opening reads only the first ones.</summary>
    /// <exception cref="SqliteException">The file is damaged.</exception>
    public void CheckAll()
    {
        using var statement = Prepare("PRAGMA quick_check(1);");
        if (Step(statement, "quick_check") && raw.sqlite3_column_text(statement, 0).utf8_to_string() is not "ok" and var fault)
            throw new SqliteException(SqliteResult.Corrupt, 0, $"{_path}: {fault}");
    }

    /// <summary>The name of the cipher; empty if this SQLite library can't encrypt.</summary>
    public string Cipher()
    {
        using var statement = Prepare("PRAGMA cipher;");
        return raw.sqlite3_step(statement) == raw.SQLITE_ROW ? raw.sqlite3_column_text(statement, 0).utf8_to_string() ?? "" : "";
    }

    public void Dispose()
    {
        _database?.Dispose();
        _database = null;
    }

    public void Execute(string query)
    {
        if (string.IsNullOrEmpty(query)) throw new SqliteException("query is null or empty");
        Check(raw.sqlite3_exec(RequireDatabase(query), query), $"result is not ok , query : {query}, error : ");
    }

    public bool HasTable(string name)
    {
        using var statement = Prepare("SELECT count(*) FROM sqlite_master WHERE type='table' AND name=?;");
        raw.sqlite3_bind_text(statement, 1, name);
        return Step(statement, name) && raw.sqlite3_column_int(statement, 0) == 1;
    }

    public int Count(TableStatements table) => (int)ReadNumber($"SELECT COUNT(*) FROM {table.Name};");

    /// <summary>0 for an empty table.</summary>
    public int MaxId(TableStatements table) => (int)ReadNumber($"SELECT MAX(id) FROM {table.Name};");

    /// <summary>Creates missing tables, and adds columns that are new in the declarations.</summary>
    public void CreateTables(IEnumerable<ISqlTable> tables)
    {
        var stored = new Dictionary<string, string?>();
        using (var statement = Prepare("SELECT name, sql FROM sqlite_master WHERE type='table';"))
            while (Step(statement, "sqlite_master"))
                stored[raw.sqlite3_column_text(statement, 0).utf8_to_string()] = raw.sqlite3_column_text(statement, 1).utf8_to_string();
        foreach (var table in tables)
            foreach (var statements in table.AllStatements)
            {
                if (!stored.TryGetValue(statements.Name, out var sql)) Execute(statements.CreateSql);
                else if (sql + ";" != statements.CreateSql) Upgrade(statements, table.Columns);
            }
    }

    void Upgrade(TableStatements table, IReadOnlyList<ColumnDeclaration> columns)
    {
        var stored = new List<ColumnValueType>();
        using (var statement = Prepare(table.TableInfoSql))
            while (Step(statement, table.TableInfoSql)) stored.Add(ColumnDeclaration.TypeOf(raw.sqlite3_column_text(statement, 2).utf8_to_string()));
        var declared = columns.Select(column => column.Type);
        if (!declared.Take(stored.Count).SequenceEqual(stored)) throw new ColumnMismatchException(table.Name, stored, declared);
        foreach (var column in columns.Skip(stored.Count)) Execute($"{table.AlterPrefixSql} {column.Definition};");
    }

    public List<T> Select<T>(string query, ISqlTable table) where T : class, IRecord
    {
        var rows = new List<T>();
        using var statement = Prepare(query);
        while (Step(statement, query)) rows.Add((T)Read(statement, table));
        return rows;
    }

    /// <summary>
    /// Runs reads in one transaction, so that SQLite checks only once
    /// whether the file was changed from outside. The action must not write.
    /// </summary>
    public void InReadTransaction(Action action)
    {
        Execute("BEGIN;");
        try
        {
            action();
        }
        finally
        {
            if (!IsRolledBack) Execute("COMMIT;");
        }
    }

    /// <summary>Commits everything the action does, or rolls it all back if it throws.</summary>
    public void InTransaction(Action action)
    {
        Execute("BEGIN IMMEDIATE;");
        _isInTransaction = true;
        try
        {
            action();
            Execute("COMMIT;");
        }
        catch
        {
            if (!IsRolledBack) Execute("ROLLBACK;");
            throw;
        }
        finally
        {
            _isInTransaction = false;
        }
    }

    /// <summary>
    /// A nested transaction: if the action throws, only its own changes are rolled back, and the outer transaction can continue.
    /// </summary>
    public void InSavepoint(Action action)
    {
        Execute("SAVEPOINT part;");
        try
        {
            action();
            Execute("RELEASE part;");
        }
        catch
        {
            if (!IsRolledBack) Execute("ROLLBACK TO part; RELEASE part;");
            throw;
        }
    }

    public bool IsInTransaction => _isInTransaction && !IsRolledBack;

    /// <summary>Whether SQLite has already rolled back the transaction on its own, as it does on a full disk and after some other errors.</summary>
    bool IsRolledBack => _database is null || raw.sqlite3_get_autocommit(_database) != 0;

    /// <summary>Inserts the rows, replacing those with the same ids.</summary>
    public void Replace(ISqlTable table, TableStatements statements, IEnumerable<IRecord> rows)
    {
        var columns = table.Columns;
        using var statement = Prepare(statements.ReplaceSql);
        foreach (var row in rows)
        {
            for (var column = 0; column < columns.Count; column++)
                Check(Bind(statement, table, row, column, columns[column].Type), $"{statements.Name}.{columns[column].Name} can't be bound");
            Step(statement, statements.ReplaceSql);
            raw.sqlite3_reset(statement);
        }
    }

    /// <summary>Replaces the contents of the table with these rows.</summary>
    public void Override(ISqlTable table, TableStatements statements, IReadOnlyList<IRecord> rows)
    {
        if (rows.Count == 0)
        {
            Execute(statements.DeleteAllSql);
            return;
        }
        Execute($"{statements.DeleteNotInPrefixSql}({string.Join(',', rows.Select(row => row.Id))});");
        Replace(table, statements, rows);
    }

    static int Bind(sqlite3_stmt statement, ISqlTable table, IRecord row, int column, ColumnValueType type) => type switch
    {
        ColumnValueType.Integer => raw.sqlite3_bind_int(statement, column + 1, table.GetInt(row, column)),
        ColumnValueType.Long => raw.sqlite3_bind_int64(statement, column + 1, table.GetLong(row, column)),
        ColumnValueType.Real => raw.sqlite3_bind_double(statement, column + 1, table.GetDouble(row, column)),
        ColumnValueType.Bool => raw.sqlite3_bind_int(statement, column + 1, table.GetBool(row, column) ? 1 : 0),
        _ => raw.sqlite3_bind_text(statement, column + 1, Text(table, row, column)),
    };

    /// <summary>Null is stored as an empty string, and the row in memory is changed to match.</summary>
    static string Text(ISqlTable table, IRecord row, int column)
    {
        if (table.GetString(row, column) is { } text) return text;
        table.SetString(row, column, "");
        return "";
    }

    static IRecord Read(sqlite3_stmt statement, ISqlTable table)
    {
        var row = table.NewEntity();
        var columns = table.Columns;
        for (var column = 0; column < columns.Count; column++)
        {
            switch (columns[column].Type)
            {
                case ColumnValueType.Integer: table.SetInt(row, column, raw.sqlite3_column_int(statement, column)); break;
                case ColumnValueType.Long: table.SetLong(row, column, raw.sqlite3_column_int64(statement, column)); break;
                case ColumnValueType.Real: table.SetDouble(row, column, raw.sqlite3_column_double(statement, column)); break;
                case ColumnValueType.Bool: table.SetBool(row, column, raw.sqlite3_column_int(statement, column) != 0); break;
                default: table.SetString(row, column, raw.sqlite3_column_text(statement, column).utf8_to_string()); break;
            }
        }
        return row;
    }

    long ReadNumber(string query)
    {
        using var statement = Prepare(query);
        return Step(statement, query) ? raw.sqlite3_column_int64(statement, 0) : 0;
    }

    sqlite3_stmt Prepare(string query)
    {
        Check(raw.sqlite3_prepare_v2(RequireDatabase(query), query, out var statement), $"result in not ok , query : {query} ");
        return statement;
    }

    /// <summary>Runs the statement to its next row. Returns false if there is none.</summary>
    bool Step(sqlite3_stmt statement, string query)
    {
        var result = raw.sqlite3_step(statement);
        if (result is not (raw.SQLITE_ROW or raw.SQLITE_DONE)) Check(result, $"result in not row , query : {query}, error : ");
        return result == raw.SQLITE_ROW;
    }

    /// <exception cref="SqliteException">
    /// An earlier error has rolled back the transaction, but the caller
    /// went on: this statement would be saved without the ones before it.
    /// </exception>
    sqlite3 RequireDatabase(string query)
    {
        if (_database is null) throw new QueryException(query);
        if (_isInTransaction && IsRolledBack)
            throw new SqliteException(_lastError!.Result, _lastError.ExtendedResult, $"refused after a failure: {query}");
        return _database;
    }

    void Check(int result, string message)
    {
        if (result == raw.SQLITE_OK) return;
        var (extended, text) = _database is null ? (0, "")
            : (raw.sqlite3_extended_errcode(_database), raw.sqlite3_errmsg(_database).utf8_to_string());
        _lastError = new SqliteException((SqliteResult)(result & 0xff), extended, $"{message} {text}");
        throw _lastError;
    }
}
