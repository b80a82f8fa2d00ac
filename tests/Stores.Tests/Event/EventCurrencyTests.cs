namespace Ostra.Tests.Events;

public sealed class EventCurrencyTests : StoresTest
{
    static CollectingStore Collecting => CollectingStore.Instance;
    static readonly RewardRouteKey Road = new(RewardRoute.StageClear, 1);

    static void OpenCollecting()
    {
        Collecting.Initialize();
    }

    [Fact]
    public void Letters_can_be_collected_up_to_a_daily_limit_that_a_pass_raises_once()
    {
        OpenCollecting();
        Bus.Publish(new CollectItemsAction(95, Road));
        Assert.True(Collecting.CanCollectToday);
        Bus.Publish(new CollectItemsAction(10, Road));
        Bus.Publish(new AddCollectingItemsAction(7, new(RewardRoute.Compensation, 1)));
        Assert.Equal((107, 100, false), (Collecting.HeldItemCount.CurrentValue, Collecting.TodayCollectedCount.CurrentValue, Collecting.CanCollectToday));

        var gifts = GiftBoxStore.ReceivableEntries().Count;
        var bought = Hear(Collecting.VipPassPurchased);
        for (var tries = 0; tries < 2; tries++) Bus.Publish(new GrantCollectingVipPassAction(1, CollectingVipStatus.Gold));
        Assert.Equal((1, 200, true), (bought.Count, Collecting.DailyLimit, Collecting.CanCollectToday));
        Assert.InRange(GiftBoxStore.ReceivableEntries().Count - gifts, 0, IapProductAPI.GetProductItems(431).Count);

        Reload();
        Pass(86400);
        OpenCollecting();
        Assert.Equal((107, 0), (Collecting.HeldItemCount.CurrentValue, Collecting.TodayCollectedCount.CurrentValue));
    }

    [Fact]
    public void A_video_ad_brings_letters_a_few_times_a_day()
    {
        OpenCollecting();
        var brought = Hear(Collecting.AdRewardGranted);
        var ads = CommonConstants.GetInt("movie_reward_collecting_item_daily_max_count");
        for (var day = 1; day <= 2; day++)
        {
            for (var ad = 0; ad <= ads; ad++) Bus.Publish(new CollectingAdRewardAction());
            Reload();
            OpenCollecting();
            Assert.Equal((day * ads, day * ads * CommonConstants.GetInt("movie_reward_collecting_item_count")),
                (brought.Count, Collecting.HeldItemCount.CurrentValue));
            Pass(86400);
        }
    }

    [Theory]
    [InlineData(EventKind.Marathon, 1)]
    [InlineData(EventKind.Raid, 2)]
    public void Video_ads_after_battles_are_counted_by_day(EventKind kind, int id)
    {
        if (kind == EventKind.Marathon) MarathonAPI.GetOrCreate(id);
        else RaidAPI.GetOrCreate(id);
        for (var ad = 0; ad < 4; ad++)
        {
            if (ad == 2) Pass(86400);
            Assert.Equal(ad % 2, EventVideoAds.WatchedToday(kind, id));
            EventVideoAds.Reward(kind, id, 50);
            Reload();
        }
        Assert.Equal((2, 4 * 50), (EventVideoAds.WatchedToday(kind, id), EventPoints.Of(kind, id).CurrentValue));
    }

    [Fact]
    public async Task A_pass_that_a_better_one_includes_cannot_be_bought()
    {
        OpenCollecting();
        Bus.Publish(new GrantCollectingVipPassAction(1, CollectingVipStatus.Platinum));
        Assert.Equal((true, true), (Collecting.LastViewModel!.Offer!.HasGold, Collecting.LastViewModel.Offer.HasPlatinum));
        Assert.Equal(PurchaseStatus.Cancelled, await ShopStore.Instance.PurchaseCollectingPassAsync(1, CollectingVipStatus.Gold));
        Assert.Equal((CollectingVipStatus.Platinum, 1), (Collecting.VipStatus, CollectingAPI.GetVipPassHistoryOf(1).Count));
    }

