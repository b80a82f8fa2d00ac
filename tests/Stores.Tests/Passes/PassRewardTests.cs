namespace Ostra.Tests.Passes;

/// <summary>Each step of a pass is given once; premium ones only to those who have paid.</summary>
public sealed class PassRewardTests : OnlineTest
{
    public PassRewardTests()
    {
        StatusAPI.SetBirthDate("199001");
    }

    [Theory]
    [InlineData("", Loss.None)]
    [InlineData("/api/afc", Loss.Request)]
    [InlineData("/api/rvfc", Loss.Answer)]
    public void The_rewards_of_the_player_level_pass_are_received_once(string operation, Loss loss) => Play(async () =>
    {
        var store = UserLevelPassStore.Instance;
        var views = Hear(store.PassView);
        var received = Hear(store.Received);
        StatusAPI.GetStatus()!.Level = 30;
        store.Initialize();
        var free = views[^1].Levels.Count(row => row.FreeCell.State == PassRewardState.Receivable);
        var all = views[^1].Header.ReceivableCount;
        Assert.NotEqual(0, free);
        Assert.Equal(all, free);

        for (var i = 0; i < 3; i++)
        {
            if (i == 1) await Bus.PublishAsync(new BuyUserLevelPassPremiumAction());
            Connection.Lose(operation, loss);
            try
            {
                await Task.WhenAll(Bus.PublishAsync(new ReceiveAllUserLevelPassRewardsAction()), Bus.PublishAsync(new ReceiveAllUserLevelPassRewardsAction()));
            }
            catch (GiftBoxFallbackException)
            {
                // In the game, a popup shows this.
            }
            Assert.Equal(0, views[^1].Header.ReceivableCount);
        }
        Assert.Equal(2, received.Count);
        Assert.NotEmpty(received[1]);
        Assert.True(views[^1].Header.IsPremium);
    });

    [Fact]
    public void The_player_is_told_once_per_visit_that_the_last_level_pass_is_complete() => Play(async () =>
    {
        var store = UserLevelPassStore.Instance;
        StatusAPI.GetStatus()!.Level = 100;
        while (UserLevelPassMasterAPI.GetPassAfter(UserLevelPassAPI.GetCurrent().UserLevelPassId) is not null) UserLevelPassAPI.StartNextPass();
        UserLevelPassAPI.SetPremium(UserLevelPassAPI.GetCurrent().UserLevelPassId);
        store.Initialize();
        await Bus.PublishAsync(new ReceiveAllUserLevelPassRewardsAction());
        var told = Hear(store.AllReceived);
        Pass(24 * 3600);
        store.Initialize();
        store.StartScreen();
        Assert.Single(told);
    });

    [Fact]
    public void An_event_pass_that_has_just_ended_is_no_longer_offered()
    {
        var store = EventPassStore.Instance;
        store.Initialize("");
        var offers = Hear(store.BuyInfo);
        var late = Hear(store.OutOfTerm);
        Bus.Publish(new RequestEventPassBuyInfoAction());
        Pass(TimeUtility.SecondsUntil(EventPassStore.BuildTop()!.EndDate) + 1);
        Bus.Publish(new RequestEventPassBuyInfoAction());
        Assert.Equal((1, 1), (offers.Count, late.Count));
        Bus.PublishAsync(new BuyPremiumEventPassAction()).Wait();   // the offer was already open
        Assert.Equal(2, late.Count);
    }

    [Fact]
    public void Buying_premium_upgrades_and_shows_the_current_level_pass() => Play(async () =>
    {
        var store = UserLevelPassStore.Instance;
        StatusAPI.GetStatus()!.Level = 30;
        UserLevelPassAPI.GetCurrent();
        UserLevelPassAPI.StartNextPass();
        store.Initialize();
        var views = Hear(store.PassView);
        var received = Hear(store.Received);
        Bus.Publish(new ShiftUserLevelPassViewAction(-1));
        Assert.Equal(1, views[^1].Header.UserLevelPassId);
        await Bus.PublishAsync(new BuyUserLevelPassPremiumAction());
        Assert.Equal((2, true), (views[^1].Header.UserLevelPassId, views[^1].Header.IsPremium));
        var waiting = views[^1].Header.ReceivableCount;
        await Bus.PublishAsync(new ReceiveAllUserLevelPassRewardsAction());
        Assert.Equal(waiting, received.Sum(items => items.Count));
    });

