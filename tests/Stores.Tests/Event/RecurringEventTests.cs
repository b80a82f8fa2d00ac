using LocalBackend;
using Shared.Extension;
using SharedOutGame.Lottery;

namespace Ostra.Tests.Events;

/// <summary>
/// Events, offers and gachas return. Each time, they have to cost and bring as much as the first time for the same player.
/// New ones in the master data are tested automatically.
/// </summary>
[Trait("Kind", "sweep")]
public sealed class RecurringEventTests : OnlineTest
{
    /// <summary>How many editions are tested in a year: the first year of the calendar, and a late one.</summary>
    static readonly Dictionary<int, int> Times = new() { [2027] = 4, [2034] = 2 };

    /// <summary>How many gems a draw ticket is worth.</summary>
    const int GemsOfTicket = 300;

    protected override BackendSettings BackendSettings =>
        base.BackendSettings with { DownloadFolder = GameContent.DownloadsWithRankings, Time = new GameTime() };

    /// <param name="Name">Editions with the same name are compared.</param>
    sealed record Edition(string Name, string Start, Func<Task> Play);

    static readonly Dictionary<string, Func<IEnumerable<Edition>>> Features = new()
    {
        ["recruiting"] = () => DataContainers.Instance.Gacha.GachaBaseList!
            .Where(gacha => gacha.GachaType is nameof(GachaType.Normal) or nameof(GachaType.LimitedOnly) or nameof(GachaType.StepUp))
            .Select(gacha => new Edition(gacha.Name, gacha.StartDate, () => RecruitAsync(gacha.GachaId))),
        ["festivals"] = () => DataContainers.Instance.Gacha.GachaBaseList!.Where(gacha => gacha.GachaType == nameof(GachaType.Fes))
            .Select(gacha => new Edition(gacha.Name, gacha.StartDate, () => CelebrateAsync(gacha.GachaId))),
        ["missions"] = () => MissionAPI.GetLimitedMissionEntities()
            .Select(campaign => new Edition(campaign.Title, campaign.StartDate, () => FinishAsync(campaign.LimitedMissionId))),
        ["missions of a season"] = () => MissionAPI.GetMainMissionPeriodEntities().GroupBy(term => term.MainMissionId)
            .Join(MissionAPI.GetMainMissionEntities(), terms => terms.Key, mission => mission.MainMissionId,
                (terms, mission) => new Edition(mission.Title, terms.First().StartDate, () => FinishSeasonAsync(terms.Key))),
        ["event passes"] = () => EventPassMasterAPI.GetEventPassEntities().Select(pass => new Edition(pass.Name, pass.StartDate, RaiseEventPassAsync)),
        ["prize boxes"] = () => MarathonMasterAPI.GetMarathonEntities().Select(run => new Edition(run.Name, run.StartDate, () => EmptyAsync(run.BoxGachaId)))
            .Concat(RaidMasterAPI.GetRaidBases().Select(job => new Edition(job.Name, job.StartDate, () => EmptyAsync(job.BoxGachaId)))),
        ["raffles"] = () => DataContainers.Instance.Lottery.LotteryEventList!
            .Select(raffle => new Edition(raffle.EventDisplayName, raffle.DistributionStartDateTime, () => WinAsync(raffle))),
        ["scratch cards"] = () => DataContainers.Instance.Scratch.ScratchBaseList!
            .Select(card => new Edition(card.Title, card.StartDate, () => ScratchAsync(card))),
        ["free draws"] = () => DataContainers.Instance.Gacha.GachaBaseList!.Where(gacha => FreeDraw(gacha.GachaId) is not null)
            .Select(gacha => new Edition(gacha.Name, gacha.StartDate, () => DrawEachDayAsync(gacha.GachaId))),
        ["ticket pages"] = () => DataContainers.Instance.Gacha.GachaBaseList!.Where(gacha => gacha.GachaType == nameof(GachaType.TicketOnly))
            .Select(gacha => new Edition(gacha.Name, gacha.StartDate, () => DrawWithTicketAsync(gacha.GachaId))),
        ["calendars"] = () => DataContainers.Instance.Outgame.LoginBonusList!
            .Select(calendar => new Edition(calendar.LoginBonusName, calendar.StartDate, () => ComeEachDayAsync(calendar.LoginBonusId))),
        ["exchanges"] = () => LimitedExchangeAPI.GetExchanges().Select(exchange => new Edition(exchange.Name, exchange.StartDate, BuyOutAsync)),
        ["goods of the market"] = () => ShopItemMasterAPI.GetRows()
            .Select(item => new Edition($"{(ItemType)item.ItemType}", item.StartDate, () => BuyOutTwiceAsync(item))),
        ["roads"] = () => EventRoads().GroupBy(road => (road.Name, road.StartDate))
            .Select(run => new Edition(run.Key.Name, run.Key.StartDate, () => RideAsync(run.Select(road => road.Key)))),
        ["gem jars"] = () => BankMasterAPI.GetBankEntities().Select(jar => new Edition(jar.BankName, jar.StartDate, FillJarAsync)),
    };

