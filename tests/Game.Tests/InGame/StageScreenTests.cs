using Ostra.Desktop;
using Ostra.InGame.Simulation;
using Ostra.InGame.View;
using Ostra.OutGame.Event;
using Ostra.Stores;
using Ostra.Tests;
using Ostra.Tests.Safety;
using Ostra.Tests.UI;
using Ostra.UI;
using Ostra.UI.Ads;
using Shared.Audio;
using Shared.UI;

namespace Ostra.InGame;

/// <summary>What surrounds the board: how a stage begins, teaches, is lost or won, and what the player gets.</summary>
public sealed class StageScreenTests
{
    static void Tap<T>(string name) where T : Component => HeadlessGame.Tap<T>(name);

    [Fact]
    public void A_won_stage_ends_in_its_result_which_gives_experience_once()
    {
        using var screen = new BattleScreen();
        BattleScreen.LeaveOneOfEachTarget();
        var player = new RandomPlayer(1);
        while (!screen.IsOver)
        {
            screen.Play(player.Choose(screen.Board));
            screen.Settle();
        }
        Assert.True(screen.IsCleared);
        HeadlessGame.WaitUntil("the result is there", () => HeadlessGame.Find<ResultView>() is not null);
        Loop.RunFor(8);
        var gained = StatusAPI.GetStatus()!.Exp;
        Assert.True(gained > 0);
        HeadlessGame.Tap(HeadlessGame.Find<ResultView>()!);
        Loop.RunFor(2);
        Assert.Equal(gained, StatusAPI.GetStatus()!.Exp);
        Assert.DoesNotContain(Log.Recent(), line => line.Kind == LogKind.Error);
    }

    /// <summary>The first round finds out where the button appears, the second one keeps tapping there, as players do on the board.</summary>
    [Theory]
    [InlineData("out of moves", "_retryByCoinButton")]
    [InlineData("out of moves", "_giveUpButton")]
    [InlineData("lost", "_retryButton")]
    [InlineData("won", "_retryButton")]
    [InlineData("out of time", "_battleButton")]
    public void Taps_that_continue_when_a_stage_ends_press_no_button(string end, string name)
    {
        var place = new System.Numerics.Vector2(-1);
        foreach (var isTapping in new[] { false, true })
        {
            var isRaid = end == "out of time";
            using var screen = new BattleScreen(isRaid ? 204 : 1005, isRaid: isRaid);
            if (isRaid) BattleScreen.Publish(new GameOverMessage(GameEndReason.Timeover));
            else if (end == "lost") BattleScreen.Publish(new GameOverMessage(GameEndReason.Escape));
            else if (end == "out of moves") BattleScreen.Publish(new OutOfMovesMessage());
            else
            {
                BattleScreen.Publish(new StageClearedMessage());
                BattleScreen.Publish(new StageClearSequenceMessage());
            }
            CommonTextButton? button = null;
            var presses = 0;
            var tapsOnButton = 0;
            HeadlessGame.WaitUntil("the button is there", () =>
            {
                if (isTapping) HeadlessGame.TapAt(place);
                Loop.RunFor(.1f);
                HeadlessGame.Find<EventMovieRewardPopup>()?.HideImmediately();
                if (button is null && (button = HeadlessGame.Find<CommonTextButton>(name)) is not null) button.OnClick.Subscribe(_ => presses++);
                if (button is not null && Input.NodeAt(place)?.Above<CommonTextButton>() == button) tapsOnButton++;
                return isTapping ? tapsOnButton == 20 : button is not null;
            });
            Assert.Equal(0, presses);
            // The gem jar covers the result for a while.
            Loop.RunFor(10);
            HeadlessGame.WaitUntil("it can be tapped", () =>
            {
                HeadlessGame.Find<EventMovieRewardPopup>()?.HideImmediately();
                return Input.HitsNode(button!.Box.MiddleOnScreen, button.Node);
            });
            HeadlessGame.TapAt(place = button!.Box.MiddleOnScreen);
            Assert.Equal(1, presses);
        }
    }