    [Theory, InlineData(CountryType.Japan), InlineData(CountryType.America), InlineData(CountryType.Hawaii), InlineData(CountryType.Re)]
    public void The_stage_clear_pass_rewards_cleared_maps_once(CountryType region) => Play(async () =>
    {
        var store = StageClearPassStore.Instance;
        var selected = Hear(store.Selected);
        var received = Hear(store.Received);
        store.Initialize((int)region);
        Assert.False(selected[^1].HasReceivable);

        var first = StageClearPassMasterAPI.GetRewardsOfPass(selected[^1].StageClearPassId).Min(reward => reward.MapId);
        var boss = MapMasterAPI.GetStagesOfMap(first).First(node => node.NodeType == (int)NodeKind.Boss).StageId;
        StageAPI.AddStage(boss);
        StageAPI.ClearStage(boss, 1, 1);
        store.Initialize((int)region);
        Assert.Equal((PassRewardState.Receivable, PassRewardState.Lock), (selected[^1].Rows[0].FreeReward.State, selected[^1].Rows[0].PremiumReward.State));
        await Bus.PublishAsync(new ReceiveStageClearPassRewardAction(selected[^1].Rows[0].PremiumReward.StageClearPassRewardId));
        Assert.Empty(received);

        await Bus.PublishAsync(new BuyStageClearPassAction());
        for (var i = 0; i < 2; i++)
        {
            // The player switches to another area while the rewards arrive.
            var coming = Bus.PublishAsync(new ReceiveAllStageClearPassRewardsAction());
            store.Select(1);
            await coming;
            store.Select(0);
            Assert.False(selected[^1].HasReceivable);
        }
        Assert.Equal(2, Assert.Single(received).Count);
    });

    [Theory, InlineData(false), InlineData(true)]
    public void A_premium_event_pass_that_was_paid_without_an_answer_is_granted_later(bool isOver) => Play(async () =>
    {
        var pass = EventPassMasterAPI.GetEventPassEntities()[0];
        NowIs(pass.StartDate);
        Pass(3600);
        await new BackendStore().BuyAsync("fernquill.gems.6", "t", default);
        await GameApi.Instance.FetchUserInformation();
        var gems = Wallet.Coin.CurrentValue;
        var price = EventPassMasterAPI.GetEventPassPremiumEntity()!.Amount;
        Assert.True(gems >= price);
        EventPassStore.Instance.Initialize("");
        Connection.Lose("/api/sp", Loss.Answer);
        await Bus.PublishAsync(new BuyPremiumEventPassAction());
        Assert.False(EventPassStore.BuildTop()!.IsPremium);
        for (var i = 0; i < 40; i++) EventPassAPI.CountPlay();
        if (isOver)
        {
            NowIs(pass.EndDate);
            Pass(2);
        }
        for (var i = 0; i < 2; i++)
        {
            Bus.Publish(new RequestEventPassTopAction());
            await UnfinishedPurchases.FinishAsync();
        }
        await GameApi.Instance.FetchUserInformation();
        Assert.Equal((true, gems - price), (EventPassAPI.FindPass(pass.EventPassId)!.IsPremium, Wallet.Coin.CurrentValue));
        var earned = EventPassMasterAPI.GetEventPassRewardEntitiesOf(pass.EventPassId)
            .Count(reward => reward.Level <= EventPassMasterAPI.GetLevelEntityOfPlayCount(40)!.Level);
        Assert.Equal(isOver ? earned : 0, GiftBoxAPI.GetAll().Count(gift => gift.RouteId.StartsWith("EventPassReward", StringComparison.Ordinal)));
    });

    [Theory, InlineData(true, 1), InlineData(false, 0)]
    public void The_first_event_pass_reward_is_sent_only_to_players_who_were_shown_it(bool wasHome, int gifts) => Play(() =>
    {
        var pass = EventPassMasterAPI.GetEventPassEntities()[0];
        NowIs(pass.StartDate);
        Pass(3600);
        if (wasHome) Bus.Publish(new RequestEventPassTopAction());
        NowIs(pass.EndDate);
        Pass(2);
        for (var i = 0; i < 2; i++) Bus.Publish(new RequestEventPassTopAction());
        Assert.Equal(gifts, GiftBoxAPI.GetAll().Count(gift => gift.RouteId.StartsWith("EventPassReward", StringComparison.Ordinal)));
        return Task.CompletedTask;
    });

    [Fact]
    public void An_event_pass_that_has_ended_sends_its_unclaimed_rewards() => Play(async () =>
    {
        var pass = EventPassMasterAPI.GetEventPassEntities()[0];
        NowIs(pass.StartDate);
        Pass(3600);
        var store = EventPassStore.Instance;
        var screens = Hear(store.Screen);
        var received = Hear(store.Received);
        var tops = Hear(store.Top);
        // Skipped stages count one by one, too.
        InventoryStore.Instance.Add([new(new(ItemType.SkipTicket, 40), new(RewardRoute.Debug))], false);
        await Bus.PublishAsync(new SkipStageAction(new(StageType.Normal, 1001), 1000, 1, 0, [], 40));
        store.Initialize("");
        var waiting = screens[^1].Top.ReceivableCount;
        Assert.True(waiting > 1);
        var first = screens[^1].Levels.First(level => level.FreeState == PassRewardState.Receivable);
        var action = new ReceiveEventPassRewardAction(first.FreeRewardId, first.FreeItem, first.FreeAmount, first.FreeValidateId, first.EventPassId);
        await Task.WhenAll(Bus.PublishAsync(action), Bus.PublishAsync(action));
        Assert.Equal((1, waiting - 1), (received.Count, screens[^1].Top.ReceivableCount));

        NowIs(pass.EndDate);
        Pass(2);
        for (var i = 0; i < 2; i++) Bus.Publish(new RequestEventPassTopAction());
        Assert.Equal(waiting - 1, GiftBoxAPI.GetAll().Count(gift => gift.RouteId.StartsWith("EventPassReward", StringComparison.Ordinal)));
    });
}
