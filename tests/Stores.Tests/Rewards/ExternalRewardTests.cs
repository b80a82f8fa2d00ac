namespace Ostra.Tests.Rewards;

/// <summary>Rewards that were bought or earned outside the game are given once, however often the backend lists them.</summary>
public sealed class ExternalRewardTests : OnlineTest
{
    const int Product = 9, GoldPass = 1;

    static OapAchievementDto Achievement(string id, ItemType reward, int amount) =>
        new(id, "Well done", (int)reward, 0, amount, 0, "0", "0", "1.0.0", "1.0.0");

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Each_external_reward_is_given_and_reported_once(bool isDown) => Play(async () =>
    {
        var reports = new Reports();
        Locator.Instance.Register<IAnalyticsService>(reports);
        var shop = DataContainers.Instance.Oap;
        shop.OapProductList = [new() { OapProductId = Product, Description = "From the web" }];
        shop.OapProductDetailList =
        [
            new() { OapProductDetailId = 1, OapProductId = Product, ItemType = (int)ItemType.CharacterExpUpM, ItemVal = 7 },
            new() { OapProductDetailId = 2, OapProductId = Product, ItemType = (int)ItemType.GoldPass, ItemId = GoldPass, ItemVal = 1 },
        ];
        var account = await GameApi.Instance.FetchUserInformation() with
        {
            ExternalPaymentRewards = [new("a", 480, default, [new(Product, 1, "")]), new("b", 480, default, [new(Product, 1, "")])],
            OfferWallRewards = [.. Enumerable.Repeat(Achievement("wall", ItemType.FreeCoin, 30), 2)],
        };
        Connection.IsDown = isDown;
        for (var i = 0; i < 2; i++)
        {
            await ExternalPaymentRewardActions.ReceiveAsync(account, default);
            await OfferWallRewardActions.ReceiveAsync(account, default);
        }
        Connection.IsDown = false;
        Assert.Equal([(ItemType.CharacterExpUpM, 7), (ItemType.GoldPass, 1)],
            ExternalPaymentRewardStore.TakeNews().Select(thing => ((ItemType)thing.ItemType, thing.ItemVal)));
        Assert.Empty(ExternalPaymentRewardStore.TakeNews());
        Assert.Equal(isDown ? 1 : 0, ExternalPaymentRewardAPI.GetPendingTransactionIds().Length);

        await RewardReceiveActions.ReceiveAllGiftsAsync(false, default);
        Assert.Equal((7, 30, 1), (InventoryStore.GetCount(ItemType.CharacterExpUpM), Wallet.FreeCoin.CurrentValue, GoldPassAPI.Count()));
        Pass(31L * 24 * 3600);
        // The second pass begins when the first has ended.
        await ExternalPaymentRewardActions.ReceiveAsync(account, default);
        Assert.Equal(2, GoldPassAPI.Count());
        Assert.Equal(["Pack:OapPurchase:Currency:0009", "Pack:OapPurchase:Currency:0009"], reports.Purchases);
    });

    [Fact]
    public void An_external_reward_that_the_master_data_does_not_list_yet_is_given_once_it_does() => Play(async () =>
    {
        var account = await GameApi.Instance.FetchUserInformation() with { ExternalPaymentRewards = [new("a", 480, default, [new(Product, 1, "")])] };
        await ExternalPaymentRewardActions.ReceiveAsync(account, default);
        Assert.Empty(ExternalPaymentRewardAPI.GetAll());
        DataContainers.Instance.Oap.OapProductDetailList =
            [new() { OapProductDetailId = 1, OapProductId = Product, ItemType = (int)ItemType.CharacterExpUpM, ItemVal = 7 }];
        await ExternalPaymentRewardActions.ReceiveAsync(account, default);
        Assert.Equal(7, GiftBoxStore.ReceivableEntries().Single().Amount);

        DataContainers.Instance.Oap.OapProductDetailList =
            [new() { OapProductDetailId = 2, OapProductId = Product, ItemType = (int)ItemType.GoldPass, ItemId = GoldPass, ItemVal = 1 }];
        var passes = DataContainers.Instance.GoldPass.GoldPassBaseList;
        var dto = account with { ExternalPaymentRewards = [new("b", 480, default, [new(Product, 1, "")])] };
        DataContainers.Instance.GoldPass.GoldPassBaseList = [];
        await ExternalPaymentRewardActions.ReceiveAsync(dto, default);
        DataContainers.Instance.GoldPass.GoldPassBaseList = passes;
        await ExternalPaymentRewardActions.ReceiveAsync(dto, default);
        Assert.Equal(1, GoldPassAPI.Count());
    });

    [Fact]
    public void Two_callers_at_the_same_time_receive_an_external_reward_once() => Play(async () =>
    {
        var account = await GameApi.Instance.FetchUserInformation() with
        {
            OfferWallRewards = [.. new[] { "given, but not told yet", "new" }.Select(id => Achievement(id, ItemType.CharacterExpUpM, 5))],
        };
        OfferWallRewardAPI.AddAchievedIds(["given, but not told yet"]);

        await Task.WhenAll(OfferWallRewardActions.ReceiveAsync(account, default), OfferWallRewardActions.ReceiveAsync(account, default));

        Assert.Single(GiftBoxAPI.GetReceivable());
    });

    sealed class Reports : IAnalyticsService
    {
        public List<string> Purchases { get; } = [];

        public void Start(string userId) { }

        public void SendDesignEvent(string id, float? value)
        {
            if (id.StartsWith("Pack:", StringComparison.Ordinal)) Purchases.Add(id);
        }
    }
}
