using Shared.Utility;
using SharedOutGame.Lottery;

namespace Ostra.Stores;

/// <summary>Judges the tickets of a raffle whose winners are out, gives the prizes and shows the results.</summary>
public sealed record LotteryLoadAction : IAsyncAction;
/// <summary>Where to get tickets.</summary>
public sealed record LotteryOpenGetPopupAction;
/// <summary>The draw once more.</summary>
public sealed record LotteryReplayAnnouncementAction;
public sealed record LotteryOpenResultListAction;
public sealed record LotteryOpenInventoryAction;
public sealed record LotteryOpenPrizeListAction;
/// <summary>Who has the pass may hold more tickets.</summary>
public sealed record LotteryGoldPassPurchasedAction;
public sealed record LotteryRefreshAction;
/// <summary>A film was watched for tickets.</summary>
public sealed record LotteryAdRewardAction : IAsyncAction;

/// <summary>A ticket of the player's with the courier on it.</summary>
public sealed record LotteryInventoryRow(LotteryInfo Ticket, int CharacterId, int SkinId);

/// <summary>One prize; what is in it twice is put together.</summary>
public sealed record LotteryPrizeRow(LotteryPrizeInfo Prize, IReadOnlyList<(ThumbnailDto Item, int Amount)> Items);

/// <summary>What the player has won of one prize.</summary>
public sealed record LotteryResultRow(LotteryGradeInfo Grade, int WinningCount, IReadOnlyList<(ThumbnailDto Item, int Amount)> Items)
{
    public static IReadOnlyList<LotteryResultRow> Of(EventWinningResult result) =>
        [.. result.ByGrade.Values.Where(grade => grade.Winners.Count > 0)
            .Select(grade => new LotteryResultRow(grade.Grade, grade.Winners.Count,
                Sum(grade.Winners.Select(winner => winner.LotteryPrize))))];

    public static IReadOnlyList<(ThumbnailDto Item, int Amount)> Sum(IEnumerable<LotteryPrizeInfo> prizes) =>
    [
        .. prizes.SelectMany(prize => prize.PrizeItemSet.Items).GroupBy(item => (item.ItemType, item.ItemId))
            .Select(kind => (RewardLookup.BuildDisplayRecord((ItemType)kind.Key.ItemType, kind.Key.ItemId), kind.Sum(item => item.ItemQuantity))),
    ];
}
