using ZQ.Lumenfold;

namespace Ostra.Tests.Gacha;

/// <summary>Every draw at a festival counts towards presents, which are given once each.</summary>
public sealed class FesGachaTests : OnlineTest
{
    const int Festival = 41, Ten = 4102;

    [Fact]
    public void Festival_presents_come_once_with_the_draw_that_reaches_them() => Play(async () =>
    {
        for (var i = 0; i < 3; i++) await new BackendStore().BuyAsync("fernquill.gems.6", $"{i}", default);
        await GameApi.Instance.FetchUserInformation();
        var store = FesGachaStore.Instance;
        var tops = Hear(store.TopInfo);
        var gauges = new List<FesGachaGaugeProgressDto>();
        var buttons = Hear(store.PlayButtons);
        store.GaugeProgress.Subscribe(shown =>
        {
            gauges.Add(shown.Progress);
            shown.Confirm();
        });
        store.Initialize();
        Assert.Equal([4102, 4101], buttons[0].Select(button => button.GachaDetailId).OrderDescending());

        for (var draw = 1; draw <= 5; draw++)
        {
            var losesAnswer = draw == 2;
            if (losesAnswer) Connection.Lose("/api/sp", Loss.Answer);
            if (draw == 3) Connection.Lose("/api/rvfc", Loss.Answer);
            var play = Bus.PublishAsync(new FesGachaPlayAction(Festival, Ten));
            await Bus.PublishAsync(new FesGachaPlayAction(Festival, Ten));   // a second tap
            if (draw is 2 or 3) await Assert.ThrowsAnyAsync<Exception>(() => play);
            else await play;
            if (losesAnswer) await Bus.PublishAsync(new FesGachaPlayAction(Festival, Ten));
        }
        await RewardReceiveActions.ReceiveAllGiftsAsync(false, default);
        await GameApi.Instance.FetchUserInformation();
        store.Initialize();

        Assert.Equal((3 * 7700 - 5 * 3000, 1, 50, 50),
            (Wallet.TotalCoin.CurrentValue, Wallet.TicketCounts.GetValueOrDefault(1), GachaHistoryAPI.GetAll().Count, tops[^1].FesCoinCount));
        Assert.Equal((6, 2), (ItemInventoryAPI.GetAmount(ItemType.SkipTicket), InventoryStore.GetCount(ItemType.CharacterLimitBreak3)));
        Assert.Equal([10, 20, 30, 40, 50], gauges.Select(gauge => gauge.DrawCount));
        // The fiftieth draw itself was the present.
        Assert.Equal(((int)ItemType.Character, 3), (store.LastResult!.Items[^1].ItemType, store.LastResult.Items[^1].Rarity));

        // The results offer another draw as long as the player can pay it.
        var again = Hear(GachaResultStore.Instance.PlayAgainState);
        for (var left = Wallet.TotalCoin.CurrentValue; left >= 0; left -= 3000)
        {
            GachaResultStore.Instance.Initialize(store.LastResult!.Items, false);
            Bus.Publish(new RequestPlayAgainStateAction());
            Assert.Equal((Festival, Ten, left >= 3000), again[^1]);
            if (left >= 3000) await Bus.PublishAsync(new FesGachaPlayAction(Festival, Ten));
        }
        Assert.Equal(3, again.Count);
    });

    [Fact]
    public void The_chances_shown_for_a_guaranteed_draw_are_those_of_the_next_one()
    {
        NowIs("2027-6-18 12:00:00");
        var store = FesGachaStore.Instance;
        var shown = Hear(store.RateDetail);
        store.Initialize();
        var fes = FesGachaMasterAPI.GetFesGachaEntity(FesGachaMasterAPI.GetOpenFesGachaEntity()!.GachaId)!.FesGachaId;
        foreach (var sure in new[] { ItemType.Character, ItemType.SupportCard, ItemType.None })
        {
            Bus.Publish(new FesGachaRateAction());
            Assert.All(shown[^1].FixRates, rate => Assert.Equal((sure, 3), (rate.ItemType, rate.Rarity)));
            Assert.Equal(sure == ItemType.None, shown[^1].FixRates.Count == 0);
            FesGachaAPI.AddDrawCount(fes, 50);
        }
    }

    [Theory]
    [InlineData(Festival, "Single OutGame_FesGachaTop ")]
    [InlineData(21, "Single OutGame_GachaTop ")]
    public void A_banner_opens_the_page_that_has_its_gacha(int gacha, string page)
    {
        var opened = new List<string>();
        Locator.Instance.Register<ISceneConnectProvider>(new SceneRecorder(opened));
        SceneNavigator.ChangeScene(new GachaTopSceneContext(gacha));
        Assert.StartsWith(page, Assert.Single(opened));
    }
}
