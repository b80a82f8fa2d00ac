using System.Text.Json;
using LocalBackend;
using Ostra.InGame;
using Ostra.Tests.Hideout;
using SharedOutGame.Lottery;

namespace Ostra.Tests.Safety;

/// <param name="Prepare">Prepares what the player has and has done before, also in the backend. Runs once.</param>
/// <param name="Do">Does the action. It has to open what it needs itself, as the game may have just started.</param>
public sealed record PlayerAction(string Name, Func<Backend, Task> Prepare, Func<Task> Do);

/// <summary>
/// Everything by which players pay, win or improve something. Add a feature with one line: <see cref="InterruptedActionTests"/> then ends
/// the game at each moment of it, loses each of its requests and answers, and checks that the player has either all of it or still
/// everything from before.
/// </summary>
static partial class PlayerActions
{
    public static readonly PlayerAction[] All =
    [
        new("tickets from the shop", Gems, () => BuyShopItem(2, 1)),
        new("furniture from the shop", Coins, () => BuyShopItem(41, 1, ShopCategory.Furniture)),
        new("another hideout", Coins, () => BuyShopItem(9, 1)),
        new("clocks from the shop", Gems, () => BuyShopItem(4, 3)),
        new("a ticket for event points", Points, BuyTicketForPoints),
        new("gems for apples", _ => Have(ItemType.ExchangeEventItem, 40, "1"), BuyGemsForApples),
        new("furniture for festival coins", _ => Have(ItemType.FesGachaCoin, 100), BuyForFestivalCoins),
        new("the premium track of an event pass", Gems, () => UseEventPass(new BuyPremiumEventPassAction())),
        new("rewards of an event pass", EventPlays, () => UseEventPass(new ReceiveAllEventPassRewardsAction())),
        new("bottles for a film", _ => Task.CompletedTask, WatchFilmForBottles),
        new("prizes of the raffle", RaffleTicket, DrawRaffle),
        new("a scratch card", ScratchCard, Scratch),
        new("scratch cards for a film", ScratchCard, WatchFilmForScratchCards),
        new("a gift for likes", Likes, TakeGiftForLikes),
        new("rewards of a level pass", Levels, TakeLevelRewards),
        new("gems from the gift box", Gift, TakeGifts),
        new("a box of parts from the gift box", PartsBox, OpenPartsBox),
        new("a film in the gift box", _ => Task.CompletedTask, WatchFilmInGiftBox),
        new("prizes of the offer wall", backend => Grant(backend, GrantKind.OfferWall), TakeGrants),
        new("amends for trouble", backend => Grant(backend, GrantKind.Compensation), TakeGrants),
        new("a gift for everybody", _ => Task.CompletedTask, TakeGiftForEverybody),
        new("what the web shop has sold", backend => Grant(backend, GrantKind.ExternalPayment), TakeGrants),
        new("a like", Neighbour, Like),
        new("a present from a courier", Company, TakePresent),
        new("a furnished room", Home, Furnish),
        new("a courier for a ticket", TradeTicket, Trade),
        new("an awakening", ReadyToAwaken, Awaken),
        new("levels for a courier", Lunch, RaiseCourier),
        new("a courier's limit", Materials(CharacterLimit), () => CharacterLimit().Pay()),
        new("a courier's skill", Materials(SkillOfCourier), () => SkillOfCourier().Pay()),
        new("levels for a keepsake", Cake, RaiseKeepsake),
        new("a keepsake's limit", Materials(KeepsakeLimit), () => KeepsakeLimit().Pay()),
        new("the first bolts in the workshop", _ => Task.CompletedTask, VisitWorkshop),
        new("parts for bolts", Workshop, DrawParts),
        new("a better part", Workshop, RaisePart),
        new("bolts for a part", Workshop, ScrapPart),
        new("missions of the day", _ => Task.CompletedTask, FinishDay),
        new("missions on the way", MissionsDone, () => TakeMissionRewards(MissionCategory.Main)),
        new("missions of a campaign", CampaignDone, () => TakeMissionRewards(MissionCategory.Limited)),
        new("missions of a mini-game", MiniGameMissionsDone, TakeMiniGameRewards),
        new("ten couriers for gems", Gems10, Recruit),
        new("ten couriers at the festival", Gems10, RecruitAtFestival),
        new("a ticket from a prize box", PrizeBox, DrawFromPrizeBox),
        new("rewards for a place in the rankings", Place, TakeRankRewards),
        new("speed-ups for gems", Rider,
            () => PayOnTheRoad(SpeedRecoveryOffer.Create(0, 0, StaminaRecoveryOrigin.IdleTop).Price, ride => ride.FillSpeedUpStock())),
        new("a way ahead for gems", Rider,
            () => SetOut().CanSkipStage ? PayOnTheRoad(StageSkipOffer.Create(0).Price, ride => ride.SkipStage()) : Task.CompletedTask),
        new("the wash of a muddy bike", Rider, Wash),
        new("gems for money", Birthday, () => ShopStore.Instance.PurchaseCoinAsync(1)),
        new("a pack for money", Birthday, () => ShopStore.Instance.PurchasePackAsync(101)),
        new("a courier's voice for money", Birthday, () => ShopStore.Instance.PurchasePackAsync(301)),
        new("the savings jar for money", FullJar, BuyJar),
        new("premium levels for money", Birthday, BuyPremiumLevels),
        new("a pass that gives gems, for money", Birthday, BuyVipPass),
        new("a day's gems of a pass", VipPass, TakeVipBonus),
        new("a courier's training pass for money", TrainedCourier, BuyTrainingPass),
        new("rewards of a courier's training", TrainedCourier, TakeTrainingRewards),
        new("a pass for cleared maps for money", Birthday, BuyMapPass),
        new("an event's pass for money", Birthday, BuyBottlePass),
        new("rewards for a cleared map", ClearedMap, TakeMapRewards),
        new("stamina for gems", Gems, BuyStamina),
        new("stamina for a film", _ => Task.CompletedTask, WatchFilmForStamina),
        new("stamina for a stage", _ => Task.CompletedTask, PayForStage),
        new("tickets for a stage of the Big Job", BigJob, PayForBigJob),
        new("tries in the training grounds for gems", Trained, BuyTrainingTry),
        new("a Big Job for clocks and tickets", BigJob, SkipBigJob),
        new("a Town Run for clocks and stamina", TownRun, SkipTownRun),
        new("more points for a film", TownRun, WatchFilmAfterBattle),
        new("a free ticket for the Big Job", BigJob, WatchFilmForTicket),
        new("speed-ups for fuel", Fuel, UseFuel),
        new("a story's reward", _ => Task.CompletedTask, HearStory),
        new("a rank of the team", StrongTeam, RiseInRank),
        new("a lap around the map", _ => Task.CompletedTask, FinishLap),
        new("another face on the profile", _ => Task.CompletedTask, () => UserProfileActions.ChangeThumbnailAsync("2_r2", default)),
        new("another name", _ => Task.CompletedTask, () => UserProfileActions.ChangeUserNameAsync("Wren", default)),
        new("another emblem", _ => Task.CompletedTask, () => UserProfileActions.ChangeTitleAsync(3, default)),
        new("a friend", Asked, BecomeFriends),
        new("a boost for training", Boost, TakeBoost),
        new("a courier's limit for bells of their own", Materials(OwnBells), () => OwnBells().Pay()),
        new("what comes with a pass", VipPass, TakePurchaseRewards),
        new("a courier of choice", LastStamp, Recruit),
        new("a step among the lanterns", Gems10, TakeStep),
        new("ten couriers for half the price", Gems10, () => RecruitFor(HalfPrice, () => 320101)),
        new("ten couriers for tickets", Tickets, () => RecruitFor(Anyone, () => 1104)),
        new("the day's free courier", _ => Task.CompletedTask, () => RecruitFor(34, () => 3405)),
        new("a pack for gems", Gems, () => BuyShopPack(402)),
        new("a pack for a film", _ => Task.CompletedTask, () => BuyShopPack(401)),
        new("raffle tickets for a film", _ => Task.CompletedTask, WatchFilmForRaffle),
        new("what a pass still owes at its end", PassOfOld, TakeRestOfPass),
    ];

