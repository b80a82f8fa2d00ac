using Ostra.InGame;
using Ostra.InGame.Simulation;
using Ostra.InGame.UI;
using Ostra.InGame.View;
using Ostra.OutGame.Deck;
using Ostra.OutGame.Event;
using Ostra.OutGame.Stage;
using Ostra.OutGame.UI.Popup;
using Ostra.Stores;
using Ostra.UI;
using Shared.UI;
using SharedOutGame.Tallis;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.OutGame;

public sealed class RaidHomeTests : GameTest
{
    const int Raid = 2, FirstLevel = 201, Couriers = 15;

    static void GoHome(bool isFirstVisit)
    {
        EnterMap();
        for (var courier = 1; courier <= Couriers; courier++) CharacterAPI.Acquire(courier, isGacha: false, 1, sendLog: false);
        RaidAPI.GetOrCreate(Raid);
        if (!isFirstVisit) RaidAPI.MarkOpeningShown(Raid);
        EventHomes.Open(EventKind.Raid, Raid);
        WaitUntil("the raid screen is there", () => Scenes.IsLoaded(SceneNames.RaidEventTop) && !LoadingScreen.Instance.IsShowing);
        // The buttons appear last.
        if (!isFirstVisit) Loop.RunFor(2);
    }

    static void HearStory(string name)
    {
        WaitUntil($"{name} begins", () => Scenes.IsLoaded(SceneNames.OutGameStory));
        var isOver = false;
        using var end = StoryStore.Instance.StoryClosed.Take(1).Subscribe(_ => isOver = true);
        while (!isOver)
        {
            TapAt(new(320, 250));
            Loop.RunFor(.4f);
        }
        Assert.True(RaidStoryAPI.IsShownByName(name));
    }

    static void TapWhereTheArrowPoints()
    {
        WaitUntil("an arrow points at the next button", () => Find<BasePopup>() is TutorialArrowPopup);
        Loop.RunFor(1);
        Tap(Find<TutorialArrowPopup>()!.Node.Below<CommonButton>()!);
    }

    static bool ClosePopup()
    {
        if (Find<BasePopup>() is not { } popup) return false;
        if (popup.CloseButtonInput is Component close && close.Node.IsActive) Tap(close);
        else GoOn();
        return true;
    }

    static void PutTeamsTogether()
    {
        Tap<CommonButton>("_battleButton");
        Tap<CommonTextButton>("_recommendButton");
        Loop.RunFor(1);
    }

    static void WaitForBattle() => WaitUntil("the battle has begun", () =>
    {
        // A booster may be offered, and new pieces explained.
        Find<BoosterPopup>()?.HideImmediately();
        Find<TutorialSlidePopup>()?.HideImmediately();
        return Scenes.IsLoaded(SceneNames.RaidInGame) && RaidInGameModel.IsInit && RaidInGameModel.Instance.Elapsed > 0;
    });

    /// <summary>Leaves the boss with one health point, and plays until it is beaten.</summary>
    static void Win()
    {
        WaitForBattle();
        var board = BoardModel.Instance;
        var player = new CarefulPlayer(1);
        RaidEnemyModel.Instance.Enemies.CurrentValue.First(enemy => enemy.Kind == EnemyKind.BossBig).SetHpValue(1);
        var frame = 0;
        WaitUntil("the boss is beaten", () =>
        {
            var isFree = board is { IsInputEnabled: true, IsBoardLocked: false, IsStageDecided: false, BoardState.CurrentValue: PieceState.Stay };
            if (frame++ % 20 == 0 && isFree && player.Choose(board) is { Direction: { } direction } move)
                BattleScreen.Drag(Find<PuzzleView>()!, move.Cell, direction, () => Loop.Step(1 / 60f));
            return Find<RaidResultView>() is not null;
        });
    }

