namespace SharedOutGame.Lottery;

/// <summary>What only the game can do: its dates, showing results, granting prizes.</summary>
public interface LotteryEnvironment
{
    DateTime ParseDate(string text);
    /// <summary><see cref="ParseDate"/> reads it back to the same moment.</summary>
    string FormatDate(DateTime date);

    /// <summary>Ends when the player has seen the results.</summary>
    Task PresentWinningResultAsync(EventWinningResult result, CancellationToken cancellation);

    /// <summary>Gives the prizes of these winning tickets of one grade, in the moment in which they are noted as given.</summary>
    void GrantGradePrizes(LotteryEventInfo lotteryEvent, WinningGrade grade, IReadOnlyList<WinningLotteryInfo> winners);
}

public interface LotteryPublishListener
{
    /// <summary>The player has just been handed these tickets.</summary>
    void OnPublished(int lotteryEventId, PublishCampaignInfo publishCampaign, IReadOnlyList<PossessionLotteryInfo> lotteries);
}
