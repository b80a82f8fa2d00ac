namespace Ostra.Stores;

/// <summary>Asks the player before a boost is bought or used.</summary>
/// <param name="ShopPack">Null for a boost from the gift box.</param>
/// <param name="GiftId">-1 for a boost that is bought.</param>
public sealed record RequestTrainingBoostConfirmAction(ShopPackCell? ShopPack, int GiftId);

/// <summary>Starts the boost.</summary>
/// <param name="GiftId">The gift that contains the boost; -1 for one that the player has just received.</param>
public sealed record InvokeTrainingBoostAction(int GiftId);

/// <summary>Resets <see cref="TrainingBoostStore.JumpToTrainingRows"/> once the list has scrolled.</summary>
public sealed record ClearTrainingRowsJumpAction;
