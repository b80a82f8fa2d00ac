/*
 * Answers lookups in the master data of the gem jar. A bank names a pattern, and the rank rows
 * belong to that pattern rather than to the bank, so going from a bank to its ranks takes two
 * steps, as GetBankRankCount does. Lookups of a single row return null when nothing matches.
 */
namespace Ostra;

/// <summary>The gem jar. Gems are saved up in it while playing, and can then be bought, rank by rank.</summary>
public static class BankMasterAPI
{
    static BankMasterContainer Rows => DataContainers.Instance.Bank;

    public static IReadOnlyList<BankBaseEntity> GetBankEntities() => Rows.BankBaseList.OrEmpty();
    public static IReadOnlyList<BankRankEntity> GetBankRankEntities() => Rows.BankRankList.OrEmpty();

    /// <param name="moment">Null means now.</param>
    public static BankBaseEntity? GetOpenBankEntity(DateTime? moment = null) =>
        GetBankEntities().FirstOrDefault(row => TimeUtility.IsWithinPeriod(row.StartDate, row.EndDate, moment));
    public static BankBaseEntity? GetBankEntity(int bankId) => Rows.BankBaseList?.Find(row => row.BankId == bankId);
    public static BankRankEntity? GetBankRankEntity(int patternId, int bankRankId) =>
        Rows.BankRankList?.Find(row => row.PatternId == patternId && row.BankRankId == bankRankId);
    public static List<BankRankEntity> GetBankRankEntitiesOfPattern(int patternId) =>
        [.. GetBankRankEntities().Where(row => row.PatternId == patternId)];
    /// <summary>
    /// An unknown bank falls back to pattern 0, so the result is then the number of rows with that
    /// pattern.
    /// </summary>
    public static int GetBankRankCount(int bankId) => GetBankRankEntitiesOfPattern(GetBankEntity(bankId)?.PatternId ?? 0).Count;
    public static BankRankEntity? GetBankRankEntityOfIap(int iapId) => Rows.BankRankList?.Find(row => row.IapId == iapId);
}
