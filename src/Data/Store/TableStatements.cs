namespace Ostra.Data;

/// <summary>The SQL statements of one physical table. They are built on first use, as most are never needed.</summary>
public sealed class TableStatements(string name, IReadOnlyList<ColumnDeclaration> columns, bool isVariant)
{
    public string Name => name;
    public string SelectAllSql => field ??= $"SELECT * FROM {name};";
    public string SelectOneSql => field ??= $"SELECT * FROM {name} limit 1;";
    public string SelectAllLiveSql => field ??= $"SELECT * FROM {name} WHERE is_logical_deleted=0;";
    public string SelectOneLiveSql => field ??= $"SELECT * FROM {name} WHERE is_logical_deleted=0 limit 1;";
    public string TableInfoSql => field ??= $"pragma table_info({name});";
    public string CreateSql => field ??= $"CREATE TABLE {name} ({string.Join(',', columns.Select(column => column.Definition))});";
    public string DeleteAllSql => field ??= $"DELETE FROM {name};";
    /// <summary>Has a parameter for each column, so that values never become part of the SQL text.</summary>
    public string ReplaceSql => field ??=
        $"REPLACE INTO {name} ({string.Join(',', columns.Select(column => column.Name))}) VALUES ({string.Join(',', columns.Select(_ => '?'))});";
    public string DeleteNotInPrefixSql => field ??= isVariant ? $"DELETE FROM {name} WHERE id NOT IN" : $"DELETE FROM {name}  WHERE id NOT IN ";
    public string AlterPrefixSql => field ??= $"ALTER TABLE {name} ADD COLUMN ";
}
