namespace Ostra.Tests.Exchanges;

/// <summary>The price is taken and the goods are given together, whatever the connection does.</summary>
public sealed class ExchangeTests : OnlineTest
{
    const int NightRide = 1, GachaTicketItem = 103, TicketId = 1;

    static int Tickets => Wallet.TicketCounts.GetValueOrDefault(TicketId);
    static int TicketsWaiting => GiftBoxStore.ReceivableEntries().Where(gift => gift.ItemType == (int)ItemType.GachaTicket).Sum(gift => gift.Amount);
    static long Points => IdleAPI.Find(1)!.IdlePoint;
    static int Price => ExchangeAPI.GetExchangeItemEntitiesOf(NightRide).First(item => item.ExchangeItemId == GachaTicketItem).CostItemValue;

    static ExchangeItemDto Open(long points) => OpenAll(points).Single(item => item.ExchangeItemId == GachaTicketItem);

    static IReadOnlyList<ExchangeItemDto> OpenAll(long points)
    {
        IdleAPI.GetOrCreate(1)!.IdlePoint = points;
        var store = ExchangeStore.Instance;
        store.Initialize();
        var opened = Hear(store.ExchangeOpened);
        Bus.Publish(new OpenExchangeAction(NightRide));
        return Assert.Single(opened).Items;
    }

    [Theory]
    [InlineData("", Loss.None)]
    [InlineData("/api/afc", Loss.Request)]
    [InlineData("/api/afc", Loss.Answer)]
    [InlineData("/api/rvfc", Loss.Request)]
    [InlineData("/api/rvfc", Loss.Answer)]
    public void A_ticket_is_paid_once_and_received_once(string operation, Loss loss) => Play(async () =>
    {
        var item = Open(points: 2 * Price + 1);
        var results = Hear(ExchangeStore.Instance.BuyCompleted);
        Connection.Lose(operation, loss);

        var first = Bus.PublishAsync(new BuyExchangeItemAction(item, 1));
        await Bus.PublishAsync(new BuyExchangeItemAction(item, 1));   // a second tap
        if (loss == Loss.None) await first;
        else await Assert.ThrowsAsync<GiftBoxFallbackException>(() => first);
        Assert.Equal((Price + 1, 1, 1), (Points, Tickets + TicketsWaiting, results.Count));

        await RewardReceiveActions.ReceiveAllGiftsAsync(false, default);
        Assert.Equal((1, 0), (Tickets, TicketsWaiting));
    });

    [Fact]
    public void Items_that_require_a_lap_or_a_story_are_locked_until_then() => Play(() =>
    {
        Assert.Equal([101, 102], Locked());
        IdleAPI.AddLap(1, IdleContentKind.Normal, bossStageId: 0);
        Assert.Equal([101], Locked());
        return Task.CompletedTask;

        static IEnumerable<int> Locked() => OpenAll(points: 0).Where(item => item.LockText != "").Select(item => item.ExchangeItemId).Order();
    });

    [Fact]
    public void An_exchange_that_closes_with_its_event_announces_no_reset_of_its_limits() => Play(() =>
    {
        Assert.All(OpenAll(points: 0), item => Assert.Equal(ResetPeriod.None, item.ResetBuyableCountType));
        return Task.CompletedTask;
    });

    [Fact]
    public void Exchange_limits_are_reset_in_a_new_month_while_the_screen_is_open() => Play(() =>
    {
        var goods = Open(points: 0).RemainingCount;
        ExchangeItemAPI.AddBuyCount(GachaTicketItem, goods);
        Pass(17 * 24 * 3600);
        var opened = Hear(ExchangeStore.Instance.ExchangeOpened);
        Bus.Publish(new OpenExchangeAction(NightRide));
        Assert.Equal(goods, opened.Single().Items.Single(item => item.ExchangeItemId == GachaTicketItem).RemainingCount);
        return Task.CompletedTask;
    });