    [Fact]
    public void More_moves_come_once_they_are_paid_and_never_twice()
    {
        using var screen = new BattleScreen();
        var line = new UnreliableConnection(BackendConnection.Handler);
        BackendConnection.Handler = line;
        GameApi.Instance.Setup(BackendConnection.Settings() with { MaxRetryCount = 0 }, new ApiErrorHandler(), null);
        Loop.Run(GameApi.Instance.RegisterOrLoginServer());
        Loop.Run(Gems.GiveAsync(120));

        BattleScreen.Publish(new AddMovesMessage(1 - screen.Board.RemainingMoves.Value));
        screen.Play(new RandomPlayer(1).Choose(screen.Board));
        screen.Settle();
        Assert.Equal(0, screen.Board.RemainingMoves.Value);

        // The backend takes the gems, but its answer is lost.
        line.Lose("/api/sp", Loss.Answer);
        Tap<CommonTextButton>("_retryByCoinButton");
        HeadlessGame.WaitUntil("the player is told", () => HeadlessGame.Find<CommonPopup>() is not null);
        Loop.RunFor(1);
        Assert.Equal((0, 120), (screen.Board.RemainingMoves.Value, CurrencyWalletStore.Instance.TotalCoin.CurrentValue));

        HeadlessGame.Tap((CommonButton)HeadlessGame.Find<CommonPopup>()!.CloseButtonInput);
        Loop.RunFor(1);
        var button = HeadlessGame.Find<CommonTextButton>("_retryByCoinButton")!;
        HeadlessGame.Tap(button);
        HeadlessGame.Tap(button);
        HeadlessGame.Tap(HeadlessGame.Find<CommonTextButton>("_retryByAdButton")!);
        var hasFilm = false;
        HeadlessGame.WaitUntil("the moves are there", () =>
        {
            hasFilm |= HeadlessGame.Find<RewardFilmView>() is not null;
            return screen.Board.RemainingMoves.Value > 0;
        });
        Assert.False(hasFilm);
        // The offer closes, even if another of its buttons is tapped meanwhile.
        HeadlessGame.Tap(HeadlessGame.Find<CommonTextButton>("_showBoardButton")!);
        Loop.RunFor(2);
        Assert.Equal((5, 70), (screen.Board.RemainingMoves.Value, CurrencyWalletStore.Instance.TotalCoin.CurrentValue));
        Assert.True(screen.CanPlay);
    }

    [Fact]
    public void The_offer_of_extra_moves_lists_only_rewards_that_can_still_be_won()
    {
        using var screen = new BattleScreen(1015);
        static List<ItemType> AtStake() => [.. StageSession.Instance.RewardsAtStake(ScoreRank.A)
            .Where(reward => reward.RewardType is StageRewardKind.Common or StageRewardKind.Term).Select(reward => reward.ItemDto.Type)];
        Assert.Contains(ItemType.CollectingItem, AtStake());
        // Only one of several packets can be won, so each type is listed once.
        Assert.Distinct(AtStake());
        CollectingStore.Instance.Collect(int.MaxValue);
        Assert.DoesNotContain(ItemType.CollectingItem, AtStake());
    }

    [Fact]
    public void An_ad_gives_more_moves_if_it_is_watched_to_its_end()
    {
        using var screen = new BattleScreen();
        BattleScreen.Publish(new AddMovesMessage(-screen.Board.RemainingMoves.Value));
        BattleScreen.Publish(new OutOfMovesMessage());
        Loop.RunFor(1);
        Tap<CommonTextButton>("_retryByAdButton");
        HeadlessGame.WaitUntil("the film is on", () => HeadlessGame.Find<RewardFilmView>() is not null);
        Loop.RunFor(2);
        Assert.True(AudioMixerOperator.Instance.GetMixerVolume("BGM") < .001f);
        HeadlessGame.Tap(HeadlessGame.Find<RewardFilmView>()!.Node.Below<CommonButton>()!);
        HeadlessGame.WaitUntil("the player is told", () => HeadlessGame.Find<CommonPopup>() is not null);
        Assert.Equal((0, 1), (screen.Board.RemainingMoves.Value, AudioMixerOperator.Instance.GetMixerVolume("BGM")));

        HeadlessGame.Tap((CommonButton)HeadlessGame.Find<CommonPopup>()!.CloseButtonInput);
        Loop.RunFor(1);
        Tap<CommonTextButton>("_retryByAdButton");
        HeadlessGame.WaitUntil("the moves are there", () => screen.Board.RemainingMoves.Value > 0);
        Assert.Equal(5, screen.Board.RemainingMoves.Value);
    }