    public static TheoryData<string> Names => [.. Features.Keys];

    [Theory]
    [MemberData(nameof(Names))]
    public void Every_edition_costs_and_brings_as_much_as_the_first(string feature) => Play(async () =>
    {
        StatusAPI.SetBirthDate("199001");
        while (!StatusAPI.IsTutorialFinished()) StatusAPI.AdvanceTutorialStatus();
        var series = Features[feature]().Where(edition => TimeUtility.IsDate(edition.Start))
            .OrderBy(edition => TimeUtility.Parse(edition.Start)).GroupBy(edition => edition.Name)
            .Select(editions => editions.GroupBy(edition => TimeUtility.Parse(edition.Start).Year)
                .SelectMany(year => year.Take(Times.GetValueOrDefault(year.Key))).ToArray())
            .Where(editions => editions.Length > 1).ToList();
        Assert.NotEmpty(series);
        var outcomes = new Dictionary<Edition, string>();
        foreach (var edition in series.SelectMany(editions => editions).OrderBy(edition => TimeUtility.Parse(edition.Start)))
        {
            NowIs(edition.Start);
            Pass(3600);
            outcomes[edition] = await OutcomeAsync(edition.Play);
        }
        Assert.All(series, editions => Assert.All(editions,
            edition => Assert.Equal((edition.Start, outcomes[editions[0]]), (edition.Start, outcomes[edition]))));
        Assert.DoesNotContain("+0 gems, 0 recruits", outcomes.Values);
    });

    /// <summary>Rewards that are earned in an event, but not received before it ends.</summary>
    static readonly Dictionary<string, Func<Task>> Earnings = new()
    {
        ["places"] = () =>
        {
            var run = MarathonMasterAPI.GetOpenMarathonEntities()[0].MarathonId;
            MarathonAPI.GetOrCreate(run);
            EventRankings.StoreScores(EventKind.Marathon, run, 900_000, 900_000);
            return EventRankings.SendAsync(EventKind.Marathon, run);
        },
        ["missions"] = () =>
        {
            foreach (var campaign in MissionAPI.GetAvailableLimitedMissionEntities().Where(campaign => TimeUtility.IsDate(campaign.EndDate)).ToList())
                Finish(campaign.LimitedMissionId);
            return Task.CompletedTask;
        },
        ["event pass"] = BuyEventPassAsync,
        ["raffle"] = () =>
        {
            HoldWinningTicket(DataContainers.Instance.Lottery.LotteryEventList!
                .Find(raffle => TimeUtility.IsWithinPeriod(raffle.DistributionStartDateTime, raffle.DistributionEndDateTime))!);
            return Task.CompletedTask;
        },
    };

    public static TheoryData<string> Earned => [.. Earnings.Keys];

    [Theory]
    [MemberData(nameof(Earned))]
    public void Unclaimed_rewards_are_the_same_after_a_year_as_after_a_month(string earning) => Play(async () =>
    {
        StatusAPI.SetBirthDate("199001");
        while (!StatusAPI.IsTutorialFinished()) StatusAPI.AdvanceTutorialStatus();
        var outcomes = new List<string>();
        foreach (var (year, days) in new[] { (2027, 33), (2028, 400), (2034, 33) })
        {
            NowIs($"{year}-7-2 12:00:00");
            await OutcomeAsync(ComeHomeAsync);
            await Earnings[earning]();
            Pass(days * 24L * 3600);
            Restart();
            await Connect();
            AllStores.Refresh();
            outcomes.Add(await OutcomeAsync(ComeHomeAsync));
        }
        Assert.Equal([outcomes[0], outcomes[0]], outcomes[1..]);
        Assert.NotEqual("+0 gems, 0 recruits", outcomes[0]);
    });

