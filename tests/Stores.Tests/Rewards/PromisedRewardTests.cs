using System.Collections;
using System.Reflection;
using LocalBackend;
using Shared.Extension;

namespace Ostra.Tests.Rewards;

/// <summary>
/// Players who collect a reward have to own what the screen has promised, whether they had nothing or everything before.
/// New rewards, missions, passes, cards and rankings in the master data are tested automatically.
/// </summary>
[Trait("Kind", "sweep")]
public sealed class PromisedRewardTests : OnlineTest
{
    static readonly RewardRouteKey Route = new(RewardRoute.Compensation, 1);

    /// <summary>Items that players don't keep, or only outside the game, and gems that only money buys.</summary>
    static readonly ItemType[] Passing =
    [
        ItemType.None, ItemType.Coin, ItemType.ImmediatePartsGacha, ItemType.TrainingBoost, ItemType.ImmediateBoostTime,
        ItemType.RealGoods, ItemType.Parts,
    ];

    /// <summary>Items for a single event, which is also the one that gives them.</summary>
    static readonly ItemType[] OfEvents =
        [ItemType.ChallengeTicket, ItemType.Gasoline, ItemType.MarathonEventPoint, ItemType.RaidEventPoint, ItemType.IdleEventPoint];

    /// <summary>How many copies improve a courier or keepsake. Another one becomes Ostra coins.</summary>
    const int Copies = 5;

    /// <summary>The backend has to know the scratch cards and their dates.</summary>
    protected override BackendSettings BackendSettings =>
        base.BackendSettings with { DownloadFolder = GameContent.DownloadsWithRankings, Time = new GameTime() };

    /// <param name="Promised">What the screen shows beside the button.</param>
    sealed record Claim(string Name, IEnumerable<ItemAmount> Promised, Func<Task> Collect);

    static readonly Dictionary<string, Func<IAsyncEnumerable<Claim>>> Features = new()
    {
        ["missions"] = Missions,
        ["level passes"] = LevelPasses,
        ["training steps"] = TrainingSteps,
        ["cleared maps"] = ClearedMaps,
        ["event passes"] = EventPasses,
        ["scratch cards"] = ScratchCards,
        ["rankings"] = Rankings,
        ["event roads"] = EventRoads,
    };

    public override void Dispose()
    {
        ScratchLottery.Control = null;
        base.Dispose();
    }

    public static TheoryData<string, bool> Players => [.. Features.Keys.SelectMany(feature => new (string, bool)[] { (feature, false), (feature, true) })];

