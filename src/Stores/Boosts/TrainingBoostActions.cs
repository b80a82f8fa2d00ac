namespace Ostra.Stores;

/// <summary>Asks the player before a boost is bought or used.</summary>
/// <param name="ShopPack">None for a boost out of the gift box.</param>
/// <param name="GiftId">-1 for one that is bought.</param>
public sealed record RequestTrainingBoostConfirmAction(ShopPackCell? ShopPack, int GiftId);

/// <summary>The boost begins.</summary>
/// <param name="GiftId">The gift that holds it; -1 for one that the player just got.</param>
public sealed record InvokeTrainingBoostAction(int GiftId);

/// <summary>The list of training stages stands where it should.</summary>
public sealed record ClearTrainingRowsJumpAction;
