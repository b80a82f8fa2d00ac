namespace Ostra.Stores;

public enum CollectingHudVisibility { None = 0, Show = 1, Hide = 2 }

/// <summary>Adds items that the player has found. They count towards the daily limit.</summary>
public sealed record CollectItemsAction(int Amount, RewardRouteKey Route);
/// <summary>Adds items that the player was given. They don't count towards the daily limit.</summary>
public sealed record AddCollectingItemsAction(int Amount, RewardRouteKey Route);
public sealed record SpendCollectingItemsAction(int Amount, int ExchangeId);
public sealed record RefreshCollectingAdCountAction;
/// <summary>Adds the items for watching an ad.</summary>
public sealed record CollectingAdRewardAction;
public sealed record ShowCollectingVipPanelAction;
/// <summary>Activates a pass that has been paid for.</summary>
public sealed record GrantCollectingVipPassAction(int CollectingId, CollectingVipStatus Status);
public sealed record SetCollectingHudVisibilityAction(CollectingHudVisibility Visibility);
/// <summary>Activates a pass that came as a reward.</summary>
public sealed record ApplyCollectingVipPassAction(int CollectingId, CollectingVipStatus Status);
public sealed record CollectingTutorialShownAction;
