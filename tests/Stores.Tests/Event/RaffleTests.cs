using SharedOutGame.Lottery;

namespace Ostra.Tests.Events;

public sealed class RaffleTests : StoresTest
{
    const int June = 6;

    /// <summary>How many tickets a player can hold, without a pass and with one.</summary>
    static int Room => RoomOf(1);
    static int RoomWithPass => RoomOf(2);

    static LotteryStore Store => LotteryStore.Instance;

    static int RoomOf(int limit) => LotteryStateAPI.GetPublishLimit(limit)!.PublishLimitQuantity;

    static void Enter(bool hasPass = false)
    {
        Store.Initialize(hasPass, TimeUtility.Now);
    }

    static void Give(int tickets) => InventoryStore.Instance.Add([new(new(ItemType.Lottery, tickets, "0"), new(RewardRoute.Compensation, 1))], false);

    /// <summary>Gives one ticket, and changes its number to the winning one.</summary>
    static void GiveTheWinner()
    {
        Give(1);
        var drawn = LotteryGradeRepository.GetByEvent(June)[0].WinningCondition.WinningNumberSet!.Numbers[0];
        RecordStore.Instance.Change(Player.PlayerLotteryList[^1], ticket => (ticket.LotterySet, ticket.LotteryNumber) = (drawn.Set, drawn.Number));
    }

    [Fact]
    public async Task Raffle_prizes_are_given_once_even_if_the_game_ends_during_the_draw()
    {
        List<EventWinningResult> shown = [];
        LotteryGameAdapter.ResultScreen = (_, _) => throw new InvalidOperationException("closed during the draw");
        Enter();
        GiveTheWinner();
        await Bus.PublishAsync(new LotteryLoadAction());
        Assert.Empty(Player.PlayerWinningLotteryList);

        NowIs("2026-6-21 16:00:00");
        await Assert.ThrowsAnyAsync<Exception>(() => Bus.PublishAsync(new LotteryLoadAction()));
        var gifts = GiftBoxAPI.GetReceivable().Count;
        Restart();
        LotteryGameAdapter.ResultScreen = (result, _) =>
        {
            shown.Add(result);
            return Task.CompletedTask;
        };
        for (var visit = 0; visit < 2; visit++)
        {
            Enter();
            await Bus.PublishAsync(new LotteryLoadAction());
        }
        // The ticket wins every prize, as each one compares less of the number than the one before.
        Assert.Equal((6, 7, 7), (Player.PlayerWinningLotteryList.Count, gifts, GiftBoxAPI.GetReceivable().Count));
        Assert.All(Assert.Single(shown).ByGrade.Values, grade => Assert.Single(grade.Winners));
        Assert.True(Store.IsWinningAnnounced);

        // The player can look at the draw and its results again.
        var draws = Hear(Store.OnWinnerAnnouncement);
        var results = Hear(Store.OnResultList);
        Bus.Publish(new LotteryReplayAnnouncementAction());
        Bus.Publish(new LotteryOpenResultListAction());
        Assert.All([Assert.Single(draws), Assert.Single(results)], told => Assert.Equal(shown[0].ByGrade.Keys, told.ByGrade.Keys));
    }

    [Fact]
    public async Task Players_without_a_ticket_see_the_draw_once_too()
    {
        var drawn = 0;
        LotteryGameAdapter.ResultScreen = (_, _) => Task.FromResult(drawn++);
        NowIs("2026-6-25 12:00:00");
        Enter();
        for (var visit = 0; visit < 2; visit++) await Bus.PublishAsync(new LotteryLoadAction());
        Assert.Equal((1, true), (drawn, Store.IsWinningAnnounced));
    }

    /// <summary>The player has never looked at the results of that raffle.</summary>
    [Fact]
    public async Task A_raffle_that_is_missing_in_the_master_data_does_not_block_others()
    {
        Enter();
        Give(1);
        GiveTheWinner();
        var drawn = 0;
        LotteryGameAdapter.ResultScreen = (_, _) => Task.FromResult(drawn++);
        NowIs("2026-6-25 12:00:00");
        const int gone = 999;
        var adapter = new LotteryGameAdapter();
        var ticket = Player.PlayerLotteryList[0];
        adapter.SaveWinningLotteries(
            [new PlayerWinningLotteryRecord { WinningLotteryId = 1, LotteryId = ticket.LotteryId, GradeId = 1, PrizeId = 1 }]);
        adapter.SaveParticipatedLotteryEvents([new PlayerParticipatedLotteryEventRecord { ParticipatedLotteryEventId = 99, LotteryEventId = gone }]);
        RecordStore.Instance.Change(ticket, row => row.LotteryEventId = gone);

        await Bus.PublishAsync(new LotteryLoadAction());
        Assert.Equal((7, 1), (Player.PlayerWinningLotteryList.Count, drawn));
    }

