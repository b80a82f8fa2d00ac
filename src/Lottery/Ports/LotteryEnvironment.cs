namespace SharedOutGame.Lottery;

/// <summary>What only the game can do: its dates, showing results, granting prizes.</summary>
public interface LotteryEnvironment
{
    DateTime ParseDate(string text);
    /// <summary><see cref="ParseDate"/> reads it back to the same moment.</summary>
    string FormatDate(DateTime date);

    /// <summary>Ends when the player has seen the results.</summary>
    Task PresentWinningResultAsync(EventWinningResult result, CancellationToken cancellation);

    /// <summary>Grants the prizes of winning tickets of one grade. Runs in the transaction that marks the tickets as granted.</summary>
    void GrantGradePrizes(LotteryEventInfo lotteryEvent, WinningGrade grade, IReadOnlyList<WinningLotteryInfo> winners);
}

public interface LotteryPublishListener
{
    /// <summary>The player has just been handed these tickets.</summary>
    void OnPublished(int lotteryEventId, PublishCampaignInfo publishCampaign, IReadOnlyList<PossessionLotteryInfo> lotteries);
}
