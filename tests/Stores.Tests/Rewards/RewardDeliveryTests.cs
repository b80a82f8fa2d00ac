namespace Ostra.Tests.Rewards;

/// <summary>Rewards reach the player once, whatever happens on the way to the backend.</summary>
public sealed class RewardDeliveryTests : StoresTest
{
    const string Track = "/api/afc", Receive = "/api/rvfc";
    static readonly RewardRouteKey Route = new(RewardRoute.StageClear, 1);

    static RewardEntry Coins(int amount, int detail) =>
        RewardEntryFactory.Create(new(ItemType.FreeCoin, amount), Route, 0, item => RewardKeyFactory.ForStageClearDrops(1001, 1, detail, item));

    /// <summary>Runs on the game loop, as in the game.</summary>
    static void Play(Func<Task> play) => Loop.Run(play());

    static int Waiting => GiftBoxStore.ReceivableEntries().Count;

    [Theory]
    [InlineData(Track, Loss.None)]
    [InlineData(Track, Loss.Request)]
    [InlineData(Track, Loss.Answer)]
    [InlineData(Receive, Loss.Request)]
    [InlineData(Receive, Loss.Answer)]
    public void Rewards_that_could_not_be_granted_wait_in_the_gift_box(string operation, Loss loss) => Play(async () =>
    {
        await SignIn();
        RewardEntry[] rewards = [Coins(100, 1), new(new(ItemType.OstraCoin, 50), Route), new(new(ItemType.CharacterExpUpS, 3), Route)];
        if (loss != Loss.None) Connection.Lose(operation, loss);
        var acquiring = ItemAcquisitionActions.AcquireAsync(rewards, isSendToGiftBoxOnError: true, false, true, true, default);
        if (loss == Loss.None) await acquiring;
        else await Assert.ThrowsAsync<GiftBoxFallbackException>(() => acquiring);
        Assert.Equal((50, 3), (StatusAPI.GetOstraCoin(), InventoryStore.GetCount(ItemType.CharacterExpUpS)));
        Assert.Equal(loss == Loss.None ? 0 : 1, Waiting);

        for (var tap = 0; tap < 2; tap++) await RewardReceiveActions.ReceiveAllGiftsAsync(false, default);
        await GameApi.Instance.FetchUserInformation();
        Assert.Equal((100, 0), (GameApi.Instance.FreeCoin.CurrentValue, Waiting));
    });

    [Fact]
    public void A_reward_is_in_the_gift_box_if_the_game_closes_before_the_backend_answers() => Play(async () =>
    {
        await SignIn();
        var acquiring = ItemAcquisitionActions.AcquireAsync(
            [Coins(100, 1), new(new(ItemType.OstraCoin, 50), Route)], isSendToGiftBoxOnError: true, false, true, true, default);
        Assert.False(acquiring.IsCompleted);
        Player.LoadAll();
        Assert.Equal((50, 1), (StatusAPI.GetOstraCoin(), Waiting));
        await acquiring;
        Player.LoadAll();
        Assert.Equal((0, 0), (Waiting, GiftBoxAPI.GetReceivedHistory().Count));
    });

    [Theory]
    [InlineData(Track, Loss.Request)]
    [InlineData(Track, Loss.Answer)]
    [InlineData(Receive, Loss.Request)]
    [InlineData(Receive, Loss.Answer)]
    public void A_gift_stays_in_the_gift_box_until_it_was_granted(string operation, Loss loss) => Play(async () =>
    {
        await SignIn();
        GiftBoxStore.Put([new(new(ItemType.OstraCoin, 10), Route, ""), new(new(ItemType.FreeCoin, 100), Route, "", 0, Coins(100, 2).RewardKey)]);
        Connection.Lose(operation, loss);
        await Assert.ThrowsAnyAsync<Exception>(() => RewardReceiveActions.ReceiveAllGiftsAsync(false, default));
        Assert.InRange(Waiting, 1, 2);
        await RewardReceiveActions.ReceiveAllGiftsAsync(false, default);
        await GameApi.Instance.FetchUserInformation();
        Assert.Equal((10, 100, 0), (StatusAPI.GetOstraCoin(), GameApi.Instance.FreeCoin.CurrentValue, Waiting));
    });

