namespace Ostra.Data;

/// <summary>The SQL of one physical table. Most tables never need all of it.</summary>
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
    /// <summary>With a parameter for each column: values never become part of a statement's text.</summary>
    public string ReplaceSql => field ??=
        $"REPLACE INTO {name} ({string.Join(',', columns.Select(column => column.Name))}) VALUES ({string.Join(',', columns.Select(_ => '?'))});";
    public string DeleteNotInPrefixSql => field ??= isVariant ? $"DELETE FROM {name} WHERE id NOT IN" : $"DELETE FROM {name}  WHERE id NOT IN ";
    public string AlterPrefixSql => field ??= $"ALTER TABLE {name} ADD COLUMN ";
}
