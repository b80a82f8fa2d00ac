using System.Globalization;
using Shared.Utility;

namespace Ostra.Stores;

/// <summary>What the places in the rankings give when the ranks are final.</summary>
public static class RankingRewards
{
    /// <summary>A singleton, so that it is reset with all others when the game starts again.</summary>
    sealed class PayoutLock : LazySingleton<PayoutLock>
    {
        public OneAtATime Payouts { get; } = new();
    }

    /// <summary>
    /// Puts the rewards for the player's ranks into the gift box, once each. If the backend doesn't answer,
    /// or some of the player's scores haven't reached the ranking yet, this is repeated next time.
    /// </summary>
    public static Task PayAsync(CancellationToken cancellation = default) => PayoutLock.Instance.Payouts.RunAsync(async () =>
    {
        foreach (var board in RankingBoards.Pending())
        {
            // A battle may have ended without a connection.
            await EventRankings.SendAsync(board.Kind, board.EventId, cancellation);
            try
            {
                var rank = (await EventRankings.FindPlaceAsync(board, cancellation))?.Rank ?? 0;
                if (EventPoolScoreAPI.GetUnsent(board.Number).Count == 0) Pay(board, rank);
            }
            catch (BackendErrorException refused) when (refused.IsRefused)
            {
                Log.Warning($"no rank in ranking {board.Number}: {refused.Message}");
                board.MarkFailed();
            }
        }
    });

    /// <param name="rank">0 if the player wasn't in the ranking.</param>
    static void Pay(RankingBoard board, int rank) => RecordStore.Instance.InTransaction(() =>
    {
        List<GiftItemDto> gifts = rank == 0 ? [] : [.. board.RewardsOf(rank).Select(reward => ToGift(board, reward, rank))];
        if (gifts.Count > 0) GiftBoxStore.Put(gifts);
        board.MarkRewarded();
    });

    static GiftItemDto ToGift(RankingBoard board, IRankReward reward, int rank)
    {
        var item = new ItemAmount((ItemType)reward.Type, reward.Amount, reward.ItemId.ToString(CultureInfo.InvariantCulture));
        var (place, text, route, key) = (board.Kind == EventKind.Raid, board.Type == RankingType.HighScore) switch
        {
            (true, true) => ("raid-store-receive-high-score-reward-rank", "gift_box_raid_event_high_score_desc",
                RewardRoute.RaidEventHighScoreRankReward, RewardKeyFactory.ForRaidEventHighScoreRankReward(reward.RewardId, item)),
            (true, false) => ("raid-store-receive-total-score-reward-rank", "gift_box_raid_event_total_score_desc",
                board.IsPart ? RewardRoute.RaidEventSplitTotalScoreRankReward : RewardRoute.RaidEventTotalScoreRankReward,
                RewardKeyFactory.ForRaidEventTotalScoreRankReward(reward.RewardId, item)),
            (false, true) => ("marathon-store-receive-high-score-reward-rank", "gift_box_marathon_event_high_score_desc",
                RewardRoute.MarathonEventHighScoreRankReward, RewardKeyFactory.ForMarathonEventHighScoreRankReward(reward.RewardId, item)),
            (false, false) => ("marathon-store-receive-total-score-reward-rank", "gift_box_marathon_event_total_score_desc",
                board.IsPart ? RewardRoute.MarathonEventSplitTotalScoreRankReward : RewardRoute.MarathonEventTotalScoreRankReward,
                RewardKeyFactory.ForMarathonEventTotalScoreRankReward(reward.RewardId, item)),
        };
        var description = CommonTexts.Format(text, board.Name, LocalizedText.Format(place, rank));
        return new(item, new RewardRouteKey(route, [board.SourceId, reward.RewardId]), description, reward.ValidateId, key);
    }
}
