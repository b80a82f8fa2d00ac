namespace SharedOutGame.Lottery;

/// <summary>
/// Access to the game's tables. Each list is the whole table as it is now, in a stable order. The next
/// id and all higher ones are free. Saving replaces the records with the same ids and adds the others.
/// </summary>
public interface LotteryDataSource
{
    /// <summary>Runs the action as one transaction: if it fails, nothing is saved.</summary>
    void InTransaction(Action changes);

    IReadOnlyList<PublishLimitMaster> PublishLimits { get; }
    IReadOnlyList<LotteryEventMaster> LotteryEvents { get; }
    IReadOnlyList<PublishCampaignMaster> PublishCampaigns { get; }
    IReadOnlyList<LotteryPrizeMaster> LotteryPrizes { get; }
    IReadOnlyList<LotteryPrizeItemMaster> LotteryPrizeItems { get; }
    IReadOnlyList<LotteryGradeMaster> LotteryGrades { get; }
    IReadOnlyList<LotteryOptionSetMaster> LotteryOptionSets { get; }
    IReadOnlyList<WinningConditionMaster> WinningConditions { get; }
    IReadOnlyList<WinningNumberSetMaster> WinningNumberSets { get; }
    IReadOnlyList<PartialMatchLogicMaster> PartialMatchLogics { get; }
    IReadOnlyList<PartialMatchDigitMaster> PartialMatchDigits { get; }

    IReadOnlyList<PublishLimitConfigRecord> PublishLimitConfigs { get; }
    IReadOnlyList<LotteryRecord> Lotteries { get; }
    IReadOnlyList<PossessionLotteryRecord> PossessionLotteries { get; }
    IReadOnlyList<ParticipatedLotteryEventRecord> ParticipatedLotteryEvents { get; }
    IReadOnlyList<WinningLotteryRecord> WinningLotteries { get; }

    int NextPublishLimitConfigId { get; }
    int NextLotteryId { get; }
    int NextPossessionLotteryId { get; }
    int NextWinningLotteryId { get; }
    int NextParticipatedLotteryEventId { get; }

    void SavePublishLimitConfig(PublishLimitConfigRecord record);
    void SaveLotteries(IReadOnlyList<LotteryRecord> records);
    void SavePossessionLotteries(IReadOnlyList<PossessionLotteryRecord> records);
    void SaveParticipatedLotteryEvents(IReadOnlyList<ParticipatedLotteryEventRecord> records);
    void SaveWinningLotteries(IReadOnlyList<WinningLotteryRecord> records);
}
