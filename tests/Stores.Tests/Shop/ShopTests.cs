namespace Ostra.Tests.Shops;

/// <summary>Gems against goods, each exactly once, whatever the connection does.</summary>
public sealed class ShopTests : OnlineTest
{
    const int Ticket = 2, Clocks = 4, Raffle = 7;

    static ShopPackStore Store => ShopPackStore.Instance;
    static int Tickets => Wallet.TicketCounts.GetValueOrDefault(1)
        + GiftBoxStore.ReceivableEntries().Where(gift => gift.ItemType == (int)ItemType.GachaTicket).Sum(gift => gift.Amount);

    static async Task<ShopItemDto> Open(int shopItemId)
    {
        await new BackendStore().BuyAsync("fernquill.gems.3", "t", default);
        await GameApi.Instance.FetchUserInformation();
        var lists = Hear(Store.ItemList);
        Store.Initialize(ShopCategory.Other, 0, false);
        return Assert.Single(lists).Items.Single(item => item.ShopItemId == shopItemId);
    }

    [Theory]
    [InlineData("", Loss.None)]
    [InlineData("/api/sp", Loss.Request)]
    [InlineData("/api/sp", Loss.Answer)]
    [InlineData("/api/afc", Loss.Request)]
    [InlineData("/api/afc", Loss.Answer)]
    [InlineData("/api/rvfc", Loss.Request)]
    [InlineData("/api/rvfc", Loss.Answer)]
    public void A_ticket_is_paid_once_and_comes_once(string operation, Loss loss) => Play(async () =>
    {
        var item = await Open(Ticket);
        var bought = Hear(Store.ItemBought);
        Line.Lose(operation, loss);

        for (var attempt = 0; attempt < 3; attempt++)
        {
            try
            {
                var first = Bus.PublishAsync(new BuyShopItemAction(item, 1));
                await Bus.PublishAsync(new BuyShopItemAction(item, 1));   // a second tap
                await first;
            }
            catch (GiftBoxFallbackException)
            {
                // Told by a popup.
            }
        }
        await GameApi.Instance.FetchUserInformation();
        await RewardReceiveActions.ReceiveAllGiftsAsync(false, default);
        Assert.Equal((430, 1, 1), (Wallet.TotalCoin.CurrentValue, Tickets, bought.Count));
    });

    [Fact]
    public void Furniture_that_one_has_from_elsewhere_is_nothing_new() => Play(async () =>
    {
        var lists = Hear(Store.ItemList);
        Store.Initialize(ShopCategory.Furniture, 0, false);
        Assert.NotEqual(0, Store.NewCount(ShopCategory.Furniture).CurrentValue);
        foreach (var item in lists[^1].Items)
        {
            var all = new ItemAmount(item.Thumbnail.ItemType, Math.Max(1, item.RemainBuyCount), $"{item.Thumbnail.ItemId}");
            InventoryStore.Instance.Add([new(all, new(RewardRoute.Compensation, 1))], false);
        }
        Store.Initialize(ShopCategory.Pack, 0, false);
        Assert.Equal(0, Store.NewCount(ShopCategory.Furniture).CurrentValue);

        // Nor does the tab of the market tell of it.
        foreach (var category in Enum.GetValues<ShopCategory>().Except([ShopCategory.Furniture])) ShopPackStore.MarkCategorySeen(category);
        await BadgeStore.Instance.RefreshAsync(default, fetchFriendRequests: false);
        Assert.False(BadgeStore.Instance.HasNewShopItem.CurrentValue);
    });

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_last_gems_buy_something_even_if_the_answer_gets_lost(bool isTriedAgain) => Play(async () =>
    {
        var item = await Open(Clocks);
        for (var day = 0; day < 3; day++, Pass(24 * 3600)) await Bus.PublishAsync(new BuyShopItemAction(item, 10));
        var (gems, price) = (Wallet.TotalCoin.CurrentValue, ShopItemMasterAPI.GetItem(Clocks)!.CostItemValue);
        var before = ItemInventoryAPI.GetAmount(ItemType.SkipTicket);
        Assert.True(gems > 0 && gems % price == 0);

        Line.Lose("/api/sp", Loss.Answer);
        await Bus.PublishAsync(new BuyShopItemAction(item, gems / price));
        await GameApi.Instance.FetchUserInformation();
        Assert.Equal((0, before), (Wallet.TotalCoin.CurrentValue, ItemInventoryAPI.GetAmount(ItemType.SkipTicket)));
        for (var i = 0; i < 2; i++)
        {
            if (isTriedAgain) await Bus.PublishAsync(new BuyShopItemAction(item, gems / price));
            else await UnfinishedPurchases.FinishAsync();
        }
        // What comes by itself is told at home, and if the game ends before that, next time.
        Restart();
        Assert.Equal(!isTriedAgain, ShopStore.Instance.TakeRestored());
        Assert.Equal(before + gems / price * ShopItemMasterAPI.GetItem(Clocks)!.Amount, ItemInventoryAPI.GetAmount(ItemType.SkipTicket));
        Assert.Empty(PaymentAPI.GetAll());
    });

