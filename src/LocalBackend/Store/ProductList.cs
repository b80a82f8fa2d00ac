using System.Text.Json;
using Engine;
using Ostra.Data;

namespace LocalBackend;

/// <summary>What the platform's store sells, from the published master data: the paid gems that come with each product.</summary>
public sealed class ProductList(Func<string, byte[]?> readDownload)
{
    private const string Archive = "master/prd/en/outgame.json.encrypted.zip";
    private const string PaidGems = "6";

    private readonly Lazy<Dictionary<string, int>> _gems = new(() =>
    {
        if (readDownload(Archive) is not { } archive)
        {
            return [];
        }
        var text = ArchiveUnpacker.Unpack(archive);
        MasterArchiveTransform.Apply(text);
        using var json = JsonDocument.Parse(text);
        var tables = json.RootElement.GetProperty("gameMaster");
        var gemsOf = Rows(tables.GetProperty("iap_product_detail"))
            .Where(row => row["item_type"] == PaidGems)
            .GroupBy(row => row["iap_id"])
            .ToDictionary(items => items.Key, items => items.Sum(row => int.Parse(row["item_val"])));
        return Rows(tables.GetProperty("iap_product")).ToDictionary(row => row["product_id"], row => gemsOf.GetValueOrDefault(row["iap_id"]));
    });

    /// <returns>Nothing for a product that isn't sold.</returns>
    public int? GemsOf(string productId) => _gems.Value.TryGetValue(productId, out var gems) ? gems : null;

    /// <summary>A table is a list of names, a list of types, then the rows.</summary>
    private static IEnumerable<Dictionary<string, string>> Rows(JsonElement table)
    {
        var names = table[0].EnumerateArray().Select(name => name.GetString()!).ToArray();
        return table.EnumerateArray().Skip(2).Select(row => names.Zip(row.EnumerateArray()).ToDictionary(cell => cell.First, cell => cell.Second.ToString()));
    }
}
