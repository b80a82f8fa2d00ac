using Shared.Utility;
using SharedOutGame.Lottery;

namespace Ostra.Stores;

/// <summary>Checks the tickets of a raffle whose winners have been drawn, gives the prizes and shows the results.</summary>
public sealed record LotteryLoadAction : IAsyncAction;
/// <summary>Shows where to get tickets.</summary>
public sealed record LotteryOpenGetPopupAction;
/// <summary>Shows the draw once more.</summary>
public sealed record LotteryReplayAnnouncementAction;
public sealed record LotteryOpenResultListAction;
public sealed record LotteryOpenInventoryAction;
public sealed record LotteryOpenPrizeListAction;
/// <summary>The player has bought a VIP pass, gold or platinum, and can hold more tickets now.</summary>
public sealed record LotteryGoldPassPurchasedAction;
public sealed record LotteryRefreshAction;
/// <summary>The player has watched a video for tickets.</summary>
public sealed record LotteryAdRewardAction : IAsyncAction;

/// <summary>One of the player's tickets, with the courier on it.</summary>
public sealed record LotteryInventoryRow(LotteryInfo Ticket, int CharacterId, int SkinId);

/// <summary>One prize. Equal items in it are added up.</summary>
public sealed record LotteryPrizeRow(LotteryPrizeInfo Prize, IReadOnlyList<(ThumbnailDto Item, int Amount)> Items);

/// <summary>The number of winning tickets in one grade, and their prizes.</summary>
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
