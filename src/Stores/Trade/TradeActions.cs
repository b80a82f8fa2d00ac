using Shared.Utility;

namespace Ostra.Stores;

/// <summary>One thing that a trade offers.</summary>
public sealed record TradeItemRef(int TradeId, ItemType ItemType, int ItemId);

public sealed record OpenTradeItemSelectAction(int TradeId, bool IsAffordable, TradeCell Cell);
/// <param name="SelectedTradeId">The trade to scroll to; 0 for none.</param>
public sealed record ListTradesAction(int SelectedTradeId);
public sealed record ExecuteTradeAction(TradeItemRef Item) : IAsyncAction;
public sealed record ShowTradeItemDetailAction(int TradeId, ItemType ItemType, int ItemId);
public sealed record ShowTradeRewardAction(int ItemId, ItemType ItemType);