    [Fact]
    public void The_rewards_of_a_clear_are_saved_before_the_result_is_shown()
    {
        using var screen = new BattleScreen();
        var stamina = StatusAPI.GetStaminaCount();
        BattleScreen.Publish(new AddScoreMessage(9_000_000));
        BattleScreen.Publish(new StageClearedMessage());
        BattleScreen.Publish(new StageClearSequenceMessage());
        Assert.Null(HeadlessGame.Find<ResultView>());

        // The game is closed, and this is what the next start finds.
        DataContainers.Instance.PlayerData.LoadAll();
        var rewards = StageSession.Instance.Rewards.Select(reward => reward.ItemDto).ToList();
        var gems = rewards.Where(item => item.Type == ItemType.FreeCoin).Sum(item => item.Amount);
        Assert.True(gems > 0 && StageAPI.GetStage(1005) is { ClearCount: 1, IsReceiveSRankReward: true });
        Assert.Equal((StageSession.Instance.GainedExp, rewards.Where(item => item.Type == ItemType.OstraCoin).Sum(item => item.Amount), gems),
            (StatusAPI.GetExp(), StatusAPI.GetOstraCoin(), GiftBoxStore.ReceivableEntries().Sum(gift => gift.Amount)));
        AbnormalEndCompensation.CompensateAtStart();
        Assert.Equal(stamina, StatusAPI.GetStaminaCount());
    }

    static BattleScreen Enter(StageType type, int stage, Action? prepare = null, int eventId = 1) => type == StageType.Raid
        ? new(stage, isRaid: true, prepare: prepare)
        : new(enter: () => new(new StageKey(type, stage, eventId, Level: 1), "1"), prepare: prepare);

    static void Win(StageType type)
    {
        if (type == StageType.Raid)
        {
            BattleScreen.Publish(new RaidStageClearMessage());
            BattleScreen.Publish(new RaidStageClearResultAction());
            return;
        }
        BattleScreen.Publish(new StageClearedMessage());
        BattleScreen.Publish(new StageClearSequenceMessage());
    }

    [Theory]
    [InlineData(StageType.Normal, 1005)]
    [InlineData(StageType.Training, 210001)]
    [InlineData(StageType.Marathon, 110)]
    [InlineData(StageType.Raid, 204)]
    [InlineData(StageType.Special, 301002)]
    [InlineData(StageType.Idle, 40)]
    public void Everything_that_a_clear_changes_is_saved_in_one_transaction(StageType type, int stage)
    {
        using var screen = Enter(type, stage);
        var changes = new Recorder(new HttpClientHandler(), Files.Path("book"));
        changes.Begin();
        BattleScreen.Publish(new AddScoreMessage(300_000));
        Win(type);
        Assert.Single(changes.End());
    }

    /// <summary>Looks several times a second, as the numbers above the board and parts of the result only appear for a moment.</summary>
    [Theory]
    [InlineData(StageType.Normal, 1005)]
    [InlineData(StageType.Marathon, 110)]
    [InlineData(StageType.Raid, 204)]
    [InlineData(StageType.Special, 301002)]
    [InlineData(StageType.Idle, 40)]
    public void No_text_or_picture_of_a_battle_and_its_result_is_only_an_example(StageType type, int stage)
    {
        using var screen = Enter(type, stage, Examples.MarkAll);
        var last = new HashSet<string>();
        var faults = new SortedSet<string>();
        Look(() => screen.Play(new RandomPlayer(1).Choose(screen.Board)), 3);
        screen.Settle();
        Look(() => BattleScreen.Publish(new AddScoreMessage(300_000)), .5f);
        Look(() => Win(type), 15);
        Assert.True(HeadlessGame.Find<StageResultView>() is not null || HeadlessGame.Find<RaidResultView>() is not null);
        Assert.Empty(faults);

        void Look(Action act, float seconds)
        {
            act();
            for (var time = 0f; time < seconds; time += .15f)
            {
                Loop.RunFor(.15f);
                var now = Examples.Find(Scenes.All.SelectMany(scene => scene.Roots)).ToHashSet();
                faults.UnionWith(now.Intersect(last));
                last = now;
            }
        }
    }