    static async Task ComeHomeAsync()
    {
        LotteryGameAdapter.ResultScreen = (_, _) => Task.CompletedTask;
        await RankingRewards.PayAsync();
        Bus.Publish(new RequestEventPassTopAction());
        await Bus.PublishAsync(new LotteryLoadAction());
        MissionStore.Instance.Open(MissionCategory.Limited, 0);
        await MissionStore.Instance.ReceiveCompletedAsync();
    }

    [Fact]
    public void Everything_that_returns_is_marked_as_new_each_time() => Play(async () =>
    {
        while (!StatusAPI.IsTutorialFinished()) StatusAPI.AdvanceTutorialStatus();
        var marks = new Dictionary<int, List<string>>();
        foreach (var year in Times.Keys)
        {
            await LookAtAllThatIsNewAsync($"{year - 1}-12-31 12:00:00");
            marks[year] = [];
            for (var month = 1; month <= 12; month++)
                foreach (var day in new[] { 2, 10, 17, 27 })
                {
                    var news = await LookAtAllThatIsNewAsync($"{year}-{month}-{day} 12:00:00");
                    marks[year].Add($"{month}-{day}: {string.Join(", ", news)}");
                }
        }
        Assert.Contains(marks[2027], visit => visit.Contains(nameof(ItemType.Scratch), StringComparison.Ordinal));
        // The first Town Run was on before the calendar began.
        Assert.All(marks.Values, year => Assert.Empty(year.Skip(1).Except(marks[2027])));
    });

    [Fact]
    public void Each_change_of_featured_recruits_presents_one_of_them() => Play(async () =>
    {
        var boss = CommonConstants.GetInt("first_area_boss_stage_id");
        StageAPI.AddStage(boss);
        StageAPI.ClearStage(boss, 3, 1);
        var shown = Hear(AnnounceStore.Instance.GachaAppealPresentations);
        foreach (var day in Enumerable.Range(1, 12).SelectMany(month => new[] { $"2027-{month}-2", $"2027-{month}-17" }))
        {
            NowIs($"{day} 12:00:00");
            await Connect();
            Bus.Publish(new LoadAppealAnnouncesAction());
            Assert.Equal((day, 1), (day, shown[^1].Count));
            AnnounceAPI.MarkNoticesRead();
        }
    });

    static async Task<IReadOnlyList<string>> LookAtAllThatIsNewAsync(string date)
    {
        NowIs(date);
        await Connect();
        await BadgeStore.Instance.RefreshAsync(default, fetchFriendRequests: false);
        var news = AnnounceQuery.GetOpenAnnounces();
        var recruitings = GachaAPI.GetOpenGachas();
        var goods = ShopItemMasterAPI.GetItemsOnSale();
        IReadOnlyList<string> found =
        [
            .. news.Where(row => AnnounceAPI.IsNew(row.AnnounceId)).Select(row => row.Title).Order(),
            .. recruitings.Where(row => GachaBaseAPI.HasNew([row.GachaId])).Select(row => row.Name).Order(),
            .. goods.Where(row => ShopItemAPI.HasNewAmong([row.ShopItemId])).Select(row => $"{(ItemType)row.ItemType}").Order(),
        ];
        AnnounceAPI.MarkNoticesRead();
        GachaAPI.MarkOpenGachasSeen();
        ShopItemAPI.ClearNewAmong([.. goods.Select(row => row.ShopItemId)]);
        return found;
    }

    /// <summary>Describes what the player gains: gems, couriers and keepsakes, and items, including everything in the gift box.</summary>
    static async Task<string> OutcomeAsync(Func<Task> play)
    {
        while (await WorthAsync() < 50_000) await new BackendStore().BuyAsync("fernquill.gems.6", $"{Guid.NewGuid()}", default);
        var worth = await WorthAsync();
        var recruits = Recruits();
        var known = InventoryStore.Instance.AcquisitionHistory.Count;
        await play();
        while (GiftBoxStore.ReceivableEntries().Count > 0) await RewardReceiveActions.ReceiveAllGiftsAsync(true, default);
        // Items that are only needed once become coins the second time, so they are counted as coins.
        var things = InventoryStore.Instance.AcquisitionHistory.Skip(known).Select(entry => entry.Item)
            .Where(item => !RewardEntryFactory.IsServerCurrency(item.Type))
            .Select(item => Holdings.IsEnough(item.Type, item.OptionId.ToInt())
                && ItemLimitAPI.PaidOut(item.Type, item.OptionId.ToInt(), item.Amount) is { } coins ? coins : item)
            .GroupBy(item => item.Type).OrderBy(kind => kind.Key).Select(kind => $", {kind.Sum(item => item.Amount)} {kind.Key}");
        return $"{await WorthAsync() - worth:+0;-0} gems, {Recruits() - recruits} recruits{string.Concat(things)}";
    }

