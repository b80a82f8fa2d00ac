using Ostra.Tests.Missions;

namespace Ostra.Tests.Gacha;

/// <summary>A draw is paid once, whatever the connection does, and adds a stamp to the card that leads to a courier of the player's choice.</summary>
public sealed class GachaTests : OnlineTest
{
    const int Everybody = 11, OneForGems = 1101, TenForGems = 1102, OneForTicket = 1103, FreeWithPass = 1105, Stamp = 1;

    static GachaTopStore Store => GachaTopStore.Instance;

    static async Task Buy(string product)
    {
        await new BackendStore().BuyAsync(product, Guid.NewGuid().ToString(), default);
        await GameApi.Instance.FetchUserInformation();
    }

    static async Task Open()
    {
        while (!StatusAPI.IsTutorialFinished()) StatusAPI.AdvanceTutorialStatus();
        await Buy("fernquill.gems.6");
        Store.Initialize(Everybody);
        Store.StampCardRequested.Subscribe(request => request.Closed?.Invoke());
    }

    static int[] Buttons()
    {
        var heard = Hear(Store.PlayButtonsChanged);
        Bus.Publish(new RefreshGachaTopAction());
        return [.. Assert.Single(heard).Select(button => button.Detail.GachaDetailId)];
    }

    [Theory]
    [InlineData("", Loss.None)]
    [InlineData("/api/sp", Loss.Request)]
    [InlineData("/api/sp", Loss.Answer)]
    public void A_draw_is_paid_once(string operation, Loss loss) => Play(async () =>
    {
        await Open();
        var finished = Hear(Store.PlayFinished);
        Connection.Lose(operation, loss);

        var first = Bus.PublishAsync(new PlayGachaAction(Everybody, TenForGems));
        // A second tap. On a busy machine the answer may be here before it.
        if (!first.IsCompleted) await Bus.PublishAsync(new PlayGachaAction(Everybody, TenForGems));
        if (loss == Loss.None) await first;
        else
        {
            await Assert.ThrowsAnyAsync<Exception>(() => first);
            Assert.Empty(GachaHistoryAPI.GetAll());
            await Bus.PublishAsync(new PlayGachaAction(Everybody, TenForGems));
        }
        await GameApi.Instance.FetchUserInformation();
        Assert.Equal((4700, 10, 1, 1),
            (Wallet.TotalCoin.CurrentValue, GachaHistoryAPI.GetAll().Count, GachaStampAPI.GetOrCreate(Everybody, Stamp).StampCount, finished.Count));
    });

    [Theory]
    [InlineData(Loss.Answer, 4700, 10)]
    [InlineData(Loss.Request, 7700, 0)]
    public void A_paid_draw_that_the_game_did_not_finish_is_completed_after_a_restart(Loss loss, int gems, int drawn) => Play(async () =>
    {
        await Open();
        var mission = MissionProgressTests.Watch(MissionKeys.Gacha, Everybody);
        Connection.Lose("/api/sp", loss);
        await Assert.ThrowsAnyAsync<Exception>(() => Bus.PublishAsync(new PlayGachaAction(Everybody, TenForGems)));
        Restart();
        await Connect();

        Connection.Lose("/api/sp", Loss.Answer);   // once more
        for (var i = 0; i < 3; i++) await UnfinishedDraws.FinishAsync();
        Assert.Equal((gems, drawn, drawn / 10, drawn),
            (Wallet.TotalCoin.CurrentValue, GachaHistoryAPI.GetAll().Count, GachaStampAPI.GetOrCreate(Everybody, Stamp).StampCount, mission()));
        Assert.Empty(PendingPaymentAPI.GetAll());
        // The home screen shows the result once. If the game ends before that, it is shown next time.
        Restart();
        Assert.Equal((drawn, 0), (UnfinishedDraws.TakeRestored().Sum(item => item.Amount), UnfinishedDraws.TakeRestored().Count));
    });

