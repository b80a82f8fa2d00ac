using Ostra.InGame;
using Ostra.InGame.Simulation;
using Ostra.InGame.View;
using Ostra.OutGame.Deck;
using Ostra.OutGame.Event;
using Ostra.OutGame.Event.Marathon;
using Ostra.OutGame.Stage;
using Ostra.OutGame.UI.Popup;
using Ostra.Stores;
using Ostra.Tests.UI;
using Ostra.UI;
using Shared.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.OutGame;

/// <summary>Tests the Town Run, which has two districts with ten stages each.</summary>
public sealed class TownRunTests : GameTest
{
    const int Run = 1, FirstRoad = 101, LastRoad = 109, BossRoad = 110;

    static void Enter(bool isOpened = true)
    {
        SkipFirstSteps();
        MarathonAPI.GetOrCreate(Run);
        if (isOpened) MarathonAPI.MarkOpeningShown(Run);
        Scenes.Load(SceneNames.MarathonEventMap);
        WaitForMap();
    }

    static void Clear(int stage, int level = 0) =>
        StageKind.Of(StageType.Marathon).RecordClear(new(StageType.Marathon, stage, Run, level), ScoreRank.S, 30_000);

    static void TapSpot(int stageId)
    {
        Loop.RunFor(.5f);
        TapAt(Camera.Main!.ToScreen(((Component)Find<MarathonEventMapFieldView>()!.MapView!.Nodes.First(node => node.StageId == stageId)).Place.Position));
        WaitUntil("the details are there", () => Find<MarathonStageDetailPopup>() is not null);
        Loop.RunFor(1);
    }

    /// <summary>Opens the details of a boss that was beaten once, so that its second level is unlocked.</summary>
    static void MeetBoss()
    {
        Enter();
        for (var road = FirstRoad; road <= LastRoad; road++) Clear(road);
        Clear(BossRoad, level: 1);
        Scenes.Load(SceneNames.MarathonEventMap);
        WaitForMap();
        TapSpot(BossRoad);
    }

    [Fact]
    public void The_Town_Run_is_explained_and_its_first_stage_is_unlocked()
    {
        EnterMap();
        EventHomes.Open(EventKind.Marathon, Run);
        WaitUntil("the run is explained", () => Find<TutorialSlidePopup>() is not null);
        WaitForMap();
        Assert.True(MarathonAPI.Find(Run)!.IsShowOpening);
        Assert.True(MarathonStoryAPI.IsShown(MarathonStoryMasterAPI.GetAreaStoryPath(Run, 11)));

        var stamina = StaminaStore.Instance.Stamina.CurrentValue;
        TapSpot(FirstRoad);
        Tap<CommonButton>("_yesButton");
        ReachScene(SceneNames.InGame);
        Assert.Equal(stamina - 1, StaminaStore.Instance.Stamina.CurrentValue);
    }

    [Fact]
    public void The_deck_editor_marks_couriers_with_a_bonus_for_a_repeated_Town_Run()
    {
        Clock.Set("2027-2-20 12:00:00");
        EnterMap();
        var run = MarathonMasterAPI.GetOpenMarathonEntities().Single(row => row.IsRevival).MarathonId;
        var scorer = EventBonusCalculator.BonusOf(EventKind.Marathon, run)[0].UniqId;
        CharacterAPI.AddNew(scorer);
        EventHomes.Open(EventKind.Marathon, run);
        ReachScene(SceneNames.MarathonEventMap);
        WaitForMap();
        StatusAPI.SetUseDeckId(2);
        EventPopups.OpenBonus(EventKind.Marathon, run);
        Loop.RunFor(1);
        Tap<CommonTextButton>("_goToTeamEditButton");
        WaitUntil("the teams are there", () => Scenes.IsLoaded(SceneNames.OutGameDeck) && !LoadingScreen.Instance.IsShowing);
        Assert.Equal(2, Find<DeckSlideBoxAreaView>()!.CurrentDeckId);
        IReadOnlyList<CharacterInventoryItemDto> candidates = [];
        using (DeckStore.Instance.CharacterCandidates.Subscribe(shown => candidates = shown.Items))
            EventBus.Instance.Publish(new ShowCharacterCandidatesAction(0, 1));
        Assert.Equal([scorer], candidates.Where(item => item.Thumbnail.Growth!.ExtraCount > 0).Select(item => item.Thumbnail.ItemId));
    }

    [Fact]
    public void A_district_added_by_an_update_is_open_for_players_who_have_beaten_the_last_boss()
    {
        Enter();
        for (var road = FirstRoad; road <= LastRoad; road++) Clear(road);
        Clear(BossRoad, level: 1);
        RecordStore.Instance.Change(MarathonStageAPI.Find(Run, BossRoad + 1), row => row.IsLogicalDeleted = true);
        DataContainers.Instance.PlayerData.LoadPlayerMarathonStageList();
        Scenes.Load(SceneNames.MarathonEventMap);
        WaitForMap();
        EventBus.Instance.Publish(new MarathonCheckNextMapAction());
        Assert.Equal((int)StageState.UnLock, MarathonStageAPI.Find(Run, BossRoad + 1)?.StageState);
    }

