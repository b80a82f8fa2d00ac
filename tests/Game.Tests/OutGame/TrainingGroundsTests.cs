using Ostra.InGame;
using Ostra.OutGame.Character;
using Ostra.OutGame.Deck;
using Ostra.OutGame.Header;
using Ostra.OutGame.Shop;
using Ostra.OutGame.Stage;
using Ostra.OutGame.TrainingStage;
using Ostra.Stores;
using Ostra.UI;
using Shared.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.OutGame;

public sealed class TrainingGroundsTests : GameTest
{
    static TrainingCategoryDTO Coins => TrainingStageStore.Instance.Categories.CurrentValue[TrainingStageKind.OstraCoin];
    static Component Stage(int index) => Find<TrainingStageListController>()!.Node.All<TrainingStageListCellView>().First(cell => cell.Index == index);

    static void Enter(bool showsBoost = false)
    {
        SceneNavigator.ChangeScene(new TrainingStageSceneContext(showsBoost));
        WaitForList();
    }

    static void WaitForList()
    {
        WaitUntil("the training grounds are there", () =>
            Find<TrainingStageView>() is not null && TrainingStageStore.Instance.Categories.CurrentValue.Count > 0);
        Loop.RunFor(1.5f);
    }

    static void EnterAsNewPlayer()
    {
        EnterMap();
        TutorialAPI.SetCompleted(TutorialType.TrainingStage, true);
        Tap<CommonButton>("_trainingStageButton");
        WaitForList();
    }

    static void Open(TrainingStageKind kind)
    {
        var title = TrainingStageDetailDTO.TypeTitleText(kind);
        // Events and series stand above.
        Find<TrainingStageListTopController>()!.JumpToTraining();
        Loop.RunFor(.1f);
        Tap(Find<TrainingStageListTopView>()!.Node.All<TrainingStageEntranceView>().First(entrance => Says(entrance, title)));
        Loop.RunFor(1);
    }

    static void GoBack()
    {
        Tap<CommonButton>("_backButton");
        Loop.RunFor(1);
    }

    [Fact]
    public void A_training_stage_costs_stamina_and_a_daily_try_and_leads_back_to_its_list()
    {
        EnterAsNewPlayer();
        var tries = Coins.RemainingChallenges.CurrentValue;
        var tea = StaminaStore.Instance.Stamina.CurrentValue;
        Open(TrainingStageKind.OstraCoin);
        // The second is still locked.
        Tap(Stage(1));
        Loop.RunFor(1);
        Assert.Null(Find<TrainingStageDetailPopup>());
        Tap(Stage(0));
        WaitUntil("the details are there", () => Find<TrainingStageDetailPopup>() is not null);
        Loop.RunFor(1);
        Assert.Equal($"{tea - 1}", Find<Text>("_afterStaminaCountText")!.Value);
        Tap<CommonButton>("_yesButton");
        ReachScene(SceneNames.InGame);
        Assert.Equal((tries - 1, tea - 1), (Coins.RemainingChallenges.CurrentValue, StaminaStore.Instance.Stamina.CurrentValue));

        WaitUntil("the ride begins", () => Scenes.Active.Name == SceneNames.InGame && !LoadingScreen.Instance.IsShowing);
        Enter();
        AssertShows<TrainingStageListView, TrainingStageListTopView>();
        GoBack();
        AssertShows<TrainingStageListTopView, TrainingStageListView>();
        Open(TrainingStageKind.CharacterExpUp);
        AssertShows<TrainingStageListView, TrainingStageListTopView>();

        static void AssertShows<TPage, TOther>() where TPage : Component where TOther : Component =>
            Assert.Equal((true, false), (Find<TPage>() is not null, Find<TOther>() is not null));
    }

    [Fact]
    public void The_training_list_leads_to_a_boost_in_the_shop_and_from_there_to_the_stages_that_it_applies_to()
    {
        EnterAsNewPlayer();
        Assert.Equal(0, Position());
        Tap<CommonButton>("_trainingBoostButton");
        WaitUntil("the shop is there", () => Find<ShopMainView>() is not null && !LoadingScreen.Instance.IsShowing);
        Enter(showsBoost: true);
        Assert.True(Position() > 0);

        static float Position() => Find<TrainingStageListTopController>()!.Node.All<RecyclingList>().Single().Position;
    }