    /// <summary>Runs before each of the player's answers, between what a screen has shown and the tap.</summary>
    public static Action Pause { get; set; } = () => { };

    static EventBus Bus
    {
        get
        {
            Pause();
            return EventBus.Instance;
        }
    }

    /// <summary>Seeds the dice, so that the same things are drawn each time.</summary>
    internal static void SameDice()
    {
        foreach (var dice in new[] { Dice.Shared, Dice.Effects }) dice.Seed(7);
    }

    static async Task Gems(Backend backend)
    {
        await new BackendStore().BuyAsync("fernquill.gems.3", "t", default);
        await GameApi.Instance.FetchUserInformation();
    }

    /// <summary>A Big Job that was cleared with rank S, and clocks to skip it.</summary>
    static Task BigJob(Backend backend)
    {
        RaidAPI.GetOrCreate(2);
        RaidStageAPI.InitializeStages(2);
        RaidStageAPI.RecordClear(201, 1_000, (int)ScoreRank.S);
        ItemAcquisitionActions.NotifyAcquired(new ItemAmount(ItemType.SkipTicket, 3, ""), new RewardRouteKey(RewardRoute.Debug));
        return Task.CompletedTask;
    }

    static async Task SkipBigJob()
    {
        var store = StageSkipStore.Instance;
        store.Initialize();
        SameDice();
        await Bus.PublishAsync(new SkipStageAction(new(StageType.Raid, 201, 2, 1), 1_000, 3, 1, [], 1));
        // As the event's screen does whenever it opens.
        await EventRankings.SendAsync(EventKind.Raid, 2);
    }

