namespace LocalBackend;

/// <summary>
/// The gems and tickets that come with a product of the platform's store. Only these are kept by the backend; the game hands out the rest.
/// </summary>
public sealed record ProductContents(int PaidGems, int FreeGems, IReadOnlyDictionary<int, int> Tickets);

/// <summary>The products of the platform's store, from the published master data.</summary>
public sealed class ProductList(Func<string, byte[]?> readDownload)
{
    const string PaidGems = "6", FreeGems = "7", Ticket = "100";

    readonly Lazy<Dictionary<string, ProductContents>> _products = new(() =>
    {
        if (MasterDataReader.Read(readDownload, "outgame") is not { } rows) return [];
        var items = rows("iap_product_detail").ToLookup(row => row["iap_id"]);
        return rows("iap_product").ToDictionary(row => row["product_id"], row => Read(items[row["iap_id"]]));
    });

    /// <returns>Null for a product that isn't sold.</returns>
    public ProductContents? Find(string productId) => _products.Value.GetValueOrDefault(productId);

    static ProductContents Read(IEnumerable<Dictionary<string, string>> items)
    {
        var amounts = items.ToLookup(row => row["item_type"], row => (Id: int.Parse(row["item_id"]), Amount: int.Parse(row["item_val"])));
        var paidGems = amounts[PaidGems].Sum(item => item.Amount);
        var freeGems = amounts[FreeGems].Sum(item => item.Amount);
        var ticketsById = amounts[Ticket].GroupBy(item => item.Id, item => item.Amount);
        return new ProductContents(paidGems, freeGems, ticketsById.ToDictionary(tickets => tickets.Key, tickets => tickets.Sum()));
    }
}
