namespace Ostra.Stores;

// For couriers and keepsakes: the store of the open screen handles these.

/// <param name="Amount">The total number to reserve of this item.</param>
public sealed record ReserveItemAction(ItemType ItemType, int Amount);
public sealed record RequestLevelUpgradeConfirmPopupAction;
public sealed record RequestInvalidStateAction;
public sealed record ApplyExpAction;
public sealed record RequestRecommendLevelUpgradeAction;

/// <summary>Why the level can't be raised.</summary>
public enum InvalidType { None = 0, NothingItem = 1, NotSelectItem = 2, ShortageOstraCoin = 3 }
