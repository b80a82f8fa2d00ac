namespace SharedOutGame.Lottery;

/// <summary>A ticket that the player holds.</summary>
/// <param name="AttachedInfo">Any text that was passed when the ticket was handed out.</param>
public sealed record PossessionLottery(int PossessionLotteryId, Lottery Lottery, PublishCampaign Campaign, DateTime AcquireDateAt,
    string AttachedInfo)
{
    /// <summary>Whether the ticket has been compared with the drawn numbers.</summary>
    public bool IsValidateWinning { get; set; }

    public void MarkValidated() => IsValidateWinning = true;
}

/// <summary>The player's record of an event. Players without tickets have one, too.</summary>
public sealed record ParticipatedLotteryEvent(int ParticipatedLotteryEventId, LotteryEvent LotteryEvent)
{
    /// <summary>Whether the player has seen the results.</summary>
    public bool IsAnnouncedWinning { get; set; }
}

/// <summary>A ticket that won.</summary>
public sealed record WinningLottery(int WinningLotteryId, Lottery Lottery, LotteryGrade LotteryGrade, LotteryPrize LotteryPrize)
{
    /// <summary>Whether the player has received the prize.</summary>
    public bool IsGrantedPrize { get; set; }

    public void MarkGranted() => IsGrantedPrize = true;
}
