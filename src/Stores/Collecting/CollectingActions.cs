namespace Ostra.Stores;

public enum CollectingHudVisibility { None = 0, Show = 1, Hide = 2 }

/// <summary>Things were found: they count for the day.</summary>
public sealed record CollectItemsAction(int Amount, RewardRouteKey Route);
/// <summary>Things were given: they come on top.</summary>
public sealed record AddCollectingItemsAction(int Amount, RewardRouteKey Route);
public sealed record SpendCollectingItemsAction(int Amount, int ExchangeId);
public sealed record RefreshCollectingAdCountAction;
/// <summary>A film was watched for things.</summary>
public sealed record CollectingAdRewardAction;
public sealed record ShowCollectingVipPanelAction;
/// <summary>A pass has been paid for.</summary>
public sealed record GrantCollectingVipPassAction(int CollectingId, CollectingVipStatus Status);
public sealed record SetCollectingHudVisibilityAction(CollectingHudVisibility Visibility);
/// <summary>A pass came as a reward.</summary>
public sealed record ApplyCollectingVipPassAction(int CollectingId, CollectingVipStatus Status);
public sealed record CollectingTutorialShownAction;
