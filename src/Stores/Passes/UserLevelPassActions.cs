using Shared.Utility;

namespace Ostra.Stores;

public sealed record ReceiveUserLevelPassRewardAction(int RewardId, ThumbnailDto Thumbnail, int Amount, int ValidateId,
    int UserLevelPassId) : IAsyncAction;
/// <summary>Receives all rewards of the pass on the screen.</summary>
public sealed record ReceiveAllUserLevelPassRewardsAction : IAsyncAction;
/// <summary>Buys the pass with real money.</summary>
public sealed record BuyUserLevelPassPremiumAction : IAsyncAction;
public sealed record ShowUserLevelPassBuyConfirmAction;
/// <summary>Goes on to the next pass if this one is done. Otherwise tells the player if all free rewards have been received.</summary>
public sealed record CheckUserLevelPassProgressAction;
/// <summary>Turns to a pass before or after the one on the screen.</summary>
public sealed record ShiftUserLevelPassViewAction(int Offset);
public sealed record ShowUserLevelPassNoticeAction(bool AfterReceive);
/// <summary>The player has received a premium pass as a reward.</summary>
public sealed record UnlockUserLevelPassPremiumAction(int UserLevelPassId);
public sealed record LoadUserLevelPassHeaderAction;
