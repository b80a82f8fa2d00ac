using Shared.Utility;

namespace Ostra.Stores;

/// <summary>Activates a pass that is paid for. Whoever buys through <see cref="ShopStore"/> need not send it.</summary>
/// <param name="PurchaseDate">When a pass from the web shop was paid; empty for now.</param>
/// <param name="Silent">Without a popup.</param>
public sealed record RegisterVipPassPurchaseAction(int GoldPassId, string PurchaseDate = "", bool Silent = false);
/// <summary>The same for a purchase that ended outside the pass's own screen.</summary>
public sealed record RegisterShopVipPassPurchaseAction(int GoldPassId);
public sealed record ReceiveVipPassDailyLoginBonusAction : IAsyncAction;
public sealed record ReceiveVipPassPurchaseRewardsAction : IAsyncAction;
/// <summary>What a pass that has ended did not give on days without the player.</summary>
public sealed record ReceiveVipPassMissedLoginBonusAction : IAsyncAction;
public sealed record ShowVipPassPurchaseAction(VipPassType PassType);
public sealed record RequestVipPassSetAction;
public sealed record RequestGoldPassAppealAction;
public sealed record RequestPlatinumPassAppealAction;
public sealed record RequestVipPassStateAction;
public sealed record RequestGoldPassRewardListAction;
