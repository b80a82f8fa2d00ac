using System.Text.Json;
using Ostra.Data;

namespace LocalBackend;

/// <summary>Reads published master data, as far as the backend needs it.</summary>
static class MasterDataReader
{
    /// <returns>A function that returns the rows of a table, or null if the category isn't published.</returns>
    public static Func<string, IEnumerable<Dictionary<string, string>>>? Read(Func<string, byte[]?> readDownload, string category)
    {
        if (readDownload($"master/prd/en/{category}.json.encrypted.zip") is not { } archive) return null;
        var text = ArchiveUnpacker.Unpack(archive);
        MasterArchiveTransform.Apply(text);
        using var json = JsonDocument.Parse(text);
        // The only member is the category's container.
        var tables = json.RootElement.EnumerateObject().First().Value.Clone();
        return name => tables.TryGetProperty(name, out var table) ? RowsOf(table) : [];
    }

    /// <summary>A table is a list of names, a list of types, then the rows.</summary>
    static IEnumerable<Dictionary<string, string>> RowsOf(JsonElement table)
    {
        var names = table[0].EnumerateArray().Select(name => name.GetString()!).ToArray();
        return table.EnumerateArray().Skip(2)
            .Select(row => names.Zip(row.EnumerateArray()).ToDictionary(cell => cell.First, cell => cell.Second.ToString()));
    }
}