    [Fact]
    public void A_retry_without_access_to_the_master_data_leads_to_the_title_and_costs_nothing()
    {
        using var screen = new BattleScreen();
        BattleScreen.Publish(new StageClearedMessage());
        BattleScreen.Publish(new StageClearSequenceMessage());
        HeadlessGame.WaitUntil("the result is there", () => HeadlessGame.Find<ResultView>() is not null);
        Loop.RunFor(1);
        HeadlessGame.TapAt(new(320, 300));
        Loop.RunFor(1.5f);
        var client = MasterDataUpdater.Client;
        var stamina = StatusAPI.GetStaminaCount();
        try
        {
            MasterDataUpdater.Client = new(new UnreliableConnection(new HttpClientHandler()) { IsDown = true });
            HeadlessGame.WaitUntil("the jar is gone", () => HeadlessGame.Find<ResultBankView>() is null);
            Tap<CommonTextButton>("_retryButton");
            HeadlessGame.WaitUntil("the player is told", () => ErrorPopupUtility.CurrentPopup.IsAlive());
        }
        finally
        {
            MasterDataUpdater.Client = client;
        }
        Assert.Equal(stamina, StatusAPI.GetStaminaCount());
        HeadlessGame.Tap((CommonButton)ErrorPopupUtility.CurrentPopup!.YesButtonInput);
        HeadlessGame.WaitUntil("the title is there", () => Scenes.Active.Name == SceneNames.OutGameTitle);
    }

    /// <summary>Gems are sold at the header, and a battle has none.</summary>
    [Fact]
    public void Players_with_too_few_gems_for_another_training_try_are_told_so()
    {
        using var screen = new BattleScreen(enter: () => new(new StageKey(StageType.Training, 210001), "1"));
        var training = TrainingStageStore.Instance;
        training.Initialize();
        var course = training.Categories.CurrentValue[TrainingStageKind.OstraCoin];
        training.AddChallenges(TrainingStageKind.OstraCoin, course.MaxCount);
        BattleScreen.Publish(new SelectTrainingStageAction(course.Stages[0]));
        BattleScreen.Publish(new GameOverMessage(GameEndReason.MoveCount));
        Tap<CommonTextButton>("_retryButton");
        Tap<CommonTextButton>("_coinButton");
        HeadlessGame.WaitUntil("the player is told", () => HeadlessGame.Find<CommonPopup>() is not null);
    }

    [Fact]
    public void Players_are_asked_once_what_they_think_of_the_game()
    {
        using var screen = new BattleScreen();
        DataContainers.Instance.Outgame.ParameterList!.Find(row => row.Keyword == "can_review_Android")!.Number = 1;
        DataContainers.Instance.Outgame.ParameterList.Find(row => row.Keyword == "review_enable_stage_id")!.Number = 1005;
        StatusAPI.SetEnableReview(true);
        BattleScreen.Publish(new StageClearedMessage());
        BattleScreen.Publish(new StageClearSequenceMessage());
        HeadlessGame.WaitUntil("the question is there", () => HeadlessGame.Find<CommonPopup>() is not null);
        Assert.False(ReviewPrompt.ShouldAsk());
        var question = HeadlessGame.Find<CommonPopup>()!;
        HeadlessGame.Tap(question.YesButton);
        Loop.RunFor(1);
        // Without a mail program, a popup shows the address. The result waits behind it.
        HeadlessGame.Tap((CommonButton)ErrorPopupUtility.CurrentPopup!.CloseButtonInput);
        Loop.RunFor(1);
        Assert.Same(question, HeadlessGame.Find<CommonPopup>());
        HeadlessGame.Tap((CommonButton)question.CloseButtonInput);
        Loop.RunFor(1);
        Assert.Null(HeadlessGame.Find<CommonPopup>());
        Assert.NotNull(HeadlessGame.Find<ResultView>());
    }

