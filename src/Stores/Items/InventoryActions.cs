namespace Ostra.Stores;

/// <summary>The player gets these things. What the wallet keeps has its own message.</summary>
public sealed record AddInventoryItemsAction(IReadOnlyList<RewardEntry> Items, bool SendLog = true);

/// <summary>All of it is taken, or it fails and nothing is.</summary>
public sealed record SpendInventoryItemsAction(IReadOnlyList<ItemAmount> Items);

public sealed record CheckItemShortageAction(IReadOnlyList<ItemAmount> Items);