    [Fact]
    public void The_first_raid_is_explained_and_winning_it_unlocks_the_next_level()
    {
        GoHome(isFirstVisit: true);
        HearStory("event_002_op");
        WaitUntil("it is explained", () => Find<TutorialSlidePopup>() is not null);
        while (Find<TutorialSlidePopup>() is not null)
        {
            GoOn();
            Loop.RunFor(.5f);
        }
        TapWhereTheArrowPoints();
        TapWhereTheArrowPoints();
        Loop.RunFor(1);
        Assert.True(TutorialAPI.IsCompleted(TutorialType.RaidEventTutorial));
        Assert.True(RaidDeckAPI.AllDecksHaveCharacter());
        var tickets = RaidAPI.Find(Raid)!.ChallengeTicketCount;
        Tap<CommonButton>("_yesButton");
        Win();
        Assert.Equal(tickets - 1, RaidAPI.Find(Raid)!.ChallengeTicketCount);
        var points = RaidAPI.Find(Raid)!.RaidPoint;
        Assert.True(points > 0);

        var frame = 0;
        WaitUntil("the player is home again", () =>
        {
            // A film for more points may be offered.
            if (frame++ % 30 == 0 && !ClosePopup() && Find<CommonButton>("_nextButton") is { } next) Tap(next);
            return Scenes.IsLoaded(SceneNames.RaidEventTop);
        });
        HearStory("event_002_1");
        WaitUntil("the next level is open", () => !RaidEventStore.Instance.Stages.CurrentValue[1].IsLocked);
        Assert.Equal([false, false, true, true], RaidEventStore.Instance.Stages.CurrentValue.Select(stage => stage.IsLocked));

        Tap<CommonButton>("_battleButton");
        Assert.Equal(Couriers, Popup<RaidBattleConfirmPopup>().Node.All<CharaThumbView>().Count());
        Tap<CommonButton>("_yesButton");
        WaitForBattle();
        Assert.Equal(FirstLevel + 1, RaidInGameModel.Instance.StageRow!.RaidStageId);
    }

    [Fact]
    public void The_ending_of_a_raid_counts_as_seen_only_after_its_celebration()
    {
        GoHome(isFirstVisit: false);
        RaidAPI.SetStayStage(Raid, RaidStageMasterAPI.GetLastStageOfRaid(Raid)!.RaidStageId);
        RaidAPI.SetFirstClearStayStage(Raid, true);
        SceneNavigator.ChangeScene(new RaidEventTopSceneContext(Raid));
        var frame = 0;
        WaitUntil("the story is told", () =>
        {
            if (frame++ % 25 == 24 && Scenes.IsLoaded(SceneNames.OutGameStory)) TapAt(new(320, 250));
            return Find<RaidEventClearEffectView>() is not null;
        });
        Assert.False(RaidAPI.Find(Raid)!.IsShowEnding);
        WaitUntil("it has been celebrated", () =>
        {
            if (frame++ % 25 == 24) GoOn();
            return RaidAPI.Find(Raid)!.IsShowEnding;
        });
    }

    [Fact]
    public void A_link_to_the_raid_is_refused_if_the_player_has_too_few_couriers()
    {
        EnterMap();
        SceneNavigator.OpenDeepLink(SceneNames.RaidEventTop, "0");
        WaitUntil("the reason is told", () => Find<CommonPopup>() is not null);
        Assert.Contains(CommonTexts.GetText("can_not_join_raid_reason"), Find<CommonPopup>()!.Node.All<Text>().Select(text => text.Value));
        Assert.Null(RaidAPI.Find(Raid));
    }

    [Theory]
    [InlineData("_watchMovieRewardTicketButton")]
    [InlineData("_challengeTicketButton")]
    public void No_raid_tickets_are_given_after_the_raid_has_ended(string button)
    {
        GoHome(isFirstVisit: false);
        RaidAPI.SetChallengeTicketCount(Raid, 0);
        VipPassStore.Instance.Activate((int)VipPassType.Platinum, silent: true);
        Clock.Set(RaidMasterAPI.GetRaidBase(Raid)!.EndDate);
        TimeUtility.SetServerTime(Clock.GetUtcNow().ToUnixTimeSeconds() + 1);
        Tap<CommonButton>(button);
        WaitUntil("the player is told", () => Find<BasePopup>() is CommonPopup);
        Assert.Equal(0, RaidAPI.Find(Raid)!.ChallengeTicketCount);
    }