    [Theory]
    [InlineData("")]
    [InlineData("0")]
    [InlineData("2090-1-1 0:00:00")]
    public void Items_with_an_opening_date_are_locked_until_then_even_if_the_date_is_missing(string date) => Play(() =>
    {
        var tables = DataContainers.Instance.Exchange;
        var good = tables.ExchangeItemList!.Find(row => row.ExchangeItemId == GachaTicketItem)!;
        var conditions = tables.ExchangeConditionPatternList;
        var before = good.ExchangeConditionId;
        var untilDate = new ExchangeConditionPatternEntity { ExchangeConditionId = 1, OpenDate = date, LockText = "{0}" };
        untilDate.ExchangeConditionType = (int)ExchangeConditionType.Date;
        tables.ExchangeConditionPatternList = [untilDate];
        good.ExchangeConditionId = 1;
        try
        {
            Assert.NotEmpty(Open(points: Price).LockText);
        }
        finally
        {
            tables.ExchangeConditionPatternList = conditions;
            good.ExchangeConditionId = before;
        }
        return Task.CompletedTask;
    });

    [Fact]
    public void Items_that_are_owned_from_an_earlier_event_are_sold_out_instead_of_locked() => Play(() =>
    {
        const int desk = 102;
        var before = Desk();
        Assert.NotEmpty(before.LockText);
        InventoryStore.Instance.Add([new(new(ItemType.Furniture, 1, $"{before.Thumbnail.ItemId}"), new(RewardRoute.Debug))], false);
        Assert.Equal(("", 0), (Desk().LockText, Desk().RemainingCount));
        return Task.CompletedTask;

        static ExchangeItemDto Desk() => OpenAll(points: 0).Single(item => item.ExchangeItemId == desk);
    });

    [Fact]
    public void Nothing_is_sold_beyond_the_limit_or_below_the_price() => Play(async () =>
    {
        // The event is over, but its points can be spent for some days more.
        NowIs("2027-1-3 12:00:00");
        var item = Open(points: 3 * Price - 1);
        var most = item.RemainingCount;
        var failed = Hear(ExchangeStore.Instance.BuyFailed);
        await Bus.PublishAsync(new BuyExchangeItemAction(item, 3));
        await Bus.PublishAsync(new BuyExchangeItemAction(item, 2));
        await Bus.PublishAsync(new BuyExchangeItemAction(item, 1));
        Assert.Equal((2, Price - 1, 2), (failed.Count, Points, Tickets));
        Reload();
        item = Open(points: 100 * Price) with { RemainingCount = 100 };   // as an old screen may still show it
        Assert.Equal(most - 2, Open(points: 100 * Price).RemainingCount);
        await Bus.PublishAsync(new BuyExchangeItemAction(item, most - 1));
        Assert.Equal((3, 2), (failed.Count, Tickets));
    });

    [Fact]
    public void A_trade_gives_the_courier_for_the_ticket_and_only_for_it() => Play(async () =>
    {
        var store = TradeStore.Instance;
        var completed = Hear(store.TradeCompleted);
        var presented = Hear(store.TradeRewardPresented);
        var offer = TradeMasterAPI.GetTradeItems(3)!.First(item => CharacterAPI.Find(item.ItemId) is null);
        var wanted = new TradeItemRef(3, (ItemType)offer.ItemType, offer.ItemId);

        await Bus.PublishAsync(new ExecuteTradeAction(wanted));
        Assert.Null(CharacterAPI.Find(offer.ItemId));
        ItemAcquisitionActions.NotifyAcquired(new ItemAmount(ItemType.TradeTicket, 1, "3"), new RewardRouteKey(RewardRoute.Debug));
        await Bus.PublishAsync(new ExecuteTradeAction(wanted));
        await Bus.PublishAsync(new ExecuteTradeAction(wanted));
        Bus.Publish(new ShowTradeRewardAction(offer.ItemId, wanted.ItemType));

        Assert.Equal((1, 0, 0), (completed.Count, InventoryStore.GetCount(ItemType.TradeTicket, "3"), CharacterAPI.Find(offer.ItemId)!.LimitBreakCount));
        Assert.True(Assert.Single(presented).IsNew);
    });

