/*
 * Looks up and changes the player's rows, one for each pair of bank and rank. Reads go to the list
 * held by Player, and writes go through Store with the change to make. OpenNextRank is the one
 * method here that adds a row, so it comes before saving into a rank or setting its flags. Past
 * rank 1 it relies on the purchase flags, which MarkPurchased and MarkOpenBankPurchased set.
 */
namespace Ostra;

/// <summary>The player's gem jar: how much has been saved in each rank, and which ranks have been bought.</summary>
public static class BankAPI
{
    static List<PlayerBankRecord> Rows => Player.PlayerBankList;

    public static IReadOnlyList<IPlayerBankRecordView> GetEntries() => Rows;
    public static IReadOnlyList<PlayerBankRecord> GetAll() => Rows;
    public static IPlayerBankRecordView? FindEntry(int bankId, int rankId) => Find(bankId, rankId);
    public static PlayerBankRecord? Find(int bankId, int rankId) => Rows.Find(row => row.BankId == bankId && row.BankRankId == rankId);
    public static List<PlayerBankRecord> GetEntriesOfBank(int bankId) => Rows.FindAll(row => row.BankId == bankId);
    /// <summary>
    /// The lowest rank not yet bought counts as current. The result is null if the bank has no rows
    /// or all its rows are bought.
    /// </summary>
    public static PlayerBankRecord? GetCurrentRank(int bankId) =>
        GetEntriesOfBank(bankId).Where(row => !row.IsPurchased).MinBy(row => row.BankRankId);

    public static void OpenNextRank(int bankId)
    {
        // With ranks 1 and 2 bought this gives 3. With none bought, DefaultIfEmpty supplies a 0,
        // so the first rank is 1 and Max does not throw on an empty sequence.
        var rank = GetEntriesOfBank(bankId).Where(row => row.IsPurchased).Select(row => row.BankRankId).DefaultIfEmpty().Max() + 1;
        // Don't start a rank again that is already being filled.
        if (rank > BankMasterAPI.GetBankRankCount(bankId) || Find(bankId, rank) is not null) return;
        Store.Add(new PlayerBankRecord { BankId = bankId, BankRankId = rank, MaxSavingDate = AppConstants.UnsetText });
    }

    public static void AddSaving(int bankId, int rankId, int amount) =>
        Store.Change(Find(bankId, rankId), row => row.SavingAmount += amount);
    public static void SetMaxSaving(int bankId, int rankId, bool isMax) => Store.Change(Find(bankId, rankId), row =>
    {
        row.IsMaxSaving = isMax;
        row.MaxSavingDate = NowText;
    });
    public static void SetAppealUnlock(int bankId, int rankId, bool isShown) =>
        Store.Change(Find(bankId, rankId), row => row.IsAppealUnlock = isShown);
    public static void SetAppealPurchasable(int bankId, int rankId, bool isShown) =>
        Store.Change(Find(bankId, rankId), row => row.IsAppealPurchasable = isShown);
    public static void SetAppealRemainder1Week(int bankId, int rankId, bool isShown) =>
        Store.Change(Find(bankId, rankId), row => row.IsAppealRemainder1Week = isShown);
    public static void SetAppealLimit24Hours(int bankId, int rankId, bool isShown) =>
        Store.Change(Find(bankId, rankId), row => row.IsAppealLimit24Hours = isShown);
    public static void MarkPurchased(int bankId, int rankId) => Store.Change(Find(bankId, rankId), row => row.IsPurchased = true);

    public static void MarkOpenBankPurchased(int rankId)
    {
        if (BankMasterAPI.GetOpenBankEntity() is not { } bank) return;
        // A rank that is not yet full, is already bought or has no row is left as it is.
        if (Find(bank.BankId, rankId) is { IsMaxSaving: true, IsPurchased: false }) MarkPurchased(bank.BankId, rankId);
    }
}