    [Fact]
    public void A_first_clear_is_still_celebrated_after_replaying_an_older_stage()
    {
        Enter();
        for (var road = FirstRoad; road <= FirstRoad + 2; road++) Clear(road);
        MarathonAPI.SetFirstClearStage(Run, true);
        StageKind.Of(StageType.Marathon).Enter(new(StageType.Marathon, FirstRoad, Run));
        Assert.Equal((FirstRoad + 2, FirstRoad + 3), FindCelebrated(played: FirstRoad));
        // Going to another district's boss ends the pending celebration.
        StageKind.Of(StageType.Marathon).Enter(new(StageType.Marathon, BossRoad + 10, Run, 1));
        Assert.Equal((0, BossRoad + 10), FindCelebrated(played: BossRoad + 10));

        static (int Celebrated, int Stay) FindCelebrated(int played)
        {
            MapFieldData? map = null;
            using (MarathonMapModel.Instance.MapLoaded.Subscribe(loaded => map = loaded))
                MarathonMapModel.Instance.Load(played, isCleared: true, isRankUp: false, Run, MarathonMapModel.Instance.DetailIds);
            return (map!.Nodes.FirstOrDefault(node => node.Appearance == NodeEffect.FirstClear)?.StageId ?? 0, MarathonAPI.Find(Run)!.StayMarathonStageId);
        }
    }

    [Fact]
    public void The_end_of_a_Town_Run_is_celebrated_once_the_last_boss_is_beaten()
    {
        const int LastBossRoad = BossRoad + 10;
        Enter();
        for (var road = FirstRoad; road <= LastBossRoad; road++) Clear(road, level: road is BossRoad or LastBossRoad ? 1 : 0);
        Scenes.Load(SceneNames.MarathonEventMap);
        WaitForMap();
        Assert.True(MarathonAPI.Find(Run)!.IsShowEnding);
    }

    [Fact]
    public void A_boss_is_met_at_the_level_that_the_player_dares()
    {
        MeetBoss();
        var details = Find<MarathonStageDetailPopup>()!;
        Assert.Equal(2, details.CurrentStageLevel);
        Tap<CommonButton>("_stageLevelPlusButton");   // not open yet
        Assert.Equal(2, details.CurrentStageLevel);
        Tap<CommonButton>("_stageLevelMinusButton");
        Tap<CommonButton>("_yesButton");
        WaitUntil("the boss is there", () => Scenes.IsLoaded(SceneNames.InGame) && EnemyManager.Instance.Enemies.CurrentValue.Any(enemy => enemy.IsBoss));
        Assert.Equal(new(StageType.Marathon, BossRoad, Run, 1), StageSession.Instance.Setup.Key);
    }

    [Fact]
    public void The_details_of_a_stage_show_the_bonus_of_the_recommended_team()
    {
        Enter();
        var scorer = EventBonusCalculator.BonusOf(EventKind.Marathon, Run)[0];
        CharacterAPI.AddNew(scorer.UniqId);
        TapSpot(FirstRoad);
        Assert.Null(Find<Text>("_scoreDamageBonusText"));
        Tap<CommonTextButton>("_recommendDeckButton");
        Tap((Component)Popup<CommonPopup>().YesButtonInput!);
        Loop.RunFor(1);
        Assert.Equal(TextFormat.Percent($"+{EventBonusCalculator.ToPercent(scorer)}"), Find<Text>("_scoreDamageBonusText")?.Value);
    }

    [Fact]
    public void The_deck_editor_returns_to_the_boss_at_the_chosen_level()
    {
        MeetBoss();
        Tap<CommonButton>("_stageLevelMinusButton");
        Loop.RunFor(.5f);
        // Only the first place is taken.
        Tap(Find<MarathonStageDetailPopup>()!.Node.All<CommonButton>().Where(place => place.Node.Name == "_notSetThumbViews").ElementAt(1));
        WaitUntil("the teams are there", () => Scenes.IsLoaded(SceneNames.OutGameDeck) && !LoadingScreen.Instance.IsShowing);
        Loop.RunFor(1);
        Press(Key.Escape);
        WaitUntil("the details are there again", () => Find<MarathonStageDetailPopup>() is not null);
        Assert.Equal(1, Find<MarathonStageDetailPopup>()!.CurrentStageLevel);
    }

