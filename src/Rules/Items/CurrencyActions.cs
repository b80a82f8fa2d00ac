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
/// The payment's record, if the caller has opened one and will close it when granting the goods.
/// If null, a record is opened for the action, and closed as soon as the backend confirms the payment.
/// </param>
/// <param name="IsRecall">
/// Whether to only ask the backend if it has booked <paramref name="Payment"/> earlier. Nothing is paid now. If it wasn't booked, the action fails.
/// </param>
public sealed record SpendCurrencyAction(IReadOnlyList<ItemAmount> SpendItems, int ValidateId = 0, SpendRouteKey? SpendRoute = null,
    IReadOnlyList<ItemAmount>? RewardItems = null, PlayerPaymentRecord? Payment = null, bool IsRecall = false);

/// <summary>Tells the backend of something that cost nothing.</summary>
public sealed record FreeSpendAction(int ValidateId, SpendRouteKey SpendRoute, IReadOnlyList<ItemAmount>? RewardItems = null);