    [Fact]
    public void The_list_of_colors_comes_between_skill_training_and_its_stages_in_both_directions()
    {
        EnterAsNewPlayer();
        Open(TrainingStageKind.CharacterSkillExpUp);
        Assert.Equal(5, Find<TrainingStageListController>()!.Node.All<TrainingStageListCellView>().Count());
        Tap(Stage(1));
        Loop.RunFor(1);
        Tap(Stage(0));
        WaitUntil("the details are there", () => Find<TrainingStageDetailPopup>() is not null);
        Assert.Equal(SkillColor.CharacterSkillExpUpBlue, TrainingStageStore.Instance.SelectedStage!.SkillColor);
        Loop.RunFor(1);
        Tap((Component)Find<TrainingStageDetailPopup>()!.CloseButtonInput);
        Loop.RunFor(1);
        GoBack();
        Assert.Equal(5, Find<TrainingStageListController>()!.Node.All<TrainingStageListCellView>().Count());
        GoBack();
        Assert.Null(Find<TrainingStageListView>());
        GoBack();
        WaitForMap();
    }

    [Fact]
    public void Stage_details_open_again_only_after_editing_the_team_for_that_stage()
    {
        EnterAsNewPlayer();
        Open(TrainingStageKind.OstraCoin);
        Tap(Stage(0));
        WaitUntil("the details are there", () => Find<TrainingStageDetailPopup>() is not null);
        Loop.RunFor(1);
        GoToTeamAndBack("_editDeckButton");
        WaitUntil("the details are there again", () => Find<TrainingStageDetailPopup>() is not null);
        Loop.RunFor(1);
        Tap((Component)Find<TrainingStageDetailPopup>()!.CloseButtonInput);
        Loop.RunFor(1);
        Tap<CommonButton>("_deckRankButton");
        Loop.RunFor(3);
        GoToTeamAndBack("_deckButton");
        Assert.Null(Find<TrainingStageDetailPopup>());

        static void GoToTeamAndBack(string button)
        {
            Tap<CommonButton>(button);
            ReachScene(SceneNames.OutGameDeck);
            Loop.RunFor(2);
            GoBack();
            ReachScene(SceneNames.OutGameTrainingStage);
            Loop.RunFor(2);
        }
    }

    [Fact]
    public void No_other_stage_opens_after_editing_a_team_for_a_series_that_has_ended()
    {
        EnterAsNewPlayer();
        EventBus.Instance.Publish(new SelectTrainingStageAction(Coins.Stages[0]));
        const int LanternWalk = 301002;
        SceneNavigator.ChangeScene(new TrainingStageSceneContext(false, new(LanternWalk, 2, LanternWalk, false)));
        Loop.RunFor(1);
        WaitUntil("the training grounds are there again", () => Find<TrainingStageView>() is not null && !LoadingScreen.Instance.IsShowing);
        Loop.RunFor(1);
        Assert.Null(Find<TrainingStageDetailPopup>());
    }

