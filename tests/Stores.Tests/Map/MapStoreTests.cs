/*
 * Tests the map screen through its stores. A test prepares progress with the stage and map APIs,
 * calls Enter to initialize the store, and then publishes actions on the Bus. Answers arrive
 * through the store's events, which Hear collects into lists, so it has to be called before the
 * action whose answer is wanted. Several tests enter the map more than once, to show what is
 * remembered and what is shown a single time. Some tests write their own rows into the shared
 * master data first.
 */
using Ostra.InGame;

namespace Ostra.Tests.Maps;

public sealed class MapStoreTests : StoresTest
{
    static MapStore Store => MapStore.Instance;

    /// <summary>
    /// A stage of 0 means that the player doesn't come back from a particular stage. The two flags
    /// tell whether that stage was just cleared and whether its rank improved.
    /// </summary>
    void Enter(int stage = 0, bool cleared = false, bool improved = false) => Store.Initialize(stage, cleared, improved, "Test");

    /// <summary>Clears all stages of a map, the boss last.</summary>
    static void Clear(int map, int rank = (int)ScoreRank.S)
    {
        // Secret stages and the way to the next map are left out, so a map cleared here still has
        // its bonus stage open or locked on its own terms.
        foreach (var node in MapMasterAPI.GetStagesOfMap(map).Where(node => (NodeKind)node.NodeType is NodeKind.Normal or NodeKind.Boss))
        {
            StageAPI.UnlockStage(node.StageId);
            StageAPI.ClearStage(node.StageId, rank, 1);
        }
    }

    [Fact]
    public void The_home_screen_has_banners()
    {
        BannerStore.Instance.Initialize(BannerPlace.Home);
        // Reading the banners needs the store to be initialized for a place first.
        Assert.NotEmpty(BannerStore.Instance.AllBannerEntities.CurrentValue);
    }

    [Fact]
    public void A_new_player_is_on_the_first_stage_of_a_complete_map()
    {
        Enter();
        var nodes = Store.FieldData!.Nodes;
        Assert.Equal(1001, nodes.Single(node => node.IsCurrent).StageId);
        Assert.Equal(["1-1", "1-2"], nodes.Take(2).Select(node => node.Label));
        Assert.Equal((StageState.UnLock, StageState.Lock), (nodes[0].LockState, nodes[1].LockState));
        // The bonus stage hides its number until it is known.
        Assert.Equal("1-?", nodes.Single(node => node.NodeType == NodeKind.Secret).Label);
        Assert.NotEmpty(nodes.Single(node => node.NodeType == NodeKind.Boss).Bosses);
        // A node without an entry in the layout file would sit at the default position, so this
        // shows that layout and master data match.
        Assert.All(nodes, node => Assert.NotEqual(default, node.Position));
        Assert.Equal(new MapAreaTitle(1, "Lower Quay", "Ferry Steps"), Store.AreaTitle.CurrentValue);
    }

    [Fact]
    public void A_damaged_layout_leaves_the_map_usable()
    {
        // The source supplies a layout whose coordinates are words. Load must return without
        // throwing and leave no half-read nodes behind.
        Assets.AddSource(new Damaged());
        var layout = new MapLayout();
        layout.Load("Damaged");
        Assert.Empty(layout.Nodes);
    }

    sealed class Damaged : IAssetSource
    {
        /// <summary>
        /// Answers for the one damaged layout, and gives null for any other path.
        /// </summary>
        public byte[]? Read(string path) =>
            path.EndsWith("MapJson/Damaged", StringComparison.Ordinal) ? """{"Node":{"Position":["left,right,0"]}}"""u8.ToArray() : null;
        public IEnumerable<string> Below(string folder) => [];
    }

