using Ostra.OutGame.Collecting;
using Ostra.OutGame.Exchange;
using Ostra.OutGame.Lottery;
using Ostra.OutGame.Map;
using Ostra.OutGame.Passes;
using Ostra.OutGame.Scratch;
using Ostra.OutGame.SpecialPage;
using Ostra.OutGame.Stage;
using Ostra.OutGame.UI.Popup;
using Ostra.OutGame.Web;
using Ostra.Stores;
using Ostra.UI;
using Shared.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.OutGame;

/// <summary>What events let the player win and spend.</summary>
public sealed class FairTests : GameTest
{
    [Fact]
    public void The_exchange_on_the_map_sells_items_for_apples()
    {
        EnterMap();
        InventoryStore.Instance.Add([new(new(ItemType.ExchangeEventItem, 40, "1"), new(RewardRoute.Compensation, 1))], false);
        TapWhenReady(() => Find<CommonButton>("_openButton"));
        TapWhenReady(() => Find<CommonButton>("_exchangeButton"));
        TapWhenReady(() => Find<ExchangePopup>()?.Node.All<Button>().FirstOrDefault(button => button.Node.Name == "_input" && button.Interactable));
        TapWhenReady(() => Find<ExchangeItemBuyConfirmPopup>()?.Node.All<CommonButton>().First(button => button.Node.Name == "_plusButton"));
        TapWhenReady(() => Find<ExchangeItemBuyConfirmPopup>()?.YesButtonInput as Component);
        TapWhenReady(() => Find<ExchangeItemBuyCompletePopup>()?.CloseButtonInput as Component);
        // Two packets of five oil cans, for 15 apples each.
        Assert.Equal((10, 10), (InventoryStore.GetCount(ItemType.PartsExpUp), InventoryStore.GetCount(ItemType.ExchangeEventItem, "1")));
        WaitUntil("the exchange shows the remaining apples", () => Find<Text>("_playerPoint")?.Value == "10");
    }

    [Fact]
    public void The_exchange_sells_nothing_that_the_player_has_no_room_for()
    {
        EnterMap();
        InventoryStore.Instance.Add([new(new(ItemType.ExchangeEventItem, 40, "1"), new(RewardRoute.Compensation, 1)),
            new(new(ItemType.PartsExpUp, Holdings.RoomFor(ItemType.PartsExpUp, 0) - 1), new(RewardRoute.Compensation, 1))], false);
        TapWhenReady(() => Find<CommonButton>("_openButton"));
        TapWhenReady(() => Find<CommonButton>("_exchangeButton"));
        TapWhenReady(() => Find<ExchangePopup>()?.Node.All<Button>().FirstOrDefault(button => button.Node.Name == "_input" && button.Interactable));
        WaitUntil("the stall asks", () => Find<ExchangeItemBuyConfirmPopup>() is not null);
        Assert.False(((CommonButton)Find<ExchangeItemBuyConfirmPopup>()!.YesButtonInput!).GetInteractable());
        Assert.Contains(LocalizedText.Get("shop-item-buy-confirm-popup-no-room"),
            Find<ExchangeItemBuyConfirmPopup>()!.Node.All<Text>().Select(text => text.Value));
    }

