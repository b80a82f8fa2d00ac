namespace Ostra.Data;

/// <summary>The properties of a table.</summary>
/// <param name="IsSingle">The table has at most one row, with id 1.</param>
/// <param name="DivisionCount">The number of physical tables that the rows are spread over; 0 if the table isn't divided.</param>
/// <param name="IsLogicalDelete">Rows are flagged instead of removed, and reading can leave them out.</param>
public sealed record TableDeclaration(string Name, bool IsSingle, bool IsBatch, bool IsSafe, int DivisionCount, bool IsLogicalDelete);

/// <param name="Definition">The column's part of CREATE TABLE.</param>
public readonly record struct ColumnDeclaration(string Name, ColumnValueType Type, string Definition)
{
    /// <summary>Parses one column per line: its name and type, for player tables also constraint and default.</summary>
    public static ColumnDeclaration[] ReadAll(string lines) => Array.ConvertAll(lines.Split('\n'), line =>
    {
        var name = line[..line.IndexOf(' ')];
        var type = line[(name.Length + 1)..].Split(' ')[0];
        return new ColumnDeclaration(name, TypeOf(type), line);
    });

    /// <summary>Returns <see cref="ColumnValueType.Null"/> for an unknown type.</summary>
    public static ColumnValueType TypeOf(string name) => name switch
    {
        "INTEGER" => ColumnValueType.Integer,
        "REAL" => ColumnValueType.Real,
        "TEXT" => ColumnValueType.Text,
        "BOOLEAN" => ColumnValueType.Bool,
        "LONG" => ColumnValueType.Long,
        _ => ColumnValueType.Null,
    };
}