    [Fact]
    public void The_map_shows_a_first_clear_once_and_every_better_rank()
    {
        StageAPI.ClearStage(1001, 3, 10);
        // The flag makes the first clear wait to be shown; clearing the stage alone is done by the
        // line before.
        StatusMapAPI.SetFirstClearNormalStage(CountryType.Japan, true);
        Enter();
        var cleared = Store.FieldData!.Nodes[0];
        var next = Store.FieldData.Nodes[1];
        // The view stays on 1001 although 1002 is unlocked already, so that the effect can be seen
        // on the stage it belongs to.
        Assert.Equal((1001, NodeEffect.FirstClear, true), (Store.FieldData.CurrentStageId, cleared.Appearance, next.IsNewlyUnlocked));
        // The game was closed before the player could see it, or the player has then failed the same stage or the next one.
        foreach (var stage in new[] { 0, 1001, 1002 })
        {
            // The flag is still set, so each entry must show the same effect, whichever stage the
            // player returns from.
            Enter(stage);
            Assert.Equal((1001, NodeEffect.FirstClear), (Store.FieldData.CurrentStageId, Store.FieldData.Nodes[0].Appearance));
        }
        // This ends the waiting first clear. The next entry moves on to 1002, and no node has an
        // effect left.
        Bus.Publish(new MarkFirstClearShownAction());
        Enter();
        Assert.Equal(1002, Store.FieldData.CurrentStageId);
        Assert.All(Store.FieldData.Nodes, node => Assert.Equal(NodeEffect.None, node.Appearance));
        // A stage cleared before with a better rank now gives RankUp instead of FirstClear.
        Enter(1001, cleared: true, improved: true);
        Assert.Equal(NodeEffect.RankUp, Store.FieldData.Nodes[0].Appearance);
    }

    [Fact]
    public void The_bonus_stage_opens_for_highest_ranks_only()
    {
        // Rank A on every stage isn't enough, so the first answer is false.
        Clear(101, (int)ScoreRank.A);
        Enter(1001);
        var opened = Hear(Store.SecretStageUnlocked);
        var progress = Hear(Store.RankProgressReady);
        Bus.Publish(new TutorialMapReadyAction());
        // The same stages are cleared again with rank S, which raises the count to all ten and
        // lets the bonus stage open.
        Clear(101);
        Bus.Publish(new ShowMapRankProgressAction(Store.FieldData!.Nodes[0]));
        Bus.Publish(new TutorialMapReadyAction());
        // The last message repeats the one before, and the answer is false again: the opening is
        // announced once.
        Bus.Publish(new TutorialMapReadyAction());
        Assert.Equal([false, true, false], opened);
        Assert.Equal(10, progress.Single().CurrentCount);
    }

    /// <summary>Entering a map unlocks the way to the next one, but a player who is already further along stays there.</summary>
    [Fact]
    public void Going_back_to_a_cleared_map_keeps_the_place_on_the_next_one()
    {
        Clear(101);
        // Stage 1011 belongs to map 102, so clearing it moves that map's record on to 1012.
        // Entering map 101 afterwards must not set it back.
        StageAPI.ClearStage(1011, 1, 1);
        Assert.Equal(1012, MapAPI.GetMapRecord(102)!.StageId);
        Enter(1001);
        Assert.Equal(StageState.UnLock, Store.FieldData!.Nodes.Single(node => node.NodeType == NodeKind.NextMap).LockState);
        Assert.Equal(1012, MapAPI.GetMapRecord(102)!.StageId);
    }

    /// <summary>Adds a country whose map has only a boss, the country after it, and Second Lap, which opens together with the first.</summary>
    static void AddCountries()
    {
        // Writes into the shared DataContainers instance, so it has to run before the store or the
        // master API reads these countries. America gets an area, a map and a boss node; the other
        // two get an area alone, which is enough for the country list.
        var master = DataContainers.Instance;
        master.MapAmerica.AreaMapAmericaList =
        [
            new()
            {
                CountryId = 2, LapCount = 1, AreaId = 2_000_011, AreaName = "Coast",
                StartDate = "0", EndDate = "0", VersionIos = "", VersionAndroid = "",
            },
        ];
        master.MapAmerica.MapAmericaList1 =
        [
            new()
            {
                CountryId = 2, DivisionIndex = 1, AreaId = 2_000_011, MapId = 2_000_101, MapName = "Pier",
                StartDate = "0", EndDate = "0", VersionIos = "", VersionAndroid = "",
            },
        ];
        master.MapAmerica.MapAmericaNodeList1 =
        [
            new() { CountryId = 2, DivisionIndex = 1, AreaId = 2_000_011, MapId = 2_000_101, StageId = 2_001_001, NodeType = (int)NodeKind.Boss },
        ];
        master.MapHawaii.AreaMapHawaiiList =
            [new() { CountryId = 3, LapCount = 1, AreaId = 3_000_011, StartDate = "0", EndDate = "0", VersionIos = "", VersionAndroid = "" }];
        master.MapRe.AreaMapReList =
            [new() { CountryId = 4, LapCount = 1, AreaId = 4_000_011, StartDate = "0", EndDate = "0", VersionIos = "", VersionAndroid = "" }];
    }

