using System.Collections.Generic;
using System.Linq;
using System.Text;

namespace Ostra.Data.Generator;

/// <summary>Generates the classes that hold the rows in memory: the containers of the master data, and one store for the player's tables.</summary>
static class HolderCode
{
    public static string Container(string name, IReadOnlyList<Table> tables)
    {
        var code = Begin($"/// <summary>The rows of one master category, or of several.</summary>\npublic sealed partial class {name} : TableRegistry");
        Fields(code, name, tables);
        foreach (var table in tables)
            foreach (var (property, field) in Holders(table))
                code.Append($"    public List<{table.Row}>? {property} {{ get => {field}.Rows; set => {field}.Rows = value; }}\n");
        Selectors(code, tables);
        return code.Append("}\n").ToString();
    }

    /// <param name="tables">Single-row tables first, then the others, each group sorted by name.</param>
    public static string UserDataStore(IReadOnlyList<Table> tables)
    {
        var code = Begin("/// <summary>All player tables in memory. The record store passes on every row that it loads or saves.</summary>\n"
            + "public sealed partial class UserDataStore : TableRegistry");
        Fields(code, "UserDataStore", tables);
        foreach (var table in tables)
            foreach (var (property, field) in Holders(table))
                code.Append(table.IsSingle
                    ? $"    public {table.Row}? {property} {{ get => {field}.Row; set => {field}.Row = value; }}\n"
                    : $"    public List<{table.Row}> {property} {{ get => {field}.Rows; set => {field}.Rows = value; }}\n");
        Selectors(code, tables);
        code.Append('\n');
        foreach (var table in tables)
        {
            var division = table.Divisions == 0 ? 0 : 1;
            foreach (var (property, field) in Holders(table))
            {
                code.Append($"    public void Load{property}() => {field}.Load({division});\n");
                code.Append($"    public void Save{property}() => {field}.Save();\n");
                division++;
            }
        }
        code.Append("\n    /// <summary>Reloads all tables.</summary>\n    public void LoadAll() => RecordStore.Instance.ReadAll(() =>\n    {\n");
        foreach (var table in tables.OrderBy(table => table.Name, System.StringComparer.Ordinal))
            code.Append(table.Divisions == 0
                ? $"        {table.Field}.Load(0);\n"
                : $"        for (var division = 1; division <= {table.Divisions}; division++) {table.Field}[division - 1].Load(division);\n");
        return code.Append("    });\n}\n").ToString();
    }

    static StringBuilder Begin(string head) =>
        new StringBuilder("#nullable enable\nnamespace Ostra.Data;\n\n").Append(head).Append("\n{\n");

    static IEnumerable<(string Property, string Field)> Holders(Table table) => table.Divisions == 0
        ? [(table.Holder(0), table.Field)]
        : Enumerable.Range(1, table.Divisions).Select(division => (table.Holder(division), $"{table.Field}[{division - 1}]"));

    static void Fields(StringBuilder code, string name, IReadOnlyList<Table> tables)
    {
        foreach (var table in tables)
            code.Append(table.Divisions == 0
                ? $"    readonly {Type(table)} {table.Field} = new();\n"
                : $"    readonly {Type(table)}[] {table.Field} = Divide<{Type(table)}>({table.Divisions});\n");
        code.Append($"\n    public {name}()\n    {{\n");
        foreach (var table in tables)
            code.Append($"        Register({table.Field}{(table.Divisions == 0 ? ", 0" : "")});\n");
        code.Append("    }\n\n");

        static string Type(Table table)
        {
            if (!table.IsPlayer) return $"MasterRows<{table.Row}>";
            return table.IsSingle ? $"PlayerRow<{table.Row}>" : $"PlayerRows<{table.Row}>";
        }
    }

    static void Selectors(StringBuilder code, IReadOnlyList<Table> tables)
    {
        foreach (var table in tables.Where(table => table.Divisions > 0))
        {
            var (type, member) = table is { IsPlayer: true, IsSingle: true } ? (table.Row, "Row") : ($"List<{table.Row}>", "Rows");
            code.Append($"\n    /// <summary>Returns the contents of a division from 1 to {table.Divisions}, or null for any other number.</summary>\n")
                .Append($"    public {type}? Get{table.Holder(0)}(int division) => ")
                .Append($"division is >= 1 and <= {table.Divisions} ? {table.Field}[division - 1].{member} : null;\n");
        }
    }
}