    static int Recruits() =>
        Player.PlayerCharacterInventoryList.Sum(row => row.PossessionCount) + Player.PlayerSupportCardInventoryList.Sum(row => row.PossessionCount);

    static async Task<int> WorthAsync()
    {
        await GameApi.Instance.FetchUserInformation();
        return Wallet.TotalCoin.CurrentValue + GemsOfTicket * Wallet.TicketCounts.GetValueOrDefault(1);
    }

    /// <summary>Makes up to five draws while the gacha is open, always the largest one on offer.</summary>
    static async Task RecruitAsync(int gacha)
    {
        var store = GachaTopStore.Instance;
        using var closing = store.StampCardRequested.Subscribe(request => request.Closed?.Invoke());
        for (var draw = 0; draw < 5; draw++)
        {
            store.Initialize(gacha);
            if (!store.GachaList.Any(open => open.GachaId == gacha)) break;
            Bus.Publish(new SetGachaPassStateAction(new(new VipPassBenefits())));
            var buttons = Hear(store.PlayButtonsChanged);
            Bus.Publish(new RefreshGachaTopAction());
            var most = buttons[^1].MaxBy(button => button.Detail.NormalCnt + button.Detail.FixCnt)!;
            await Bus.PublishAsync(new PlayGachaAction(gacha, most.Detail.GachaDetailId));
        }
    }

    /// <summary>Draws until the last present is reached.</summary>
    static async Task CelebrateAsync(int gacha)
    {
        var store = FesGachaStore.Instance;
        using var seen = store.GaugeProgress.Subscribe(shown => shown.Confirm());
        var buttons = Hear(store.PlayButtons);
        var gauges = Hear(store.RewardGauge);
        store.Initialize();
        while (gauges[^1].DrawCount < gauges[^1].Rewards.Max(present => present.Threshold))
        {
            await Bus.PublishAsync(new FesGachaPlayAction(gacha, buttons[^1].MaxBy(button => button.DrawCount)!.GachaDetailId));
            store.Initialize();
        }
    }

    static Task FinishAsync(int campaign)
    {
        Finish(campaign);
        return MissionStore.Instance.ReceiveAllAsync(MissionCategory.Limited);
    }

    static void Finish(int campaign)
    {
        MissionStore.Instance.Initialize();
        var missions = Player.PlayerMissionLimitedList.FindAll(row => row.LimitedMissionId == campaign);
        RecordStore.Instance.ChangeList(missions, row => row.Progress = row.ProgressMax);
        MissionStore.Instance.Refresh();
    }

    /// <summary>Completes all steps but the last. What isn't completed has to disappear with the season.</summary>
    static async Task FinishSeasonAsync(int mission)
    {
        var store = MissionStore.Instance;
        store.Initialize();
        var steps = PlayerMissionAPI.GetActiveMainMissions().FindAll(row => row.MainMissionId == mission);
        RecordStore.Instance.ChangeList(steps[..^1], row => row.Progress = row.ProgressMax);
        store.Refresh();
        var ids = steps.ConvertAll(row => row.MainMissionDetailId);
        while (store.MainMissions.FirstOrDefault(step => step.IsActive && step.IsClaimable && ids.Contains(step.MissionDetailId)) is { } done)
            await store.ReceiveAsync(done);
        Pass(100L * 24 * 3600);
        store.Initialize();
        Assert.DoesNotContain(store.MainMissions, step => step.MissionDetailId == steps[^1].MainMissionDetailId);
    }

    static async Task RaiseEventPassAsync()
    {
        await BuyEventPassAsync();
        await Bus.PublishAsync(new ReceiveAllEventPassRewardsAction());
    }

    static Task BuyEventPassAsync()
    {
        for (var road = 0; road < 200; road++) EventPassAPI.CountPlay();
        EventPassStore.Instance.Initialize("");
        return Bus.PublishAsync(new BuyPremiumEventPassAction());
    }

