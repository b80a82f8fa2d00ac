using Shared.Utility;

namespace Ostra.Stores;

/// <summary>Leads to an offer of gems.</summary>
public sealed record ShowShopCoinAction(int ShopCoinId, bool IsViaAppeal);
public sealed record LoadShopCoinListAction;
/// <summary>Lets the header count up the gems that were bought.</summary>
public sealed record ShowHeaderCoinGainAction(int ShopCoinId, int Value);

// Before something is bought with money. The answer stands in PurchaseAgeConfirmStore.IsPurchaseAllowed at once.

public sealed record CheckShopCoinPurchaseAction(int ShopCoinId);
public sealed record CheckShopPackPurchaseAction(int ShopPackId);
/// <param name="UseSaleIap">The first purchase has a price of its own.</param>
public sealed record CheckGoldPassPurchaseAction(int GoldPassId, bool UseSaleIap);
public sealed record CheckBankPurchaseAction;
public sealed record CheckUserLevelPassPurchaseAction(int UserLevelPassId);
public sealed record CheckStageClearPassPurchaseAction(int StageClearPassId);
public sealed record CheckGamePassPurchaseAction(int GamePassId, int GamePassDetailId);
/// <summary>The pass of a collecting event.</summary>
public sealed record CheckVipPassPurchaseAction(int CollectingId, CollectingVipStatus VipKind);

/// <param name="BirthMonthText">Year and month as typed, like 200801.</param>
public sealed record ValidateBirthMonthAction(string BirthMonthText);
/// <summary>The player has confirmed it.</summary>
public sealed record RegisterBirthMonthAction(string BirthMonthText) : IAsyncAction;
public sealed record ShowAgeConfirmAction;
