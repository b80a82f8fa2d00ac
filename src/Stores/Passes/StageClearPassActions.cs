using Shared.Utility;

namespace Ostra.Stores;

/// <param name="Index">The index of the tab.</param>
public sealed record SelectStageClearPassAction(int Index);
public sealed record ReceiveStageClearPassRewardAction(int RewardId) : IAsyncAction;
public sealed record ReceiveAllStageClearPassRewardsAction : IAsyncAction;
public sealed record RequestStageClearPassBuyInfoAction;
/// <summary>Buys the pass with real money.</summary>
public sealed record BuyStageClearPassAction : IAsyncAction;
/// <summary>The player has received a premium pass as a reward.</summary>
public sealed record AddPremiumStageClearPassAction(int Id);