    static async Task EmptyAsync(int box)
    {
        var store = BoxGachaStore.Instance;
        for (store.Initialize(box); ; Bus.Publish(new AdvanceBoxGachaLapAction()), Bus.Publish(new RebuildBoxGachaAction()))
        {
            await BoxGachaActions.DrawAsync(box, store.Lap.CurrentValue, store.RemainingSlots.CurrentValue);
            if (store.IsFinalLapReached) break;
        }
    }

    /// <summary>Opens the results with a ticket that wins all prizes.</summary>
    static Task WinAsync(LotteryEventEntity raffle)
    {
        HoldWinningTicket(raffle);
        NowIs(raffle.PresentationStartDateTime);
        LotteryStore.Instance.Initialize(false, TimeUtility.Now);
        return Bus.PublishAsync(new LotteryLoadAction());
    }

    static void HoldWinningTicket(LotteryEventEntity raffle)
    {
        LotteryGameAdapter.ResultScreen = (_, _) => Task.CompletedTask;
        LotteryStore.Instance.Initialize(false, TimeUtility.Now);
        InventoryStore.Instance.Add([new(new(ItemType.Lottery, 1, "0"), new(RewardRoute.Compensation, 1))], false);
        var drawn = LotteryGradeRepository.GetByEvent(raffle.LotteryEventId)[0].WinningCondition.WinningNumberSet!.Numbers[0];
        RecordStore.Instance.Change(Player.PlayerLotteryList[^1], ticket => (ticket.LotterySet, ticket.LotteryNumber) = (drawn.Set, drawn.Number));
    }

    /// <summary>Wins each prize once, except those with a limited number of winners.</summary>
    static async Task ScratchAsync(ScratchBaseEntity card)
    {
        ScratchStore.Instance.Initialize();
        try
        {
            foreach (var prize in ScratchMasterAPI.GetPrizes(card.PrizeGroupId).Where(prize => !prize.IsUseRanking))
            {
                InventoryStore.Instance.Add([new(new(ItemType.Scratch, 1, "1"), new(RewardRoute.Compensation, 1))], false);
                ScratchAPI.AddPrize(card.ScratchEventId, (PrizeGrade)prize.PrizeGrade);   // as the page does
                ScratchLottery.Control = (PrizeGrade)prize.PrizeGrade;
                await Bus.PublishAsync(new DoScratchAction());
            }
        }
        finally
        {
            ScratchLottery.Control = null;
        }
    }

    static GachaDetailEntity? FreeDraw(int gacha) =>
        DataContainers.Instance.Gacha.GachaDetailList!.Find(button =>
            button.GachaId == gacha && button.CostItemVal == 0 && button.LimitPlayType == nameof(GachaLimitPlayType.DailyCount));

    /// <summary>Draws on five days. The last is the 30th, which every month of these gachas has.</summary>
    static async Task DrawEachDayAsync(int gacha)
    {
        for (var day = 0; day < 5; day++, Pass(24 * 3600))
        {
            GachaTopStore.Instance.Initialize(gacha);
            await Bus.PublishAsync(new PlayGachaAction(gacha, FreeDraw(gacha)!.GachaDetailId));
        }
    }

    static async Task DrawWithTicketAsync(int gacha)
    {
        var ticket = DataContainers.Instance.Gacha.GachaTicketList!.Find(ticket => ticket.GachaId == gacha)!;
        await GiveAsync(new(ItemType.GachaTicket, 1, $"{ticket.GachaTicketId}"), 1,
            item => RewardKeyFactory.ForCompensation((int)TimeUtility.NowSeconds, item));
        GachaTopStore.Instance.Initialize(gacha);
        await Bus.PublishAsync(new PlayGachaAction(gacha, ticket.GachaDetailId));
    }

    static async Task ComeEachDayAsync(int calendar)
    {
        foreach (var day in DataContainers.Instance.Outgame.LoginBonusRewardList!.Where(day => day.LoginBonusId == calendar))
            await GiveAsync(new((ItemType)day.ItemId, day.Amount, day.OptionId), day.ValidateId,
                item => RewardKeyFactory.ForLoginBonus(calendar, day.LoginCount, item));
    }

