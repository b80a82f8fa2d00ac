namespace Ostra.Data;

/// <summary>The SQL of one physical table.</summary>
public sealed class TableStatements
{
    public TableStatements(string name, IReadOnlyList<ColumnDeclaration> columns, bool isVariant)
    {
        Name = name;
        SelectAllSql = $"SELECT * FROM {name};";
        SelectOneSql = $"SELECT * FROM {name} limit 1;";
        SelectAllLiveSql = $"SELECT * FROM {name} WHERE is_logical_deleted=0;";
        SelectOneLiveSql = $"SELECT * FROM {name} WHERE is_logical_deleted=0 limit 1;";
        TableInfoSql = $"pragma table_info({name});";
        CreateSql = $"CREATE TABLE {name} ({string.Join(',', columns.Select(column => column.Definition))});";
        DeleteAllSql = $"DELETE FROM {name};";
        ReplaceSql =
            $"REPLACE INTO {name} ({string.Join(',', columns.Select(column => column.Name))}) VALUES ({string.Join(',', columns.Select(_ => '?'))});";
        DeleteNotInPrefixSql = isVariant ? $"DELETE FROM {name} WHERE id NOT IN" : $"DELETE FROM {name}  WHERE id NOT IN ";
        AlterPrefixSql = $"ALTER TABLE {name} ADD COLUMN ";
    }

    public string Name { get; }
    public string SelectAllSql { get; }
    public string SelectOneSql { get; }
    public string SelectAllLiveSql { get; }
    public string SelectOneLiveSql { get; }
    public string TableInfoSql { get; }
    public string CreateSql { get; }
    public string DeleteAllSql { get; }
    /// <summary>With a parameter for each column: values never become part of a statement's text.</summary>
    public string ReplaceSql { get; }
    public string DeleteNotInPrefixSql { get; }
    public string AlterPrefixSql { get; }
}
