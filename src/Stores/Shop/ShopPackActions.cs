namespace Ostra.Stores;

public sealed record SwitchShopCategoryAction(ShopCategory From, ShopCategory To);
public sealed record SelectShopPackAction(ShopPackCell Pack);
public sealed record SelectShopItemAction(ShopItemDto Item);
/// <summary>Buys something for in-game currency, or for watching a video.</summary>
public sealed record BuyShopPackAction(ShopPackCell Pack);
/// <inheritdoc cref="BuyShopPackAction"/>
public sealed record BuyShopItemAction(ShopItemDto Item, int BuyCount);
/// <summary>Starts the purchase of a pack for real money, once the player has confirmed it.</summary>
public sealed record FocusShopPackAction(int ShopPackId);
public sealed record MarkShopCategorySeenAction(ShopCategory Category);
/// <summary>Requests the possible contents of the parts boxes in an offer of gems.</summary>
public sealed record ShowShopPickupLineupAction(ShopCategory Category, int ShopCoinId);
public sealed record ShowShopPackHistoryAction;

// Offers that the game shows automatically

public sealed record RefreshShopAppealsAction(IReadOnlyList<Data.ShopPackEntity> Packs, IReadOnlyList<ShopCoinRow> CoinRows);
public sealed record ShopAppealShownAction(bool IsCoin, int ProductId);
/// <summary>Marks an offer as seen, so that its icon on the map has no badge any more.</summary>
public sealed record ShopAppealCheckedAction(ShopAppealModel Entry);
public sealed record ShopAppealGachaTopShownAction(ShopAppealModel Entry);
