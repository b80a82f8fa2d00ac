/*
 * Copies the lottery's domain objects into records that are handed to the game. Most records have
 * a constructor that takes the domain object and passes its values to the primary constructor, and
 * nested objects are converted by their own constructors, so one call converts a whole tree. The
 * values are those of the moment of copying: marking a ticket as judged or granted later doesn't
 * change an info made before.
 */
namespace SharedOutGame.Lottery;

// What the library returns: plain copies that a screen can keep.

public sealed record LotteryEventInfo(
    int LotteryEventId, DateTime DistributionStartAt, DateTime DistributionEndAt, DateTime PresentationStartAt, DateTime PresentationEndAt,
    string EventDisplayName, int MaxSetValue, int MaxNumberValue, LotteryOptionSetInfo LotteryOptionSet)
{
    /// <summary>
    /// Flattens the two periods and the upper limits into plain values, so that a caller needs none
    /// of the domain types for them.
    /// </summary>
    public LotteryEventInfo(LotteryEvent from) : this(
        from.LotteryEventId, from.DistributionPeriod.StartAt, from.DistributionPeriod.EndAt, from.PresentationPeriod.StartAt,
        from.PresentationPeriod.EndAt,
        from.EventDisplayName, from.MaximumLimit.MaxSetValue, from.MaximumLimit.MaxNumberValue, new(from.LotteryOptionSet))
    { }
}

public sealed record LotteryOptionSetInfo(int LotteryOptionSetId, IReadOnlyDictionary<int, string> Options)
{
    /// <summary>
    /// Passes on the dictionary that Options returns, without making a new one.
    /// </summary>
    public LotteryOptionSetInfo(LotteryOptionSet from) : this(from.LotteryOptionSetId, from.Options) { }
}

public sealed record LotteryInfo(int LotteryId, int LotterySet, int LotteryNumber, LotteryEventInfo LotteryEvent)
{
    public LotteryInfo(Lottery from) : this(from.LotteryId, from.LotterySet, from.LotteryNumber, new(from.LotteryEvent)) { }
}

public sealed record LotteryGradeInfo(int LotteryGradeId, LotteryEventInfo LotteryEvent, WinningConditionInfo WinningCondition,
    WinningGrade WinningGrade, string GradeName)
{
    /// <summary>
    /// The grade carries its own copy of the event, made anew for each grade.
    /// </summary>
    public LotteryGradeInfo(LotteryGrade from)
        : this(from.LotteryGradeId, new(from.LotteryEvent), new(from.WinningCondition), from.WinningGrade, from.GradeName) { }
}

/// <param name="PartialMatch">Null unless only some digits have to match.</param>
public sealed record WinningConditionInfo(
    int WinningConditionId, WinningConditionLogicType LogicType, int LogicId, WinningNumberSetInfo? WinningNumberSet,
    PartialMatchInfo? PartialMatch, string DisplayExplain)
{
    /// <summary>
    /// Both optional parts depend on the condition: the numbers stay null until a draw is stored,
    /// and PartialMatch is null for a full match, because GetJudgeAs returns null if the judge is
    /// of another type.
    /// </summary>
    public WinningConditionInfo(WinningCondition from) : this(
        from.WinningConditionId, from.LogicType, from.LogicId, from.WinningNumberSet is { } numbers ? new(numbers) : null,
        from.GetJudgeAs<PartialMatchJudge>() is { } judge ? new(judge) : null, from.DisplayExplain)
    { }
}

public sealed record PartialMatchInfo(int PartialMatchLogicId, LotteryPartialMatchTargetType Target,
    LotteryPartialMatchDirectionType Direction, int Digit)
{
    public PartialMatchInfo(PartialMatchJudge from) : this(from.PartialMatchLogicId, from.Target, from.Direction, from.Digit) { }
}