    /// <summary>The player has left the map while it was still asking, and is back, or buys the same.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void What_was_paid_comes_once_when_two_ask_for_it(bool isBoughtAgain) => Play(async () =>
    {
        var item = await Open(Clocks);
        Line.Lose("/api/sp", Loss.Answer);
        await Bus.PublishAsync(new BuyShopItemAction(item, 1));
        await Task.WhenAll(UnfinishedPurchases.FinishAsync(),
            isBoughtAgain ? Bus.PublishAsync(new BuyShopItemAction(item, 1)) : UnfinishedPurchases.FinishAsync());
        await GameApi.Instance.FetchUserInformation();
        Assert.Equal((680 - item.CostItemValue, item.Amount), (Wallet.TotalCoin.CurrentValue, ItemInventoryAPI.GetAmount(ItemType.SkipTicket)));
    });

    [Fact]
    public void More_than_there_is_or_than_one_can_pay_isnt_sold() => Play(async () =>
    {
        var item = await Open(Clocks);
        var (bought, failed) = (Hear(Store.ItemBought), Hear(Store.BuyFailed));
        foreach (var count in new[] { 11, 0, -1, 7, 4, 3 }) await Bus.PublishAsync(new BuyShopItemAction(item, count));
        Assert.Equal((480, 30, 4), (Wallet.TotalCoin.CurrentValue, ItemInventoryAPI.GetAmount(ItemType.SkipTicket), failed.Count));
        Assert.Equal([7, 3], bought.Select(result => result.BuyCount));

        Pass(24 * 3600);
        await Bus.PublishAsync(new BuyShopItemAction(item, 1));
        Assert.Equal((3, 9), (bought.Count, bought[2].RemainingBuyCountAfter));
    });

    [Fact]
    public void Raffle_tickets_are_for_the_raffle_that_is_on_and_else_wait_for_the_next() => Play(async () =>
    {
        var item = await Open(Raffle);
        var gems = Wallet.TotalCoin.CurrentValue;
        await Bus.PublishAsync(new BuyShopItemAction(item, 1));
        Assert.Equal(5, Player.PlayerPossessionLotteryList.Count);

        Line.Lose("/api/sp", Loss.Answer);
        await Bus.PublishAsync(new BuyShopItemAction(item, 2));
        NowIs("2026-6-25 12:00:00");
        await UnfinishedPurchases.FinishAsync();
        InventoryStore.Instance.Add([new(new(ItemType.Lottery, 1, "0"), new(RewardRoute.MissionDailyReward, 10))], false);
        Assert.Equal((5, 2, 0), (Player.PlayerPossessionLotteryList.Count, GiftBoxStore.ReceivableEntries().Count, PaymentAPI.GetAll().Count));
        await Bus.PublishAsync(new BuyShopItemAction(item, 1));
        await GameApi.Instance.FetchUserInformation();
        Assert.Equal(gems - 3 * 50, Wallet.TotalCoin.CurrentValue);

        NowIs("2026-7-2 12:00:00");
        await RewardReceiveActions.ReceiveAllGiftsAsync(false, default);
        Assert.Equal((16, 0), (Player.PlayerPossessionLotteryList.Count, GiftBoxStore.ReceivableEntries().Count));
    });

    [Fact]
    public void One_offer_at_a_time_shows_itself_and_then_rests()
    {
        AccountAPI.SetProfile("1", "", "", "2026-6-15 11:00:00", 0, "");
        StageAPI.AddStage(CommonConstants.GetInt("first_area_boss_stage_id"));
        StageAPI.ClearStage(CommonConstants.GetInt("first_area_boss_stage_id"), 1, 1);
        Store.Initialize(ShopCategory.Pack, 0, false);
        ShopStore.Instance.BuildCoinRows();
        Bus.Publish(new RefreshShopAppealsAction(ShopPackMasterAPI.GetPacksOnSale(), ShopStore.Instance.CoinRows));
        Assert.NotEmpty(Store.AppealQueue);
        var first = Store.AppealQueue[0];
        Bus.Publish(new ShopAppealShownAction(first.Kind == ShopAppealKind.ShopCurrency, first.TargetId));
        Assert.DoesNotContain(Store.AppealQueue, entry => (entry.Kind, entry.TargetId) == (first.Kind, first.TargetId));
        Assert.Contains(Store.AllAppeals, entry => (entry.Kind, entry.TargetId) == (first.Kind, first.TargetId));
    }

    [Fact]
    public void The_pack_of_the_month_is_offered_again_to_who_has_not_been_at_the_market_since()
    {
        const int kitchen = 103;
        Store.Initialize(ShopCategory.Pack, 0, false);
        for (var times = 0; times < 3; times++) ShopPackAPI.IncrementBuyCount(kitchen);
        Assert.False(IsOffered("2026-7-1 15:59:59"));
        Assert.True(IsOffered("2026-7-1 16:00:00"));

        static bool IsOffered(string now)
        {
            NowIs(now);
            Bus.Publish(new RefreshShopAppealsAction(ShopPackMasterAPI.GetPacksOnSale(), ShopStore.Instance.CoinRows));
            return Store.AllAppeals.Any(entry => entry.TargetId == kitchen);
        }
    }
}