    /// <summary>A player with gems and a muddy bike on the Night Ride.</summary>
    static async Task Rider(Backend backend)
    {
        await Gems(backend);
        RecordStore.Instance.Change(IdleAPI.GetOrCreate(1), row => row.IsShowOpening = true);
        RecordStore.Instance.Change(IdleMileageAPI.GetOrCreate(1), row => row.IsEncountBikeWashMileage = true);
    }

    /// <summary>Opens the Night Ride, with the same finds each time.</summary>
    static IdleEventModel SetOut()
    {
        SameDice();
        IdleEventModel.Instance.Initialize();
        return IdleEventModel.Instance;
    }

    static Task PayOnTheRoad(SpendCurrencyAction price, Action<IdleEventModel> receive)
    {
        var ride = SetOut();
        Pause();
        return PurchaseTransaction.BuyAsync(price, () => receive(ride), []);
    }

    static Task Wash()
    {
        var ride = SetOut();
        ride.EnterTopScreen(new SilentScreen());
        Bus.Publish(new IdleBikeWashCompleteAction());
        return Task.CompletedTask;
    }

    sealed class SilentScreen : IIdleEventScreen
    {
        public Task PlayStoryAsync(IdleStoryPlayDto story) => Task.CompletedTask;
        public Task ReplayStoriesAsync(IReadOnlyList<IdleStoryPlayDto> stories) => Task.CompletedTask;
        public Task ShowLapAsync(int lap, string chapter, bool isChartComplete) => Task.CompletedTask;
        public Task ShowCourseEffectAsync(IdleCourseEffectDto effect) => Task.CompletedTask;
        public Task ShowLimitedCourseOpenAsync(string courier) => Task.CompletedTask;
        public Task ShowLimitedCourseClearAsync() => Task.CompletedTask;
        public Task OfferPoolPointsAsync(int points, int adRewardPoints, float adRewardRate) => Task.CompletedTask;
    }

    static Task Birthday(Backend backend)
    {
        StatusAPI.SetBirthDate("199001");
        return Task.CompletedTask;
    }

    static async Task Gems10(Backend backend)
    {
        while (!StatusAPI.IsTutorialFinished()) StatusAPI.AdvanceTutorialStatus();
        await new BackendStore().BuyAsync("fernquill.gems.6", "t", default);
        await GameApi.Instance.FetchUserInformation();
        // An old draw, which the next one removes from the history.
        RecordStore.Instance.Add(new PlayerGachaHistoryRecord { GachaId = 11 });
    }