    [Fact]
    public void A_gift_that_the_backend_had_already_granted_is_shown_as_received() => Play(async () =>
    {
        await SignIn();
        var gems = new ItemAmount(ItemType.FreeCoin, 100);
        GiftBoxStore.Put([new(gems, Route, "", 0, RewardKeyFactory.ForMissionReward(MissionCategory.Main, 1, gems))]);
        Connection.Lose(Receive, Loss.Answer);
        await Assert.ThrowsAnyAsync<Exception>(() => RewardReceiveActions.ReceiveAllGiftsAsync(false, default));
        // After another request, the first one isn't repeated under its id: a new one is sent, which the backend refuses.
        await ItemAcquisitionActions.AcquireAsync([Coins(50, 1)], isSendToGiftBoxOnError: true, false, true, true, default);
        var told = new List<IGameException>();
        EventBus.ExceptionHandler = new GameExceptionHandler(told.Add);
        await RewardReceiveActions.ReceiveAllGiftsAsync(false, default);
        EventBus.ExceptionHandler = null;
        Assert.Equal((150, 1, 0), (GameApi.Instance.FreeCoin.CurrentValue, GiftBoxStore.Instance.LastReceived.Count, told.Count));
    });

    [Fact]
    public void A_reward_that_is_also_taken_out_of_the_gift_box_counts_once() => Play(async () =>
    {
        await SignIn();
        var key = PlayerMissionAPI.BuildMissionKey("get_item", (int)ItemType.FreeCoin);
        var mission = RecordStore.Instance.Add(new PlayerMissionMainRecord { MissionKey = key, ProgressMax = 1_000 });
        await Task.WhenAll(
            ItemAcquisitionActions.AcquireAsync([Coins(100, 1)], isSendToGiftBoxOnError: true, false, true, true, default),
            RewardReceiveActions.ReceiveAllGiftsAsync(false, default));
        await GameApi.Instance.FetchUserInformation();
        Assert.Equal((100, 100, 0), (GameApi.Instance.FreeCoin.CurrentValue, mission.Progress, Waiting));
    });

    [Fact]
    public void Without_the_gift_box_all_rewards_are_given_or_none() => Play(async () =>
    {
        await SignIn();
        Connection.IsDown = true;
        await Assert.ThrowsAnyAsync<Exception>(() => ItemAcquisitionActions.AcquireAsync(
            [Coins(100, 1), new(new(ItemType.OstraCoin, 50), Route)], false, false, true, true, default));
        Assert.Equal((0, 0), (StatusAPI.GetOstraCoin(), Waiting));
    });

    [Fact]
    public void Items_can_only_be_spent_if_there_are_enough()
    {
        InventoryStore.Instance.Add([new(new(ItemType.Bolt, 3), Route), new(new(ItemType.TradeTicket, 2, "7"), Route)], false);
        Assert.Throws<InvalidOperationException>(() => InventoryStore.Spend([new(ItemType.Bolt, 1), new(ItemType.TradeTicket, 3, "7")]));
        Assert.Equal(3, InventoryStore.GetCount(ItemType.Bolt));
        Assert.Equal((2, 0), (InventoryStore.GetCount(ItemType.TradeTicket, "7"), InventoryStore.GetCount(ItemType.TradeTicket, "8")));
        InventoryStore.Spend([new(ItemType.Bolt, 1), new(ItemType.Bolt, 2)]);
        Assert.Equal(0, InventoryStore.GetCount(ItemType.Bolt));
    }

    [Fact]
    public void Another_copy_of_a_fully_raised_courier_or_keepsake_becomes_coins()
    {
        var courier = $"{Player.PlayerCharacterInventoryList[0].UniqId}";
        var keepsake = $"{SupportCardMasterAPI.GetSupportCardEntities()[0].UniqId}";
        foreach (var item in (ReadOnlySpan<(ItemType Type, string Id)>)[(ItemType.Character, courier), (ItemType.SupportCard, keepsake)])
        {
            // Enough for all limits, whether or not the player had it before.
            InventoryStore.Instance.Add([new(new(item.Type, 5, item.Id), Route)], false);
            var coins = StatusAPI.GetOstraCoin();
            InventoryStore.Instance.Add([new(new(item.Type, 1, item.Id), Route)], false);
            Assert.True(StatusAPI.GetOstraCoin() > coins);
        }
    }