    [Fact]
    public void Cleared_stages_fill_the_event_pass_and_gems_open_its_premium_track_after_the_event_too()
    {
        Clock.Set("2027-3-20 12:00:00");
        Restart();
        EnterMap();
        Loop.Run(new BackendStore().BuyAsync("fernquill.gems.3", "t", default));
        for (var road = 0; road < 30; road++) EventPassAPI.CountPlay();
        TapWhenReady(() => Find<CommonButton>("_openButton"));
        TapWhenReady(() => Find<CommonButton>("_eventPassButton"));
        WaitUntil("the pass is there", () => Find<EventPassUIView>() is not null);
        Loop.Run(GameApi.Instance.FetchUserInformation());
        TapWhenReady(() => Find<CommonButton>("_receiveAllButton"));
        TapWhenReady(() => Find<ReceivedItemPopup>()?.CloseButtonInput as Component);
        var pass = EventPassStore.BuildTop()!;
        var free = EventPassAPI.GetRewards().Count(reward => reward.IsReceived);
        Assert.Equal((pass.CurrentLevel, 0), (free, pass.ReceivableCount));

        TapWhenReady(() => Find<CommonButton>("_premiumButton"));
        TapWhenReady(() => Find<EventPassBuyConfirmPopup>()?.PlayButton);
        TapWhenReady(() => Find<CommonButton>("_receiveAllAloneButton"));
        TapWhenReady(() => Find<ReceivedItemPopup>()?.CloseButtonInput as Component);
        Assert.Equal(2 * free, EventPassAPI.GetRewards().Count(reward => reward.IsReceived));
        TapWhenReady(() => Find<CommonButton>("_backButton"));
        WaitUntil("the player is home again", () => Scenes.IsLoaded(SceneNames.OutGameMap));
    }

    static void Go<T>(T context, string scene) where T : SceneContextBase
    {
        SceneNavigator.ChangeScene(context);
        WaitUntil($"{scene} is there", () => Scenes.IsLoaded(scene) && !LoadingScreen.Instance.IsShowing);
    }

    [Fact]
    public void The_festival_stall_hands_over_what_its_coins_buy()
    {
        EnterMap();
        InventoryStore.Instance.Add([new(new(ItemType.FesGachaCoin, 300), new(RewardRoute.Compensation, 1))], false);
        BuyFirst();
        // The most expensive item is a ticket for any courier. The popup offers to go to the trades.
        TapWhenReady(() => Find<CommonPopup>()?.YesButtonInput as Component);
        WaitUntil("the trades are there", () => Scenes.IsLoaded(SceneNames.OutGameTrade) && !LoadingScreen.Instance.IsShowing);
        Assert.Equal(1, InventoryStore.GetCount(ItemType.TradeTicket, "3"));
        BuyFirst();
        TapWhenReady(() => Find<CommonPopup>()?.CloseButtonInput as Component);
        Assert.Equal(40, InventoryStore.GetCount(ItemType.FesGachaCoin));
        Assert.NotNull(HideoutAPI.GetOwnedFurniture(36));

        static void BuyFirst()
        {
            Go(new LimitedExchangeSceneContext(), SceneNames.OutGameLimitedExchange);
            TapWhenReady(() => Find<LimitedExchangeMainView>()?.Node.All<Button>().FirstOrDefault(button => button.Node.Name == "_input" && button.Interactable));
            TapWhenReady(() => Find<LimitedExchangeConfirmPopup>()?.YesButtonInput as Component);
        }
    }

    [Fact]
    public void An_ad_gives_bottles_up_to_a_daily_limit_that_the_platinum_pass_lifts()
    {
        EnterMap();
        StatusAPI.SetBirthDate("199001");
        TapWhenReady(() => Find<CommonButton>("_openButton"));
        TapWhenReady(() => Find<MapCollectingView>()?.CollectingButton);
        TapWhenReady(() => Find<CollectingUIView>()?.Node.Find("_collectingButton")?.Get<CommonButton>());
        TapWhenReady(() => Find<CommonButton>("_cmButton"));
        TapWhenReady(() => Find<CollectingAcquisitionPopup>()?.CloseButtonInput as Component);
        Assert.Equal((10, 10), (CollectingStore.Instance.HeldItemCount.CurrentValue, CollectingStore.Instance.TodayCollectedCount.CurrentValue));

        // First with room for four more bottles today, then for none.
        foreach (var (room, canWatch, label) in new[] { (4, true, "+4"), (0, false, "+10") })
        {
            CollectingStore.Instance.Collect(CollectingStore.Instance.RoomFor() - room);
            TapWhenReady(() => Find<CommonButton>("_collectingButton"));
            WaitUntil("more bottles are offered", () => Find<CollectingPopup>() is not null);
            Assert.Equal(canWatch, Find<CommonButton>("_cmButton")!.GetInteractable());
            Assert.Contains(label, Find<Text>("_getMovieRewardTicketCountText")!.Value, StringComparison.Ordinal);
            TapWhenReady(() => Find<CollectingPopup>()?.CloseButtonInput as Component);
        }

        TapWhenReady(() => Find<CommonButton>("_vipButton"));
        TapWhenReady(() => Find<CommonButton>("_buyPlatinumVipPassButton"));
        TapWhenReady(() => Find<CollectingVipConfirmPopup>()?.YesButtonInput as Component);
        TapWhenReady(() => Find<CommonPopup>()?.CloseButtonInput as Component);
        CollectingStore.Instance.Receive(500, RewardRoute.MissionDailyReward);
        Assert.Equal(600, CollectingStore.Instance.HeldItemCount.CurrentValue);
    }

