/*
 * Builds prizes from the master rows, joining each with its event, its grade and its item set. Get
 * and GetByEvent both go through Make, so a prize whose grade is missing throws in either, while
 * an item set id without rows only gives a prize without items.
 */
namespace SharedOutGame.Lottery;

public static class LotteryPrizeRepository
{
    public static LotteryPrize Get(int eventId, int gradeId)
    {
        // If an event has several prizes for one grade, the first in table order is taken.
        var prize = LotteryPorts.DataSource.LotteryPrizes.FirstOrDefault(row => row.LotteryEventId == eventId && row.LotteryGradeId == gradeId)
            ?? throw new LotteryDataMismatchException($"gradeId: {gradeId} is not found. used on Prizes table. lotteryEventId: {eventId}");
        return Make(prize, LotteryEventRepository.Get(eventId));
    }

    public static List<LotteryPrize> GetByEvent(int eventId)
    {
        // Looked up once, so that all prizes of the list share one event object.
        var lotteryEvent = LotteryEventRepository.Get(eventId);
        return [.. LotteryPorts.DataSource.LotteryPrizes.Where(row => row.LotteryEventId == eventId)
            .Select(row => Make(row, lotteryEvent))];
    }

    static LotteryPrize Make(LotteryPrizeMaster row, LotteryEvent lotteryEvent)
    {
        var grade = LotteryGradeRepository.Find(row.LotteryEventId, row.LotteryGradeId)
            ?? throw new LotteryDataMismatchException($"gradeId: {row.LotteryGradeId} is not found. used on Prizes table. prizeId: {row.LotteryPrizeId}");
        return new(row.LotteryPrizeId, lotteryEvent, grade, LotteryPrizeItemSetRepository.Get(row.LotteryPrizeItemSetId));
    }
}

public static class LotteryPrizeItemSetRepository
{
    public static LotteryPrizeItemSet Get(int setId) => new(setId,
        [.. LotteryPorts.DataSource.LotteryPrizeItems.Where(row => row.LotteryPrizeItemSetId == setId)
        .Select(row => new LotteryPrizeItem(row.ItemType, row.ItemId, row.ItemQuantity, row.OptionId, row.IsCoreReward))]);
}