    [Fact]
    public void A_restored_draw_shows_the_coins_that_fully_raised_couriers_became() => Play(async () =>
    {
        await Open();
        foreach (var courier in CharacterMasterAPI.GetCharacterEntities())
        {
            CharacterAPI.Acquire(courier.UniqId, isGacha: false, 0, sendLog: false);
            CharacterAPI.SetLimitBreakCount(courier.UniqId, CharacterAPI.GetLimitBreakMaxCount());
        }
        foreach (var card in SupportCardMasterAPI.GetSupportCardEntities())
        {
            SupportCardAPI.Acquire(card.UniqId, isGacha: false, 0, sendLog: false);
            SupportCardAPI.SetLimitBreak(card.UniqId, CharacterAPI.GetLimitBreakMaxCount());
        }
        var coins = StatusAPI.GetOstraCoin();
        await Bus.PublishAsync(new PlayGachaAction(Everybody, TenForGems));    // and the game ends during the video
        Connection.Lose("/api/sp", Loss.Answer);
        await Assert.ThrowsAnyAsync<Exception>(() => Bus.PublishAsync(new PlayGachaAction(Everybody, OneForGems)));
        await UnfinishedDraws.FinishAsync();
        var told = Assert.Single(UnfinishedDraws.TakeRestored());
        Assert.Equal((ItemType.OstraCoin, StatusAPI.GetOstraCoin() - coins), (told.Thumbnail.ItemType, told.Amount));
    });

    [Fact]
    public void A_paid_draw_is_completed_once_even_if_two_callers_ask_for_it() => Play(async () =>
    {
        await Open();
        Connection.Lose("/api/sp", Loss.Answer);
        await Assert.ThrowsAnyAsync<Exception>(() => Bus.PublishAsync(new PlayGachaAction(Everybody, TenForGems)));
        await Task.WhenAll(UnfinishedDraws.FinishAsync(), UnfinishedDraws.FinishAsync());
        Assert.Equal(10, GachaHistoryAPI.GetAll().Count);
    });

    [Fact]
    public void Another_draw_also_completes_an_earlier_one_that_was_paid() => Play(async () =>
    {
        await Open();
        Connection.Lose("/api/sp", Loss.Answer);
        await Assert.ThrowsAnyAsync<Exception>(() => Bus.PublishAsync(new PlayGachaAction(Everybody, TenForGems)));
        await GameApi.Instance.FetchUserInformation();
        await Bus.PublishAsync(new PlayGachaAction(Everybody, OneForGems));
        Assert.Equal((4400, 11, 1), (Wallet.TotalCoin.CurrentValue, GachaHistoryAPI.GetAll().Count, GachaStampAPI.GetOrCreate(Everybody, Stamp).StampCount));
    });

    [Fact]
    public void Free_draws_are_offered_before_tickets_and_tickets_before_gems() => Play(async () =>
    {
        await Open();
        Assert.Equal([1101, TenForGems], Buttons());
        await Buy("fernquill.pack.start");
        Assert.Equal([OneForTicket, TenForGems], Buttons());

        VipPassStore.Instance.Initialize();
        VipPassStore.Instance.Activate(2);
        Bus.Publish(new SetGachaPassStateAction(new(new VipPassBenefits())));
        Assert.Equal([FreeWithPass], Buttons());
        await Bus.PublishAsync(new PlayGachaAction(Everybody, FreeWithPass));
        Assert.Equal([OneForTicket, TenForGems], Buttons());
    });

    [Fact]
    public void A_gacha_that_has_ended_says_so_instead_of_asking_for_payment() => Play(async () =>
    {
        await Open();
        var questions = Hear(Store.PlayConfirmRequested);
        var late = Hear(Store.GachaOutOfTerm);
        var round = GachaAPI.GetOpenGachas().Where(gacha => TimeUtility.IsDate(gacha.EndDate)).MinBy(gacha => TimeUtility.Parse(gacha.EndDate))!;
        var draw = new OpenGachaPlayConfirmAction(round.GachaId, GachaAPI.GetDetailEntriesOfGacha(round.GachaId, round.GachaType)[0].GachaDetailId);
        Bus.Publish(draw);
        Assert.Equal((1, 0), (questions.Count, late.Count));
        Pass(TimeUtility.SecondsUntil(round.EndDate) + 1);
        Bus.Publish(draw);
        Assert.Equal((1, 1), (questions.Count, late.Count));
    });