    [Fact]
    public void Every_kind_of_reward_is_stored_where_it_belongs()
    {
        var stamina = StatusAPI.GetStaminaCount();
        var part = SkillDeckPartMasterAPI.GetParts()[0];
        var pack = DataContainers.Instance.Outgame.VoicePackList!.Find(pack => pack.SkillVoiceId > 0)!;
        InventoryStore.Instance.Add(
        [
            new(new(ItemType.Parts, 2, $"{part.PartsId}"), Route), new(new(ItemType.VoicePack, 1, $"{pack.VoicePackId}"), Route),
            new(new(ItemType.Stamina, 7), Route), new(new(ItemType.TrainingBoost, 1), Route),
            new(new(ItemType.SkipTicket, 4), Route), new(new(ItemType.SkipTicket, 4), Route),
        ], false);
        Assert.Equal(2, SkillDeckPartAPI.GetParts((SkillDeckPartsType)part.PartsType).Count);
        Assert.Equal((true, true), (MainSkillVoiceAPI.Find(pack.SkillVoiceId)?.IsUnlock, StatusAPI.GetIsTrainingBoost()));
        Assert.Equal((stamina + 7, 8), (StatusAPI.GetStaminaCount(), StageSkipStore.Instance.SkipTicketCount.CurrentValue));
        Assert.Equal(6, InventoryStore.Instance.AcquisitionHistory.Count);
    }

    [Fact]
    public void Boxes_keys_tickets_and_passes_take_effect_when_they_are_received()
    {
        var pass = GamePassMasterAPI.GetGamePassDetails()
            .First(detail => GamePassMasterAPI.FindGamePass(detail.GamePassId, GamePassType.CharaTrainingPass) is not null);
        var raffle = DataContainers.Instance.Lottery.LotteryEventList!.Find(row => row.DistributionStartDateTime.StartsWith("2026-6-"))!.LotteryEventId;
        var room = LotteryStateAPI.GetPublishLimit(1)!.PublishLimitQuantity;
        InventoryStore.Instance.Add(
        [
            new(new(ItemType.ImmediatePartsGacha, 2, "3"), Route), new(new(ItemType.HideoutLocation, 1), Route),
            new(new(ItemType.PremiumCharaTrainingPass, 1, $"{pass.GamePassDetailId}"), Route),
            new(new(ItemType.Lottery, room - 20, $"{raffle}"), new(RewardRoute.MissionMainReward, 1)),
            new(new(ItemType.Lottery, 30, $"{raffle}"), new(RewardRoute.Compensation, 1)),
        ], false);
        // Four parts and a good one in each box.
        var locations = Player.PlayerHideoutLocationList.Count(row => row.IsReleased);
        Assert.Equal((10, 2, room),
            (SkillDeckPartAPI.GetParts(SkillDeckPartsType.None).Count, locations, Player.PlayerPossessionLotteryList.Count));
        Assert.Equal(room, Player.PlayerLotteryList.Select(ticket => (ticket.LotterySet, ticket.LotteryNumber)).Distinct().Count());
        Assert.True(GamePassAPI.Find(pass.GamePassId, pass.GamePassDetailId) is { IsPremium: true });
        // Ten of the tickets wait.
        Assert.Equal((10, 1), (SkillDeckPartsGachaStore.Instance.TakeImmediateResults().Count, Waiting));
    }

    [Fact]
    public void A_second_boost_waits_until_the_first_has_ended()
    {
        var store = TrainingBoostStore.Instance;
        var begun = Hear(store.OnInvoke);
        var refused = Hear(store.OnAlreadyActive);
        InventoryStore.Instance.Add([new(new(ItemType.TrainingBoost, 2), Route)], false);
        var gift = Assert.Single(GiftBoxStore.ReceivableEntries()).Id;
        Bus.Publish(new RequestTrainingBoostConfirmAction(null, gift));
        Bus.Publish(new InvokeTrainingBoostAction(gift));
        Assert.Equal((1, 2, 1), (begun.Count, refused.Count, Waiting));
        StatusAPI.ClearTrainingBoost();
        Bus.Publish(new InvokeTrainingBoostAction(gift));
        Assert.Equal([-1, gift], begun.Select(boost => boost.GiftId));
        Assert.Equal(0, Waiting);
    }

    [Fact]
    public void A_gift_that_cannot_be_granted_does_not_block_the_others() => Play(async () =>
    {
        await SignIn();
        GiftBoxStore.Put([new(new(ItemType.FreeCoin, 100), Route, "", 0, Coins(100, 3).RewardKey), new(new(ItemType.OstraCoin, 10), Route, "")]);
        Connection.IsDown = true;
        await Assert.ThrowsAnyAsync<Exception>(() => RewardReceiveActions.ReceiveAllGiftsAsync(false, default));
        Assert.Equal((10, 1), (StatusAPI.GetOstraCoin(), Waiting));
    });

