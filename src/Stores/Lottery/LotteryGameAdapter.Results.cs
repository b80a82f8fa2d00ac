using System.Globalization;
using SharedOutGame.Lottery;
using Winners = System.Collections.Generic.IReadOnlyDictionary<SharedOutGame.Lottery.WinningGrade, (SharedOutGame.Lottery.LotteryGradeInfo Grade,
    SharedOutGame.Lottery.LotteryPrizeInfo Prize, System.Collections.Generic.IReadOnlyList<SharedOutGame.Lottery.WinningLotteryInfo> Winners)>;

namespace Ostra.Stores;

partial class LotteryGameAdapter
{
    /// <summary>Shows the player who has won. Until something can, results stay to be shown.</summary>
    public Func<LotteryEventInfo, Winners, CancellationToken, Task>? ResultScreen { get; set; }

    public Task PresentWinningResultAsync(LotteryEventInfo dto, Winners winningLotteryDTOs, CancellationToken cancellation) =>
        ResultScreen?.Invoke(dto, winningLotteryDTOs, cancellation) ?? throw new InvalidOperationException("nothing shows the results");

    /// <summary>Prizes wait in the gift box: what the backend grants ticket by ticket, everything else put together.</summary>
    public Task GrantGradePrizesAsync(LotteryEventInfo eventDTO, WinningGrade winningGrade, IReadOnlyList<WinningLotteryInfo> winningLotteryDTOs, CancellationToken cancellation)
    {
        if (winningLotteryDTOs.Count == 0) return Task.CompletedTask;
        var eventId = eventDTO.LotteryEventId;
        var prizes = (from winner in winningLotteryDTOs
                      from prize in winner.LotteryPrize.PrizeItemSet.Items
                      let item = new ItemAmount((ItemType)prize.ItemType, prize.ItemQuantity, prize.ItemId.ToString(CultureInfo.InvariantCulture))
                      select (Winner: winner, Item: item, ValidateId: prize.ItemOptionId)).ToLookup(prize => RewardEntryFactory.IsServerCurrency(prize.Item.Type));
        GiftBoxStore.Put(
        [
            .. prizes[true].Select(prize =>
            {
                var (set, number) = (prize.Winner.Lottery.LotterySet, prize.Winner.Lottery.LotteryNumber);
                return new GiftItemDto(prize.Item, new(RewardRoute.WinningLotteryReward, $"{eventId}_{winningGrade}_{set}_{number}"),
                    Text("lottery-server-managed-gift-description", eventDTO.EventDisplayName, prize.Winner.LotteryGrade.GradeName),
                    int.TryParse(prize.ValidateId, CultureInfo.InvariantCulture, out var id) ? id : 0, RewardKeyFactory.ForLotteryWinningPrize((int)winningGrade, eventId, set, number, prize.Item));
            }),
            .. prizes[false].GroupBy(prize => (prize.Item.Type, prize.Item.OptionId)).Select(kind => new GiftItemDto(
                new(kind.Key.Type, kind.Sum(prize => prize.Item.Amount), kind.Key.OptionId), new(RewardRoute.WinningLotteryReward, $"{eventId}_{(int)winningGrade}"),
                Text("lottery-normal-item-gift-description", eventDTO.EventDisplayName, kind.First().Winner.LotteryGrade.GradeName, kind.Count()))),
        ]);
        Analytics.WinningLotteryGrade(winningGrade, winningLotteryDTOs.Count);
        ActionLog.Send(ActionLogType.GetWinningLotteryPrize, string.Create(CultureInfo.InvariantCulture, $"{eventId},{(int)winningGrade},{winningLotteryDTOs.Count}"));
        return Task.CompletedTask;
    }

    static string Text(string key, params object[] values) => string.Format(CultureInfo.CurrentCulture, LocalizedText.Get(key), values);
}
