using System.Globalization;
using SharedOutGame.Lottery;

namespace Ostra.Stores;

/// <summary>The rows of the master data that say how many tickets a player may hold.</summary>
public enum PublishLimitKind { Normal = 1, HasGoldPass = 2 }

/// <summary>The game's own rules for the raffle: whether there is one, and what players receive tickets for.</summary>
public sealed class LotteryModel
{
    static readonly LotteryGameAdapter Adapter = new();

    public bool IsEnabled { get; private set; }

    /// <summary>The current event, as of the last <see cref="Reload"/>.</summary>
    public LotteryPrizeListInfo? CurrentPrizeList { get; private set; }
    /// <summary>The player's tickets for the current event, and how many they can hold, when last loaded. Null if there is no event.</summary>
    public PossessionListInfo? Possession { get; private set; }

    /// <summary>Connects the lottery library to the game, and creates the player's records for new events in the master data.</summary>
    public static void SetUp() => RecordStore.Instance.InTransaction(() => LotteryFacade.Setup(new(Adapter, Adapter, Adapter)));

    static bool IsSwitchedOn => CommonConstants.GetInt("lottery_enable_function") == 1;

    /// <summary>
    /// Returns the id of the current raffle if a ticket counts in it now, or else 0. While the raffle hands out tickets, all tickets
    /// count. After that, only tickets for this raffle do, and only from sources for which <see cref="EndsWithDistribution"/> is false.
    /// </summary>
    /// <param name="route">How the ticket is received.</param>
    public static int FindRaffleFor(int lotteryEvent, DateTime now, RewardRoute route = default)
    {
        if (!IsSwitchedOn) return 0;
        SetUp();
        if (LotteryFacade.FindCurrentEvent(now) is not { } on) return 0;
        var isPromised = on.LotteryEventId == lotteryEvent && !EndsWithDistribution(route);
        return on.DistributionPeriod.Contains(now) || isPromised ? on.LotteryEventId : 0;
    }

    /// <summary>
    /// Whether tickets from this source are only given while the event hands them out: those from
    /// missions, the market and videos. If they are collected later, they are for the next raffle.
    /// </summary>
    static bool EndsWithDistribution(RewardRoute route) => route is RewardRoute.MissionDailyReward or RewardRoute.MissionMainReward
        or RewardRoute.MissionLimitedReward or RewardRoute.BuyShopItem or RewardRoute.LotteryAdReward;

    public void Reload(DateTime now)
    {
        IsEnabled = IsSwitchedOn;
        if (!IsEnabled) return;
        SetUp();
        CurrentPrizeList = LotteryFacade.GetCurrentEventPrizeList(now);
        Possession = CurrentPrizeList is null ? null : LotteryFacade.GetPossessionList(EventId);
        ReportDailyPossession(now);
    }

    int EventId => CurrentPrizeList!.LotteryEvent.LotteryEventId;

    static DateTime NextResetTime(DateTime now) => TimeUtility.FromSeconds(TimeUtility.NextDayChangeAfter(TimeUtility.ToSeconds(now)));

    void ReportDailyPossession(DateTime now)
    {
        if (Possession is null || LotteryStateAPI.GetNextAnalyticsTime() > now) return;
        Analytics.HasLottery(Possession.PossessionLotteries.Count);
        LotteryStateAPI.SetNextAnalyticsTime(NextResetTime(now));
    }

    public static bool IsWinningAnnounced(int lotteryEvent) =>
        LotteryStateAPI.GetParticipatedLotteryEvent(lotteryEvent) is { IsAnnouncedWinning: true };

    /// <summary>Checks all tickets and grants all prizes before it shows the results.</summary>
    public async Task ValidateWinningsAsync(DateTime now, CancellationToken cancellation)
    {
        if (!IsEnabled) return;
        LotteryFacade.ValidateWinning(now);
        LotteryFacade.GrantWinningPrizes(now);
        await LotteryFacade.PresentWinningResult(now, cancellation);
    }

    // Passes and videos

    /// <summary>How many tickets a player with a VIP pass can hold, gold or platinum.</summary>
    public static int GoldPassPublishLimit => LotteryStateAPI.GetPublishLimit((int)PublishLimitKind.HasGoldPass)?.PublishLimitQuantity ?? 0;