    static IEnumerable<GiftBoxCellData> Gifts => GiftBoxStore.Instance.BuildList(GiftBoxTab.Unreceived).Where(cell => cell.Kind == GiftBoxCellKind.Unreceived);

    [Fact]
    public void Gifts_that_cannot_be_received_yet_are_listed_with_the_reason() => Play(async () =>
    {
        await SignIn();
        ItemAmount[] gifts =
        [
            new(ItemType.GoldPass, 2, "1"), new(ItemType.Lottery, LotteryModel.GoldPassPublishLimit + 1, "0"),
            new(ItemType.PremiumPlayerPass, 1, "2"), new(ItemType.TrainingBoost, 2), new(ItemType.CollectingItem, 500, "1"),
        ];
        LotteryStore.Instance.Initialize(false, TimeUtility.Now);
        InventoryStore.Instance.Add([.. gifts.Select(item => new RewardEntry(item, Route))], false);
        Assert.Equal(gifts.Select(item => item.Type).Order(), Gifts.Select(gift => gift.Item!.ItemType).Order());
        Assert.DoesNotContain(Gifts, gift => gift.CanCollect || gift.Note == "");
        // The pass makes room for more tickets at once.
        Assert.Equal(1, Gifts.Single(gift => gift.Item!.ItemType == ItemType.Lottery).Amount);
        // The badge doesn't count gifts that can't be received yet.
        Assert.Equal(0, GiftBoxStore.Instance.UnreceivedCount.CurrentValue);
        await RewardReceiveActions.ReceiveAllGiftsAsync(true, default);
        Assert.Equal((0, gifts.Length), (GiftBoxStore.Instance.LastReceived.Count, Waiting));
    });

    /// <summary>Tests the first item of each kind that has a limit.</summary>
    [Fact]
    public void Items_beyond_their_limit_are_received_as_coins() => Play(async () =>
    {
        await SignIn();
        foreach (var limit in DataContainers.Instance.Outgame.ItemLimitList!.Where(row => row.ItemOptionId is "" or "33"))
        {
            var type = (ItemType)limit.ItemType;
            var id = limit.ItemOptionId != "" ? 33 : (ItemType)limit.ItemType switch
            {
                ItemType.AnotherCostume => 101,
                ItemType.SkillVoice => 151,
                _ => 1,
            };
            if (Holdings.RoomFor(type, id) is > 0 and var room) InventoryStore.Instance.Add([new(new(type, room, $"{id}"), Route)], false);
            var most = Holdings.Of(type, id);
            Assert.True(Waiting == 0 && Holdings.IsEnough(type, id));

            var oneMore = new RewardEntry(new(type, 1, $"{id}"), Route);
            InventoryStore.Instance.Add([oneMore, oneMore], false);
            var coins = StatusAPI.GetOstraCoin();
            Assert.True(Assert.Single(Gifts) is { CanCollect: true, Note: not "" });
            await RewardReceiveActions.ReceiveGiftAsync(Assert.Single(Gifts).Id, default);
            Assert.Contains(GiftBoxStore.Instance.BuildList(GiftBoxTab.Received),
                cell => cell.Item!.ItemType == ItemType.OstraCoin && cell.Amount == 2 * limit.ConvertAmount);
            Assert.Equal((coins + 2 * limit.ConvertAmount, most, 0), (StatusAPI.GetOstraCoin(), Holdings.Of(type, id), Waiting));
            Assert.InRange(ItemLimitAPI.PaidOut(type, id, int.MaxValue)!.Amount, limit.ConvertAmount, int.MaxValue);
        }
    });

    [Fact]
    public void The_gift_box_lists_gifts_until_they_expire_after_months()
    {
        var store = GiftBoxStore.Instance;
        GiftBoxStore.Put([new(new(ItemType.SupportCard, 1, "1"), Route, "A present")]);
        var gift = store.BuildList(GiftBoxTab.Unreceived).Single(cell => cell.Kind == GiftBoxCellKind.Unreceived);
        Assert.Equal(("A present", SupportCardMasterAPI.GetSupportCardEntity(1)!.CardName), (gift.Description, gift.Name));
        // A player who returns after months still finds it.
        NowIs("2026-12-15 12:00:00");
        Assert.Contains(store.BuildList(GiftBoxTab.Unreceived), cell => cell.Kind == GiftBoxCellKind.Unreceived);
        NowIs("2027-9-15 12:00:00");
        Assert.DoesNotContain(store.BuildList(GiftBoxTab.Unreceived), cell => cell.Kind == GiftBoxCellKind.Unreceived);
    }
}