    [Fact]
    public void A_team_edited_for_a_stage_is_used_there_even_if_a_courier_is_upgraded_in_between()
    {
        EnterAsNewPlayer();
        TutorialAPI.SetCompleted(TutorialType.CharaLevelUp, true);
        CharacterAPI.AddNew(2);
        Open(TrainingStageKind.OstraCoin);
        Tap(Stage(0));
        WaitUntil("the details are there", () => Find<TrainingStageDetailPopup>() is not null);
        Loop.RunFor(1);
        Tap<CommonButton>("_editDeckButton");
        WaitUntil("the team is there", () => Find<DeckUIView>() is not null && !LoadingScreen.Instance.IsShowing);
        SwipeToSecond();
        PickBest();

        SceneNavigator.OpenDeepLink(SceneNames.OutGameCharacterDetail, "1");
        WaitUntil("a courier's page lies over it", () => Find<CharacterDetailUIView>() is not null);
        Loop.RunFor(1);
        Tap<CommonButton>("_gotoGrowUpButton");
        WaitUntil("the player is asked", () => Find<CommonPopup>() is not null);
        Loop.RunFor(1);
        Tap((Component)Find<CommonPopup>()!.YesButtonInput);
        WaitUntil("levels can be raised", () => Find<CharacterLevelUpgradeMainView>() is not null && !LoadingScreen.Instance.IsShowing);
        GoBack();
        WaitUntil("the team is there again", () => Find<DeckUIView>() is not null && !LoadingScreen.Instance.IsShowing);
        PickBest();
        Tap(Find<DeckUIView>()!.Node.All<CommonButton>().First(button => button.Node.Name == "_yesButton"));
        WaitUntil("it is saved", () => DeckAPI.GetAll().Any(row => row.DeckId == 2 && row.ChracterSlot > 0) && Find<CommonPopup>() is not null);
        var frame = 0;
        WaitUntil("the player has read it", () =>
        {
            if (frame++ % 60 == 59) GoOn();
            return Find<CommonPopup>() is null;
        });
        GoBack();
        WaitUntil("the details are there again", () => Find<TrainingStageDetailPopup>() is not null);
        Assert.Equal(2, StatusAPI.GetUseDeckId());

        static void SwipeToSecond()
        {
            Input.PressAt(0, new(500, 600));
            for (var x = 480; x >= 140; x -= 20)
            {
                Input.MoveTo(0, new(x, 600));
                Loop.RunFor(.02f);
            }
            Input.ReleaseAt(0, new(140, 600));
            Loop.RunFor(1);
            Assert.Equal(2, Find<DeckSlideBoxAreaView>()!.CurrentDeckId);
        }

        static void PickBest()
        {
            Tap<CommonButton>("_recommendButton");
            WaitUntil("the player is asked to confirm", () => Find<CommonPopup>() is not null);
            Loop.RunFor(1);
            Tap((Component)Find<CommonPopup>()!.YesButtonInput);
            Loop.RunFor(1);
        }
    }

    [Theory]
    [InlineData("_coinButton")]
    [InlineData("_movieButton")]
    public void More_tries_are_offered_for_gems_or_an_ad_once_those_of_the_day_are_used_up(string button)
    {
        EnterAsNewPlayer();
        Loop.Run(Gems.GiveAsync(300));
        TrainingStageStore.Instance.AddChallenges(TrainingStageKind.OstraCoin, Coins.MaxCount);
        Open(TrainingStageKind.OstraCoin);
        Tap(Stage(0));
        WaitUntil("more are offered", () => Find<TrainingStageConfirmPopup>() is not null);
        Assert.Null(Find<TrainingStageDetailPopup>());
        Loop.RunFor(1);
        Tap<CommonTextButton>(button);
        WaitUntil("the ride can begin", () => Find<TrainingStageDetailPopup>() is not null);
        Assert.Equal(1, Coins.RemainingChallenges.CurrentValue);
    }

    [Fact]
    public void A_stage_can_be_skipped_only_as_often_as_there_are_tries_left()
    {
        EnterAsNewPlayer();
        TrainingStageDetailAPI.Clear(Coins.Stages[0].StageId, (int)ScoreRank.S, 1);
        StageSkipStore.Instance.AddTickets(100);
        Enter();
        var tries = Coins.RemainingChallenges.CurrentValue;
        var coins = StatusAPI.GetOstraCoin();
        Open(TrainingStageKind.OstraCoin);
        Tap(Stage(0));
        WaitUntil("the details are there", () => Find<TrainingStageDetailPopup>() is not null);
        Loop.RunFor(1);
        Tap<CommonButton>("_skipButton");
        Popup<SkipClockConfirmPopup>();
        Tap<CommonButton>("_plus10Button");
        Tap((Component)Find<SkipClockConfirmPopup>()!.YesButtonInput);
        Popup<SkipClockResultPopup>();
        Assert.Equal((0, 100 - 3 * tries), (Coins.RemainingChallenges.CurrentValue, StageSkipStore.Instance.SkipTicketCount.CurrentValue));
        Assert.True(StatusAPI.GetOstraCoin() > coins);
        Loop.RunFor(8);
        Tap((Component)Find<SkipClockResultPopup>()!.CloseButtonInput);
        WaitUntil("the stages are listed", () => Find<TrainingStageDetailPopup>() is null);
    }

