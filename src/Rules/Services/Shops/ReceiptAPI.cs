namespace Ostra;

/// <summary>How far a purchase has come. What follows <see cref="StoreFailed"/> are further failures.</summary>
public enum PurchaseStatus { Init = 1, Processing = 2, Completed = 3, Deferred = 4, Restored = 5, Cancelled = 1000, StoreFailed = 1001 }

/// <summary>The player's purchases with real money.</summary>
public static partial class ReceiptAPI
{
    static List<PlayerReceiptRecord> Rows => DataContainers.Instance.PlayerData.PlayerReceiptList;

    public static IReadOnlyList<PlayerReceiptRecord> GetAll() => Rows;
    public static PlayerReceiptRecord? Find(int receiptId) => Rows.Find(row => row.Id == receiptId);

    /// <summary>The player has bought something once.</summary>
    public static bool HasPaidPurchase() => Rows.Exists(IsPaid);

    static bool IsPaid(PlayerReceiptRecord row) => (PurchaseStatus)row.Status is PurchaseStatus.Completed or PurchaseStatus.Restored;
}