    static async Task Recruit()
    {
        var store = GachaTopStore.Instance;
        store.Initialize(11);
        using var closing = store.StampCardRequested.Subscribe(request => request.Closed?.Invoke());
        SameDice();
        await Bus.PublishAsync(new PlayGachaAction(11, 1102));
    }

    /// <summary>Completes all daily missions, and receives their rewards.</summary>
    static Task FinishDay()
    {
        MissionStore.Instance.Initialize();
        RecordStore.Instance.ChangeList(DataContainers.Instance.PlayerData.PlayerMissionDailyList, row => row.Progress = row.ProgressMax);
        return TakeMissionRewards(MissionCategory.Daily);
    }

    static Task TakeMissionRewards(MissionCategory category)
    {
        var store = MissionStore.Instance;
        store.Initialize();
        SameDice();
        Pause();
        return store.ReceiveAllAsync(category);
    }

    static async Task BuyShopItem(int id, int count, ShopCategory shelf = ShopCategory.Other)
    {
        var store = ShopPackStore.Instance;
        ShopItemDto? item = null;
        using (store.ItemList.Subscribe(list => item = list.Items.Single(row => row.ShopItemId == id))) store.Initialize(shelf, 0, false);
        await Bus.PublishAsync(new BuyShopItemAction(item!, count));
    }

    static async Task BuyShopPack(int id)
    {
        var store = ShopPackStore.Instance;
        ShopPackCell? pack = null;
        using (store.PackList.Subscribe(list => pack ??= list.Packs.FirstOrDefault(cell => cell.ShopPackId == id)))
            foreach (var shelf in new[] { ShopCategory.Pack, ShopCategory.Set }) store.Initialize(shelf, 0, false);
        await Bus.PublishAsync(new BuyShopPackAction(pack!));
    }

    static Task Points(Backend backend)
    {
        RecordStore.Instance.Change(IdleAPI.GetOrCreate(1), row => row.IdlePoint = 4_500);
        return Task.CompletedTask;
    }

    static async Task BuyTicketForPoints()
    {
        var store = ExchangeStore.Instance;
        store.Initialize();
        ExchangeItemDto? ticket = null;
        using (store.ExchangeOpened.Subscribe(list => ticket = list.Items.Single(item => item.ExchangeItemId == 103))) Bus.Publish(new OpenExchangeAction(1));
        await Bus.PublishAsync(new BuyExchangeItemAction(ticket!, 1));
    }

    static Task Lunch(Backend backend)
    {
        StatusAPI.AddOstraCoin(100_000);
        return Have(ItemType.CharacterExpUpM, 5);
    }

    static Task RaiseCourier()
    {
        CharacterStore.Instance.Activate();
        Bus.Publish(new ChangeSelectCharacterAction(1));
        Bus.Publish(new ReserveItemAction(ItemType.CharacterExpUpM, 3));
        Bus.Publish(new ApplyExpAction());
        return Task.CompletedTask;
    }

    static Task Have(ItemType type, int amount, string option = "")
    {
        InventoryStore.Instance.Add([new(new(type, amount, option), new(RewardRoute.Debug))], false);
        return Task.CompletedTask;
    }

    static async Task BuyGemsForApples()
    {
        var store = ExchangeStore.Instance;
        store.Initialize();
        ExchangeItemDto? gems = null;
        using (store.ExchangeOpened.Subscribe(list => gems = list.Items.First(item => item.Thumbnail.ItemType == ItemType.FreeCoin)))
            Bus.Publish(new OpenExchangeAction(4));
        await Bus.PublishAsync(new BuyExchangeItemAction(gems!, 2));
    }

    static async Task BuyForFestivalCoins()
    {
        var store = LimitedExchangeStore.Instance;
        LimitedExchangeItemDto? shelf = null;
        using (store.LineupLoaded.Subscribe(lineup => shelf = lineup.Items.First(item => item.Thumbnail.ItemType == ItemType.Furniture))) store.Initialize();
        await Bus.PublishAsync(new BuyLimitedExchangeItemAction(shelf!, 1));
    }

    static Task EventPlays(Backend backend)
    {
        for (var road = 0; road < 30; road++) EventPassAPI.CountPlay();
        return Task.CompletedTask;
    }

