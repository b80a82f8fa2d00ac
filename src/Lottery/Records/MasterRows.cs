/*
 * Declares the read-only rows from which an event is put together, without any behaviour. The rows
 * refer to each other by id: a grade names its event and its winning condition, a condition names
 * a winning number set, and a prize names its event, its grade and a set of items. Values stay
 * plain integers and strings here, so ranges and meanings are kept by types such as
 * LotteryMaximumLimit and WinningGrade.
 */
namespace SharedOutGame.Lottery;

// The master rows that define lottery events. Rows with the same set id together form that set.

public interface LotteryEventMaster
{
    int LotteryEventId { get; }
    string EventDisplayName { get; }
    int MaxSet { get; }
    int MaxNumber { get; }
    string DistributionStartDateTime { get; }
    string DistributionEndDateTime { get; }
    string PresentationStartDateTime { get; }
    string PresentationEndDateTime { get; }
    int DefaultPublishLimitId { get; }
    int LotteryPublishMaxLimit { get; }
    int LotteryOptionSetId { get; }
}

public interface LotteryGradeMaster
{
    int LotteryGradeId { get; }
    int LotteryEventId { get; }
    int LotteryWinningConditionId { get; }
    /// <summary>
    /// 1 to 6, the values of the enum WinningGrade.
    /// </summary>
    int WinningGrade { get; }
    string GradeDisplayName { get; }
}

public interface WinningConditionMaster
{
    int LotteryWinningConditionId { get; }
    /// <summary>
    /// 1 to 5, the values of the enum with this name.
    /// </summary>
    int WinningConditionLogicType { get; }
    int WinningConditionLogicId { get; }
    int LotteryWinningNumberSetId { get; }
    string DisplayExplain { get; }
}

public interface WinningNumberSetMaster
{
    int LotteryWinningNumberSetId { get; }
    int LotterySet { get; }
    int LotteryNumber { get; }
}

public interface PartialMatchLogicMaster
{
    int LotteryPartialMatchLogicId { get; }
    /// <summary>
    /// 1 is Number and 2 is Set, as in LotteryPartialMatchTargetType.
    /// </summary>
    int PartialMatchTargetType { get; }
    /// <summary>
    /// 1 is First and 2 is Last, as in LotteryPartialMatchDirectionType.
    /// </summary>
    int PartialMatchDirectionType { get; }
    int LotteryPartialMatchDigitId { get; }
}

public interface PartialMatchDigitMaster
{
    int LotteryPartialMatchDigitId { get; }
    int PartialMatchDigitCount { get; }
}

public interface LotteryPrizeMaster
{
    int LotteryPrizeId { get; }
    int LotteryEventId { get; }
    int LotteryGradeId { get; }
    int LotteryPrizeItemSetId { get; }
}

public interface LotteryPrizeItemMaster
{
    int LotteryPrizeItemSetId { get; }
    int ItemType { get; }
    int ItemId { get; }
    int ItemQuantity { get; }
    string OptionId { get; }
    bool IsCoreReward { get; }
}

public interface LotteryOptionSetMaster
{
    int LotteryOptionSetId { get; }
    int LotterySet { get; }
    string OptionId { get; }
}

public interface PublishLimitMaster
{
    int LotteryPublishLimitId { get; }
    int PublishLimitQuantity { get; }
}

public interface PublishCampaignMaster
{
    int LotteryPublishCampaignId { get; }
    string CampaignDisplayName { get; }
}
