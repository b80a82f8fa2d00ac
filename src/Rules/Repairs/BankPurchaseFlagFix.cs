/*
 * Compares the gem jars of one bank with the restored receipts and marks at most one jar per run.
 * The text that Repair returns tells which of its three endings was reached.
 */
namespace Ostra;

/// <summary>Marks a gem jar as bought if its purchase was restored later.</summary>
public sealed class BankPurchaseFlagFix() : DataRepair("enable_miid_003_fix", "MIID003")
{
    const int Bank = 1, Pattern = 1;

    protected override bool IsDone(PlayerIncidentFixRecord record) => record.IsFixMiid003;
    protected override void Finish(PlayerIncidentFixRecord record, string outcome)
    {
        // From now on IsDone returns true for this record.
        record.IsFixMiid003 = true;
        record.Miid003FixState = outcome;
    }

    protected override string Repair()
    {
        // Considers just the unbought jar with the highest rank; lower ones stay as they are.
        var bank = BankAPI.GetEntriesOfBank(Bank).Where(row => !row.IsPurchased).MaxBy(row => row.BankRankId);
        if (bank is null)
        {
            LogDebug("未購入の貯金箱なし (every gem jar is marked as bought)");
            return "fixed: purchased all";
        }
        var product = BankMasterAPI.GetBankRankEntity(Pattern, bank.BankRankId)?.IapId ?? 0;
        // Both have to match: a receipt for this product in another status doesn't count.
        if (!ReceiptAPI.GetAll().Any(receipt => receipt.Status == (int)PurchaseStatus.Restored && receipt.IapId == product))
        {
            LogDebug($"IapId: {product} でリストアの該当なし (no restored purchase)");
            return "fixed: nothing restored bank iap ";
        }
        BankAPI.MarkPurchased(Bank, bank.BankRankId);
        LogDebug($"IapId: {product} でリストアあり　フラグ修正 (purchase restored: the gem jar is now marked as bought)");
        return $"fixed: complete flag on {bank.BankRankId}";
    }
}