    [Fact]
    public void Whatever_a_result_shows_already_stays_visible_when_the_rest_is_skipped()
    {
        using var screen = new BattleScreen();
        BattleScreen.Publish(new AddScoreMessage(300_000));
        Win(StageType.Normal);
        HeadlessGame.WaitUntil("the score comes in", () => HeadlessGame.Find<ClipPlayer>("_scoreAreaAnimation")?.Current is not null);
        Loop.RunFor(.2f);
        var shown = Shown();
        var button = HeadlessGame.Find<CommonButton>("_skipButton")!;
        HeadlessGame.TapAt(button.Box.MiddleOnScreen);
        Assert.False(button.Node.IsActive);
        for (var frame = 0; frame < 30; frame++)
        {
            Assert.Empty(shown.Except(Shown()).Select(part => part.Node.Name));
            Loop.Step(1 / 60f);
        }

        static Visual[] Shown() => [.. HeadlessGame.Find<ResultView>()!.Node.All<Visual>().Where(OverlappingTexts.IsSeen)];
    }

    [Theory]
    [InlineData(StageType.Marathon, 110)]
    [InlineData(StageType.Idle, 40)]
    public void The_points_of_an_event_are_given_once(StageType type, int stage)
    {
        using var screen = Enter(type, stage, BattleScreen.SkipHelpPages);
        long Points() => EventPoints.Of(StageKind.Of(type).Event, 1).CurrentValue;
        var before = Points();
        BattleScreen.Publish(new AddScoreMessage(300_000));
        BattleScreen.Publish(new StageClearedMessage());
        BattleScreen.Publish(new StageClearSequenceMessage());
        HeadlessGame.WaitUntil("the result is there", () => HeadlessGame.Find<EventResultView>() is not null);
        var gained = Points() - before;
        Assert.True(gained > 0);
        HeadlessGame.WaitUntil("the points were seen", () => HeadlessGame.Find<CommonButton>("_skipPointButton") is null);
        Loop.RunFor(1);
        if (HeadlessGame.Find<EventMovieRewardPopup>() is { } offer) HeadlessGame.Tap((CommonButton)offer.CloseButtonInput);
        Tap<CommonTextButton>("_nextPointButton");
        HeadlessGame.WaitUntil("all was seen", () => HeadlessGame.Find<CommonButton>("_skipRewardsButton") is null);
        Assert.Equal(gained, Points() - before);
    }

