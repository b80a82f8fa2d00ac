using System.Text.Json;
using Engine;
using Ostra.Data;

namespace LocalBackend;

/// <summary>What comes with a product of the platform's store, as far as the backend keeps it. The game hands over the rest.</summary>
public sealed record ProductContents(int PaidGems, int FreeGems, IReadOnlyDictionary<int, int> Tickets);

/// <summary>What the platform's store sells, from the published master data.</summary>
public sealed class ProductList(Func<string, byte[]?> readDownload)
{
    private const string Archive = "master/prd/en/outgame.json.encrypted.zip";
    private const string PaidGems = "6", FreeGems = "7", Ticket = "100";

    private readonly Lazy<Dictionary<string, ProductContents>> _products = new(() =>
    {
        if (readDownload(Archive) is not { } archive)
        {
            return [];
        }
        var text = ArchiveUnpacker.Unpack(archive);
        MasterArchiveTransform.Apply(text);
        using var json = JsonDocument.Parse(text);
        var tables = json.RootElement.GetProperty("gameMaster");
        var items = Rows(tables.GetProperty("iap_product_detail")).ToLookup(row => row["iap_id"]);
        return Rows(tables.GetProperty("iap_product")).ToDictionary(row => row["product_id"], row => Read(items[row["iap_id"]]));
    });

    /// <returns>Nothing for a product that isn't sold.</returns>
    public ProductContents? Find(string productId) => _products.Value.GetValueOrDefault(productId);

    private static ProductContents Read(IEnumerable<Dictionary<string, string>> items)
    {
        var amounts = items.ToLookup(row => row["item_type"], row => (Id: int.Parse(row["item_id"]), Amount: int.Parse(row["item_val"])));
        return new ProductContents(
            amounts[PaidGems].Sum(item => item.Amount),
            amounts[FreeGems].Sum(item => item.Amount),
            amounts[Ticket].GroupBy(item => item.Id).ToDictionary(tickets => tickets.Key, tickets => tickets.Sum(item => item.Amount)));
    }

    /// <summary>A table is a list of names, a list of types, then the rows.</summary>
    private static IEnumerable<Dictionary<string, string>> Rows(JsonElement table)
    {
        var names = table[0].EnumerateArray().Select(name => name.GetString()!).ToArray();
        return table.EnumerateArray().Skip(2).Select(row => names.Zip(row.EnumerateArray()).ToDictionary(cell => cell.First, cell => cell.Second.ToString()));
    }
}