    static async Task UseEventPass<T>(T action) where T : IAsyncAction
    {
        EventPassStore.Instance.Initialize("");
        await Bus.PublishAsync(action);
    }

    static Task WatchFilmForBottles()
    {
        CollectingStore.Instance.Initialize();
        Bus.Publish(new CollectingAdRewardAction());
        return Task.CompletedTask;
    }

    /// <summary>Opens the only raffle there is. It is a copy, since all tests share the rows of the game.</summary>
    static int OpenRaffle(int hoursToTheDraw)
    {
        var row = JsonSerializer.Deserialize<LotteryEventEntity>(JsonSerializer.Serialize(DataContainers.Instance.Lottery.LotteryEventList![0]))!;
        DataContainers.Instance.Lottery.LotteryEventList = [row];
        (row.DistributionStartDateTime, row.PresentationEndDateTime) = (After(-48), After(48));
        row.DistributionEndDateTime = row.PresentationStartDateTime = After(hoursToTheDraw);
        LotteryStore.Instance.Initialize(false, TimeUtility.Now);
        return row.LotteryEventId;

        static string After(int hours) => TimeUtility.FormatDate(TimeUtility.NowSeconds + hours * 3600);
    }

    /// <summary>One ticket with the drawn number: it wins all six prizes.</summary>
    static Task RaffleTicket(Backend backend)
    {
        var drawn = LotteryGradeRepository.GetByEvent(OpenRaffle(1))[0].WinningCondition.WinningNumberSet!.Numbers[0];
        Have(ItemType.Lottery, 1, "0");
        var ticket = DataContainers.Instance.PlayerData.PlayerLotteryList[^1];
        RecordStore.Instance.Change(ticket, row => (row.LotterySet, row.LotteryNumber) = (drawn.Set, drawn.Number));
        return Task.CompletedTask;
    }

    static Task DrawRaffle()
    {
        OpenRaffle(-1);
        LotteryGameAdapter.ResultScreen = (_, _) => Task.CompletedTask;
        return Bus.PublishAsync(new LotteryLoadAction());
    }

    /// <summary>Checks first whether an ad is still available, as the button does.</summary>
    static Task WatchFilmForRaffle()
    {
        OpenRaffle(1);
        var bus = Bus;
        return LotteryStore.Instance.IsAdRewardAvailable ? bus.PublishAsync(new LotteryAdRewardAction()) : Task.CompletedTask;
    }

    static Task ScratchCard(Backend backend)
    {
        ItemAcquisitionActions.NotifyAcquired(new ItemAmount(ItemType.Scratch, 1, "1"), new RewardRouteKey(RewardRoute.Debug));
        return Task.CompletedTask;
    }

    /// <summary>Scratches a card, which always wins 30 gems here.</summary>
    static async Task Scratch()
    {
        DataContainers.Instance.Scratch.ScratchPrizeList =
        [
            new()
            {
                Id = 1, UniqId = 1, GroupId = 1, PrizeGrade = 5, ItemType = (int)ItemType.FreeCoin, ItemAmount = 30,
                ValidateId = 30, Weight = 1_000_000, RealItemName = "", RealItemImageName = "", Description = "",
            },
        ];
        ScratchStore.Instance.Initialize();
        await Bus.PublishAsync(new OpenScratchTopAction());
        await Bus.PublishAsync(new DoScratchAction());
    }

    static Task Likes(Backend backend)
    {
        var player = backend.Data.Players.FindAccount(AccountAPI.GetUserId())!;
        for (var like = 0; like < backend.Data.Settings.LikesForGift; like++) player.Account!.Likes.Add(new($"{like}", player.Id, backend.Data.Clock.Now));
        backend.Data.Players.Save(player);
        return Task.CompletedTask;
    }

    /// <summary>Receives the gift, after leaving only one to draw.</summary>
    static async Task TakeGiftForLikes()
    {
        var gifts = DataContainers.Instance.Hideout;
        var pool = HideoutSocialLotteryAPI.GetCurrentLottery()!.ItemPoolSetId;
        gifts.SocialGiftItemPoolList = [gifts.SocialGiftItemPoolList!.First(row => row.ItemPoolSetId == pool)];
        HideoutTest.Open();
        Pause();
        await SocialActions.ReceiveSocialGift(default);
    }

