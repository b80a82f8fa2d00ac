/*
 * Keeps one row per outside reward, for the offer wall and for the web shop. An id is added first,
 * then stays pending until MarkTracked or MarkFailed closes it. The pending ids are those still to
 * be reported.
 */
namespace Ostra;

// Rewards that were earned outside of the game. Each is recorded by its id, granted once, and then reported to the backend, which may refuse it.

/// <summary>Rewards from the offer wall.</summary>
public static class OfferWallRewardAPI
{
    static List<PlayerOfferWallRewardRecord> Rows => Player.PlayerOfferWallRewardList;

    public static IReadOnlyList<PlayerOfferWallRewardRecord> GetAll() => Rows;
    public static string[] GetAchievedIds() => [.. Rows.Select(row => row.AchievedId)];
    public static string[] GetPendingAchievedIds() => [.. Rows.Where(IsPending).Select(row => row.AchievedId)];
    /// <summary>
    /// A row leaves this state for good once it is closed, whether the backend accepted or refused
    /// it.
    /// </summary>
    static bool IsPending(PlayerOfferWallRewardRecord row) => !row.IsTracked && row.ErrorReason == "";

    public static void AddAchievedIds(IEnumerable<string> achievedIds) =>
        Store.AddList([.. achievedIds.Except(GetAchievedIds()).Select(id => new PlayerOfferWallRewardRecord { AchievedId = id })]);

    /// <summary>
    /// Success and refusal are stored by the same code and differ only in the reason.
    /// </summary>
    public static void MarkTracked(IReadOnlyCollection<string> achievedIds) => MarkFailed(achievedIds, "");
    /// <summary>
    /// Closed rows are not selected, so a late second answer cannot overwrite the first result.
    /// </summary>
    public static void MarkFailed(IReadOnlyCollection<string> achievedIds, string reason) =>
        Store.ChangeList(Rows.FindAll(row => IsPending(row) && achievedIds.Contains(row.AchievedId)), row =>
        {
            row.IsTracked = true;
            row.ErrorReason = reason;
        });
}

/// <summary>Purchases in the web shop.</summary>
public static class ExternalPaymentRewardAPI
{
    static List<PlayerExternalPaymentRewardRecord> Rows => Player.PlayerExternalPaymentRewardList;

    public static IReadOnlyList<PlayerExternalPaymentRewardRecord> GetAll() => Rows;
    public static string[] GetAllTransactionIds() => [.. Rows.Select(row => row.TransactionId)];
    public static string[] GetPendingTransactionIds() => [.. Rows.Where(IsPending).Select(row => row.TransactionId)];
    static bool IsPending(PlayerExternalPaymentRewardRecord row) => !row.IsTracked && row.ErrorReason == "";

    /// <returns>Those that are new: only these may be granted.</returns>
    public static List<string> RegisterTransactions(IEnumerable<string> transactionIds)
    {
        // Except also removes repeated ids within the input. ToList fixes the result before the
        // rows are added; a lazy query would be evaluated again afterwards and find nothing new.
        var added = transactionIds.Except(GetAllTransactionIds()).ToList();
        Store.AddList(added.ConvertAll(id => new PlayerExternalPaymentRewardRecord { TransactionId = id, CreateDate = NowText }));
        // Already recorded at this point, so a second call with the same ids returns an empty
        // list.
        return added;
    }

    public static void MarkTracked(IReadOnlyCollection<string> transactionIds) => MarkFailed(transactionIds, "");
    /// <summary>
    /// As for the offer wall, only pending rows change, and a refused purchase also counts as
    /// tracked, so it is not reported again.
    /// </summary>
    public static void MarkFailed(IReadOnlyCollection<string> transactionIds, string reason) =>
        Store.ChangeList(Rows.FindAll(row => IsPending(row) && transactionIds.Contains(row.TransactionId)), row =>
        {
            row.IsTracked = true;
            row.ErrorReason = reason;
        });
}