    [Fact]
    public async Task Letters_beyond_the_daily_limit_wait_for_the_next_day_unless_they_are_compensation()
    {
        OpenCollecting();
        var letters = new ItemAmount(ItemType.CollectingItem, Collecting.DailyLimit + 5, "1");
        foreach (var route in (RewardRoute[])[RewardRoute.MissionDailyReward, RewardRoute.Compensation])
            ItemAcquisitionActions.NotifyAcquired(letters, new RewardRouteKey(route));
        Assert.Equal((2 * letters.Amount - 5, 1), (Collecting.HeldItemCount.CurrentValue, GiftBoxStore.ReceivableEntries().Count));
        Pass(86400);
        await Bus.PublishAsync(new GiftBoxReceiveAllAction(false));
        Assert.Equal(2 * letters.Amount, Collecting.HeldItemCount.CurrentValue);
    }

    [Fact]
    public void Rewards_show_no_more_letters_than_the_daily_limit_allows()
    {
        OpenCollecting();
        Bus.Publish(new CollectItemsAction(95, Road));
        var letters = Reward(ItemType.CollectingItem, 3);
        var coins = Reward(ItemType.OstraCoin, 500);
        Assert.Equal([3, 500, 2], Collecting.WithinLimit([letters, coins, letters, letters]).Select(reward => reward.ItemDto.Amount));

        static StageRewardDto Reward(ItemType type, int amount) =>
            StageRewardLines.Build(new StageTermRewardDetailEntity { Type = (int)type, ItemId = 1, Amount = amount }, StageRewardKind.Term, 1);
    }

    [Fact]
    public void Challenge_tickets_never_exceed_their_maximum_or_go_below_zero()
    {
        var store = ChallengeTicketStore.Instance;
        store.Initialize();
        Bus.Publish(new AcquireChallengeTicketAction(store.CurrentRaidId, 1000, new(RewardRoute.MissionDailyReward)));
        var most = store.TicketCount.CurrentValue;
        Assert.Equal(store.MaxTicketCount, most);
        Bus.Publish(new SpendChallengeTicketAction(store.CurrentRaidId, most - 1));
        Bus.Publish(new SpendChallengeTicketAction(store.CurrentRaidId, 2));
        Assert.Equal(1, store.TicketCount.CurrentValue);

        Bus.Publish(new RefreshChallengeTicketAdCountAction());
        var films = store.RemainingAdRewardCount.CurrentValue;
        Bus.Publish(new ChallengeTicketAdRewardAction());
        Bus.Publish(new RefreshChallengeTicketAdCountAction());
        Assert.Equal((films - 1, 2), (store.RemainingAdRewardCount.CurrentValue, store.TicketCount.CurrentValue));
        Pass(86400);
        Bus.Publish(new RefreshChallengeTicketAdCountAction());
        Assert.Equal(films, store.RemainingAdRewardCount.CurrentValue);
    }

    [Fact]
    public async Task At_the_maximum_no_ticket_can_be_bought_and_gifts_stay_in_the_gift_box()
    {
        var store = ChallengeTicketStore.Instance;
        store.Initialize();
        var raid = store.CurrentRaidId;
        store.AcquireTickets(raid, store.MaxTicketCount, Road);
        var two = new ItemAmount(ItemType.ChallengeTicket, 2, $"{raid}");
        GiftBoxStore.Put([new(two, Road, "", 0, null)]);
        ItemAcquisitionActions.NotifyAcquired(two, Road);   // from a mission
        static int Waiting() => GiftBoxStore.ReceivableEntries().Count(gift => gift.ItemType == (int)ItemType.ChallengeTicket);
        Assert.Equal((0, 2), (Holdings.RoomFor(ItemType.ChallengeTicket, raid), Waiting()));

        Assert.True(store.TrySpend(raid, 3));
        Assert.Equal((3, 2), (Holdings.RoomFor(ItemType.ChallengeTicket, raid), Waiting()));
        await Bus.PublishAsync(new GiftBoxReceiveAllAction(false));
        Assert.Equal((store.MaxTicketCount, 1), (store.TicketCount.CurrentValue, Waiting()));
    }
}
