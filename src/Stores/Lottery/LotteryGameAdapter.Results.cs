using System.Globalization;
using SharedOutGame.Lottery;

namespace Ostra.Stores;

partial class LotteryGameAdapter
{
    /// <summary>Shows the results to the player. While this is null, they are not marked as shown.</summary>
    public static Func<EventWinningResult, CancellationToken, Task>? ResultScreen { get; set; }

    public Task PresentWinningResultAsync(EventWinningResult result, CancellationToken cancellation) =>
        ResultScreen?.Invoke(result, cancellation) ?? throw new InvalidOperationException("no ResultScreen is set");

    /// <summary>Puts the prizes into the gift box. Equal items are added up, except currencies that the backend has to grant.</summary>
    public void GrantGradePrizes(LotteryEventInfo lotteryEvent, WinningGrade grade, IReadOnlyList<WinningLotteryInfo> winners)
    {
        var eventId = lotteryEvent.LotteryEventId;
        var prizes = (from winner in winners
                      from prize in winner.LotteryPrize.PrizeItemSet.Items
                      let item = new ItemAmount((ItemType)prize.ItemType, prize.ItemQuantity, prize.ItemId.ToString(CultureInfo.InvariantCulture))
                      select (Winner: winner, Item: item, ValidateId: prize.ItemOptionId))
                          .ToLookup(prize => RewardEntryFactory.IsServerCurrency(prize.Item.Type));
        var byBackend = prizes[true].Select(prize =>
        {
            var set = prize.Winner.Lottery.LotterySet;
            var number = prize.Winner.Lottery.LotteryNumber;
            var description = LocalizedText.Format("lottery-server-managed-gift-description", lotteryEvent.EventDisplayName,
                prize.Winner.LotteryGrade.GradeName);
            return new GiftItemDto(prize.Item, new(RewardRoute.WinningLotteryReward, $"{eventId}_{grade}_{set}_{number}"), description,
                NumberText.OrZero(prize.ValidateId), RewardKeyFactory.ForLotteryWinningPrize((int)grade, eventId, set, number, prize.Item));
        });
        var others = prizes[false].GroupBy(prize => (prize.Item.Type, prize.Item.OptionId)).Select(kind =>
        {
            var item = new ItemAmount(kind.Key.Type, kind.Sum(prize => prize.Item.Amount), kind.Key.OptionId);
            return new GiftItemDto(item, new(RewardRoute.WinningLotteryReward, $"{eventId}_{(int)grade}"),
                LocalizedText.Format("lottery-normal-item-gift-description", lotteryEvent.EventDisplayName,
                    kind.First().Winner.LotteryGrade.GradeName, kind.Count()));
        });
        GiftBoxStore.Put([.. byBackend, .. others]);
        Analytics.WinningLotteryGrade(grade, winners.Count);
        ActionLog.Send(ActionLogType.GetWinningLotteryPrize,
            string.Create(CultureInfo.InvariantCulture, $"{eventId},{(int)grade},{winners.Count}"));
    }
}
