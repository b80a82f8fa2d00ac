using System.Collections.Generic;
using System.Linq;
using System.Text;

namespace Ostra.Data.Generator;

/// <summary>Generates the code that registers all tables and fills the master data containers.</summary>
static class RegistrarCode
{
    public static string Write(IReadOnlyList<Table> players, IReadOnlyList<Category> categories, IReadOnlyDictionary<string, Table> masters)
    {
        var code = new StringBuilder("namespace Ostra.Data;\n\npublic static partial class MasterDataRegistrar\n{\n");
        Tables(code, "User", players);
        var filled = categories.SelectMany(category => category.Fillings).Select(filling => filling.Table).Distinct();
        Tables(code, "Master", filled.Where(masters.ContainsKey).Select(table => masters[table]));
        code.Append("    /// <summary>All master categories: the key, the container, and the method that fills it.</summary>\n")
            .Append("    public static readonly MasterCategory[] Categories =\n    [\n");
        foreach (var category in categories)
            code.Append($"        new(\"{category.Key}\", data => data.{category.Slot}, Fill{category.Name}),\n");
        code.Append("    ];\n");
        foreach (var category in categories)
        {
            code.Append($"\n    static void Fill{category.Name}(TableRegistry container, IMasterJsonReader reader)\n    {{\n");
            foreach (var filling in category.Fillings.Where(filling => masters.ContainsKey(filling.Table)))
                code.Append($"        Fill<{masters[filling.Table].Row}>(container, reader, {filling.First}, {filling.Last});\n");
            code.Append("    }\n");
        }
        return code.Append("}\n").ToString();
    }

    /// <summary>Generates the list of mappers and the method that registers them. Mappers hold no data, so one of each serves every record store.</summary>
    static void Tables(StringBuilder code, string kind, IEnumerable<Table> tables)
    {
        code.Append($"    static readonly ITableSchema[] {kind}Tables =\n    [\n");
        foreach (var table in tables) code.Append($"        new {table.Mapper}(),\n");
        code.Append($"    ];\n\n    public static void Register{kind}Tables(RecordStore store)\n    {{\n")
            .Append($"        foreach (var table in {kind}Tables) store.Bind(table);\n    }}\n\n");
    }
}
