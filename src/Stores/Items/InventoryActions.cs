namespace Ostra.Stores;

/// <summary>Gives items to the player. Currencies in the wallet have an action of their own.</summary>
public sealed record AddInventoryItemsAction(IReadOnlyList<RewardEntry> Items, bool SendLog = true);

/// <summary>Takes all of these items, or fails and takes none. Currencies are skipped: the wallet has an action of its own for them.</summary>
public sealed record SpendInventoryItemsAction(IReadOnlyList<ItemAmount> Items);

public sealed record CheckItemShortageAction(IReadOnlyList<ItemAmount> Items);
