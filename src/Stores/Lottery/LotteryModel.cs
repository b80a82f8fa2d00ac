using System.Globalization;
using SharedOutGame.Lottery;

namespace Ostra.Stores;

/// <summary>The rows of the master data that say how many tickets a player may hold.</summary>
public enum PublishLimitKind { Normal = 1, HasGoldPass = 2 }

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
    public static void SetUp() => RecordStore.Instance.InTransaction(() => LotteryFacade.Setup(new(Adapter, Adapter, Adapter)));

    static bool IsSwitchedOn => CommonConstants.GetInt("lottery_enable_function") == 1;

    /// <summary>Where a ticket counts: in the raffle that hands out tickets; a promised one in its own until that is over. 0 for none.</summary>
    /// <param name="route">On which it comes.</param>
    public static int FindRaffleFor(int lotteryEvent, DateTime now, RewardRoute route = default)
    {
        if (!IsSwitchedOn) return 0;
        SetUp();
        return LotteryFacade.FindCurrentEvent(now) is { } on
            && (on.DistributionPeriod.Contains(now) || on.LotteryEventId == lotteryEvent && !EndsWithDistribution(route)) ? on.LotteryEventId : 0;
    }

    /// <summary>Missions, the market and films only give while the event hands out tickets. What is collected later is for the next.</summary>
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

    /// <summary>First every ticket is judged, then every prize given; only then the player looks on.</summary>
    public async Task ValidateWinningsAsync(DateTime now, CancellationToken cancellation)
    {
        if (!IsEnabled) return;
        LotteryFacade.ValidateWinning(now);
        LotteryFacade.GrantWinningPrizes(now);
        await LotteryFacade.PresentWinningResult(now, cancellation);
    }

    // Passes and films

    /// <summary>So many tickets a player with the pass may hold.</summary>
    public static int GoldPassPublishLimit => LotteryStateAPI.GetPublishLimit((int)PublishLimitKind.HasGoldPass)?.PublishLimitQuantity ?? 0;

    public void ApplyGoldPassPublishLimit(bool hasGoldPass)
    {
        var limit = (int)(hasGoldPass ? PublishLimitKind.HasGoldPass : PublishLimitKind.Normal);
        if (!IsEnabled || Possession is null || Possession.PublishLimit.PublishLimitId == limit) return;
        LotteryFacade.ChangePublishLimit(EventId, limit);
        Possession = LotteryFacade.GetPossessionList(EventId);
    }

    bool IsDistributing(DateTime now) =>
        IsEnabled && CurrentPrizeList?.LotteryEvent is { } on && on.DistributionStartAt <= now && now < on.DistributionEndAt;

    public bool IsGoldPassDailyRewardAvailable(bool hasGoldPass, DateTime now) =>
        hasGoldPass && IsDistributing(now) && TimeUtility.HasDayCome(LotteryStateAPI.GetNextLoginLotteryTime());
    public bool IsAdRewardAvailable(DateTime now) => IsDistributing(now) && IsFilmOfDayLeft;
    static bool IsFilmOfDayLeft => TimeUtility.HasDayCome(LotteryStateAPI.GetNextAdRewardLotteryTime());

    public void GrantGoldPassDailyReward(DateTime now) => RecordStore.Instance.InTransaction(() =>
    {
        var text = CommonTexts.GetText("lottery_gold_pass_daily_reward_description");
        GiftBoxStore.Put([new(new(ItemType.Lottery, GoldPassConstants.GetInt("lottery_gold_pass_daily_count"),
            EventId.ToString(CultureInfo.InvariantCulture)),
            new(RewardRoute.LotteryGoldPassDailyReward, EventId),
            text.Length > 0 ? text : LocalizedText.Get("lottery-model-send-gold-pass-daily-reword-description"))]);
        LotteryStateAPI.SetNextLoginLotteryTime(NextResetTime(now));
    });

    /// <summary>The film has been seen: tickets for which there is no room any more, or no day, are for the next raffle.</summary>
    public void RequestAdReward(DateTime now)
    {
        if (!IsEnabled || CurrentPrizeList is null || !IsFilmOfDayLeft) return;
        RecordStore.Instance.InTransaction(() =>
        {
            InventoryStore.Instance.Add([new(new(ItemType.Lottery, CommonConstants.GetInt("lottery_ad_reward_count"),
                EventId.ToString(CultureInfo.InvariantCulture)), new(RewardRoute.LotteryAdReward, EventId))], sendLog: true);
            LotteryStateAPI.SetNextAdRewardLotteryTime(NextResetTime(now));
        });
    }

    // Tickets

    // Those that were promised come whenever they are received; others only while the event hands out tickets.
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
