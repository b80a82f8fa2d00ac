namespace SharedOutGame.Lottery;

/// <summary>What only the game can do: its dates, showing results, granting prizes.</summary>
public interface LotteryEnvironment
{
    DateTime ParseDate(string text);
    /// <summary><see cref="ParseDate"/> reads it back to the same moment.</summary>
    string FormatDate(DateTime date);

    /// <summary>Ends when the player has seen the results.</summary>
    Task PresentWinningResultAsync(
        LotteryEventInfo dto, IReadOnlyDictionary<WinningGrade, (LotteryGradeInfo Grade, LotteryPrizeInfo Prize, IReadOnlyList<WinningLotteryInfo> Winners)> winningLotteryDTOs, CancellationToken cancellation);

    /// <summary>Ends when the player has the prizes of these winning tickets of one grade.</summary>
    Task GrantGradePrizesAsync(LotteryEventInfo eventDTO, WinningGrade winningGrade, IReadOnlyList<WinningLotteryInfo> winningLotteryDTOs, CancellationToken cancellation);
}

public interface LotteryPublishListener
{
    /// <summary>The player has just been handed these tickets.</summary>
    void OnPublished(int lotteryEventId, PublishCampaignInfo publishCampaign, IReadOnlyList<PossessionLotteryInfo> lotteries);
}
