namespace Ostra.Tests.Shops;

/// <summary>Real money: paid once, delivered once, and never more than a young player may spend.</summary>
public sealed class RealMoneyPurchaseTests : OnlineTest
{
    static ShopStore Shop => ShopStore.Instance;

    /// <summary>Completes the purchase, but loses the answer.</summary>
    sealed class MuteStore : IPlatformStore
    {
        readonly BackendStore _store = new();
        public bool IsMute { get; set; } = true;

        public async Task<StoreReceipt> BuyAsync(string productId, string transactionId, CancellationToken cancellation)
        {
            var receipt = await _store.BuyAsync(productId, transactionId, cancellation);
            return IsMute ? throw new HttpRequestException("no way back") : receipt;
        }

        public Task<bool> IsSoldAsync(string productId, string transactionId, CancellationToken cancellation) =>
            _store.IsSoldAsync(productId, transactionId, cancellation);
    }

    /// <summary>Loses every purchase on the way to the store.</summary>
    sealed class LostStore : IPlatformStore
    {
        public Task<StoreReceipt> BuyAsync(string productId, string transactionId, CancellationToken cancellation) =>
            throw new TaskCanceledException("too slow");

        public Task<bool> IsSoldAsync(string productId, string transactionId, CancellationToken cancellation) =>
            new BackendStore().IsSoldAsync(productId, transactionId, cancellation);
    }

    [Fact]
    public void A_pack_whose_answer_got_lost_is_delivered_by_the_next_try_and_paid_once() => Play(async () =>
    {
        StatusAPI.SetBirthDate("199001");
        var store = new MuteStore();
        Shop.Platform = store;
        Assert.Equal(PurchaseStatus.StoreFailed, await Shop.PurchasePackAsync(101));
        Assert.Equal((0, 0), (ShopPackAPI.GetBuyCount(101), ShopStore.MonthlyPurchaseTotal));

        store.IsMute = false;
        var first = Shop.PurchasePackAsync(101);
        Assert.Equal(PurchaseStatus.Processing, await Shop.PurchasePackAsync(101));   // a second tap
        Assert.Equal(PurchaseStatus.Completed, await first);
        Assert.Equal((1, 480), (ShopPackAPI.GetBuyCount(101), ShopStore.MonthlyPurchaseTotal));
        Assert.Equal((320, 3, 20),
            (Wallet.Coin.CurrentValue, Wallet.TicketCounts.GetValueOrDefault(1), InventoryStore.GetCount(ItemType.CharacterExpUpM)));
    });

    /// <summary>Different goods, bought by a player who doesn't try again.</summary>
    public static TheoryData<string> Goods => new("pack", "gems", "vip", "level", "maps", "bank", "bank of last month");

    [Theory]
    [MemberData(nameof(Goods))]
    public void A_purchase_without_an_answer_is_delivered_on_the_home_screen(string goods) => Play(async () =>
    {
        StatusAPI.SetBirthDate("199001");
        VipPassStore.Instance.Initialize();
        StageClearPassStore.Instance.Initialize((int)CountryType.Japan);
        BankStore.Instance.Initialize();
        var bank = BankStore.Instance.View!;
        for (var saved = 0; saved < bank.Saving!.FreeCoin; saved += bank.AddSavingAmount) Bus.Publish(new AddBankSavingAction());
        var maps = StageClearPassMasterAPI.GetPassesOfCountry(CountryType.Japan)[0];
        Func<bool> isThere = goods switch
        {
            "pack" => () => ShopPackAPI.GetBuyCount(101) == 1 && InventoryStore.GetCount(ItemType.CharacterExpUpM) == 20,
            "gems" => () => ShopCoinAPI.GetPurchasedCount(1) == 1,
            "vip" => () => VipPassStore.Instance.CanSkipAds && GoldPassAPI.Count() == 1,
            "level" => () => UserLevelPassAPI.GetCurrent().IsPremium,
            "maps" => () => StageClearPassAPI.GetPass(maps.StageClearPassId)!.IsPremium,
            "bank" => () => BankStore.Instance.CurrentRank!.BankRankId == 2,
            _ => () => BankStore.Instance.View!.BankId != bank.BankId && BankAPI.Find(bank.BankId, 1)!.IsPurchased && !BankAPI.GetAll()[^1].IsPurchased,
        };
        Shop.Platform = new MuteStore();
        Assert.Equal(PurchaseStatus.StoreFailed, await (goods switch
        {
            "pack" => Shop.PurchasePackAsync(101),
            "gems" => Shop.PurchaseCoinAsync(1),
            "vip" => Shop.PurchaseVipPassAsync(2, useSaleIap: false),
            "level" => Shop.PurchaseAsync(UserLevelPassMasterAPI.GetPass(1)!.IapId),
            "maps" => Shop.PurchaseAsync(maps.IapId),
            _ => Shop.PurchaseBankRankAsync(),
        }));
        Assert.False(isThere());
        if (goods == "bank of last month") Pass(31 * 24 * 3600);
        for (var i = 0; i < 2; i++) await UnfinishedPurchases.FinishAsync();
        Assert.True(isThere());
        Assert.Equal(PurchaseStatus.Completed, (PurchaseStatus)Assert.Single(ReceiptAPI.GetAll()).Status);
    });

