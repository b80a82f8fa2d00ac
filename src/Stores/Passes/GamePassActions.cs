using Shared.Utility;

namespace Ostra.Stores;

public sealed record SetGamePassTopModeAction(GamePassTopMode TopMode);
public sealed record SelectGamePassTypeAction(GamePassType PassType);
public sealed record ShowCharaTrainingPassCharaListAction(IReadOnlyList<PlayerCharacterInventoryRecord> TargetCharacters);

/// <param name="Delta">1 for the next page, -1 for the one before.</param>
public sealed record ChangeGamePassPageAction(int Delta);
public sealed record ReceiveGamePassRewardAction(int GamePassRewardId) : IAsyncAction;
public sealed record ReceiveAllGamePassRewardsAction : IAsyncAction;
public sealed record GamePassReceivedPopupClosedAction;
public sealed record RequestGamePassPurchaseAction;
/// <summary>Buys the pass with real money.</summary>
public sealed record BuyGamePassAction : IAsyncAction;
