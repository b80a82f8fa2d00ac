namespace SharedOutGame.Lottery;

/// <summary>What the game gives to the lottery.</summary>
public sealed record LotteryContext(LotteryPublishListener PublishListener, LotteryDataSource DataSource, LotteryEnvironment Environment);
