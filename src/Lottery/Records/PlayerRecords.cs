namespace SharedOutGame.Lottery;

// The player's rows as the lottery reads and writes them.

/// <summary>A ticket handed to the player.</summary>
public interface LotteryRecord
{
    int LotteryId { get; set; }
    int LotteryEventId { get; set; }
    int LotterySet { get; set; }
    int LotteryNumber { get; set; }
}

/// <summary>How and when the player got a ticket, and whether it has been judged.</summary>
public interface PossessionLotteryRecord
{
    int PossessionLotteryId { get; set; }
    int LotteryId { get; set; }
    bool IsValidateWinning { get; set; }
    int CampaignId { get; set; }
    string AcquireDateAt { get; set; }
    string AttachedInfo { get; set; }
}

public interface ParticipatedLotteryEventRecord
{
    int ParticipatedLotteryEventId { get; set; }
    int LotteryEventId { get; set; }
    bool IsAnnouncedWinning { get; set; }
}

/// <summary>How many tickets the player can get in an event.</summary>
public interface PublishLimitConfigRecord
{
    int PublishLimitConfigId { get; set; }
    int LotteryEventId { get; set; }
    int PublishLimitId { get; set; }
}

/// <summary>A ticket that won.</summary>
public interface WinningLotteryRecord
{
    int WinningLotteryId { get; set; }
    int LotteryId { get; set; }
    int GradeId { get; set; }
    int PrizeId { get; set; }
    bool IsGrantedPrize { get; set; }
}