    [Fact]
    public void The_second_lap_opens_the_next_country_which_stays_new_until_it_is_entered()
    {
        AddCountries();
        // The whole first lap of Japan is cleared, as this is what opens further countries.
        foreach (var map in MapMasterAPI.GetAvailableMaps(1, CountryType.Japan)) Clear(map.MapId);
        var last = MapMasterAPI.GetAvailableMaps(1, CountryType.Japan)[^1].MapId;
        // Enters on the last map, so that the lap counts as finished when progress is refreshed.
        Enter(MapMasterAPI.GetFirstStageOfMap(last)!.StageId);
        var progress = Hear(Store.ProgressUpdated);
        var countries = Hear(Store.CountrySelectReady);
        var unlockable = Hear(Store.CountryUnlockable);

        // A refresh reports the finished lap again and again until the story is marked as shown;
        // the third one therefore gives (false, false).
        Bus.Publish(new RefreshMapProgressAction());
        // The game was closed before the player had heard of it.
        Bus.Publish(new RefreshMapProgressAction());
        Bus.Publish(new MarkAllClearStoryShownAction());
        Bus.Publish(new RefreshMapProgressAction());
        Assert.Equal([(true, true), (true, true), (false, false)], progress.Select(info => (info.LapCleared, info.CountryNewlyOpened)));

        Bus.Publish(new ShowCountrySelectAction());
        // One country is named per call. America comes first, and after it is marked as opened the
        // same question leads to Re.
        Bus.Publish(new FindUnlockableCountryAction(false));
        Bus.Publish(new MarkCountryOpenedAction(CountryType.America));
        Bus.Publish(new ShowCountrySelectAction());
        Bus.Publish(new FindUnlockableCountryAction(false));
        // This is the list from before America was opened. Hawaii stays locked because it follows
        // America, while America and Re are both open and new.
        Assert.Equal([(CountryType.Japan, false, false), (CountryType.America, false, true), (CountryType.Hawaii, true, false), (CountryType.Re, false, true)],
            countries[0].Countries.Select(entry => (entry.Country, entry.IsLocked, entry.IsNew)));
        Assert.False(countries[1].Countries[1].IsNew);
        Assert.Equal([CountryType.America, CountryType.Re], unlockable);
    }

    [Fact]
    public void A_lap_ends_when_its_story_was_shown_and_is_rewarded_once()
    {
        Enter();
        // Marking the story of the lap must not count as having seen the all-clear story, which is
        // kept separately.
        Bus.Publish(new MarkLapClearStoryShownAction());
        Assert.False(MapLapAPI.IsAllClearStoryShown(1, CountryType.Japan));
        Bus.Publish(new MarkAllClearStoryShownAction());
        // The second message repeats the first. Two gifts in the box, and not four, show that the
        // reward is given once.
        Bus.Publish(new MarkAllClearStoryShownAction());
        Assert.Equal([((int)ItemType.FreeCoin, 300), ((int)ItemType.GachaTicket, 5)], Player.PlayerGiftBoxList.Select(gift => (gift.ItemType, gift.Amount)));
    }

    [Fact]
    public void The_details_of_a_stage_list_the_rewards_that_are_still_available()
    {
        Enter();
        StaminaStore.Instance.Initialize();
        var details = Hear(Store.StageDetailReady);
        // The same node is asked about before and after stage 1001 is cleared, so details[0] and
        // details[1] differ by the clear alone.
        Bus.Publish(new ShowStageDetailAction(Store.FieldData!.Nodes[0]));
        StageAPI.ClearStage(1001, (int)ScoreRank.S, 1);
        Bus.Publish(new ShowStageDetailAction(Store.FieldData.Nodes[0]));
        Assert.Contains(details[0].Rewards, reward => reward.RewardType == StageRewardKind.First);
        // The rewards for the first clear are gone from the second list, and what is left are
        // common ones.
        Assert.All(details[1].Rewards, reward => Assert.Equal(StageRewardKind.Common, reward.RewardType));
        Assert.All(details[0].Rewards, reward => Assert.NotEmpty(reward.Name));
        Assert.NotEmpty(details[0].Stage.Enemies);
        var enemies = Hear(Store.SkillDetailReady);
        // The enemy is taken from the details just shown, as the view would do when the player
        // taps it.
        Bus.Publish(new ShowMapSkillDetailAction(details[0].Stage.Enemies[0]));
        Assert.NotNull(enemies.Single().Character);
    }

