namespace Ostra;

// What the wallet does. Coins and gacha tickets are kept by the backend, Ostra coins by the game.

/// <summary>Adds the Ostra coins among the rewards.</summary>
public sealed record AcquireOstraCoinAction(IReadOnlyList<RewardEntry> Items, bool IsSendActionLog = true)
{
    public AcquireOstraCoinAction(RewardEntry item) : this([item]) { }
}

/// <summary>Has the backend grant the free coins and gacha tickets among the rewards.</summary>
public sealed record AcquireServerCurrencyAction(IReadOnlyList<RewardEntry> Items, bool IsSuppressErrorPopup = false,
    bool IsSendActionLog = true)
{
    public AcquireServerCurrencyAction(RewardEntry item) : this([item]) { }
}

/// <summary>Pays, and tells the backend what for.</summary>
/// <param name="Payment">
/// A payment that the caller has opened, and closes when it grants the goods. If null, one is opened, and closed as soon as the backend confirms it.
/// </param>
/// <param name="IsRecall">Only checks whether <paramref name="Payment"/> was booked earlier: nothing is paid now, and if it wasn't, the action fails.</param>
public sealed record SpendCurrencyAction(IReadOnlyList<ItemAmount> SpendItems, int ValidateId = 0, SpendRouteKey? SpendRoute = null,
    IReadOnlyList<ItemAmount>? RewardItems = null, PlayerPaymentRecord? Payment = null, bool IsRecall = false);

/// <summary>Tells the backend of something that cost nothing.</summary>
public sealed record FreeSpendAction(int ValidateId, SpendRouteKey SpendRoute, IReadOnlyList<ItemAmount>? RewardItems = null);
