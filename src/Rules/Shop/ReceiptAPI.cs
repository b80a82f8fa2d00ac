namespace Ostra;

/// <summary>The state of a purchase. Values above <see cref="StoreFailed"/> are further kinds of failure.</summary>
public enum PurchaseStatus { Init = 1, Processing = 2, Completed = 3, Deferred = 4, Restored = 5, Cancelled = 1000, StoreFailed = 1001 }

/// <summary>The player's purchases with real money, each recorded from its beginning.</summary>
public static class ReceiptAPI
{
    static List<PlayerReceiptRecord> Rows => Player.PlayerReceiptList;

    public static IReadOnlyList<PlayerReceiptRecord> GetAll() => Rows;
    public static PlayerReceiptRecord? Find(int receiptId) => Rows.Find(row => row.Id == receiptId);

    /// <summary>Whether the player has ever bought something.</summary>
    public static bool HasPaidPurchase() => Rows.Exists(IsPaid);

    static bool IsPaid(PlayerReceiptRecord row) => (PurchaseStatus)row.Status is PurchaseStatus.Completed or PurchaseStatus.Restored;

    public static int AddReceipt(int iapId, int packId, string productId, string transactionId, int price, string receipt,
        PurchaseStatus status, bool isViaAppeal) =>
        Store.Add(new PlayerReceiptRecord
        {
            IapId = iapId, PackId = packId, ProductId = productId, TransactionId = transactionId, Price = price,
            Receipt = string.IsNullOrEmpty(receipt) ? AppConstants.UnsetText : receipt,
            Status = (int)status, IsViaAppeal = isViaAppeal, CreateDate = NowText, UpdateDate = NowText,
        }).Id;

    /// <param name="transactionId">Null keeps the current one. The same goes for <paramref name="receipt"/>.</param>
    /// <returns>The id of the receipt, or 0 if there is none.</returns>
    public static int UpdateReceipt(int receiptId, PurchaseStatus status, string? transactionId, string? receipt, int storeFailure,
        string failureReason, string failureMessage)
    {
        var isFound = Store.Change(Find(receiptId), row =>
        {
            row.Status = (int)status;
            row.UpdateDate = NowText;
            row.TransactionId = transactionId ?? row.TransactionId;
            row.Receipt = receipt ?? row.Receipt;
            row.IapFailureReason = storeFailure;
            row.FailureReason = failureReason;
            row.FailureMessage = failureMessage;
        });
        return isFound ? receiptId : 0;
    }

    public static PlayerReceiptRecord? FindByStatus(PurchaseStatus status, string productId, string? transactionId) =>
        FindByStatuses([status], productId, transactionId);
    public static PlayerReceiptRecord? FindByStatuses(IReadOnlyCollection<PurchaseStatus> statuses, string productId,
        string? transactionId) =>
        Rows.Find(row => statuses.Contains((PurchaseStatus)row.Status) && row.ProductId == productId
            && (string.IsNullOrEmpty(transactionId) || row.TransactionId == transactionId));

    /// <summary>What was paid in this month, for the limits of young players. A month begins with its first game day.</summary>
    public static int GetMonthlyPaidTotal()
    {
        var resetHour = CommonConstants.GetInt("date_reset_hour");
        var today = TimeUtility.Now.AddHours(-resetHour);
        var start = new DateTime(today.Year, today.Month, 1).AddHours(resetHour);
        var from = TimeUtility.ToSeconds(start);
        var to = TimeUtility.ToSeconds(start.AddMonths(1));
        return Rows.Where(row => IsPaid(row) && IsInMonth(TimeUtility.ParseToSeconds(row.CreateDate))).Sum(row => row.Price);

        bool IsInMonth(long time) => time >= from && time < to;
    }
}
