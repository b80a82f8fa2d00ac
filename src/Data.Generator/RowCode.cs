using System.Collections.Generic;
using System.Linq;
using System.Security;
using System.Text;

namespace Ostra.Data.Generator;

/// <summary>Generates a table's row class, its read interface and its mapper.</summary>
static class RowCode
{
    public static string Write(Table table)
    {
        var code = new StringBuilder();
        if (table.Columns.Any(column => column.DeprecatedBy != ""))
            code.Append("#pragma warning disable CS0618   // the mapper also copies obsolete columns\n");
        code.Append("namespace Ostra.Data;\n");
        if (table.View == table.OwnView) ReadInterface(code, table);
        Row(code, table);
        Mapper(code, table);
        return code.ToString();
    }

    static void ReadInterface(StringBuilder code, Table table)
    {
        code.Append($"\n/// <summary>A row of {table.Name}, read-only.</summary>\npublic interface {table.OwnView}\n{{\n");
        foreach (var column in table.Columns) code.Append($"    {column.Type} {column.Property} {{ get; }}\n");
        code.Append("}\n");
    }

    static void Row(StringBuilder code, Table table)
    {
        var bases = table.IsPlayer ? PlayerBases(table) : MasterBases(table);
        code.Append($"\n/// <summary>A row of {table.Name}.</summary>\npublic sealed partial class {table.Row} : {string.Join(", ", bases)}\n{{\n");
        foreach (var column in table.Columns)
        {
            if (column.Note != "") code.Append($"    /// <summary>{SecurityElement.Escape(column.Note)}.</summary>\n");
            if (column.DeprecatedBy != "") code.Append($"    [System.Obsolete(\"{Names.Pascal(column.DeprecatedBy)}を使ってください (use that)\")]\n");
            var stored = Names.Pascal(column.StoredAs);
            code.Append($"    public {column.Type} {column.Property} ")
                .Append(stored == "" ? "{ get; set; }\n" : $"{{ get => {stored}; set => {stored} = value; }}\n");
        }
        if (table.DivisionColumn is not ("" or "division_index" or "division_Index"))
        {
            var column = Names.Pascal(table.DivisionColumn);
            code.Append($"    int IDividedEntity.DivisionIndex {{ get => {column}; set => {column} = value; }}\n");
        }
        code.Append("}\n");
    }

    static IEnumerable<string> PlayerBases(Table table)
    {
        yield return "IRecord";
        yield return table.View;
        if (table.DivisionColumn != "") yield return "IDividedEntity";
        if (table.HasFlag) yield return "ILogicalDeleteEntity";
    }

    static IEnumerable<string> MasterBases(Table table)
    {
        var bases = table.Interfaces.Split(',')
            .Select(name => name switch { "IDivideTable" => "IVariantEntity", "IDivideTableEntity" => "IDividedEntity", _ => name }).ToList();
        if (table.HasTermVersion) bases.Add("IHasTermVersion");
        bases.Add(table.View);
        return bases.Distinct();
    }

    static void Mapper(StringBuilder code, Table table)
    {
        var (kind, options) = table.IsPlayer
            ? ("Record", $"{Bool(table.IsSingle)}, {Bool(table.IsBatch)}, {Bool(table.IsSafe)}, {table.Divisions}, {Bool(table.IsLogicalDelete)}")
            : ("Master", $"false, true, false, {table.Divisions}, false");
        code.Append($"\n/// <summary>Reads and writes the columns of {table.Name} by index.</summary>\n")
            .Append($"public sealed class {table.Mapper}() : {kind}Table<{table.Row}>(new(\"{table.Name}\", {options}), \"\"\"\n");
        foreach (var column in table.Columns)
            code.Append("    ").Append(table.IsPlayer ? Definition(column) : $"{column.Name} {column.SqlType}").Append('\n');
        code.Append("    \"\"\")\n{\n");
        code.Append($"    public override {(table.IsPlayer ? "IRecord" : "IMasterEntity")} NewEntity() => new {table.Row}();\n\n");
        foreach (var (name, type) in new[] { ("Int", "int"), ("Long", "long"), ("Double", "double"), ("String", "string"), ("Bool", "bool") })
        {
            var served = table.Columns.Select((column, position) => (column, position)).Where(pair => pair.column.Family == name).ToArray();
            if (served.Length == 0) continue;
            code.Append($"    public override {type} Get{name}(IEntity record, int column)\n    {{\n")
                .Append($"        var row = record as {table.Row};\n        return column switch\n        {{\n");
            foreach (var (column, position) in served) code.Append($"            {position} => row.{column.Property},\n");
            code.Append("            _ => default,\n        };\n    }\n\n");
            code.Append($"    public override void Set{name}(IEntity record, int column, {type} value)\n    {{\n")
                .Append($"        var row = record as {table.Row};\n        switch (column)\n        {{\n");
            foreach (var (column, position) in served)
                code.Append($"            case {position}: row.{column.Property} = {(column.Type == "float" ? "(float)" : "")}value; break;\n");
            code.Append("        }\n    }\n\n");
        }
        code.Length--;
        code.Append("}\n");
    }

    static string Bool(bool value) => value ? "true" : "false";

    /// <summary>
    /// The column's definition in CREATE TABLE. Don't change the text: tables created with
    /// a different one are checked for new columns at every start.
    /// </summary>
    static string Definition(Column column)
    {
        var value = column.SqlType == "TEXT" ? $"'{column.Default}'" : column.Default;
        return $"{column.Name} {column.SqlType} {column.Constraint} DEFAULT {value}";
    }
}