    [Fact]
    public void A_trade_can_be_made_only_up_to_its_limit() => Play(async () =>
    {
        var store = TradeStore.Instance;
        var trade = TradeMasterAPI.GetOpenTrade(3)!;
        var offer = TradeMasterAPI.GetTradeItems(3)![0];
        trade.MaxTradeableCount = 2;
        TradeAPI.Count(3);
        ItemAcquisitionActions.NotifyAcquired(new ItemAmount(ItemType.TradeTicket, 2, "3"), new RewardRouteKey(RewardRoute.Debug));
        Assert.Equal((1, true, true), (TradeStore.BuildTradeCell(trade).Left, TradeStore.BuildTradeCell(trade).IsAffordable, TradeMasterAPI.CanTradeAny()));
        for (var i = 0; i < 2; i++) await Bus.PublishAsync(new ExecuteTradeAction(new(3, (ItemType)offer.ItemType, offer.ItemId)));
        Reload();
        var cell = TradeStore.BuildTradeCell(trade);
        Assert.Equal((0, false, 1), (cell.Left, cell.IsAffordable, InventoryStore.GetCount(ItemType.TradeTicket, "3")));
        Assert.False(TradeMasterAPI.CanTradeAny());
        trade.MaxTradeableCount = 0;
    });

    [Fact]
    public void A_trade_whose_goods_wait_in_the_gift_box_has_not_failed() => Play(async () =>
    {
        var completed = Hear(TradeStore.Instance.TradeCompleted);
        var failed = Hear(TradeStore.Instance.TradeFailed);
        var offer = TradeMasterAPI.GetTradeItems(3)![0];
        var (type, id) = (offer.ItemType, offer.ItemId);
        (offer.ItemType, offer.ItemId) = ((int)ItemType.GachaTicket, TicketId);
        ItemAcquisitionActions.NotifyAcquired(new ItemAmount(ItemType.TradeTicket, 1, "3"), new RewardRouteKey(RewardRoute.Debug));
        Connection.Lose("/api/rvfc", Loss.Request);

        var trade = Bus.PublishAsync(new ExecuteTradeAction(new(3, ItemType.GachaTicket, TicketId)));
        var waiting = await Record.ExceptionAsync(() => trade);
        (offer.ItemType, offer.ItemId) = (type, id);

        Assert.IsType<GiftBoxFallbackException>(waiting);
        Assert.Equal((1, 0, 1), (completed.Count, failed.Count, TicketsWaiting));
    });

    [Fact]
    public void The_limited_exchange_takes_its_coins_with_the_goods() => Play(async () =>
    {
        var store = LimitedExchangeStore.Instance;
        var lineups = Hear(store.LineupLoaded);
        var bought = Hear(store.BuyCompleted);
        ItemAcquisitionActions.NotifyAcquired(new ItemAmount(ItemType.FesGachaCoin, 70, ""), new RewardRouteKey(RewardRoute.Debug));
        store.Initialize();
        var item = Assert.Single(lineups).Items.Single(item => item.LimitedExchangeItemId == 5);
        await Bus.PublishAsync(new BuyLimitedExchangeItemAction(item, 2));
        await Bus.PublishAsync(new BuyLimitedExchangeItemAction(item, 1));
        Assert.Equal((10, 10, 2),
            (store.CostItemAmount.CurrentValue, Assert.Single(bought).CostCountAfter, InventoryStore.GetCount(ItemType.CharacterLimitBreak3)));
        Reload();
        store.Initialize();
        Assert.Equal(item.RemainingCount - 2, lineups[^1].Items.Single(item => item.LimitedExchangeItemId == 5).RemainingCount);
    });
}
