using Shared.Utility;

namespace Ostra.Stores;

/// <param name="Index">Of the tabs.</param>
public sealed record SelectStageClearPassAction(int Index);
public sealed record ReceiveStageClearPassRewardAction(int RewardId) : IAsyncAction;
public sealed record ReceiveAllStageClearPassRewardsAction : IAsyncAction;
public sealed record RequestStageClearPassBuyInfoAction;
/// <summary>With real money.</summary>
public sealed record BuyStageClearPassAction : IAsyncAction;
/// <summary>A premium pass came as a reward.</summary>
public sealed record AddPremiumStageClearPassAction(int Id);