    [Theory]
    [MemberData(nameof(Players))]
    public void Every_promised_reward_is_received(string feature, bool hasEverything) => Play(async () =>
    {
        StatusAPI.SetBirthDate("199001");
        while (!StatusAPI.IsTutorialFinished()) StatusAPI.AdvanceTutorialStatus();
        if (hasEverything) HaveEverything();
        var faults = new List<string>();
        var collected = 0;
        await foreach (var claim in Features[feature]())
        {
            var promised = claim.Promised.Where(item => !Passing.Contains(item.Type)).GroupBy(item => (item.Type, item.OptionId.ToInt()))
                .Select(same => new ItemAmount(same.Key.Type, same.Sum(item => item.Amount), $"{same.Key.Item2}")).ToList();
            await GameApi.Instance.FetchUserInformation();
            var before = promised.ConvertAll(Had);
            var coins = StatusAPI.GetOstraCoin();
            await claim.Collect();
            await GameApi.Instance.FetchUserInformation();
            collected += promised.Count;
            foreach (var (item, had) in promised.Zip(before))
                if (Had(item) - had != item.Amount && !(IsComplete(item) && StatusAPI.GetOstraCoin() > coins))
                    faults.Add($"{claim.Name}: {item} brings {Had(item) - had}");
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults.Distinct()));
        Assert.NotEqual(0, collected);
    });

    /// <summary>How many the player has, including the gift box.</summary>
    static int Had(ItemAmount item) => Holdings.Of(item.Type, item.OptionId.ToInt())
        + GiftBoxStore.ReceivableEntries()
            .Where(gift => gift.ItemType == (int)item.Type && gift.OptionalId.ToInt() == item.OptionId.ToInt()).Sum(gift => gift.Amount);

    static bool IsComplete(ItemAmount item) =>
        item.Type is ItemType.Character or ItemType.SupportCard && Holdings.Of(item.Type, item.OptionId.ToInt()) == Copies;

    // Things

    /// <summary>Every item that a row of the master data gives.</summary>
    static IReadOnlyList<ItemAmount> Things() =>
    [
        .. from container in typeof(DataContainers).GetProperties() where container.PropertyType.Name.EndsWith("MasterContainer", StringComparison.Ordinal)
           from table in container.PropertyType.GetProperties()
           where typeof(IEnumerable).IsAssignableFrom(table.PropertyType) && table.GetIndexParameters().Length == 0
           from row in (table.GetValue(container.GetValue(DataContainers.Instance)) as IEnumerable)?.Cast<object>() ?? []
           let item = GivenBy(row) where item is not null && !Passing.Contains(item.Type) group item by item.Key into same select same.First(),
    ];

    static ItemAmount? GivenBy(object row)
    {
        var columns = row.GetType();
        var kind = Find("ItemType", "Type", "ItemId");
        if (kind is null || Find("Amount", "ItemVal", "ItemValue", "ItemAmount", "ItemQuantity") is not { } amount) return null;
        var option = Find("OptionId", "ItemOptionId", "ItemId");
        if (!Enum.IsDefined((ItemType)Number(kind)) || Number(amount) <= 0) return null;
        return new((ItemType)Number(kind), 1, $"{(option is null || option == kind ? 0 : Number(option))}");

        PropertyInfo? Find(params string[] names) => names.Select(columns.GetProperty).FirstOrDefault(column => column is not null);
        int Number(PropertyInfo column) => $"{column.GetValue(row)}".ToInt();
    }

    /// <summary>Gives the player as much of everything as can be used.</summary>
    static void HaveEverything()
    {
        InventoryStore.Instance.Add([.. from item in Things()
                                        let count = item.Type is ItemType.Character or ItemType.SupportCard ? Copies
                                            : ItemLimitAPI.Find(item.Type, item.OptionId.ToInt()) is null ? 0
                                            : Holdings.RoomFor(item.Type, item.OptionId.ToInt())
                                        where count > 0 select new RewardEntry(item with { Amount = count }, Route)], false);
    }

    [Fact]
    public void Every_item_of_the_master_data_can_be_received_repeatedly() => Play(async () =>
    {
        var faults = new List<string>();
        foreach (var item in Things().Where(item => !RewardEntryFactory.IsServerCurrency(item.Type) && !OfEvents.Contains(item.Type)))
            for (var time = 0; time < 3; time++)
            {
                var had = Had(item);
                var coins = StatusAPI.GetOstraCoin();
                GiftBoxStore.Put([new(item, Route, "")]);
                await RewardReceiveActions.ReceiveAllGiftsAsync(true, default);
                if (Had(item) == had && StatusAPI.GetOstraCoin() == coins) faults.Add($"{item}, time {time + 1}");
            }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    });

    // What can be collected

    static ItemAmount Item(ThumbnailDto thing, int amount) => new(thing.ItemType, amount, $"{thing.ItemId}");

    /// <summary>Returns the next edition of each name, and sets the clock to its first day.</summary>
    static IEnumerable<T> First<T>(IEnumerable<T> editions, Func<T, string> name, Func<T, string> start)
    {
        foreach (var edition in editions.Where(edition => TimeUtility.IsDate(start(edition)) && TimeUtility.Parse(start(edition)) >= TimeUtility.Now)
            .OrderBy(edition => TimeUtility.Parse(start(edition))).DistinctBy(name).ToList())
        {
            NowIs(start(edition));
            Pass(3600);
            yield return edition;
        }
    }

    static async IAsyncEnumerable<Claim> Missions()
    {
        var store = MissionStore.Instance;
        foreach (var campaign in First(MissionAPI.GetLimitedMissionEntities(), campaign => campaign.Title, campaign => campaign.StartDate))
        {
            if (RaidMasterAPI.GetCurrentRaidBase() is { } job) RaidAPI.GetOrCreate(job.RaidId);
            store.Initialize();
            RecordStore.Instance.ChangeList([.. Player.PlayerMissionDailyList], row => row.Progress = row.ProgressMax);
            RecordStore.Instance.ChangeList([.. Player.PlayerMissionMainList], row => row.Progress = row.ProgressMax);
            RecordStore.Instance.ChangeList([.. Player.PlayerMissionLimitedList], row => row.Progress = row.ProgressMax);
            store.Refresh();
            var claimable = store.DailyMissions.Concat(store.MainMissions).Concat(store.LimitedMissions)
                .Where(mission => mission is { IsActive: true, IsClaimable: true });
            foreach (var missions in claimable.GroupBy(mission => mission.Category).ToList())
            {
                var items = missions.Select(mission => Item(mission.Thumbnail, mission.ItemDto.Amount));
                yield return new($"{campaign.Title}, {missions.Key}", [.. items], async () =>
                {
                    foreach (var mission in missions) await store.ReceiveAsync(mission);
                });
            }
        }
    }

    static async IAsyncEnumerable<Claim> LevelPasses()
    {
        var store = UserLevelPassStore.Instance;
        var views = Hear(store.PassView);
        StatusAPI.GetStatus()!.Level = 99;
        for (var pass = 1; UserLevelPassAPI.GetCurrent().UserLevelPassId == pass; pass++)
        {
            UserLevelPassAPI.SetCurrentPremium();
            store.Initialize();
            var cells = views[^1].Levels.SelectMany(level => new[] { level.FreeCell, level.PremiumCell })
                .Where(cell => cell.State == PassRewardState.Receivable);
            yield return new($"pass {pass}", [.. cells.Select(cell => Item(cell.Thumbnail, cell.Amount))],
                () => Bus.PublishAsync(new ReceiveAllUserLevelPassRewardsAction()));
            if (UserLevelPassAPI.GetCurrent().UserLevelPassId == pass) UserLevelPassAPI.StartNextPass();
        }
    }

    static async IAsyncEnumerable<Claim> TrainingSteps()
    {
        foreach (var detail in GamePassMasterAPI.GetGamePassDetails())
        {
            if (CharacterAPI.Find(detail.OptionId) is null) InventoryStore.Instance.Add([new(new(ItemType.Character, 1, $"{detail.OptionId}"), Route)], false);
            RecordStore.Instance.Change(CharacterAPI.Find(detail.OptionId), courier => courier.Level = 60);
            GamePassAPI.GrantPremium(GamePassType.CharaTrainingPass, detail.GamePassDetailId);
            GamePassStore.Instance.SetupPassPage(detail.GamePassId, detail.GamePassDetailId);
            var cells = GamePassStore.Instance.CurrentPage.CurrentValue!.Rows.SelectMany(row => new[] { row.FreeReward, row.PremiumReward })
                .Where(cell => cell.State == PassRewardState.Receivable);
            yield return new(detail.Name, [.. cells.Select(cell => Item(cell.Thumbnail, cell.Amount))],
                () => Bus.PublishAsync(new ReceiveAllGamePassRewardsAction()));
        }
    }

    static async IAsyncEnumerable<Claim> ClearedMaps()
    {
        var store = StageClearPassStore.Instance;
        var selected = Hear(store.Selected);
        foreach (var region in Enum.GetValues<CountryType>())
            for (var index = 0; index < StageClearPassMasterAPI.GetPassesOfCountry(region).Count; index++)
            {
                var pass = StageClearPassMasterAPI.GetPassesOfCountry(region)[index];
                foreach (var boss in StageClearPassMasterAPI.GetRewardsOfPass(pass.StageClearPassId).Select(reward => reward.MapId).Distinct()
                    .Select(map => MapMasterAPI.GetStagesOfMap(map).First(node => node.NodeType == (int)NodeKind.Boss).StageId))
                {
                    StageAPI.AddStage(boss);
                    StageAPI.ClearStage(boss, 1, 1);
                }
                StageClearPassAPI.SetPremium(pass.StageClearPassId);
                store.Initialize((int)region);
                Bus.Publish(new SelectStageClearPassAction(index));
                var cells = selected[^1].Rows.SelectMany(row => new[] { row.FreeReward, row.PremiumReward })
                    .Where(cell => cell.State == PassRewardState.Receivable);
                yield return new(selected[^1].AreaName, [.. cells.Select(cell => Item(cell.Thumbnail, cell.Amount))],
                    () => Bus.PublishAsync(new ReceiveAllStageClearPassRewardsAction()));
            }
    }

    static async IAsyncEnumerable<Claim> EventPasses()
    {
        var store = EventPassStore.Instance;
        var screens = Hear(store.Screen);
        foreach (var pass in First(EventPassMasterAPI.GetEventPassEntities(), pass => pass.Name, pass => pass.StartDate))
        {
            for (var road = 0; road < 200; road++) EventPassAPI.CountPlay();
            RecordStore.Instance.Change(EventPassAPI.FindPass(pass.EventPassId), row => row.IsPremium = true);
            store.Initialize("");
            var levels = screens[^1].Levels;
            var receivable = PassRewardState.Receivable;
            yield return new(pass.Name,
                [
                    .. from level in levels where level.FreeState == receivable select Item(level.FreeItem, level.FreeAmount),
                    .. from level in levels where level.PremiumState == receivable select Item(level.PremiumItem, level.PremiumAmount),
                ],
                () => Bus.PublishAsync(new ReceiveAllEventPassRewardsAction()));
        }
    }

    /// <summary>Includes the first prize, which only a few players can win.</summary>
    static async IAsyncEnumerable<Claim> ScratchCards()
    {
        var store = ScratchStore.Instance;
        var tops = Hear(store.TopData);
        foreach (var card in First(ScratchMasterAPI.GetEvents(), card => card.Title, card => card.StartDate))
        {
            store.Initialize();
            await Bus.PublishAsync(new OpenScratchTopAction());
            foreach (var prize in tops[^1].Prizes.Where(prize => !prize.IsRealItem))
                yield return new($"{card.Title} {prize.PrizeGrade}", [prize.ItemDto], async () =>
                {
                    InventoryStore.Instance.Add([new(new(ItemType.Scratch, 1, "1"), Route)], false);
                    ScratchLottery.Control = prize.PrizeGrade;
                    await Bus.PublishAsync(new DoScratchAction());
                });
        }
    }

    /// <summary>A player who is first in every ranking.</summary>
    static async IAsyncEnumerable<Claim> Rankings()
    {
        var runs = MarathonMasterAPI.GetMarathonEntities()
            .Select(run => (Kind: EventKind.Marathon, Id: run.MarathonId, run.Name, run.StartDate, run.ResultStartDate));
        var jobs = RaidMasterAPI.GetRaidBases().Select(job => (EventKind.Raid, job.RaidId, job.Name, job.StartDate, job.ResultStartDate));
        var boards = First(runs.Concat(jobs), board => board.Name, board => board.StartDate);
        foreach (var (kind, id, name, _, results) in boards)
        {
            if (kind == EventKind.Raid) RaidAPI.GetOrCreate(id);
            else MarathonAPI.GetOrCreate(id);
            EventRankings.StoreScores(kind, id, 900_000_000, 900_000_000);
            await EventRankings.SendAsync(kind, id);
            NowIs(results);
            Pass(3600);
            var rewards = RankingBoards.Of(kind, id).SelectMany(board => board.RewardsOf(1));
            yield return new(name, [.. rewards.Select(reward => new ItemAmount((ItemType)reward.Type, reward.Amount, $"{reward.ItemId}"))],
                () => RankingRewards.PayAsync());
        }
    }

    /// <summary>The rewards that event stages show for a first clear with rank S.</summary>
    static async IAsyncEnumerable<Claim> EventRoads()
    {
        var runs = DataContainers.Instance.Marathon;
        var jobs = DataContainers.Instance.Raid;
        var rides = DataContainers.Instance.Idle;
        var roads = runs.MarathonStageList!.Select(road => new StageKey(StageType.Marathon, road.MarathonStageId, road.MarathonId, road.StageLevel))
            .Concat(jobs.RaidStageList!.Select(road => new StageKey(StageType.Raid, road.RaidStageId, road.RaidId, road.StageLevel)))
            .Concat(rides.IdleBattleStageNormalList!.Select(road => new StageKey(StageType.Idle, road.StageId, 1, road.StageLevel)));
        // Most runs of an event give the same rewards: check each set of rewards once.
        var different = roads.DistinctBy(road =>
            (road.Type, string.Join(' ', StageKind.Of(road.Type).PreviewRewards(road).Select(reward => reward.ItemDto))));
        foreach (var road in different)
        {
            var given = FirstClear.RewardsOf(road);
            var promised = StageKind.Of(road.Type).PreviewRewards(road)
                .Where(reward => reward.RewardType is StageRewardKind.First or StageRewardKind.Rank);
            yield return new($"{road}", [.. promised.Select(reward => reward.ItemDto)], () => PurchaseTransaction.DeliverAsync(() => { }, given));
        }
        await Task.CompletedTask;
    }
}