    [Fact]
    public void A_purchase_that_never_reached_the_store_has_failed() => Play(async () =>
    {
        StatusAPI.SetBirthDate("199001");
        Shop.Platform = new LostStore();
        await Shop.PurchasePackAsync(101);
        await UnfinishedPurchases.FinishAsync();
        Assert.Equal((0, 0, PurchaseStatus.StoreFailed),
            (ShopPackAPI.GetBuyCount(101), Wallet.TotalCoin.CurrentValue, (PurchaseStatus)Assert.Single(ReceiptAPI.GetAll()).Status));
    });

    [Fact]
    public void The_offer_for_the_first_gems_is_sold_once() => Play(async () =>
    {
        StatusAPI.SetBirthDate("199001");
        AccountAPI.SetProfile("1", "", "", "2026-6-14 12:00:00", 0, "");
        Shop.BuildCoinRows();
        var first = Shop.CoinRows[0];
        Assert.Equal((7, 1, "¥480"), (first.ShopCoinId, first.RemainingCount, first.PriceLabel));
        Assert.Equal(PurchaseStatus.Completed, await Shop.PurchaseCoinAsync(7));
        Shop.BuildCoinRows();
        Assert.DoesNotContain(Shop.CoinRows, row => row.ShopCoinId == 7);
        Assert.Equal((320, 320), (Wallet.Coin.CurrentValue, Wallet.FreeCoin.CurrentValue));
    });

    [Theory]
    [InlineData("2026-1-25 12:00:00", "201001", 15, 5_000)]
    [InlineData("2026-2-1 0:00:00", "201001", 16, 20_000)]
    [InlineData("2026-1-25 12:00:00", "200801", 17, 20_000)]
    [InlineData("2026-2-1 0:00:00", "200801", 18, 0)]
    public void The_age_of_a_player_and_their_limit_rise_in_the_month_after_the_birth_month(string now, string birth, int age, int limit)
    {
        NowIs(now);
        Assert.Equal((age, limit), (PurchaseAgeConfirmStore.AgeOf(birth), PurchaseAgeConfirmStore.MonthlyLimitOf(birth)));
    }

    [Fact]
    public void Nothing_is_sold_before_the_age_is_known_or_beyond_the_limit()
    {
        var store = PurchaseAgeConfirmStore.Instance;
        var asked = Hear(store.AgeConfirmRequested);
        var refused = Hear(store.PurchaseLimitReached);
        var rejected = Hear(store.BirthMonthRejected);
        Bus.Publish(new CheckShopCoinPurchaseAction(1));
        Assert.Equal((false, 1), (store.IsPurchaseAllowed, asked.Count));

        foreach (var typed in new[] { "201413", "20141", "203001" }) Bus.Publish(new ValidateBirthMonthAction(typed));
        Assert.Equal(3, rejected.Count);

        StatusAPI.SetBirthDate("201401");
        var limit = PurchaseAgeConfirmStore.MonthlyLimitOf("201401");
        ReceiptAPI.AddReceipt(1, 0, "p", "t", limit - 160, "", PurchaseStatus.Completed, false);
        Bus.Publish(new CheckShopCoinPurchaseAction(1));
        Assert.True(store.IsPurchaseAllowed);
        Bus.Publish(new CheckShopCoinPurchaseAction(2));
        Assert.Equal((false, 1), (store.IsPurchaseAllowed, refused.Count));
    }

    [Fact]
    public void A_stage_that_is_cleared_after_the_end_of_a_month_fills_the_new_gem_jar()
    {
        var bank = BankStore.Instance;
        bank.Initialize();
        var old = bank.CurrentBank!;
        Pass(TimeUtility.SecondsUntil(old.EndDate) + 1);
        Bus.Publish(new AddBankSavingAction());
        Assert.NotEqual(old.BankId, bank.CurrentBank!.BankId);
        Assert.Equal(bank.CurrentRank!.AddSavingAmount, BankAPI.GetCurrentRank(bank.CurrentBank.BankId)!.SavingAmount);
    }

    [Fact]
    public void The_gem_jar_can_be_bought_when_it_is_full_and_goes_on_with_the_next_rank() => Play(async () =>
    {
        StatusAPI.SetBirthDate("199001");
        var bank = BankStore.Instance;
        bank.Initialize();
        Assert.Equal(PurchaseStatus.Cancelled, await Shop.PurchaseBankRankAsync());
        var saving = bank.View!.Saving!;
        for (var saved = 0; saved < saving.FreeCoin + 8; saved += bank.View.AddSavingAmount) Bus.Publish(new AddBankSavingAction());
        Assert.Null(bank.LastSaving);

        Bus.Publish(new MarkBankAppealShownAction(BankAppealState.Unlock));
        Bus.Publish(new RefreshBankViewAction());
        Assert.Equal((true, BankAppealState.Purchasable), (bank.View.IsPurchasable, bank.View.AppealKind));
        Assert.Equal(PurchaseStatus.Completed, await Shop.PurchaseBankRankAsync());
        Bus.Publish(new BankPurchasedAction(bank.View.BankId, 1, 0));
        Assert.Equal((saving.TotalCoin, 2, 0), (Wallet.TotalCoin.CurrentValue, bank.View.BankRankId, bank.View.Saving!.SavingAfter));
    });
}