    [Fact]
    public void The_fifth_stamp_brings_the_courier_of_choice() => Play(async () =>
    {
        await Open();
        var choices = Hear(Store.StampSelectRequested);
        var questions = Hear(Store.PlayConfirmRequested);
        var rates = Hear(Store.RatesRequested);
        for (var i = 0; i < 4; i++) GachaStampCards.Advance(Everybody, Stamp);
        // Players who haven't chosen a courier yet are asked for one before they pay.
        Bus.Publish(new OpenGachaPlayConfirmAction(Everybody, TenForGems));
        var choice = Assert.Single(choices);
        Assert.Empty(questions);
        Bus.Publish(new SelectGachaStampCharacterAction(choice.GachaDetailId, 8));
        Bus.Publish(new OpenGachaPlayConfirmAction(Everybody, TenForGems));
        Assert.Single(questions);
        Bus.Publish(new ShowGachaRatesAction());
        await Bus.PublishAsync(new PlayGachaAction(Everybody, TenForGems));
        Bus.Publish(new ShowGachaRatesAction());
        Assert.Equal([true, false], rates.Select(shown => shown.FixRates.Any(row => row.Percent == 100)));
        Assert.Equal((10, 8), (Store.LastPlayResult!.Items.Count, Store.LastPlayResult.Items[^1].ItemId));
        Assert.Equal(2, GachaStampAPI.GetOrCreate(Everybody, Stamp).StampPhase);
    });

    [Fact]
    public void The_last_page_of_a_stamp_card_repeats_for_ever()
    {
        for (var i = 0; i < 12; i++) Assert.NotNull(GachaStampCards.Advance(Everybody, Stamp).Stamped);
        var card = GachaStampAPI.GetOrCreate(Everybody, Stamp);
        // The last stamp of each page was for a draw, not for a gift.
        Assert.Equal((2, 2, 10), (card.StampPhase, GachaStampCards.NextSlotIndex(card), GiftBoxAPI.GetAll().Count));
        Assert.Equal([true, true, false, false, false], GachaStampCards.Build(Everybody, Stamp, isAdding: false)[1].Rewards.Select(place => place.IsStamped));
    }

    [Fact]
    public void A_stamp_card_can_also_start_again_on_its_first_page()
    {
        var pages = GachaAPI.GetStampPhasePatterns().Where(page => page.PhaseId == 2).ToDictionary(page => page, page => page.StampContinueType);
        try
        {
            foreach (var page in pages.Keys) page.StampContinueType = (int)StampPhaseMode.LoopPhase;
            for (var i = 0; i < 12; i++) Assert.NotNull(GachaStampCards.Advance(Everybody, Stamp).Stamped);
            var card = GachaStampAPI.GetOrCreate(Everybody, Stamp);
            Assert.Equal((1, 1, 2), (card.StampPhase, card.PhaseLoopCount, GachaStampCards.NextSlotIndex(card)));
            Assert.Equal([2, 0], GachaStampCards.Build(Everybody, Stamp, isAdding: false).Select(page => page.Rewards.Count(place => place.IsStamped)));
        }
        finally
        {
            // The tables are read once for all tests.
            foreach (var (page, type) in pages) page.StampContinueType = type;
        }
    }

    static async Task<bool> OpensOn(string date, int gacha)
    {
        NowIs(date);
        await Open();
        return Store.GachaList.Any(open => open.GachaId == gacha);
    }

    static void Choose(int gacha)
    {
        Store.Initialize(gacha);
        Bus.Publish(new SetGachaPassStateAction(new(new VipPassBenefits())));
    }