    public void ApplyGoldPassPublishLimit(bool hasGoldPass)
    {
        var limit = (int)(hasGoldPass ? PublishLimitKind.HasGoldPass : PublishLimitKind.Normal);
        if (!IsEnabled || Possession is null || Possession.PublishLimit.PublishLimitId == limit) return;
        LotteryFacade.ChangePublishLimit(EventId, limit);
        Possession = LotteryFacade.GetPossessionList(EventId);
    }

    bool IsDistributing(DateTime now)
    {
        if (!IsEnabled || CurrentPrizeList?.LotteryEvent is not { } on) return false;
        return on.DistributionStartAt <= now && now < on.DistributionEndAt;
    }

    public bool IsGoldPassDailyRewardAvailable(bool hasGoldPass, DateTime now) =>
        hasGoldPass && IsDistributing(now) && TimeUtility.HasDayCome(LotteryStateAPI.GetNextLoginLotteryTime());
    public bool IsAdRewardAvailable(DateTime now) => IsDistributing(now) && IsVideoLeftToday;
    static bool IsVideoLeftToday => TimeUtility.HasDayCome(LotteryStateAPI.GetNextAdRewardLotteryTime());

    public void GrantGoldPassDailyReward(DateTime now) => RecordStore.Instance.InTransaction(() =>
    {
        var text = CommonTexts.GetText("lottery_gold_pass_daily_reward_description");
        GiftBoxStore.Put([new(new(ItemType.Lottery, GoldPassConstants.GetInt("lottery_gold_pass_daily_count"),
            EventId.ToString(CultureInfo.InvariantCulture)),
            new(RewardRoute.LotteryGoldPassDailyReward, EventId),
            text.Length > 0 ? text : LocalizedText.Get("lottery-model-send-gold-pass-daily-reword-description"))]);
        LotteryStateAPI.SetNextLoginLotteryTime(NextResetTime(now));
    });

    /// <summary>
    /// Gives the tickets for a video that was watched. Tickets without room, or after the event has stopped handing them out, are for the next raffle.
    /// </summary>
    public void RequestAdReward(DateTime now)
    {
        if (!IsEnabled || CurrentPrizeList is null || !IsVideoLeftToday) return;
        RecordStore.Instance.InTransaction(() =>
        {
            InventoryStore.Instance.Add([new(new(ItemType.Lottery, CommonConstants.GetInt("lottery_ad_reward_count"),
                EventId.ToString(CultureInfo.InvariantCulture)), new(RewardRoute.LotteryAdReward, EventId))], sendLog: true);
            LotteryStateAPI.SetNextAdRewardLotteryTime(NextResetTime(now));
        });
    }

    // Tickets

    // Tickets from missions, the market and videos are only given while the event hands them out. All other
    // tickets are promised: players can still receive them later, until the event is over.
    public void PublishGoldPassDaily(int lotteryEvent, int quantity) =>
        Publish(LotteryCampaign.GoldPassDaily, lotteryEvent, quantity, isPromised: true);
    public void PublishCompensationReward(int lotteryEvent, int quantity) =>
        Publish(LotteryCampaign.CompensationReward, lotteryEvent, quantity, isPromised: true);
    public void PublishMissionReward(int lotteryEvent, int quantity) =>
        Publish(LotteryCampaign.MissionReward, lotteryEvent, quantity, isPromised: false);
    public void PublishShopReward(int lotteryEvent, int quantity) =>
        Publish(LotteryCampaign.ShopReward, lotteryEvent, quantity, isPromised: false);
    public void PublishAdReward(int lotteryEvent, int quantity) =>
        Publish(LotteryCampaign.AdReward, lotteryEvent, quantity, isPromised: false);

    void Publish(LotteryCampaign campaign, int lotteryEvent, int quantity, bool isPromised)
    {
        if (!IsEnabled) return;
        var result = isPromised ? LotteryFacade.Publish(lotteryEvent, (int)campaign, quantity, TimeUtility.Now)
            : LotteryFacade.PublishInDistributionPeriod(lotteryEvent, (int)campaign, quantity, TimeUtility.Now);
        if (!result.IsPublished) Log.Debug($"{campaign}: none of {result.RequestCount} tickets was given");
    }
}