    [Fact]
    public void Damage_to_the_boss_is_kept_for_the_next_try()
    {
        GoHome(isFirstVisit: false);
        var stage = RaidStageMasterAPI.GetStageByRaidStageId(FirstLevel)!;
        stage.PhaseTime1 = 2;
        stage.PhaseTime2 = 2;
        stage.LimitTime = 6;
        stage.RaidTimePatternId = 0;
        PutTeamsTogether();
        Tap<CommonButton>("_yesButton");
        WaitForBattle();
        var health = RaidStageAPI.Find(FirstLevel)!.CurrentEnemyHpBig;
        EventBus.Instance.Publish(new AddScoreMessage(5_000));
        // This kind of skill must not affect the boss.
        EventBus.Instance.Publish(new SkillPieceEnemyEffectMessage(SkillPieceEnemyEffect.DelayTurnSkill, 1));
        WaitUntil("the time is over", () => Find<RaidTimeOverTextScreenEffectView>() is not null);
        Assert.Equal(health - 5_000, RaidStageAPI.Find(FirstLevel)!.CurrentEnemyHpBig);
        var frame = 0;
        WaitUntil("another try has begun", () =>
        {
            if (frame++ % 30 == 0 && !ClosePopup() && Find<CommonTextButton>("_battleButton") is { } again) Tap(again);
            return Find<RaidTimeOverTextScreenEffectView>() is null;
        });
        WaitForBattle();
        Assert.Equal(health - 5_000, RaidEnemyModel.Instance.Enemies.CurrentValue.First(enemy => enemy.Kind == EnemyKind.BossBig).Hp.CurrentValue);

        EventBus.Instance.Publish(new GameOverMessage(GameEndReason.Escape));
        WaitUntil("the player is home again", () =>
        {
            if (frame++ % 30 == 0 && Find<CommonTextButton>("_backButton") is { } back) Tap(back);
            return Scenes.IsLoaded(SceneNames.RaidEventTop);
        });
        Assert.Equal(health - 5_000, RaidEventStore.Instance.Stages.CurrentValue[0].BossHp);
    }

    /// <summary>Answers when the test lets it.</summary>
    sealed class SlowCheck : IValidateInterruptionFeature
    {
        public TaskCompletionSource<IInterruptionResult> Answer { get; } = new();
        public void Initialize(IValidateInterruptionAdapter adapter) { }
        public Task<IInterruptionResult> ValidateInterruptionApplication(CancellationToken cancellation) => Answer.Task;
    }

    [Fact]
    public void A_raid_battle_takes_its_tickets_once_however_often_the_button_is_tapped()
    {
        GoHome(isFirstVisit: false);
        var line = new SlowCheck();
        var tickets = RaidAPI.Find(Raid)!.ChallengeTicketCount;
        TallisClient.Instance.ReplaceFeatures(line);
        PutTeamsTogether();
        Tap<CommonButton>("_yesButton");
        Loop.RunFor(2);
        line.Answer.SetResult(NoInterruption.Instance);
        WaitUntil("the battle begins", () =>
        {
            if (Find<RaidBattleConfirmPopup>() is { } popup)
            {
                Assert.Equal($"{tickets - 1}", popup.Node.All<Text>().First(text => text.Node.Name == "_afterTicketCountText").Value);
                Tap((Component)popup.YesButtonInput);
            }
            return Scenes.IsLoaded(SceneNames.RaidInGame);
        });
        Assert.Equal(tickets - 1, RaidAPI.Find(Raid)!.ChallengeTicketCount);
    }

    [Fact]
    public void A_level_done_with_rank_S_can_be_skipped_for_tickets_and_clocks()
    {
        GoHome(isFirstVisit: false);
        RaidStageAPI.RecordClear(FirstLevel, 1_000, (int)ScoreRank.S);
        ItemAcquisitionActions.NotifyAcquired(new ItemAmount(ItemType.SkipTicket, 6, "0"), new RewardRouteKey(RewardRoute.Debug));
        EventBus.Instance.Publish(new RefreshRaidStagesAction());
        var tickets = RaidAPI.Find(Raid)!.ChallengeTicketCount;
        var points = RaidAPI.Find(Raid)!.RaidPoint;
        Tap<CommonButton>("_battleButton");
        WaitUntil("the teams are shown", () => Find<RaidBattleConfirmPopup>() is not null);
        Tap<CommonButton>("_skipButton");
        Loop.RunFor(1);
        Tap<CommonButton>("_plusButton");
        Tap((Component)Find<SkipClockConfirmPopup>()!.YesButtonInput);
        WaitUntil("two jobs are done", () => Find<SkipClockResultPopup>() is not null);
        Assert.Equal((tickets - 2, true), (RaidAPI.Find(Raid)!.ChallengeTicketCount, RaidAPI.Find(Raid)!.RaidPoint > points));
    }