    [Fact]
    public void The_loading_screen_stays_until_the_map_is_back_if_the_fair_has_ended()
    {
        Clock.Set("2027-1-20 12:00:00");
        EnterMap();
        SceneNavigator.ChangeScene(new SpecialPageSceneContext());
        WaitUntil("the fair's page is loaded", () => Scenes.Active.Name == SceneNames.OutGameSpecialPage);
        WaitUntil("the map is back", () =>
        {
            Assert.True(LoadingScreen.Instance.IsBetweenScenes);
            return Scenes.Active.Name == SceneNames.OutGameMap;
        });
        WaitUntil("the loading screen has gone", () => !LoadingScreen.Instance.IsShowing);
    }

    [Fact]
    public void Each_sign_of_the_fair_leads_where_it_says()
    {
        EnterMap();
        Go(new SpecialPageSceneContext(), SceneNames.OutGameSpecialPage);
        WaitUntil("all buttons are shown", () => Find<SpecialPageMainView>()!.Node.All<SpecialPageButtonView>().Count(sign => sign.Node.IsActive) == 10);
        TapWhenReady(() => Sign("All roads"));
        TapWhenReady(() => Find<SelectMapAreaPopup>()?.CloseButtonInput as Component);
        TapWhenReady(() => Sign("Bottle Post"));
        WaitUntil("the Bottle Post is there", () => Find<CollectingUIView>() is not null && !LoadingScreen.Instance.IsShowing);
        TapWhenReady(() => Find<CommonButton>("_backButton"));
        WaitUntil("the fair is there again", () => Scenes.IsLoaded(SceneNames.OutGameSpecialPage));
        TapWhenReady(() => Sign("A quick chat"));
        TapWhenReady(() => Find<CommonPopup>()?.YesButtonInput as Component);
        WaitUntil("the courier talks", () => Scenes.IsLoaded(SceneNames.OutGameStory));

        static Component? Sign(string title) => Find<SpecialPageMainView>()?.Node.All<SpecialPageButtonView>()
            .FirstOrDefault(sign => Says(sign, title))?.Node.All<CommonButton>().First();
    }

