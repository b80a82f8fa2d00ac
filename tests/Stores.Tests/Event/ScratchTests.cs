namespace Ostra.Tests.Events;

public sealed class ScratchTests : OnlineTest
{
    static int Cards => InventoryStore.GetCount(ItemType.Scratch, "1");

    /// <summary>Opens the scratch cards, which always win 30 gems here.</summary>
    static async Task Open(int cards, PrizeGrade grade = PrizeGrade.E)
    {
        DataContainers.Instance.Scratch.ScratchPrizeList =
        [
            new()
            {
                Id = 1, UniqId = 1, GroupId = 1, PrizeGrade = (int)grade, ItemType = (int)ItemType.FreeCoin, ItemAmount = 30,
                ValidateId = 30, Weight = 1_000_000, RealItemName = "", RealItemImageName = "", Description = "",
            },
        ];
        if (cards > 0) ItemAcquisitionActions.NotifyAcquired(new ItemAmount(ItemType.Scratch, cards, "1"), new RewardRouteKey(RewardRoute.Debug));
        ScratchStore.Instance.Initialize();
        await Bus.PublishAsync(new OpenScratchTopAction());
    }

    [Fact]
    public void Each_card_gives_its_prize_also_when_the_connection_fails() => Play(async () =>
    {
        await Open(cards: 3);
        var results = Hear(ScratchStore.Instance.DrawResult);
        var refused = Hear(ScratchStore.Instance.ScratchFailure);
        await Bus.PublishAsync(new DoScratchAction());
        Connection.Lose("/api/rvfc", Loss.Answer);
        await Bus.PublishAsync(new DoScratchAction());
        await Bus.PublishAsync(new DoScratchAction());
        await Bus.PublishAsync(new DoScratchAction());
        await RewardReceiveActions.ReceiveAllGiftsAsync(false, default);

        Assert.Equal([2, 1, 0], results.Select(result => result.TicketsLeft));
        Assert.Equal([ScratchEventState.ScratchLackOfCost], refused);
        Assert.Equal((90, 0), (Wallet.FreeCoin.CurrentValue, Cards));

        var shown = Hear(ScratchStore.Instance.History);
        Bus.Publish(new RequestScratchHistoryAction());
        Assert.Equal((3, 3), (shown.Single().History.TotalCount, shown.Single().History.Entries.Count(won => won.PrizeGrade == PrizeGrade.E)));
    });

    [Fact]
    public void A_prize_that_is_added_while_the_cards_are_open_can_be_won() => Play(async () =>
    {
        await Open(cards: 1);
        await Open(cards: 0, PrizeGrade.F);
        await Bus.PublishAsync(new DoScratchAction());
        Assert.Equal((30, 0), (Wallet.FreeCoin.CurrentValue, Cards));
    });

    [Theory]
    [InlineData(0, PrizeGrade.None)]
    [InlineData(1_000_000, PrizeGrade.B)]
    public void A_prize_grade_without_weight_is_never_drawn(int weightOfB, PrizeGrade drawn)
    {
        ScratchPrizeEntity[] prizes = [new() { PrizeGrade = 2, Weight = weightOfB }, new() { PrizeGrade = 1, Weight = 0 }];
        Assert.All(Enumerable.Range(0, 50), _ => Assert.Equal(drawn, new ScratchLottery().Draw(prizes)));
    }
}
