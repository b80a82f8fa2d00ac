using Shared.Utility;

namespace Ostra.Stores;

public sealed record ReceiveEventPassRewardAction(int EventPassRewardId, ThumbnailDto Item, int Amount, int ValidateId, int EventPassId)
    : IAsyncAction;
public sealed record ReceiveAllEventPassRewardsAction : IAsyncAction;
public sealed record RequestEventPassBuyInfoAction;
public sealed record BuyPremiumEventPassAction : IAsyncAction;
/// <summary>Leaves the screen of the pass.</summary>
public sealed record CloseEventPassAction;
/// <summary>Requests the state of the pass. Rewards of ended passes that the player hasn't received go to the gift box.</summary>
public sealed record RequestEventPassTopAction;