public sealed record WinningNumberSetInfo(int WinningNumberSetId, IReadOnlyList<(int Set, int Number)> Numbers)
{
    /// <summary>
    /// Converts each pair to plain integers and keeps the order of the drawn numbers.
    /// </summary>
    public WinningNumberSetInfo(WinningNumberSet from)
        : this(from.WinningNumberSetId, [.. from.Numbers.Select(pair => ((int)pair.Set, (int)pair.Number))]) { }
}

public sealed record LotteryPrizeInfo(int LotteryPrizeId, LotteryGradeInfo LotteryGrade, LotteryEventInfo LotteryEvent,
    LotteryPrizeItemSetInfo PrizeItemSet)
{
    /// <summary>
    /// The event is converted twice, once within the grade and once for the prize itself. The two
    /// copies have equal ids but are separate objects.
    /// </summary>
    public LotteryPrizeInfo(LotteryPrize from)
        : this(from.LotteryPrizeId, new(from.LotteryGrade), new(from.LotteryEvent), new(from.PrizeItemSet)) { }
}

public sealed record LotteryPrizeItemSetInfo(int LotteryPrizeItemSetId, IReadOnlyList<LotteryPrizeItem> Items)
{
    /// <summary>
    /// Makes a new list, but the items in it are passed on as they are.
    /// </summary>
    public LotteryPrizeItemSetInfo(LotteryPrizeItemSet from) : this(from.LotteryPrizeItemSetId, [.. from.Items]) { }
}

public sealed record LotteryPrizeListInfo(LotteryEventInfo LotteryEvent, IReadOnlyList<LotteryPrizeInfo> Prizes)
{
    /// <summary>
    /// Converts the prizes at once, so the sequence is read here and not when a screen uses the
    /// list.
    /// </summary>
    public LotteryPrizeListInfo(LotteryEvent lotteryEvent, IEnumerable<LotteryPrize> prizes)
        : this(new(lotteryEvent), [.. prizes.Select(prize => new LotteryPrizeInfo(prize))]) { }
}

public sealed record PublishCampaignInfo(int CampaignId, string CampaignDisplayName)
{
    public PublishCampaignInfo(PublishCampaign from) : this(from.CampaignId, from.CampaignDisplayName) { }
}

public sealed record PublishLimitInfo(int PublishLimitId, int LimitValue);

public sealed record PossessionLotteryInfo(
    int PossessionLotteryId, LotteryInfo Lottery, int CampaignId, string CampaignDisplayName, DateTime AcquireDateAt,
    bool IsValidateWinning, string AttachedInfo)
{
    /// <summary>
    /// Flattens the campaign to its id and name. IsValidateWinning is only meaningful if the ticket
    /// was loaded with it: in the list from GetPossessionList it is always false.
    /// </summary>
    public PossessionLotteryInfo(PossessionLottery from) : this(
        from.PossessionLotteryId, new(from.Lottery), from.Campaign.CampaignId, from.Campaign.CampaignDisplayName, from.AcquireDateAt,
        from.IsValidateWinning, from.AttachedInfo)
    { }
}

public sealed record PossessionListInfo(LotteryEventInfo LotteryEvent, IReadOnlyList<PossessionLotteryInfo> PossessionLotteries,
    PublishLimitInfo PublishLimit);

public sealed record WinningLotteryInfo(int WinningLotteryId, LotteryInfo Lottery, LotteryGradeInfo LotteryGrade,
    LotteryPrizeInfo LotteryPrize)
{
    /// <summary>
    /// The granted flag is no primary constructor parameter, so it is set after the chained call.
    /// Infos passed to GrantGradePrizes are made before the tickets are marked and still say false.
    /// </summary>
    public WinningLotteryInfo(WinningLottery from)
        : this(from.WinningLotteryId, new(from.Lottery), new(from.LotteryGrade),
            new(from.LotteryPrize)) => IsGrantedPrize = from.IsGrantedPrize;

    /// <summary>
    /// Setting this changes only the copy. What gets saved is the flag of the WinningLottery.
    /// </summary>
    public bool IsGrantedPrize { get; set; }
}