    static Task GiveAsync(ItemAmount item, int validation, Func<ItemAmount, RewardKey> key) =>
        PurchaseTransaction.DeliverAsync(() => { }, [RewardEntryFactory.Create(item, new(RewardRoute.Compensation, 1), validation, key(item))]);

    /// <summary>Buys everything with a limit, except items that are only needed once.</summary>
    static async Task BuyOutAsync()
    {
        var store = LimitedExchangeStore.Instance;
        var lineups = Hear(store.LineupLoaded);
        InventoryStore.Instance.Add([new(new(ItemType.FesGachaCoin, 10_000, "0"), new(RewardRoute.Compensation, 1))], false);
        store.Initialize();
        var wares = lineups[^1].Items
            .Where(item => item.MaxBuyableCount > 0 && ItemLimitAPI.Find(item.Thumbnail.ItemType, item.Thumbnail.ItemId) is null);
        foreach (var item in wares)
            await Bus.PublishAsync(new BuyLimitedExchangeItemAction(item, item.RemainingCount));
    }

    /// <summary>Buys out the item on its first and last day. The player also visits the market on the day before.</summary>
    static async Task BuyOutTwiceAsync(ShopItemEntity item)
    {
        var shown = Hear(ShopPackStore.Instance.ItemList);
        foreach (var day in new[] { TimeUtility.Now.AddDays(-1), TimeUtility.Now, TimeUtility.Parse(item.EndDate).AddHours(-1) })
        {
            NowIs(TimeUtility.FormatDate(day));
            if (RaidMasterAPI.GetCurrentRaidBase() is { } job) RaidAPI.GetOrCreate(job.RaidId);
            ShopPackStore.Instance.Initialize(ShopCategory.Other, 0, false);
            if (shown[^1].Items.FirstOrDefault(good => good.ShopItemId == item.ShopItemId) is { } good)
                await Bus.PublishAsync(new BuyShopItemAction(good, good.MaxBuyableCount));
        }
    }

    static IEnumerable<(string Name, string StartDate, StageKey Key)> EventRoads() =>
        MarathonMasterAPI.GetMarathonEntities().Join(DataContainers.Instance.Marathon.MarathonStageList!, run => run.MarathonId, road => road.MarathonId,
            (run, road) => (run.Name, run.StartDate, new StageKey(StageType.Marathon, road.MarathonStageId, road.MarathonId, road.StageLevel)))
        .Concat(RaidMasterAPI.GetRaidBases().Join(DataContainers.Instance.Raid.RaidStageList!, job => job.RaidId, road => road.RaidId,
            (job, road) => (job.Name, job.StartDate, new StageKey(StageType.Raid, road.RaidStageId, road.RaidId, road.StageLevel))))
        .Concat(IdleEventAPI.GetEvents()
            .Join(DataContainers.Instance.Idle.IdleStageNormalList!, ride => ride.IdleId, stop => stop.IdleId, (ride, stop) => (ride, stop))
            .Join(DataContainers.Instance.Idle.IdleBattleStageNormalList!, both => both.stop.StageId, road => road.StageId,
            (both, road) => (both.ride.Name, both.ride.StartDate, new StageKey(StageType.Idle, road.StageId, both.ride.IdleId, road.StageLevel))))
        .Concat(SpecialStageMasterAPI.GetSpecialStageBases().SelectMany(walk => SpecialStageMasterAPI.GetSpecialStagesOf(walk.SpecialStageId),
            (walk, step) => (walk.Title, walk.StartDate, new StageKey(StageType.Special, step.SpecialStageDetailId, walk.SpecialStageId))));

    /// <summary>Leaves out couriers, who only come in seasons in which a stage requires them.</summary>
    static Task RideAsync(IEnumerable<StageKey> roads) =>
        PurchaseTransaction.DeliverAsync(() => { },
            [.. roads.SelectMany(FirstClear.RewardsOf).Where(reward => reward.Item.Type != ItemType.Character)]);

    /// <summary>Fills and buys all ranks of the gem jar.</summary>
    static async Task FillJarAsync()
    {
        var store = BankStore.Instance;
        for (store.Initialize(); store.View is { } jar; store.Initialize())
        {
            for (var saved = 0; saved < jar.Saving!.FreeCoin; saved += jar.AddSavingAmount) Bus.Publish(new AddBankSavingAction());
            Assert.Equal(PurchaseStatus.Completed, await ShopStore.Instance.PurchaseBankRankAsync());
        }
    }
}
