using Shared.Utility;

namespace Ostra.Stores;

public sealed record OpenExchangeAction(int ExchangeId);
public sealed record SelectExchangeItemAction(ExchangeItemDto Item);
public sealed record BuyExchangeItemAction(ExchangeItemDto Item, int Count) : IAsyncAction;
/// <summary>Presents a new costume after the player has closed the popup for its purchase.</summary>
public sealed record PreviewExchangeItemAction(ExchangeItemDto Item);
public sealed record CheckExchangeableAction(int ExchangeId, int HeldAmount);
public sealed record RefreshExchangeEventAction;

public sealed record ShowLimitedExchangeItemAction(LimitedExchangeItemDto Item);
public sealed record BuyLimitedExchangeItemAction(LimitedExchangeItemDto Item, int Count) : IAsyncAction;
/// <inheritdoc cref="PreviewExchangeItemAction"/>
public sealed record PreviewLimitedExchangeItemAction(LimitedExchangeItemDto Item);
