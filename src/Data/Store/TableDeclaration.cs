namespace Ostra.Data;

/// <summary>What holds for a whole table.</summary>
/// <param name="IsSingle">It has one row at most, whose id is 1.</param>
/// <param name="DivisionCount">0, or the number of physical tables that share its rows.</param>
/// <param name="IsLogicalDelete">Rows are flagged instead of removed, and reading can leave them out.</param>
public sealed record TableDeclaration(string Name, bool IsSingle, bool IsBatch, bool IsSafe, int DivisionCount, bool IsLogicalDelete);

/// <param name="Definition">As it stands in CREATE TABLE.</param>
public readonly record struct ColumnDeclaration(string Name, ColumnValueType Type, string Definition)
{
    /// <summary>One column a line: name, type, then constraint and default where they are not those of every master column.</summary>
    public static ColumnDeclaration[] ReadAll(string lines) => Array.ConvertAll(lines.Split('\n'), line =>
    {
        var name = line[..line.IndexOf(' ')];
        var type = line[(name.Length + 1)..].Split(' ')[0];
        return new ColumnDeclaration(name, TypeOf(type), line);
    });

    /// <summary>Null for a type that the store doesn't know.</summary>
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