    [Fact]
    public void Areas_list_the_maps_that_were_reached()
    {
        AddCountries();
        Clear(101);
        Enter();
        var areas = Hear(Store.AreaSelectReady);
        var abroad = Hear(Store.AbroadMapSelectReady);
        Bus.Publish(new ShowAreaSelectAction(CountryType.Japan));
        Bus.Publish(new ShowAbroadMapSelectAction(1, CountryType.America));
        var area = Assert.Single(areas.Single().Areas);
        // Map 101 is cleared and the one after it is reached, so two maps are listed and one
        // counts as cleared.
        Assert.Equal((1, 2), (area.ClearedMapCount, area.Maps.Count));
        var first = area.Maps[0];
        // Clear leaves secret stages out, so all ten stages have rank S and AllSecretsS is still
        // false.
        Assert.Equal((1, 10, 10, 10, false), (first.Number, first.StageCount, first.ClearedCount, first.SRankCount, first.AllSecretsS));
        // Japan's lap isn't finished, so the American map is listed by its boss stage but locked.
        Assert.Equal((2_001_001, true, false), abroad.Single().Single().Maps.Select(map => (map.BossStageId, map.IsLocked, map.IsNew)).Single());

        // A map that opens later is already listed.
        var map = DataContainers.Instance.MapAmerica.GetMapAmericaList(1)!.Single();
        // Changes the row that AddCountries made, so the next request meets a start date one day
        // ahead. The last list heard then holds the entry as coming soon.
        map.StartDate = TimeUtility.FormatDate(TimeUtility.Now.AddDays(1));
        Bus.Publish(new ShowAbroadMapSelectAction(1, CountryType.America));
        Assert.Equal(new AbroadMapEntry(2_001_001, isComingSoon: true), Assert.Single(abroad[^1].Single().Maps));
    }

    [Fact]
    public void Stories_stay_locked_until_they_were_played_on_the_map()
    {
        // The start story of map 101 is the one story marked as played before the store is
        // initialized.
        MapAPI.SetStartStoryShown(101, true);
        var store = MapStoryStore.Instance;
        store.Initialize();
        var sections = Hear(store.SectionsReady);
        Bus.Publish(new ShowCountryStoriesAction(CountryType.Japan));
        // The first section holds the opening by itself, and it is never locked; the second holds
        // the stories of the maps.
        var opening = sections[0][0].Entries.Single();
        var maps = sections[0][1].Entries;
        Assert.Equal((false, "Opening/opening", StoryPosition.Footer), (opening.IsLocked, opening.StoryPath, opening.Layout));
        // The pattern is false for the start story of map 101 alone, so any other entry must be
        // locked, including the later stories of the same map.
        Assert.All(maps, entry => Assert.Equal(entry is not { MapId: 101, Timing: StoryTiming.Start }, entry.IsLocked));
        Assert.All(sections.SelectMany(list => list).SelectMany(section => section.Entries), entry => Assert.True(entry.StoryPath != "" && entry.Title != ""));
    }

    [Fact]
    public void Limited_prologues_can_be_replayed_while_they_are_listed()
    {
        // The test's clock has to lie in June 2026: the first prologue runs then, and the second
        // starts in December and must be left out. The path is made from the file name with the
        // folder Limited before it.
        DataContainers.Instance.LimitedEdition.ReplayLimitedOpListList =
        [
            new() { StoryFileName = "lanterns", PlayStoryButtonName = "Lantern Night", StartDate = "2026-6-1 0:00:00", EndDate = "2026-6-30 23:59:59" },
            new() { StoryFileName = "frost", PlayStoryButtonName = "First Frost", StartDate = "2026-12-1 0:00:00", EndDate = "0" },
        ];
        var lists = Hear(MapStoryStore.Instance.ButtonsReady);
        Bus.Publish(new ShowLimitedStoriesAction());
        Assert.Equal(("Lantern Night", "Limited/lanterns"), lists.Single().Select(story => (story.Title, story.StoryPath)).Single());
    }
}
