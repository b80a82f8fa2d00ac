namespace Ostra.Tests.Shops;

/// <summary>Goods are paid and delivered exactly once, whatever the connection does.</summary>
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
    public void A_ticket_is_paid_once_and_received_once(string operation, Loss loss) => Play(async () =>
    {
        var item = await Open(Ticket);
        var bought = Hear(Store.ItemBought);
        Connection.Lose(operation, loss);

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
                // In the game, a popup shows this.
            }
        }
        await GameApi.Instance.FetchUserInformation();
        await RewardReceiveActions.ReceiveAllGiftsAsync(false, default);
        Assert.Equal((430, 1, 1), (Wallet.TotalCoin.CurrentValue, Tickets, bought.Count));
    });

    [Fact]
    public void Furniture_that_the_player_already_owns_is_not_marked_as_new() => Play(async () =>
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

        // The badge of the market doesn't count it either.
        foreach (var category in Enum.GetValues<ShopCategory>().Except([ShopCategory.Furniture])) ShopPackStore.MarkCategorySeen(category);
        await BadgeStore.Instance.RefreshAsync(default, fetchFriendRequests: false);
        Assert.False(BadgeStore.Instance.HasNewShopItem.CurrentValue);
    });

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_purchase_with_the_last_gems_is_delivered_even_if_the_answer_is_lost(bool isTriedAgain) => Play(async () =>
    {
        var item = await Open(Clocks);
        for (var day = 0; day < 3; day++, Pass(24 * 3600)) await Bus.PublishAsync(new BuyShopItemAction(item, 10));
        var gems = Wallet.TotalCoin.CurrentValue;
        var price = ShopItemMasterAPI.GetItem(Clocks)!.CostItemValue;
        var before = ItemInventoryAPI.GetAmount(ItemType.SkipTicket);
        Assert.True(gems > 0 && gems % price == 0);

        Connection.Lose("/api/sp", Loss.Answer);
        await Bus.PublishAsync(new BuyShopItemAction(item, gems / price));
        await GameApi.Instance.FetchUserInformation();
        Assert.Equal((0, before), (Wallet.TotalCoin.CurrentValue, ItemInventoryAPI.GetAmount(ItemType.SkipTicket)));
        for (var i = 0; i < 2; i++)
        {
            if (isTriedAgain) await Bus.PublishAsync(new BuyShopItemAction(item, gems / price));
            else await UnfinishedPurchases.FinishAsync();
        }
        // The home screen shows what was delivered later. If the game ends before that, it is shown next time.
        Restart();
        Assert.Equal(!isTriedAgain, ShopStore.Instance.TakeRestored());
        Assert.Equal(before + gems / price * ShopItemMasterAPI.GetItem(Clocks)!.Amount, ItemInventoryAPI.GetAmount(ItemType.SkipTicket));
        Assert.Empty(PendingPaymentAPI.GetAll());
    });

    /// <summary>The player has left the map during the request and is back, or buys the same item.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_paid_purchase_is_delivered_once_even_if_two_callers_ask_for_it(bool isBoughtAgain) => Play(async () =>
    {
        var item = await Open(Clocks);
        Connection.Lose("/api/sp", Loss.Answer);
        await Bus.PublishAsync(new BuyShopItemAction(item, 1));
        await Task.WhenAll(UnfinishedPurchases.FinishAsync(),
            isBoughtAgain ? Bus.PublishAsync(new BuyShopItemAction(item, 1)) : UnfinishedPurchases.FinishAsync());
        await GameApi.Instance.FetchUserInformation();
        Assert.Equal((680 - item.CostItemValue, item.Amount), (Wallet.TotalCoin.CurrentValue, ItemInventoryAPI.GetAmount(ItemType.SkipTicket)));
    });

    [Fact]
    public void Stamina_that_was_paid_without_an_answer_is_added_once_on_the_home_screen() => Play(async () =>
    {
        await new BackendStore().BuyAsync("fernquill.gems.3", "t", default);
        await GameApi.Instance.FetchUserInformation();
        var offer = StaminaRecoveryOffer.Create(0, 0, 0, StaminaRecoveryOrigin.Header);
        var before = StatusAPI.GetStaminaCount();
        var unaffordable = offer.Price with { SpendItems = [new(ItemType.AllCoin, 1_000_000)] };
        Assert.False(PurchaseTransaction.CanBuy(unaffordable));
        Connection.Lose("/api/sp", Loss.Answer);
        await Assert.ThrowsAnyAsync<Exception>(() => BuyAsync(offer.Price));
        var payment = Assert.Single(PendingPaymentAPI.GetAll());
        // It may have been charged already, so the player can complete it without any gems.
        Assert.True(PurchaseTransaction.CanBuy(unaffordable));
        // As on the way from the title.
        Reload();
        for (var i = 0; i < 2; i++) await UnfinishedPurchases.FinishAsync();
        // An answer that was only slow arrives after that.
        await BuyAsync(offer.Price with { Payment = payment });
        Assert.Equal(before + offer.StaminaByCoins, StatusAPI.GetStaminaCount());

        Task BuyAsync(SpendCurrencyAction price) =>
            PurchaseTransaction.BuyAsync(price, () => StaminaStore.Instance.AddStamina(offer.StaminaByCoins, TimeUtility.NowSeconds), []);
    });

    [Fact]
    public void Speed_ups_that_were_paid_as_the_event_ended_are_added_to_the_next_one() => Play(async () =>
    {
        const int Ride = 1, Next = 104;
        NowIs("2027-1-1 15:59:00");
        await new BackendStore().BuyAsync("fernquill.gems.3", "t", default);
        await GameApi.Instance.FetchUserInformation();
        IdleEventModel.Instance.Initialize();
        Connection.Lose("/api/sp", Loss.Answer);
        var price = SpeedRecoveryOffer.Create(0, 0, StaminaRecoveryOrigin.IdleTop).Price;
        await Assert.ThrowsAnyAsync<Exception>(() => PurchaseTransaction.BuyAsync(price, IdleEventModel.Instance.FillSpeedUpStock, []));
        foreach (var (now, ride, count) in new[] { ("2027-1-1 17:00:00", Ride, 30), ("2027-3-2 12:00:00", Next, 60) })
        {
            NowIs(now);
            await UnfinishedPurchases.FinishAsync();
            Assert.Equal(count, IdleAPI.Find(ride)!.CurrentSpeedUpCount);
        }
        Assert.Equal(30, IdleAPI.Find(Ride)!.CurrentSpeedUpCount);
    });

    [Fact]
    public void No_more_is_sold_than_is_available_and_can_be_paid() => Play(async () =>
    {
        var item = await Open(Clocks);
        var bought = Hear(Store.ItemBought);
        var failed = Hear(Store.BuyFailed);
        foreach (var count in new[] { 11, 0, -1, 7, 4, 3 }) await Bus.PublishAsync(new BuyShopItemAction(item, count));
        Assert.Equal((480, 30, 4), (Wallet.TotalCoin.CurrentValue, ItemInventoryAPI.GetAmount(ItemType.SkipTicket), failed.Count));
        Assert.Equal([7, 3], bought.Select(result => result.BuyCount));

        Pass(24 * 3600);
        await Bus.PublishAsync(new BuyShopItemAction(item, 1));
        Assert.Equal((3, 9), (bought.Count, bought[2].RemainingBuyCountAfter));
    });

    [Fact]
    public void A_pack_is_sold_as_often_as_it_is_available() => Play(async () =>
    {
        const int Basket = 402;
        await Open(Clocks);
        var lists = Hear(Store.PackList);
        Store.Initialize(ShopCategory.Set, 0, false);
        var basket = lists.Single().Packs.Single(pack => pack.ShopPackId == Basket);
        var master = ShopPackMasterAPI.GetPack(Basket)!;
        var gems = Wallet.TotalCoin.CurrentValue;
        for (var i = 0; i <= master.MaxBuyableCount; i++) await Bus.PublishAsync(new BuyShopPackAction(basket));
        Assert.Equal((master.MaxBuyableCount, gems - master.MaxBuyableCount * master.CostItemValue),
            (ShopPackAPI.GetBuyCount(Basket), Wallet.TotalCoin.CurrentValue));
    });

    [Fact]
    public void Raffle_tickets_count_for_the_open_raffle_or_wait_for_the_next() => Play(async () =>
    {
        var item = await Open(Raffle);
        var gems = Wallet.TotalCoin.CurrentValue;
        await Bus.PublishAsync(new BuyShopItemAction(item, 1));
        Assert.Equal(5, Player.PlayerPossessionLotteryList.Count);

        Connection.Lose("/api/sp", Loss.Answer);
        await Bus.PublishAsync(new BuyShopItemAction(item, 2));
        NowIs("2026-6-25 12:00:00");
        await UnfinishedPurchases.FinishAsync();
        InventoryStore.Instance.Add([new(new(ItemType.Lottery, 1, "0"), new(RewardRoute.MissionDailyReward, 10))], false);
        Assert.Equal((5, 2, 0), (Player.PlayerPossessionLotteryList.Count, GiftBoxStore.ReceivableEntries().Count, PendingPaymentAPI.GetAll().Count));
        await Bus.PublishAsync(new BuyShopItemAction(item, 1));
        await GameApi.Instance.FetchUserInformation();
        Assert.Equal(gems - 3 * 50, Wallet.TotalCoin.CurrentValue);

        NowIs("2026-7-2 12:00:00");
        await RewardReceiveActions.ReceiveAllGiftsAsync(false, default);
        Assert.Equal((16, 0), (Player.PlayerPossessionLotteryList.Count, GiftBoxStore.ReceivableEntries().Count));
    });

    [Fact]
    public void An_offer_that_was_shown_leaves_the_queue()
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
    public void A_monthly_pack_is_offered_again_before_the_player_opens_the_shop()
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
