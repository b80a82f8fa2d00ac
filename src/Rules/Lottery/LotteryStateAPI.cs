namespace Ostra;

/// <summary>When the player may next get a ticket of the lottery. A new player may at once.</summary>
public static class LotteryStateAPI
{
    public static void InitializeLotteryState()
    {
        if (Player.PlayerLotteryState is not null) return;
        var longAgo = TimeUtility.FormatDate(0);
        Store.Save(new PlayerLotteryStateRecord
        {
            Id = 1, NextDailyLoginLotteryWithGoldPassValidateAt = longAgo, NextDailyAdRewardLotteryValidateAt = longAgo, NextDailyAnalyticsValidateAt = longAgo,
        });
    }

    public static DateTime GetNextLoginLotteryTime() => TimeUtility.Parse(State.NextDailyLoginLotteryWithGoldPassValidateAt);
    public static DateTime GetNextAdRewardLotteryTime() => TimeUtility.Parse(State.NextDailyAdRewardLotteryValidateAt);
    public static DateTime GetNextAnalyticsTime() => TimeUtility.Parse(State.NextDailyAnalyticsValidateAt);

    public static void SetNextLoginLotteryTime(DateTime time) =>
        Change(state => state.NextDailyLoginLotteryWithGoldPassValidateAt = TimeUtility.FormatDate(time));
    public static void SetNextAdRewardLotteryTime(DateTime time) =>
        Change(state => state.NextDailyAdRewardLotteryValidateAt = TimeUtility.FormatDate(time));
    public static void SetNextAnalyticsTime(DateTime time) =>
        Change(state => state.NextDailyAnalyticsValidateAt = TimeUtility.FormatDate(time));

    public static PlayerParticipatedLotteryEventRecord? GetParticipatedLotteryEvent(int lotteryEventId) =>
        Player.PlayerParticipatedLotteryEventList.Find(row => row.LotteryEventId == lotteryEventId);
    public static LotteryPublishLimitEntity? GetPublishLimit(int publishLimitId) =>
        DataContainers.Instance.Lottery.LotteryPublishLimitList?.Find(row => row.LotteryPublishLimitId == publishLimitId);

    /// <summary>Returns how many more tickets of a raffle the player can hold.</summary>
    public static int GetRoom(int lotteryEventId)
    {
        if (Player.PlayerPublishLimitConfigList.Find(row => row.LotteryEventId == lotteryEventId) is not { } config) return 0;
        return Math.Max(0, (GetPublishLimit(config.PublishLimitId)?.PublishLimitQuantity ?? 0) - CountTickets(lotteryEventId));
    }

    public static int CountTickets(int lotteryEventId) => Player.PlayerLotteryList.Count(row => row.LotteryEventId == lotteryEventId);

    static PlayerLotteryStateRecord State
    {
        get
        {
            InitializeLotteryState();
            return Player.PlayerLotteryState!;
        }
    }

    static void Change(Action<PlayerLotteryStateRecord> change) => Store.Change(State, change);
}