    [Fact]
    public void A_pass_brings_raffle_tickets_every_day_and_raises_their_limit()
    {
        Enter(hasPass: true);
        Enter(hasPass: true);
        Assert.Equal((RoomWithPass, 1), (Store.Possession!.PublishLimit.LimitValue, GiftBoxStore.ReceivableEntries().Count));
        Pass(24 * 3600);
        Enter(hasPass: true);
        Assert.Equal(2, GiftBoxStore.ReceivableEntries().Count);
        NowIs("2026-6-25 12:00:00");
        Enter();
        Assert.Equal((Room, 2), (Store.Possession!.PublishLimit.LimitValue, GiftBoxStore.ReceivableEntries().Count));
    }

    [Fact]
    public async Task Tickets_beyond_the_limit_wait_in_the_gift_box()
    {
        Enter();
        Give(Room - 3);
        GiftBoxStore.Put([new(new(ItemType.Lottery, 10, "0"), new(RewardRoute.Compensation, 2), "", 0, null)]);
        await Bus.PublishAsync(new GiftBoxReceiveAllAction(false));
        var received = GiftBoxStore.Instance.LastReceived.Sum(reward => reward.Item.Amount);
        Assert.Equal((Room, 3, 1), (Player.PlayerPossessionLotteryList.Count, received, GiftBoxStore.ReceivableEntries().Count));
        Enter(hasPass: true);
        await Bus.PublishAsync(new GiftBoxReceiveAllAction(false));
        // Including those that the pass brings each day.
        Assert.Equal(Room + 7 + GoldPassConstants.GetInt("lottery_gold_pass_daily_count"), Player.PlayerPossessionLotteryList.Count);
    }

    /// <summary>Includes tickets from missions and the market, which only count while a raffle hands out tickets.</summary>
    [Theory]
    [InlineData(RewardRoute.MissionDailyReward)]
    [InlineData(RewardRoute.BuyShopItem)]
    [InlineData(RewardRoute.Compensation)]
    public async Task Tickets_beyond_the_limit_of_one_raffle_are_kept_for_the_next(RewardRoute route)
    {
        Enter();
        Give(Room);
        InventoryStore.Instance.Add([new(new(ItemType.Lottery, 5, $"{June}"), new(route, 1))], false);
        NowIs("2026-7-2 12:00:00");
        Enter();
        await Bus.PublishAsync(new GiftBoxReceiveAllAction(false));
        Assert.Equal((5, 0), (Store.Possession!.PossessionLotteries.Count, GiftBoxStore.ReceivableEntries().Count));
    }

    /// <summary>During the days of results, the pass raises the limit, but missions no longer give tickets for this raffle.</summary>
    [Fact]
    public async Task Tickets_from_a_mission_are_never_shown_as_received_and_then_lost()
    {
        Enter();
        Give(Room);
        InventoryStore.Instance.Add([new(new(ItemType.Lottery, 10, $"{June}"), new(RewardRoute.MissionDailyReward, 1))], false);
        NowIs("2026-6-22 12:00:00");
        Enter(hasPass: true);
        await Bus.PublishAsync(new GiftBoxReceiveAllAction(false));
        Assert.Equal((Room, 0), (Player.PlayerPossessionLotteryList.Count, GiftBoxStore.Instance.LastReceived.Count));
        NowIs("2026-7-2 12:00:00");
        Enter(hasPass: true);
        await Bus.PublishAsync(new GiftBoxReceiveAllAction(false));
        Assert.Contains(GiftBoxStore.Instance.LastReceived, reward => reward.Item is { Type: ItemType.Lottery, Amount: 10 });
        Assert.Equal(GiftBoxStore.Instance.LastReceived.Sum(reward => reward.Item.Amount), Store.Possession!.PossessionLotteries.Count);
    }

    /// <summary>The second ad ends when this raffle has stopped handing out tickets.</summary>
    [Fact]
    public async Task A_video_ad_brings_all_its_tickets_even_if_they_are_for_the_next_raffle()
    {
        Enter();
        Give(Room - 1);
        Watch();
        Watch();
        Assert.Equal((Room, false), (Player.PlayerPossessionLotteryList.Count, Store.IsAdRewardAvailable));
        NowIs("2026-6-21 16:00:10");
        Watch();
        NowIs("2026-7-2 12:00:00");
        Enter();
        await Bus.PublishAsync(new GiftBoxReceiveAllAction(false));
        Assert.Equal((3, true), (Store.Possession!.PossessionLotteries.Count, Store.IsAdRewardAvailable));

        static void Watch() => Store.Model.RequestAdReward(TimeUtility.Now);
    }
}
