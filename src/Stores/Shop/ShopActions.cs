using Shared.Utility;

namespace Ostra.Stores;

/// <summary>Starts the purchase of gems for real money.</summary>
public sealed record ShowShopCoinAction(int ShopCoinId, bool IsViaAppeal);
public sealed record LoadShopCoinListAction;
/// <summary>Tells the player that gems were bought, and how many they had before (Value).</summary>
public sealed record ShowHeaderCoinGainAction(int ShopCoinId, int Value);

// For checks before a purchase with real money. The result is in PurchaseAgeConfirmStore.IsPurchaseAllowed when Publish returns.

public sealed record CheckShopCoinPurchaseAction(int ShopCoinId);
public sealed record CheckShopPackPurchaseAction(int ShopPackId);
/// <param name="UseSaleIap">Whether to use the special price for the first purchase.</param>
public sealed record CheckGoldPassPurchaseAction(int GoldPassId, bool UseSaleIap);
public sealed record CheckBankPurchaseAction;
public sealed record CheckUserLevelPassPurchaseAction(int UserLevelPassId);
public sealed record CheckStageClearPassPurchaseAction(int StageClearPassId);
public sealed record CheckGamePassPurchaseAction(int GamePassId, int GamePassDetailId);
/// <summary>The pass of a collecting event.</summary>
public sealed record CheckVipPassPurchaseAction(int CollectingId, CollectingVipStatus VipKind);

/// <param name="BirthMonthText">Year and month as typed, like 200801.</param>
public sealed record ValidateBirthMonthAction(string BirthMonthText);
/// <summary>Saves the month of birth that the player has confirmed.</summary>
public sealed record RegisterBirthMonthAction(string BirthMonthText) : IAsyncAction;
public sealed record ShowAgeConfirmAction;