    static Task Levels(Backend backend)
    {
        RecordStore.Instance.Change(StatusAPI.GetStatus(), status => status.Level = 30);
        return Task.CompletedTask;
    }

    static async Task TakeLevelRewards()
    {
        var store = UserLevelPassStore.Instance;
        store.Initialize();
        await Bus.PublishAsync(new ReceiveAllUserLevelPassRewardsAction());
    }

    static Task Gift(Backend backend)
    {
        var route = new RewardRouteKey(RewardRoute.LoginBonus, 1);
        var gifts = new[] { 100, 100 }.Select(gems => new ItemAmount(ItemType.FreeCoin, gems));
        GiftBoxStore.Put([.. gifts.Select(gems => new GiftItemDto(gems, route, "", 0, RewardKeyFactory.ForLoginBonus(1, 1, gems)))]);
        return Task.CompletedTask;
    }

    static Task TakeGifts()
    {
        Pause();
        return RewardReceiveActions.ReceiveAllGiftsAsync(false, default);
    }

    static Task TradeTicket(Backend backend)
    {
        ItemAcquisitionActions.NotifyAcquired(new ItemAmount(ItemType.TradeTicket, 1, "3"), new RewardRouteKey(RewardRoute.Debug));
        return Task.CompletedTask;
    }

    static async Task Trade()
    {
        var offer = TradeMasterAPI.GetTradeItems(3)![0];
        await Bus.PublishAsync(new ExecuteTradeAction(new(3, (ItemType)offer.ItemType, offer.ItemId)));
    }

    static Task ReadyToAwaken(Backend backend)
    {
        var requirement = AwakeningConditionAPI.GetAwakeningConditionEntity(1, (int)Rarity.Star4)!;
        CharacterAPI.SetLimitBreakCount(1, requirement.LimitBreakNum);
        CharacterAPI.SetLevelAndExp(1, requirement.CharacterLevel, 0);
        CharacterAPI.SetSkillLevel(1, requirement.SkillLevel);
        var prices = AwakeningCostAPI.GetAwakeningCosts((int)Rarity.Star4);
        ItemAcquisitionActions.NotifyAcquired(
            [.. prices.Select(price => new ItemAmount((ItemType)price.ItemType, price.Amount, ""))], new RewardRouteKey(RewardRoute.Debug));
        return Task.CompletedTask;
    }

    static Task Awaken()
    {
        Bus.Publish(new ExecuteAwakeningAction(CharacterAwakeningStore.BuildAwakeningItem(1)!));
        return Task.CompletedTask;
    }

    /// <summary>Leaves only the ticket in the prize box.</summary>
    static Task PrizeBox(Backend backend)
    {
        EventPoints.Add(EventKind.Marathon, 1, 100, new(RewardRoute.Debug));
        OpenPrizeBox();
        var slots = BoxGachaStore.Instance.AllSlots.CurrentValue.Where(slot => slot.Content.ItemType != (int)ItemType.GachaTicket);
        return BoxGachaActions.DrawAsync(1, 1, [.. slots]);
    }

    static void OpenPrizeBox()
    {
        BoxGachaStore.Instance.Initialize(1);
    }

    static Task DrawFromPrizeBox()
    {
        OpenPrizeBox();
        Pause();
        return BoxGachaActions.DrawForPointsAsync(EventKind.Marathon, 1, 1);
    }

    static Task Place(Backend backend)
    {
        RaidAPI.GetOrCreate(2);
        EventRankings.StoreScores(EventKind.Raid, 2, 500, 500);
        return EventRankings.SendAsync(EventKind.Raid, 2);
    }

    static async Task TakeRankRewards()
    {
        var raid = RaidMasterAPI.GetRaidBase(2)!;
        var end = raid.EndDate;
        var results = raid.ResultStartDate;
        raid.EndDate = "2026-6-1 0:00:00";
        raid.ResultStartDate = "2026-6-2 0:00:00";
        try
        {
            await RankingRewards.PayAsync();
        }
        finally
        {
            raid.EndDate = end;
            raid.ResultStartDate = results;
        }
    }
}
