namespace SharedOutGame.Lottery;

/// <summary>A ticket that the player holds.</summary>
/// <param name="AttachedInfo">Whatever the giver wrote on it.</param>
public sealed record PossessionLottery(int PossessionLotteryId, Lottery Lottery, PublishCampaign Campaign, DateTime AcquireDateAt,
    string AttachedInfo)
{
    /// <summary>It has been compared with the drawn numbers.</summary>
    public bool IsValidateWinning { get; set; }

    public void MarkValidated() => IsValidateWinning = true;
}

/// <summary>An event in which the player took part.</summary>
public sealed record ParticipatedLotteryEvent(int ParticipatedLotteryEventId, LotteryEvent LotteryEvent)
{
    /// <summary>Its results have been shown to the player.</summary>
    public bool IsAnnouncedWinning { get; set; }
}

/// <summary>A ticket that won.</summary>
public sealed record WinningLottery(int WinningLotteryId, Lottery Lottery, LotteryGrade LotteryGrade, LotteryPrize LotteryPrize)
{
    /// <summary>The prize has been handed over.</summary>
    public bool IsGrantedPrize { get; set; }

    public void MarkGranted() => IsGrantedPrize = true;
}
