using Shared.Utility;

namespace Ostra.Stores;

/// <summary>Activates a pass that has been paid. Purchases through <see cref="ShopStore"/> do that themselves.</summary>
/// <param name="PurchaseDate">When the pass was paid in the web shop. It starts now in any case.</param>
/// <param name="Silent">Whether to show no popup.</param>
public sealed record RegisterVipPassPurchaseAction(int GoldPassId, string PurchaseDate = "", bool Silent = false);
/// <summary>Activates a pass that was bought outside the pass's own screen.</summary>
public sealed record RegisterShopVipPassPurchaseAction(int GoldPassId);
public sealed record ReceiveVipPassDailyLoginBonusAction : IAsyncAction;
public sealed record ReceiveVipPassPurchaseRewardsAction : IAsyncAction;
/// <summary>Gives the daily bonuses of an ended pass for the days on which the player didn't come.</summary>
public sealed record ReceiveVipPassMissedLoginBonusAction : IAsyncAction;
public sealed record ShowVipPassPurchaseAction(VipPassType PassType);
public sealed record RequestVipPassSetAction;
public sealed record RequestGoldPassAppealAction;
public sealed record RequestPlatinumPassAppealAction;
public sealed record RequestVipPassStateAction;
public sealed record RequestGoldPassRewardListAction;