    [Fact]
    public void The_raffle_gives_a_ticket_for_an_ad_and_later_draws_the_prizes_when_the_player_returns_to_the_map()
    {
        Clock.Set("2027-2-5 0:00:00");   // in the days when tickets are given out
        EnterMap();
        Go(new LotteryTopSceneContext(), SceneNames.OutGameLotteryTop);
        TapWhenReady(() => Find<CommonButton>("_goGetItLotteryButton"));
        // The pass that gives more tickets is selected.
        TapWhenReady(() => Find<CommonButton>("_goldPassButton"));
        WaitUntil("passes are offered", () => Find<VipPassPurchasePopup>() is not null);
        Assert.True(Find<Toggle>("_goldPassToggle")!.On);
        TapWhenReady(() => Find<VipPassPurchasePopup>()?.CloseButtonInput as Component);
        TapWhenReady(() => Find<LotteryGetPopup>()?.CmButtonInput as Component);
        TapWhenReady(() => Find<LotteryAcquisitionPopup>()?.CloseButtonInput as Component);
        Assert.Equal("2", Find<Text>("_lotteryCountText")!.Value);

        Clock.Ahead += TimeSpan.FromDays(20);
        Restart();
        Scenes.Load(SceneNames.OutGameMap);
        WaitForMap();
        Go(new ShopSceneContext(ShopCategory.Pack, 0, false), SceneNames.OutGameShop);
        SceneNavigator.ChangeScene(new MapSceneContext());
        var frame = 0;
        WaitUntil("the draw begins", () =>
        {
            // Close the other popups of the day first.
            if (frame++ % 60 == 59 && Find<WinnerAnnouncementPopup>() is null) GoOn();
            return Find<WinnerAnnouncementPopup>() is not null;
        });
        // Fast taps must not skip a prize.
        WaitUntil("the sixth prize comes", () => Find<CommonButton>("_startAnnouncementStagingButton") is not null);
        Loop.RunFor(1);
        var finger = Find<CommonButton>("_startAnnouncementStagingButton")!.Box.MiddleOnScreen;
        var drawn = new HashSet<string?>();
        WaitUntil("all is drawn", () =>
        {
            if (frame++ % 20 == 0) TapAt(finger);
            if (Find<CommonButton>("_nextAnnouncementButton") is { } next && next.GetInteractable()) drawn.Add(Find<Image>("grade")?.Sprite?.Name);
            return Find<LotteryResultListPopup>() is not null;
        });
        Assert.Equal(6, drawn.Count);
        TapWhenReady(() => Find<LotteryResultListPopup>()?.CloseButtonInput as Component);
        WaitForMap();
        Assert.True(LotteryStore.Instance.IsWinningAnnounced);
    }

    [Theory]
    [InlineData(SceneNames.OutGameLotteryTop)]
    [InlineData(SceneNames.IdleEventTop)]
    public void A_screen_that_has_closed_says_so_and_leads_back_to_the_map(string screen)
    {
        Clock.Set("2027-2-5 0:00:00");   // the raffle is running, but no Night Ride
        EnterMap();
        DataContainers.Instance.Outgame.ParameterList!.Find(row => row.Keyword == "lottery_enable_function")!.Number = 0;
        Connect(screen);
        TapWhenReady(() => Find<CommonPopup>()?.Node.All<CommonButton>().FirstOrDefault());
        WaitUntil("the map is there", () => Scenes.Active.Name == SceneNames.OutGameMap);
    }

    [Fact]
    public void Scratching_a_card_costs_one_ticket()
    {
        EnterMap();
        TutorialAPI.SetCompleted(TutorialType.Scratch, true);
        InventoryStore.Instance.Add([new(new(ItemType.Scratch, 2, "1"), new(RewardRoute.MissionDailyReward, 1))], false);
        Go(new ScratchTopSceneContext(), SceneNames.OutGameScratchLotteryTop);
        TapWhenReady(() => Find<CommonButton>("_doScratchButton"));
        TapWhenReady(() => Find<ScratchLotteryConfirmPopup>()?.YesButtonInput as Component);
        // The first tap frees the whole card, the second brings the prize to its place, and only the third goes on.
        for (var tap = 0; tap < 3; tap++)
        {
            WaitUntil("the card is there", () => Find<ScratchLotteryPlayPopup>() is not null);
            Loop.RunFor(.25f);
            Tap(Find<CommonButton>("_tapArea")!);
        }
        TapWhenReady(() => Find<ScratchLotteryResultPopup>()?.CloseButtonInput as Component);
        WaitUntil("the page shows the remaining ticket", () => Find<Text>("_scratchCountText")?.Value == "1");
        TapWhenReady(() => Find<CommonButton>("_historyButton"));
        WaitUntil("the prize stands in the history", () => Find<ScratchLotteryHistoryPopup>() is not null);
        Assert.Equal(1, InventoryStore.GetCount(ItemType.Scratch, "1"));
    }

