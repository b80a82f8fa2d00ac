/*
 * Joins two master tables by IapId, the products and the rows of what each contains.
 * GetAllProducts, GetProduct and GetProductByStoreId all pass through ToProduct, so a product of
 * an unknown kind is missing from each of them. GetPrice and the methods that return entities read
 * the rows directly and don't filter that way.
 */
using System.Globalization;

namespace Ostra;

/// <summary>The products that the store sells for real money, and what is in them.</summary>
public static class IapProductAPI
{
    static readonly MasterIndex<IapProductEntity, int> Products = new(row => row.IapId);
    static readonly MasterIndex<IapProductDetailEntity, int> Contents = new(row => row.IapId);

    static OutGameMasterContainer Rows => DataContainers.Instance.Outgame;

    public static IReadOnlyList<IapProductEntity> GetProductEntities() => Rows.IapProductList.OrEmpty();
    public static IReadOnlyList<IapProductDetailEntity> GetProductItemEntities() => Rows.IapProductDetailList.OrEmpty();

    /// <summary>
    /// OfType drops the nulls that ToProduct returns for unknown kinds.
    /// </summary>
    public static List<ProductDto> GetAllProducts() => [.. GetProductEntities().Select(ToProduct).OfType<ProductDto>()];
    public static ProductDto? GetProduct(int iapId) => ToProduct(Products.Find(Rows.IapProductList, iapId));
    public static ProductDto? GetProductByStoreId(string productId) =>
        ToProduct(Rows.IapProductList?.Find(row => row.ProductId == productId));
    public static string GetStoreProductId(IIapProductEntity? product) => product?.ProductId ?? "";
    public static int GetPrice(int iapId) => Products.Find(Rows.IapProductList, iapId)?.Price ?? 0;

    /// <summary>
    /// The numeric ItemId becomes text in the invariant culture, so it doesn't vary with the
    /// player's language settings.
    /// </summary>
    public static List<ItemAmount> GetProductItems(int iapId) =>
        [.. Contents.All(Rows.IapProductDetailList, iapId)
            .Select(row => new ItemAmount((ItemType)row.ItemType, row.ItemVal, row.ItemId.ToString(CultureInfo.InvariantCulture)))];
    public static IapProductDetailEntity? GetProductItem(int iapId, ItemType type) =>
        Contents.All(Rows.IapProductDetailList, iapId).FirstOrDefault(row => row.ItemType == (int)type);

    /// <summary>Returns null for a kind of product that this client doesn't know.</summary>
    public static ProductDto? ToProduct(IIapProductEntity? row)
    {
        if (row is null) return null;
        // Kind and category must both be defined in their enums; if either isn't, the whole
        // product is left out.
        if (!EnumText.TryParseDefined<ProductKind>(row.IapType, out var kind)) return null;
        if (!EnumText.TryParseDefined<ProductCategory>(row.Type, out var category)) return null;
        var items = GetProductItems(row.IapId);
        int Amount(ItemType type) => items.Find(item => item.Type == type)?.Amount ?? 0;
        // Coins and free coins get fields of their own and are taken out of the list. Contents of
        // 100 Coin, 20 FreeCoin and 3 of another type give 100, 20 and a list with that one entry.
        return new(row.IapId, kind, category, row.ProductId, row.Price, Amount(ItemType.Coin), Amount(ItemType.FreeCoin),
            items.FindAll(item => item.Type is not (ItemType.Coin or ItemType.FreeCoin)));
    }
}
