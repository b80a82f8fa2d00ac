namespace Ostra.Data;

/// <summary>An error from SQLite. <see cref="ExtendedResult"/> is its more specific code.</summary>
public class SqliteException(SqliteResult result, int extendedResult, string message)
    : Exception($"Result : {result}, ExtendedResult : {extendedResult}, {message}")
{
    public SqliteException(string message) : this(SqliteResult.OK, 0, message) { }

    public SqliteResult Result => result;
    public int ExtendedResult => extendedResult;

    /// <summary>Whether the file can't be opened or written, usually because the disk is full or read-only.</summary>
    public bool IsDiskFullOrReadOnly => result is SqliteResult.Full or SqliteResult.IOError or SqliteResult.ReadOnly or SqliteResult.CannotOpen;

    /// <summary>Whether the file is damaged, not a database, or encrypted with another key.</summary>
    public bool IsUnreadable => result is SqliteResult.NonDBFile or SqliteResult.Corrupt;
}

/// <summary>A statement was issued while no database was open.</summary>
public sealed class QueryException(string query) : Exception($"need to be after Open, query : {query}.");

/// <summary>A stored table differs from its declaration by more than columns missing at the end. Nothing was changed.</summary>
public sealed class ColumnMismatchException(string table, IEnumerable<ColumnValueType> stored, IEnumerable<ColumnValueType> declared)
    : Exception($"{table} is can not resolve column diff of add, "
        + $"db column types {string.Join(',', stored)} / meta column types {string.Join(',', declared)} ")
{
    /// <summary>Whether the stored table only has additional columns. It was written by a newer version of the game then.</summary>
    public bool IsOfLaterVersion { get; } = stored.Take(declared.Count()).SequenceEqual(declared);
}