    [Theory]
    [InlineData("2027-6-20 12:00:00", true)]
    [InlineData("2027-7-5 12:00:00", false)]
    public void Scratch_cards_are_explained_only_while_they_are_available(string day, bool isOpen)
    {
        Clock.Set(day);
        Restart();
        EnterMap();
        Go(new ScratchTopSceneContext(), SceneNames.OutGameScratchLotteryTop);
        WaitUntil("the stall is there", () => Find<Text>("_scratchCountText") is not null && !LoadingScreen.Instance.IsShowing);
        Loop.RunFor(1);
        Assert.Equal((isOpen, isOpen), (Find<BasePopup>() is TutorialSlidePopup, TutorialAPI.IsCompleted(TutorialType.Scratch)));
    }

#if DEBUG
    [Theory]
    [InlineData("_gatherButton")]
    [InlineData("_gatherButton", "_cmButton")]
    public void No_ad_is_shown_for_scratch_tickets_after_scratching_has_ended(params string[] buttons)
    {
        Clock.Set("2027-4-1 15:40:00");
        Restart();
        EnterMap();
        TutorialAPI.SetCompleted(TutorialType.Scratch, true);
        Go(new ScratchTopSceneContext(), SceneNames.OutGameScratchLotteryTop);
        foreach (var button in buttons[..^1]) TapWhenReady(() => Find<CommonButton>(button));
        Clock.Set("2027-4-1 16:00:00");
        TimeUtility.SetServerTime(Clock.GetUtcNow().ToUnixTimeSeconds());
        TapWhenReady(() => Find<CommonButton>(buttons[^1]));
        WaitUntil("the player is told", () => Find<BasePopup>() is CommonPopup);
        Loop.RunFor(1);
        GoOn();
        WaitUntil("the stall is closed", () => Find<BasePopup>() is null && Find<CommonButton>("_gatherButton") is null);
    }

    [Fact]
    public void Winning_the_first_scratch_prize_lowers_the_number_of_those_left()
    {
        Clock.Set("2027-3-30 12:00:00");
        EnterMap();
        TutorialAPI.SetCompleted(TutorialType.Scratch, true);
        InventoryStore.Instance.Add([new(new(ItemType.Scratch, 1, "1"), new(RewardRoute.MissionDailyReward, 1))], false);
        Go(new ScratchTopSceneContext(), SceneNames.OutGameScratchLotteryTop);
        WaitUntil("two are left", () => Find<Text>("_winningNum")?.Value == "2 of 3 left");
        ScratchLottery.Control = PrizeGrade.A;
        try
        {
            Loop.Run(EventBus.Instance.PublishAsync(new DoScratchAction()));
        }
        finally
        {
            ScratchLottery.Control = null;
        }
        Assert.Equal(1, InventoryStore.GetCount(ItemType.TradeTicket, "3"));
        SceneNavigator.ChangeScene(new ScratchTopSceneContext());
        WaitUntil("one is left", () => Find<Text>("_winningNum")?.Value == "1 of 3 left");
    }
#endif

    [Fact]
    public void A_right_answer_on_the_offer_wall_brings_its_gems_to_the_gift_box_once()
    {
        EnterMap();
        TapWhenReady(() => Find<CommonButton>("_giftBoxButton"));
        TapWhenReady(() => WithText(Find<GiftBoxPopup>(), "Offers"));
        TapWhenReady(() => WithText(Find<OfferWallWebView>(), "The road"));
        TapWhenReady(() => WithText(Find<OfferWallWebView>(), "The soup"));
        WaitUntil("the answer is right", () => WithText(Find<OfferWallWebView>(), "The soup") is null && !LoadingScreen.Instance.IsShowing);
        TapWhenReady(() => Find<OfferWallWebView>()?.CloseButtonInput as Component);
        WaitUntil("the gems lie in the box", () => WithText(Find<GiftBoxPopup>(), "x10") is not null);
        Restart();
        EnterMap();
        Assert.Equal(1, GiftBoxStore.Instance.UnreceivedCount.CurrentValue);

        static Component? WithText(Component? popup, string words) => popup?.Node.All<Text>().FirstOrDefault(text => text.Value == words);
    }
}
