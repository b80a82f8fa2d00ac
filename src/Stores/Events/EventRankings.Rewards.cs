using System.Globalization;
using Shared.Utility;

namespace Ostra.Stores;

// What the places give when an event is over.
public static partial class EventRankings
{
    static readonly OneAtATime Payment = new();

    /// <summary>Puts the rewards for the player's places into the gift box, once each. What can't be asked now is asked next time.</summary>
    public static Task PayAsync(CancellationToken cancellation = default) => Payment.RunAsync(async () =>
    {
        foreach (var board in RankingBoards.Pending())
        {
            // A battle may have ended without a connection.
            await SendAsync(board.Kind, board.EventId, cancellation);
            try
            {
                Pay(board, (await FindPlaceAsync(board, cancellation))?.Rank ?? 0);
            }
            catch (BackendErrorException refused) when (refused.IsRefused)
            {
                Log.Warning($"ranking {board.Number} tells no place: {refused.Message}");
                board.MarkFailed();
            }
        }
    });

    /// <param name="rank">0 for who wasn't in the ranking.</param>
    static void Pay(RankingBoard board, int rank) => RecordStore.Instance.Together(() =>
    {
        List<GiftItemDto> gifts = rank == 0 ? [] : [.. board.RewardsOf(rank).Select(reward => ToGift(board, reward, rank))];
        if (gifts.Count > 0) GiftBoxStore.Put(gifts);
        board.MarkRewarded();
    });

    static GiftItemDto ToGift(RankingBoard board, IRankReward reward, int rank)
    {
        var item = new ItemAmount((ItemType)reward.Type, reward.Amount, reward.ItemId.ToString(CultureInfo.InvariantCulture));
        var (isRaid, isBest) = (board.Kind == EventKind.Raid, board.Type == RankingType.HighScore);
        var place = string.Format(LocalizedText.Get($"{StoreName(board)}-receive-{TypeName(board)}-score-reward-rank"), rank);
        var description = string.Format(CommonTexts.GetText($"gift_box_{(isRaid ? "raid" : "marathon")}_event_{TypeName(board)}_score_desc"), board.Name, place);
        var route = (isRaid, isBest, board.IsPart) switch
        {
            (true, true, _) => RewardRoute.RaidEventHighScoreRankReward,
            (true, _, false) => RewardRoute.RaidEventTotalScoreRankReward,
            (true, _, true) => RewardRoute.RaidEventSplitTotalScoreRankReward,
            (false, true, _) => RewardRoute.MarathonEventHighScoreRankReward,
            (false, _, false) => RewardRoute.MarathonEventTotalScoreRankReward,
            (false, _, true) => RewardRoute.MarathonEventSplitTotalScoreRankReward,
        };
        var key = !RewardEntryFactory.IsServerCurrency(item.Type) ? null : (isRaid, isBest) switch
        {
            (true, true) => RewardKeyFactory.ForRaidEventHighScoreRankReward(reward.RewardId, item),
            (true, false) => RewardKeyFactory.ForRaidEventTotalScoreRankReward(reward.RewardId, item),
            (false, true) => RewardKeyFactory.ForMarathonEventHighScoreRankReward(reward.RewardId, item),
            (false, false) => RewardKeyFactory.ForMarathonEventTotalScoreRankReward(reward.RewardId, item),
        };
        return new(item, new RewardRouteKey(route, [board.SourceId, reward.RewardId]), description, reward.ValidateId, key);
    }
}
