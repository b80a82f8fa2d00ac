namespace Ostra.Stores;

public sealed record SwitchShopCategoryAction(ShopCategory From, ShopCategory To);
public sealed record SelectShopPackAction(ShopPackCell Pack);
public sealed record SelectShopItemAction(ShopItemDto Item);
/// <summary>For what is earned in the game, or for an advert that was watched.</summary>
public sealed record BuyShopPackAction(ShopPackCell Pack);
/// <inheritdoc cref="BuyShopPackAction"/>
public sealed record BuyShopItemAction(ShopItemDto Item, int BuyCount);
/// <summary>Opens a pack from elsewhere.</summary>
public sealed record FocusShopPackAction(int ShopPackId);
public sealed record MarkShopCategorySeenAction(ShopCategory Category);
/// <summary>What the parts boxes in an offer of gems may hold.</summary>
public sealed record ShowShopPickupLineupAction(ShopCategory Category, int ShopCoinId);
public sealed record ShowShopPackHistoryAction;

// Offers that the game shows by itself

public sealed record RefreshShopAppealsAction(IReadOnlyList<Data.ShopPackEntity> Packs, IReadOnlyList<ShopCoinRow> CoinRows);
public sealed record ShopAppealShownAction(bool IsCoin, int ProductId);
/// <summary>The player has opened it by its button.</summary>
public sealed record ShopAppealCheckedAction(ShopAppealModel Entry);
public sealed record ShopAppealGachaTopShownAction(ShopAppealModel Entry);