    [Fact]
    public void The_five_steps_of_a_step_up_gacha_are_drawn_once_and_the_last_gives_three_stars() => Play(async () =>
    {
        const int Lanterns = 3101;
        Assert.True(await OpensOn("2027-1-20 12:00:00", Lanterns));
        Choose(Lanterns);
        var gems = Wallet.TotalCoin.CurrentValue;
        var again = Hear(GachaResultStore.Instance.PlayAgainState);
        for (var step = 1; step <= 5; step++)
        {
            Assert.Equal([Lanterns * 100 + step], Buttons());
            await Bus.PublishAsync(new PlayGachaAction(Lanterns, Lanterns * 100 + step));
            GachaResultStore.Instance.Initialize(Store.LastPlayResult!.Items, false);
            Bus.Publish(new SetGachaResultPassStateAction(new(new VipPassBenefits())));
            Bus.Publish(new RequestPlayAgainStateAction());
        }
        // The results offer the next step.
        Assert.Equal([(2, true), (3, true), (4, true), (5, true)], again.SkipLast(1).Select(offer => (offer.GachaDetailId % 100, offer.CanPlayAgain)));
        Assert.False(again[^1].CanPlayAgain);
        Assert.Equal((6450, 26, 5), (gems - Wallet.TotalCoin.CurrentValue, GachaHistoryAPI.GetAll().Count, GiftBoxAPI.GetAll().Count));
        Assert.Equal(3, Store.LastPlayResult!.Items[^1].Rarity);
        Store.Initialize(Lanterns);
        Assert.DoesNotContain(Store.GachaList, gacha => gacha.GachaId == Lanterns);
        // Neither the map nor the news lead there any more.
        Assert.DoesNotContain(BannerAPI.GetShownBannerEntities((int)BannerPlace.Home), banner => banner.DestSceneParam == $"{Lanterns}");
        Assert.False(GachaTopStore.HasPageOf(Lanterns));
        // The next lanterns are another gacha, which begins at its first step.
        Assert.True(await OpensOn("2027-4-20 12:00:00", Lanterns + 1));
    });

    [Fact]
    public void A_free_daily_draw_can_be_used_once_a_day() => Play(async () =>
    {
        const int House = 34;
        Assert.False(await OpensOn("2027-3-20 12:00:00", House));
        Assert.True(await OpensOn("2027-3-28 12:00:00", House));
        Choose(House);
        for (var day = 0; day < 2; day++)
        {
            Assert.Equal([3405], Buttons());
            await Bus.PublishAsync(new PlayGachaAction(House, 3405));
            Assert.Equal([3401, 3402], Buttons());
            Pass(24 * 3600);
        }
    });

    /// <summary>Tests three days of each month, as different gachas are open on them.</summary>
    [Fact]
    public void Every_gacha_that_opens_within_a_year_can_be_drawn() => Play(async () =>
    {
        const string Invitation = "129";
        await Open();
        for (var i = 0; i < 7; i++) await Buy("fernquill.gems.6");
        var invitations = new ItemAmount(ItemType.GachaTicket, 4, Invitation);
        GiftBoxStore.Put([new(invitations, new(RewardRoute.LoginBonus, 1), "", 0, RewardKeyFactory.ForLoginBonus(22, 7, invitations))]);
        await RewardReceiveActions.ReceiveAllGiftsAsync(false, default);
        await GameApi.Instance.FetchUserInformation();

        var drawn = new List<int>();
        var finished = Hear(Store.PlayFinished);
        foreach (var (month, day) in from month in Enumerable.Range(1, 12) from day in (int[])[2, 17, 27] select (month, day))
        {
            NowIs($"2027-{month}-{day} 12:00:00");
            Store.Initialize();
            foreach (var gacha in Store.GachaList.Select(gacha => gacha.GachaId))
            {
                Choose(gacha);
                await Bus.PublishAsync(new PlayGachaAction(gacha, Buttons().Min()));
                drawn.Add(gacha);
            }
        }
        Assert.Equal([Everybody, 21, 22, 23, 24, 25, 26, 33, 34, 3101, 3102, 3103, 3104, 3201, 3203], drawn.Distinct().Order());
        Assert.Equal(drawn.Count, finished.Count);
    });

    [Fact]
    public void A_gacha_that_returns_is_found_by_its_id_with_its_new_dates()
    {
        NowIs("2027-9-20 12:00:00");
        Assert.Equal("2027-9-16 16:00:00", GachaAPI.FindGacha(23, onlyOpen: true)?.StartDate);
        Assert.Null(GachaAPI.FindGacha(21, onlyOpen: true));
        Assert.NotNull(GachaAPI.FindGacha(21, onlyOpen: false));
    }
}
