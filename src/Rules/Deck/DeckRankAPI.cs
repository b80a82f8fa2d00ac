/*
 * Keeps one record per rank reward id in the player's data; reading goes through Find, and marking
 * updates or adds records through Store.
 */
namespace Ostra;

/// <summary>The ranks that the player's team has reached, and which of their rewards were received.</summary>
public static class DeckRankAPI
{
    public static IReadOnlyList<PlayerDeckRankRecord> GetAll() => Player.PlayerDeckRankList;
    public static PlayerDeckRankRecord? Find(int deckRankRewardId) =>
        Player.PlayerDeckRankList.Find(row => row.DeckRankRewardId == deckRankRewardId);
    /// <summary>
    /// Takes the highest id on record, received or not, and 1 if there are no records.
    /// </summary>
    public static int GetCurrentRank() => Player.PlayerDeckRankList.Select(row => row.DeckRankRewardId).DefaultIfEmpty(1).Max();
    public static bool IsReceived(int deckRankRewardId) => Find(deckRankRewardId) is { IsReceived: true };

    public static void MarkReceived(params IReadOnlyList<int> deckRankRewardIds) => Store.InTransaction(() =>
    {
        // An id without a record to change gets a new one, already marked as received.
        foreach (var id in deckRankRewardIds)
            if (!Store.Change(Find(id), row => row.IsReceived = true)) Store.Add(new PlayerDeckRankRecord { DeckRankRewardId = id, IsReceived = true });
    });
}
