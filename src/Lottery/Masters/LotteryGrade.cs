/*
 * Describes what can be won in a raffle: a grade ties an event to the condition for winning, and a
 * prize ties a grade to its items. Names and item values are checked as the records are created.
 */
namespace SharedOutGame.Lottery;

/// <summary>One of an event's prizes, from first to sixth, and what wins it.</summary>
public sealed record LotteryGrade(int LotteryGradeId, LotteryEvent LotteryEvent, WinningCondition WinningCondition,
    WinningGrade WinningGrade, string GradeName)
{
    public string GradeName { get; } = ArgumentCheck.NotNullOrEmpty(GradeName, "LotteryGrade.GradeName");
}

public sealed record LotteryPrize(int LotteryPrizeId, LotteryEvent LotteryEvent, LotteryGrade LotteryGrade,
    LotteryPrizeItemSet PrizeItemSet);

public sealed record LotteryPrizeItemSet(int LotteryPrizeItemSetId, IReadOnlyList<LotteryPrizeItem> Items);

/// <summary>
/// The properties are declared again so that the checks run on construction, and without setters a
/// with expression can't get past them. Zero passes.
/// </summary>
public sealed record LotteryPrizeItem(int ItemType, int ItemId, int ItemQuantity, string ItemOptionId, bool IsCoreReward)
{
    public int ItemType { get; } = ArgumentCheck.AtLeast(0, ItemType, "ItemType.Type");
    public int ItemId { get; } = ArgumentCheck.AtLeast(0, ItemId, "ItemID.ID");
    public int ItemQuantity { get; } = ArgumentCheck.AtLeast(0, ItemQuantity, "ItemQuantity.ItemQuantity");
    public string ItemOptionId { get; } = ArgumentCheck.NotNull(ItemOptionId, "ItemOptionID.ID");
}
