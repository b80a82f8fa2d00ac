/*
 * Compares the rank rewards in the player's gift box with those the player's ranks entitle to, and
 * takes back the rest. RunAsync first rules out the cases with nothing to check, then asks for
 * both ranks, lists the rightful routes, and strikes a route off for each gift that matches. Gifts
 * left without a route are marked in one transaction together with the done mark, so both are
 * stored together. Skip only logs and returns false. Finish alone marks the repair as done, so an
 * exit without it is tried again on the next run.
 */
namespace Ostra;

/// <summary>Takes back surplus ranking rewards of the first marathon event, which could be received repeatedly.</summary>
public static class MarathonRewardConfiscationFix
{
    const int Marathon = 1, HighScoreRanking = 11, TotalScoreRanking = 12, NotRanked = 25106;
    /// <summary>
    /// Gifts of other types are passed over, even if their route is that of a rank reward.
    /// </summary>
    static readonly ItemType[] AffectedItems = [ItemType.FreeCoin, ItemType.Emblem, ItemType.CharacterExpUpXL, ItemType.SupportCardExpUpXL];

    /// <returns>Whether something was taken back, so that the player has to be told.</returns>
    public static async Task<bool> RunAsync(CancellationToken cancellation)
    {
        if (CommonConstants.GetInt("enable_miid_001_fix") != 1) return Skip("マスタによるスキップ (switched off in the master data)");
        if (IncidentFixAPI.Get() is { IsFixMiid001: true }) return Skip("修正済み (already repaired)");
        if (!Player.PlayerMarathonList.Exists(row => row.MarathonId == Marathon))
        {
            Finish("fixed: not joined marathon1");
            return Skip("イベント1未参加 (never joined event 1)");
        }
        var highTiers = MarathonMasterAPI.GetHighScoreRankRewardEntities(Marathon);
        var totalTiers = MarathonMasterAPI.GetTotalScoreRankRewardEntities(Marathon);
        // Without the event's rewards no gift would count as rightful.
        if (highTiers.Count == 0 || totalTiers.Count == 0) return Skip("イベント1のマスタなし (event 1 is not in the master data)");
        // Holds one entry for each reward row, so a route that is entered twice covers two gifts.
        List<string> rightful = [];
        // Names the ranking being asked for, so that the catch block can log which of the two
        // requests failed.
        var asked = "ハイスコア";
        try
        {
            // Score holds the last rank of a tier. With tiers ending at 10, 100 and 1000, rank 50
            // gets the rewards of the tier ending at 100, and rank 1001 gets none. A null rank
            // adds nothing either, so the affected gifts of that ranking all become surplus.
            if (await RankAsync(HighScoreRanking, cancellation) is { } high)
                rightful.AddRange(RewardsOfTier(highTiers, row => row.Score, high).Select(row => Route(RewardRoute.MarathonEventHighScoreRankReward, row.RewardId)));
            asked = "累計スコア";
            if (await RankAsync(TotalScoreRanking, cancellation) is { } total)
                rightful.AddRange(RewardsOfTier(totalTiers, row => row.Score, total).Select(row => Route(RewardRoute.MarathonEventTotalScoreRankReward, row.RewardId)));
        }
        catch (Exception unknown) when (unknown is not OperationCanceledException)
        {
            // Without the rank, surplus rewards can't be identified. The next start tries again.
            Log.Warning($"rewards not checked: {unknown.Message}");
            return Skip(asked + "取得失敗 (could not get the rank for this score)");
        }
        // Each rightful reward counts only once, so it is removed from the list when its gift is found.
        var surplus = new List<PlayerGiftBoxRecord>();
        foreach (var gift in Player.PlayerGiftBoxList)
        {
            if (!AffectedItems.Contains((ItemType)gift.ItemType) || !IsRankReward(gift)) continue;
            // With one rightful entry and three gifts of that route, the first gift uses it up and
            // the other two are surplus.
            if (!rightful.Remove(gift.RouteId)) surplus.Add(gift);
        }
        if (surplus.Count == 0)
        {
            Finish("fixed: has no invalid reward");
            return Skip("不正報酬なし (no surplus rewards)");
        }
        Store.InTransaction(() =>
        {
            foreach (var type in new[] { ItemType.CharacterExpUpXL, ItemType.SupportCardExpUpXL })
            {
                // Gifts not yet received are left out of the sum. With surplus gifts of 5 received
                // and 3 not received, 5 are deducted, and a stock of 2 ends at 0 instead of -3.
                var amount = surplus.Where(gift => gift.IsReceived && gift.ItemType == (int)type).Sum(gift => gift.Amount);
                Store.Change(Player.PlayerItemInventoryList.Find(row => row.ItemType == (int)type),
                    row => row.Amount = Math.Max(0, row.Amount - amount));
            }
            Store.ChangeList(surplus, gift =>
            {
                gift.ErrorReason = "マラソンイベント1での多重報酬没収";
                gift.IsReceiveError = true;
            });
            Finish($"fixed: confiscation complete., invalid gift pIndexes: {string.Join(' ', surplus.Select(gift => gift.Id))}");
        });
        return true;
    }

    /// <summary>
    /// Turns one refusal into an answer: the error code for a player without a rank gives null.
    /// Other failures reach RunAsync, which then stops before any gift is judged.
    /// </summary>
    static async Task<int?> RankAsync(int ranking, CancellationToken cancellation)
    {
        try
        {
            return (await GameApi.Instance.FetchRankingUserInformation(ranking, cancellation)).Rank;
        }
        catch (BackendErrorException refusal) when (refusal.ErrorCode == NotRanked)
        {
            return null;
        }
    }

    /// <summary>The rewards of the first tier that the rank still belongs to.</summary>
    static IEnumerable<T> RewardsOfTier<T>(IReadOnlyList<T> rewards, Func<T, int> lastRank, int rank) =>
        rewards.GroupBy(lastRank).Where(tier => tier.Key >= rank).MinBy(tier => tier.Key) ?? Enumerable.Empty<T>();

    /// <summary>
    /// The prefix ends with the dot after the event number, so a route of event 1 matches and one
    /// of event 10 doesn't.
    /// </summary>
    static bool IsRankReward(PlayerGiftBoxRecord gift) =>
        gift.RouteId.StartsWith(Route(RewardRoute.MarathonEventHighScoreRankReward, ""), StringComparison.Ordinal)
        || gift.RouteId.StartsWith(Route(RewardRoute.MarathonEventTotalScoreRankReward, ""), StringComparison.Ordinal);

    /// <summary>
    /// Must give the same text as the RouteId stored in gifts, for example
    /// MarathonEventHighScoreRankReward.1.7 for reward 7.
    /// </summary>
    static string Route(RewardRoute route, object reward) => $"{route}.{Marathon}.{reward}";

    static void Finish(string state) => IncidentFixAPI.Change(record =>
    {
        record.IsFixMiid001 = true;
        record.Miid001FixState = state;
    });

    static bool Skip(string what)
    {
        Log.Debug($"MIID001: {what}");
        return false;
    }
}