    [Fact]
    public void A_story_that_was_played_is_rewarded_and_opens_the_next_stage()
    {
        EnterAsNewPlayer();
        Tap(Find<TrainingStageListTopView>()!.Node.All<SpecialStageBannerCellView>().First());
        Loop.RunFor(1);
        Tap(Find<SpecialStageListView>()!.Node.All<SpecialStageCellView>().First());
        WaitUntil("the story begins", () => Scenes.IsLoaded(SceneNames.OutGameStory));
        WaitUntil("the reward is shown", () =>
        {
            if (Scenes.IsLoaded(SceneNames.OutGameStory)) TapAt(new(320, 250));
            Loop.RunFor(.4f);
            return Find<StoryRewardPopup>() is not null;
        });
        Loop.RunFor(1);
        Tap((Component)Find<StoryRewardPopup>()!.CloseButtonInput);
        Loop.RunFor(1);
        Tap(Find<SpecialStageListView>()!.Node.All<SpecialStageCellView>().First(cell => cell.Index == 1));
        WaitUntil("the details are there", () => Find<SpecialStageDetailPopup>() is not null);

        // The stage can still be started after a first tap without stamina.
        EventBus.Instance.Publish(new UseStaminaAction(StaminaStore.Instance.Stamina.CurrentValue, 1001));
        Loop.RunFor(1);
        Tap<CommonButton>("_yesButton");
        WaitUntil("more tea is offered", () => Find<StaminaRecoveryPopup>() is not null);
        Loop.RunFor(1);
        Tap((Component)Find<StaminaRecoveryPopup>()!.CloseButtonInput!);
        EventBus.Instance.Publish(new AddStaminaAction(5));
        Loop.RunFor(1);
        Tap<CommonButton>("_yesButton");
        ReachScene(SceneNames.InGame);
    }

    [Fact]
    public void The_button_for_conditions_does_not_cover_the_rank_of_a_stage()
    {
        EnterAsNewPlayer();
        foreach (var stage in SpecialStageStore.Instance.SpecialSeries[0].Stages)
            SpecialStageDetailAPI.RecordClear(stage.StageId, (int)ScoreRank.S, 1);
        SpecialStageStore.Instance.Initialize();
        Enter();
        Tap(Find<TrainingStageListTopView>()!.Node.All<SpecialStageBannerCellView>().First());
        Loop.RunFor(1);
        var cell = Find<SpecialStageListView>()!.Node.All<SpecialStageCellView>().First(cell => cell.Node.Find("_infoIcon")!.Active);
        var rank = cell.Node.Find("_rankSObject")!;
        var conditions = cell.Node.Find("_infoIcon")!;
        Assert.True(rank.IsActive);
        Assert.True(conditions.Box!.PointOnScreen(new(1)).X <= rank.Box!.PointOnScreen(new(0)).X);
    }

    [Fact]
    public void Stages_of_a_later_day_share_one_locked_cell()
    {
        var shown = SpecialStageListView.BuildDisplayList(
            [Stage(4, 2, "2026-3-2 0:00:00"), Stage(1, 0, ""), Stage(2, 1, "2026-2-1 0:00:00"), Stage(3, 1, "2026-2-1 0:00:00")]);
        Assert.Equal([1, 2, 4], shown.Select(stage => stage.StageNumber));
        Assert.Contains("2~3", shown[1].LockText, StringComparison.Ordinal);
        Assert.All(shown.Skip(1), stage => Assert.Equal(StageState.Lock, stage.LockState));

        static SpecialStageDetailDTO Stage(int number, int day, string opens) => new(GroupId: 1, StageId: number, CharacterId: 0, Title: "", LockText: "",
            Kind: SpecialStageKind.NormalStage, LockState: StageState.UnLock, Rank: default, StageNumber: number, RecommendPower: 0, HighScore: 0, IsNew: true,
            IconName: "", StoryPath: "", Rewards: [], StageLimitId: 0, Conditions: [], IsBeforePeriod: day > 0, ReleaseGroup: day,
            Period: day > 0 ? new() { StartDate = opens } : null, LimitStageDetailId: 0);
    }
}
