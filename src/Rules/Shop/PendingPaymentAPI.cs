namespace Ostra;

/// <summary>
/// Payments to the backend for which the player hasn't received the goods yet. Each stores the id of its request, so that a retry
/// costs nothing if the first attempt was booked, even after a restart. It is closed in the transaction that grants the goods.
/// </summary>
public static class PendingPaymentAPI
{
    /// <summary>The ids of the requests whose goods were delivered since the game started.</summary>
    static readonly HashSet<string> Delivered = [];

    static List<PlayerPaymentRecord> Rows => Player.PlayerPaymentList;

    public static IReadOnlyList<PlayerPaymentRecord> GetAll() => Rows;
    public static PlayerPaymentRecord? Find(PaymentPurpose purpose) => Rows.Find(row => row.Purpose == purpose.Text);

    /// <summary>
    /// Finds or opens the payment for a purchase. Neither its price nor how much of that is
    /// paid with free coins is part of its identity, as both can change before a retry.
    /// </summary>
    public static PlayerPaymentRecord Open(SpendCurrencyAction price) =>
        Rows.Find(row => IsFor(row, price)) ?? Open(PaymentPurpose.ForPurchase(price));

    /// <summary>Finds or opens the payment for any request that must count only once, also one without a price, such as a like.</summary>
    public static PlayerPaymentRecord Open(PaymentPurpose purpose) =>
        Find(purpose) ?? Store.Add(new PlayerPaymentRecord { Purpose = purpose.Text, RequestId = Guid.NewGuid().ToString("N") });

    /// <summary>Whether there is an open payment. It may already be booked, so the player can complete it even with too few coins left.</summary>
    public static bool IsBegun(SpendCurrencyAction price) => Rows.Exists(row => IsFor(row, price));

    /// <summary>Whether a payment is for this purchase, at whatever price.</summary>
    public static bool IsFor(PlayerPaymentRecord payment, SpendCurrencyAction price) =>
        PaymentPurpose.Of(payment).IsSamePurchase(PaymentPurpose.ForPurchase(price));

    /// <summary>Stores what was drawn before it is paid for, so that a retry gives the same things.</summary>
    public static PlayerPaymentRecord OpenDraw(PaymentPurpose purpose, int gachaId, int gachaDetailId, IEnumerable<PatternEntity> drawn) =>
        Find(purpose) ?? Store.Add(new PlayerPaymentRecord
        {
            Purpose = purpose.Text, RequestId = Guid.NewGuid().ToString("N"), GachaId = gachaId, GachaDetailId = gachaDetailId,
            Drawn = StoredItems.Write(drawn),
        });

    public static List<PatternEntity> GetDrawn(PlayerPaymentRecord payment) => StoredItems.Read(payment.Drawn);

    /// <summary>
    /// Whether the goods were already delivered, by another caller that waited for the same payment. A payment whose goods couldn't be
    /// saved is still in the list. Compares the ids of requests, as the records may have been replaced by reloading the player's data.
    /// </summary>
    public static bool IsSettled(PlayerPaymentRecord? payment)
    {
        if (payment is null || !Delivered.Contains(payment.RequestId)) return false;
        return !Rows.Exists(row => row.RequestId == payment.RequestId);
    }

    /// <summary>Closes the payment. Call this in the transaction that grants the goods.</summary>
    public static void Settle(PlayerPaymentRecord payment)
    {
        Delivered.Add(payment.RequestId);
        Close(payment);
    }

    /// <summary>Removes a payment that the backend has refused, or that has no goods.</summary>
    public static void Close(PlayerPaymentRecord payment) => Store.SaveKeyedList(Rows.FindAll(row => row.RequestId != payment.RequestId));
}
