namespace Ostra.Tests.Passes;

/// <summary>A pass gives its gems once a day, and what the player missed when it has ended.</summary>
public sealed class VipPassTests : OnlineTest
{
    const int Platinum = 2;

    static int Gems => GiftBoxAPI.GetAll().Where(gift => gift.ItemType == (int)ItemType.FreeCoin).Sum(gift => gift.Amount);

    [Fact]
    public void Passes_that_come_as_gifts_run_one_after_the_other()
    {
        VipPassStore.Instance.Initialize();
        InventoryStore.Instance.Add([new(new(ItemType.PlatinumPass, 3, $"{Platinum}"), new(RewardRoute.Compensation, 1))], false);
        for (var run = 1; run <= 3; run++)
        {
            Assert.Equal((run, run < 3 ? 1 : 0), (GoldPassAPI.Count(), GiftBoxStore.ReceivableEntries().Count));
            Pass(VipPassStore.EndOf(Platinum) - TimeUtility.NowSeconds + 20L * 24 * 3600);
            if (run == 3) break;
            Bus.PublishAsync(new GiftBoxReceiveAction(Assert.Single(GiftBoxStore.ReceivableEntries()).Id)).Wait();
        }
        Assert.Empty(GiftBoxStore.ReceivableEntries());
    }

    [Fact]
    public void A_VIP_pass_pays_every_day_once_and_missed_days_at_the_end() => Play(async () =>
    {
        StatusAPI.SetBirthDate("199001");
        var store = VipPassStore.Instance;
        store.Initialize();
        Assert.Equal(PurchaseStatus.Completed, await ShopStore.Instance.PurchaseVipPassAsync(Platinum, useSaleIap: false));
        var told = 0;
        store.PurchaseRegisterFailed.Subscribe(_ => told++);
        Assert.Equal(PurchaseStatus.Cancelled, await ShopStore.Instance.PurchaseVipPassAsync(Platinum, useSaleIap: false));
        Assert.Equal(1, told);
        Assert.True(store.CanSkipAds);
        for (var i = 0; i < 2; i++) await Bus.PublishAsync(new ReceiveVipPassPurchaseRewardsAction());
        Assert.Single(GiftBoxAPI.GetAll(), gift => gift.RouteId.StartsWith("GoldPassReward", StringComparison.Ordinal));

        var pass = store.BuildPassDto(VipPassType.Platinum, inApp: true)!;
        for (var day = 1; day <= 3; day++)
        {
            await Task.WhenAll(Bus.PublishAsync(new ReceiveVipPassDailyLoginBonusAction()), Bus.PublishAsync(new ReceiveVipPassDailyLoginBonusAction()));
            Assert.Equal(day * pass.DailyFreeCoin, Gems);
            Pass(24 * 3600);
        }
        await Bus.PublishAsync(new ReceiveVipPassMissedLoginBonusAction());
        Assert.Equal(3 * pass.DailyFreeCoin, Gems);
        Pass(40L * 24 * 3600);
        for (var i = 0; i < 2; i++) await Bus.PublishAsync(new ReceiveVipPassMissedLoginBonusAction());
        Assert.Equal((pass.LimitDayCount * pass.DailyFreeCoin, false), (Gems, store.HasActivePass));
    });
}