    [Theory]
    [InlineData(StageType.Marathon, 110, 1)]
    [InlineData(StageType.Raid, 204, 2)]
    public void An_ad_after_an_event_battle_gives_the_points_that_its_offer_promises(StageType type, int stage, int eventId)
    {
        using var screen = Enter(type, stage, BattleScreen.SkipHelpPages, eventId);
        // Otherwise, only some battles end with an offer.
        DataContainers.Instance.Marathon.MarathonParameterList!.Find(row => row.Keyword == "movie_reward_lottery_rate")!.Number = 100;
        DataContainers.Instance.Raid.RaidParameterList!.Find(row => row.Keyword == "movie_reward_lottery_rate")!.Number = 100;
        var points = EventPoints.Of(StageKind.Of(type).Event, eventId);
        var before = points.CurrentValue;
        BattleScreen.Publish(new AddScoreMessage(300_000));
        Win(type);
        HeadlessGame.WaitUntil("an ad is offered", () => HeadlessGame.Find<EventMovieRewardPopup>() is not null);
        var offer = HeadlessGame.Find<EventMovieRewardPopup>()!;
        var promised = offer.Node.All<Text>().First(text => text.Node.Name == "_afterPoint").Value;
        HeadlessGame.Tap((Component)offer.YesButtonInput);
        HeadlessGame.WaitUntil("the ad is over", () => !offer.IsAlive());
        Assert.Equal(promised, $"{points.CurrentValue - before:N0}");
        Assert.Contains(Scenes.Active.Roots.SelectMany(root => root.All<Text>()), text => text.Value == $"+{promised}");
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_entrance_of_an_event_boss_can_be_skipped_only_after_beating_it(bool isBeaten)
    {
        var stage = new StageKey(StageType.Marathon, 110, EventId: 1, Level: 1);
        using var screen = new BattleScreen(enter: () => new(stage, "1"), prepare: () =>
        {
            var detail = MarathonMapAPI.GetMapNodeEntityOfStage(stage.StageId)!.MarathonDetailId;
            // The first call only unlocks the level.
            for (var time = 0; isBeaten && time < 2; time++)
                MarathonStageAPI.SaveResult(stage.EventId, detail, stage.StageId, stage.Level, StageState.Clear, (int)ScoreRank.D, 1000);
        });
        Assert.NotNull(HeadlessGame.Find<BossAppearScreenEffectView>());
        if (HeadlessGame.Find<CommonButton>("_skipButton") is { } skip) HeadlessGame.Tap(skip);
        Loop.RunFor(.5f);
        Assert.Equal(isBeaten, HeadlessGame.Find<BossAppearScreenEffectView>() is null);
    }

    [Fact]
    public void The_first_stage_shows_the_first_move_and_takes_no_other_tap_meanwhile()
    {
        using var screen = new BattleScreen(1001);
        Assert.True(BattleScreen.HasLessonMessage);
        var moves = screen.Board.RemainingMoves.Value;
        screen.Drag(new(5, 5), SwipeDirection.Right);
        Assert.Equal(moves, screen.Board.RemainingMoves.Value);
        Loop.RunFor(.3f);
        Assert.True(BattleScreen.HasLessonMessage);
        ReadToLastMessage();
        // The hand shows this move, and the message that is still open doesn't prevent it.
        screen.Drag(new(2, 2), SwipeDirection.Right);
        Assert.Equal(moves - 1, screen.Board.RemainingMoves.Value);
        screen.Settle();
        Assert.True(BattleScreen.HasLessonMessage);
    }

    /// <summary>Taps through the texts up to the last one, which waits for the move.</summary>
    static void ReadToLastMessage()
    {
        for (var tap = 0; tap < 6; tap++)
        {
            HeadlessGame.TapAt(new(320, 700));
            Loop.RunFor(.3f);
        }
        Assert.True(HeadlessGame.Find<TutorialMessagePopup>()!.WaitsForMove);
    }

    /// <summary>The lesson asks for a double tap instead of a swap.</summary>
    [Fact]
    public void A_lesson_ends_when_the_skill_is_fired()
    {
        using var screen = new BattleScreen(1003);
        ReadToLastMessage();
        screen.Drag(new(4, 3), SwipeDirection.Down);
        HeadlessGame.WaitUntil("the next message has come", () =>
            HeadlessGame.Find<TutorialMessagePopup>() is { WaitsForMove: true } && screen.Board.IsInputEnabled);
        var skill = screen.Board.PieceAt(new(3, 2))!;
        Assert.Equal(PieceType.CharaSkill, skill.Type);
        Loop.RunFor(.3f);
        screen.Play(new(skill.Cell, null));
        Loop.RunFor(1);
        Assert.False(BattleScreen.HasLessonMessage);
        Assert.True(skill.IsDeleted);
    }

    [Fact]
    public void One_tap_where_the_arrow_points_also_closes_the_last_message_of_the_lesson()
    {
        using var screen = new BattleScreen(1001);
        HeadlessGame.Find<TutorialMessagePopup>()!.HideImmediately();
        BattleScreen.Publish(new StageClearedMessage());
        BattleScreen.Publish(new StageClearSequenceMessage());
        HeadlessGame.WaitUntil("the result has been explained", () => HeadlessGame.Find<TutorialArrowPopup>() is not null && BattleScreen.HasLessonMessage);
        Loop.RunFor(.5f);
        HeadlessGame.Tap(HeadlessGame.Find<TutorialArrowPopup>()!.Node.Below<CommonButton>()!);
        Loop.RunFor(.5f);
        Assert.Null(HeadlessGame.Find<TutorialArrowPopup>());
        Assert.False(BattleScreen.HasLessonMessage);
    }
}
