using SharedOutGame.Lottery;

namespace Ostra.Stores;

/// <summary>The game's own rules of the lottery: whether there is one, and what tickets are given for.</summary>
public sealed class LotteryModel
{
    static readonly LotteryGameAdapter Adapter = new();

    public bool IsEnabled { get; private set; }

    /// <summary>The event that is on, as of the last <see cref="Reload"/>.</summary>
    public LotteryPrizeListInfo? CurrentPrizeList { get; private set; }
    /// <inheritdoc cref="CurrentPrizeList"/>
    public PossessionListInfo? Possession { get; private set; }

    /// <summary>Makes the game known to the lottery, with whatever events the master data has by now.</summary>
    public static void SetUp() => RecordStore.Instance.Together(() => LotteryFacade.Setup(new(Adapter, Adapter, Adapter)));

    static bool IsSwitchedOn => CommonConstants.GetInt("lottery_enable_function") == 1;

    /// <summary>The event that hands out tickets; 0 for none.</summary>
    public static int FindDistributingId(DateTime now)
    {
        if (!IsSwitchedOn) return 0;
        SetUp();
        return LotteryFacade.FindCurrentEvent(now) is { } on && on.DistributionPeriod.Contains(now) ? on.LotteryEventId : 0;
    }

    public void Reload(DateTime now)
    {
        IsEnabled = IsSwitchedOn;
        if (!IsEnabled) return;
        SetUp();
        CurrentPrizeList = LotteryFacade.GetCurrentEventPrizeList(now);
        Possession = CurrentPrizeList is null ? null : LotteryFacade.GetPossessionList(CurrentPrizeList.LotteryEvent.LotteryEventId);
    }

    // Those that were promised come whenever they are received; others only while the event hands out tickets.
    public void PublishGoldPassDaily(int lotteryEvent, int quantity) => Publish(LotteryCampaign.GoldPassDaily, lotteryEvent, quantity, isPromised: true);
    public void PublishCompensationReward(int lotteryEvent, int quantity) => Publish(LotteryCampaign.CompensationReward, lotteryEvent, quantity, isPromised: true);
    public void PublishMissionReward(int lotteryEvent, int quantity) => Publish(LotteryCampaign.MissionReward, lotteryEvent, quantity, isPromised: false);
    public void PublishShopReward(int lotteryEvent, int quantity) => Publish(LotteryCampaign.ShopReward, lotteryEvent, quantity, isPromised: false);

    void Publish(LotteryCampaign campaign, int lotteryEvent, int quantity, bool isPromised)
    {
        if (!IsEnabled) return;
        var result = isPromised ? LotteryFacade.Publish(lotteryEvent, (int)campaign, quantity, TimeUtility.Now)
            : LotteryFacade.PublishInDistributionPeriod(lotteryEvent, (int)campaign, quantity, TimeUtility.Now);
        if (!result.IsPublished) Log.Debug($"{campaign}: none of {result.RequestCount} tickets was given");
    }
}