    /// <summary>The map waits for the animations of whatever is new: the next stage, the boss, or a stronger one.</summary>
    [Fact]
    public void The_map_can_be_played_after_every_win()
    {
        Enter();
        for (var road = FirstRoad; road < LastRoad; road++) Clear(road);
        foreach (var (road, level, next) in new[] { (LastRoad, 0, "Lv.1"), (BossRoad, 1, "Lv.2"), (BossRoad, 2, "Lv.3") })
        {
            Clear(road, level);
            MarathonAPI.SetFirstClearStage(Run, true);
            SceneNavigator.ChangeScene(new MarathonEventMapSceneContext(Run, [11, 12], road, StageCleared: true));
            var frame = 0;
            WaitUntil("the map has shown what is new", () =>
            {
                if (++frame % 60 == 0) GoOn();
                return !MarathonAPI.Find(Run)!.IsFirstClearStage;
            });
            WaitForMap();
            Assert.Equal(next, Find<MarathonMapNodeBossView>()!.Node.Find("_bossLevelText")!.Get<Text>()!.Value);
            TapSpot(BossRoad);
            Find<MarathonStageDetailPopup>()!.HideImmediately();
        }
    }

    [Fact]
    public void Letters_are_listed_as_rewards_only_until_the_daily_limit_is_reached()
    {
        Enter();
        var letters = CollectingStore.Instance;
        letters.Initialize();
        var before = CountPromises();
        var listed = CountListed();
        EventBus.Instance.Publish(new CollectItemsAction(letters.DailyLimit - 1, new(RewardRoute.StageClear, 1)));
        Assert.Equal(1, Enumerable.Range(0, 20).Max(_ => CountFinds()));
        EventBus.Instance.Publish(new CollectItemsAction(1, new(RewardRoute.StageClear, 1)));
        Assert.Equal(before - StageKind.Of(StageType.Marathon).ListLevels(new(StageType.Marathon, BossRoad, Run)).Count, CountPromises());
        Assert.Equal(listed - 1, CountListed());

        static int CountFinds() => StageSession.BuildRewards(new(StageType.Marathon, FirstRoad, Run), ScoreRank.S, 1, true, new Dictionary<ItemType, float>())
            .Where(reward => reward.ItemDto.Type == ItemType.CollectingItem).Sum(reward => reward.ItemDto.Amount);

        static int CountPromises()
        {
            var popup = AppServices.PopupProvider.Provide<BossStageRewardPopup>();
            popup.Setup(new StageKey(StageType.Marathon, BossRoad, Run, 1));
            return popup.Node.All<StageRewardItemThumbView>().Count();
        }

        static int CountListed()
        {
            var popup = AppServices.PopupProvider.Provide<RewardListPopup>();
            popup.Setup(StageKind.Of(StageType.Marathon).PreviewRewards(new(StageType.Marathon, FirstRoad, Run)));
            return popup.Node.All<ItemDetailCellView>().Count();
        }
    }

    [Fact]
    public void A_win_gives_event_points_and_unlocks_the_next_stage()
    {
        Game.Dispose();
        using var screen = new BattleScreen(enter: () =>
        {
            MarathonAPI.GetOrCreate(Run);
            MarathonAPI.MarkOpeningShown(Run);
            MarathonStageAPI.Initialize(Run);
            return new(new StageKey(StageType.Marathon, FirstRoad, Run), "1-1");
        });
        // The backend creates the other runners with the first request.
        var asked = EventRankings.SendAsync(EventKind.Marathon, Run);
        WaitUntil("the backend has created the other runners", () => asked.IsCompletedSuccessfully);
        BattleScreen.LeaveOneOfEachTarget();
        var player = new RandomPlayer(1);
        while (!screen.IsOver)
        {
            screen.Play(player.Choose(screen.Board));
            screen.Settle();
        }
        WaitUntil("the result is there", () => Find<MarathonEventResultView>() is not null);
        // With fewer bonuses the sheet is shorter, but its first line stands at its top.
        var sheet = Find<Image>("_eventScoreDetailAreaPanelRectTf")!.Box;
        var first = Find<Text>("_totalGetScoreText")!.Box;
        Assert.Equal(sheet.Height / 2 - 19, MathF.Abs(sheet.MiddleOnScreen.Y - first.MiddleOnScreen.Y), 2f);
        Assert.True(EventPoints.Of(EventKind.Marathon, Run).CurrentValue > 0);
        Tap<CommonTextButton>("_nextPointButton");
        WaitUntil("the rest is shown", () => Find<CommonTextButton>("_nextButton") is { Node.IsActive: true });
        Loop.RunFor(12);
        var frame = 0;
        WaitUntil("the player is back at the run", () =>
        {
            if (frame++ % 60 == 0)
            {
                GoOn();
                if (Find<CommonButton>("_nextButton") is { } next) Tap(next);
            }
            return Find<MarathonEventMapFieldView>() is not null;
        });
        WaitForMap();
        var played = (Component)Find<MarathonEventMapFieldView>()!.MapView!.Nodes.First(node => node.StageId == FirstRoad);
        Assert.True(OverlappingTexts.IsSeen(played.Node.Find("rank")!.Get<Picture>()!), "the map doesn't show the rank");
        Assert.Equal(FirstRoad + 1, MarathonAPI.Find(Run)!.StayMarathonStageId);
        TapSpot(FirstRoad + 1);
    }
}
