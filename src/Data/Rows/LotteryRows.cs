/*
 * Ties our lottery rows to the types of the lottery module. Master rows only declare the matching
 * type, while the player's records also have a constructor that copies a record of the module
 * value by value. A value that is missing from such a constructor keeps its default in the new
 * row, so a new column has to be added there too.
 */
using SharedOutGame.Lottery;

namespace Ostra.Data;

// Rows that the lottery module reads and writes. Its records are copied into ours to be stored.

partial class LotteryEventEntity : LotteryEventMaster;
partial class LotteryGradeEntity : LotteryGradeMaster;
partial class LotteryOptionSetEntity : LotteryOptionSetMaster;
partial class LotteryPartialMatchDigitEntity : PartialMatchDigitMaster;
partial class LotteryPartialMatchLogicEntity : PartialMatchLogicMaster;
partial class LotteryPrizeItemSetEntity : LotteryPrizeItemMaster;
partial class LotteryPrizesEntity : LotteryPrizeMaster;
partial class LotteryPublishCampaignEntity : PublishCampaignMaster;
partial class LotteryPublishLimitEntity : PublishLimitMaster;
partial class LotteryWinningConditionEntity : WinningConditionMaster;
partial class LotteryWinningNumberSetEntity : WinningNumberSetMaster;

partial class PlayerLotteryRecord : LotteryRecord
{
    /// <summary>
    /// Has to be written out, because the copying constructor below removes the implicit one;
    /// without it, no empty row could be created.
    /// </summary>
    public PlayerLotteryRecord() { }

    /// <summary>
    /// Also accepts a PlayerLotteryRecord, as that is a LotteryRecord too, and then makes a second,
    /// separate row.
    /// </summary>
    public PlayerLotteryRecord(LotteryRecord other)
    {
        LotteryId = other.LotteryId;
        LotteryEventId = other.LotteryEventId;
        LotterySet = other.LotterySet;
        LotteryNumber = other.LotteryNumber;
    }
}

partial class PlayerPossessionLotteryRecord : PossessionLotteryRecord
{
    public PlayerPossessionLotteryRecord() { }

    public PlayerPossessionLotteryRecord(PossessionLotteryRecord other)
    {
        PossessionLotteryId = other.PossessionLotteryId;
        LotteryId = other.LotteryId;
        // Copied as it stands now. Setting it on other afterwards doesn't change this row.
        IsValidateWinning = other.IsValidateWinning;
        CampaignId = other.CampaignId;
        AcquireDateAt = other.AcquireDateAt;
        AttachedInfo = other.AttachedInfo;
    }
}

partial class PlayerParticipatedLotteryEventRecord : ParticipatedLotteryEventRecord
{
    public PlayerParticipatedLotteryEventRecord() { }

    public PlayerParticipatedLotteryEventRecord(ParticipatedLotteryEventRecord other)
    {
        ParticipatedLotteryEventId = other.ParticipatedLotteryEventId;
        LotteryEventId = other.LotteryEventId;
        // Carries over whether the result was announced; left out, a stored event would count as
        // not announced.
        IsAnnouncedWinning = other.IsAnnouncedWinning;
    }
}

partial class PlayerPublishLimitConfigRecord : PublishLimitConfigRecord
{
    public PlayerPublishLimitConfigRecord() { }

    public PlayerPublishLimitConfigRecord(PublishLimitConfigRecord other)
    {
        PublishLimitConfigId = other.PublishLimitConfigId;
        LotteryEventId = other.LotteryEventId;
        PublishLimitId = other.PublishLimitId;
    }
}

partial class PlayerWinningLotteryRecord : WinningLotteryRecord
{
    public PlayerWinningLotteryRecord() { }

    public PlayerWinningLotteryRecord(WinningLotteryRecord other)
    {
        WinningLotteryId = other.WinningLotteryId;
        LotteryId = other.LotteryId;
        GradeId = other.GradeId;
        PrizeId = other.PrizeId;
        // Must be copied along with the ids, or a prize already granted would be stored as still
        // open.
        IsGrantedPrize = other.IsGrantedPrize;
    }
}