    [Fact]
    public void The_raid_screen_opens_its_popups_and_the_team_editor_leads_back_to_it()
    {
        TextTables.Language = Language.French;
        GoHome(isFirstVisit: false);
        var buttons = new[]
        {
            ("_storyButton", typeof(PreviewEventStoryPopup)), ("_rankingButton", typeof(EventScoreRankingListPopup)),
            ("_bonusButton", typeof(EventBonusPopup)), ("_helpButton", typeof(TutorialSlidePopup)),
            ("_rewardListButton", typeof(RewardListPopup)), ("_detailButton", typeof(EnemyStatusPopup)),
        };
        foreach (var (button, popup) in buttons)
        {
            Tap<CommonButton>(button);
            WaitUntil($"{button} opens its popup", () => Find<BasePopup>()?.GetType() == popup);
            WaitUntil("it is filled", () => !LoadingScreen.Instance.IsShowing);
            Loop.RunFor(1.5f);
            for (var taps = 0; Find<BasePopup>() is not null; taps++)
            {
                Assert.True(taps < 9);
                ClosePopup();
                Loop.RunFor(1);
            }
        }
        Tap<CommonButton>("_battleButton");
        WaitUntil("the teams are shown", () => Find<RaidBattleConfirmPopup>() is not null);
        Loop.RunFor(1);
        Tap<CommonTextButton>("_recommendButton");
        Loop.RunFor(1);
        Tap(Find<RaidBattleConfirmPopup>()!.Node.All<TeamDeckCellView>().ElementAt(1).EditDeckButton);
        WaitUntil("the second team can be changed", () => Scenes.IsLoaded(SceneNames.OutGameTeamDeck) && !LoadingScreen.Instance.IsShowing);
        Loop.RunFor(2);
        // A Town Run takes place at the same time, with bonuses for other couriers.
        var pages = Scenes.Active.Roots.SelectMany(root => root.All<RaidDeckContentView>()).DistinctBy(page => Shown(page, "_deckName"));
        var bonus = EventBonusCalculator.BonusOf(EventKind.Raid, Raid).Sum(EventBonusCalculator.ToPercent);
        Assert.Equal(bonus, pages.Sum(page => int.Parse(Shown(page, "_bonusValueText").TrimEnd('%', '\u00a0'))));
        Tap<CommonButton>("_backButton");
        WaitUntil("the teams for the raid are shown again", () => Find<RaidBattleConfirmPopup>() is not null);
        Loop.RunFor(1);

        static string Shown(Component page, string field) => page.Node.All<Text>().First(text => text.Node.Name == field).Value;
    }

    [Fact]
    public void A_battle_begins_even_if_the_connection_is_lost_as_soon_as_its_tickets_are_taken()
    {
        GoHome(isFirstVisit: false);
        NoConnection.BeginAt(ChallengeTicketStore.Instance.TicketCount);
        PutTeamsTogether();
        Tap<CommonButton>("_yesButton");
        WaitForBattle();
    }

    /// <summary>Between the last check and the loading screen, the buttons can be tapped for a moment.</summary>
    [Fact]
    public void A_raid_battle_that_was_paid_for_starts_even_if_another_button_is_tapped_meanwhile()
    {
        GoHome(isFirstVisit: false);
        var line = new SlowCheck();
        var tickets = RaidAPI.Find(Raid)!.ChallengeTicketCount;
        TallisClient.Instance.ReplaceFeatures(line);
        PutTeamsTogether();
        var edit = Find<RaidBattleConfirmPopup>()!.Node.All<TeamDeckCellView>().First().EditDeckButton;
        Tap<CommonButton>("_yesButton");
        Loop.RunFor(2);
        line.Answer.SetResult(NoInterruption.Instance);
        WaitUntil("the buttons can be tapped", () => RaidAPI.Find(Raid)!.ChallengeTicketCount < tickets
            && Input.NodeAt(edit.Box.MiddleOnScreen)?.Above<Control>()?.Node == edit.Node);
        var isTapped = false;
        edit.OnClick.Subscribe(_ => isTapped = true);
        Tap(edit);
        WaitUntil("the player is elsewhere", () => Scenes.Active.Name != SceneNames.RaidEventTop);
        Assert.Equal((true, SceneNames.RaidInGame), (isTapped, Scenes.Active.Name));
    }
}
