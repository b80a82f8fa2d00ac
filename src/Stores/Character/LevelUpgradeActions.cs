namespace Ostra.Stores;

// For couriers and for keepsakes: the store of the screen that is open answers.

/// <param name="Amount">So many of the item in all.</param>
public sealed record ReserveItemAction(ItemType ItemType, int Amount);
public sealed record RequestLevelUpgradeConfirmPopupAction;
public sealed record RequestInvalidStateAction;
public sealed record ApplyExpAction;
public sealed record RequestRecommendLevelUpgradeAction;

/// <summary>Why nothing can be raised.</summary>
public enum InvalidType { None = 0, NothingItem = 1, NotSelectItem = 2, ShortageOstraCoin = 3 }
