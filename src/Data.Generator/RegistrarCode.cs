using System.Collections.Generic;
using System.Linq;
using System.Text;

namespace Ostra.Data.Generator;

/// <summary>Tells the record store every table, and brings each downloaded category into its container.</summary>
static class RegistrarCode
{
    public static string Write(IReadOnlyList<Table> players, IReadOnlyList<Category> categories, IReadOnlyDictionary<string, Table> masters)
    {
        var code =
            new StringBuilder("namespace Ostra.Data;\n\npublic static partial class MasterDataRegistrar\n{\n    public static void RegisterUserTables(RecordStore store)\n    {\n");
        foreach (var table in players) code.Append($"        store.Bind(new {table.Mapper}());\n");
        code.Append("    }\n\n    public static void RegisterMasterTables(RecordStore store)\n    {\n");
        foreach (var table in categories.SelectMany(category => category.Fillings).Select(filling => filling.Table).Distinct()
            .Where(masters.ContainsKey))
            code.Append($"        store.Bind(new {masters[table].Mapper}());\n");
        code.Append("    }\n");
        code.Append("\n    /// <summary>Every master category: its key, who holds it, and how it gets there.</summary>\n    public static readonly MasterCategory[] Categories =\n    [\n");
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
}
