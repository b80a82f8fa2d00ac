using System.Numerics;
using Ostra.InGame;
using Ostra.InGame.View;
using Ostra.OutGame.Event.Idle;
using Ostra.OutGame.Exchange;
using Ostra.OutGame.Header;
using Ostra.OutGame.Map;
using Ostra.OutGame.Stage;
using Ostra.OutGame.Story;
using Ostra.OutGame.UI.Popup;
using Ostra.Stores;
using Ostra.UI;
using Shared.Audio;
using Shared.UI;
using static Ostra.Desktop.HeadlessGame;
using Effects = Shared.Audio.SoundCatalogue.Group.Se;

namespace Ostra.Tests.OutGame;

public sealed class NightRideScreenTests : GameTest
{
    const int Event = 1, FirstStory = 10, FirstBattle = 20;

    static IdleEventModel Ride => IdleEventModel.Instance;
    static IdleCharacterState State => Ride.CharacterState.CurrentValue.State;

    /// <summary>Enters the ride as a player who has seen the opening and covered this distance.</summary>
    static void Enter(float mileage, int chapter = 11, params int[] finished) => Enter(mileage, 1, chapter, finished);

    static void Enter(float mileage, int lap, int chapter, int[] finished)
    {
        EnterMap();
        SkipLessons(TutorialType.IdleEventTutorial, TutorialType.IdleEventBikeWashTutorial);
        RecordStore.Instance.Change(IdleAPI.GetOrCreate(Event), row =>
            (row.IsShowOpening, row.CurrentNormalChapterId, row.MileageNormalLap) = (true, chapter, lap));
        RecordStore.Instance.Change(IdleMileageAPI.GetOrCreate(Event), row => row.MileageNormal = mileage);
        foreach (var stage in finished) IdleCurrentLapStageAPI.RecordStage(Event, chapter, stage, 1, isConditionMet: false, isFinished: true);
        SceneNavigator.ChangeScene(new IdleEventTopSceneContext(Event));
        WaitUntil("the road is there", () => Find<IdleEventTopUIView>() is not null && Ride.ChapterInfo.CurrentValue is not null);
        Loop.RunFor(2);
    }

    static void WaitToStand()
    {
        WaitUntil("the bike stands", () => State == IdleCharacterState.EndStopBikeForStageEvent);
        Loop.RunFor(1);
    }

    static void TapWhoWaits() => TapAt(Camera.Main!.ToScreen(Find<MapNodeBaseView>()!.Place.Position + new Vector3(0, .4f, 0)));

    static void Listen()
    {
        WaitUntil("the story begins", () => Scenes.IsLoaded(SceneNames.OutGameStory) && Find<CommonButton>("_nextButton") is not null);
        for (var taps = 0; taps < 200 && Scenes.IsLoaded(SceneNames.OutGameStory); taps++)
        {
            if (Find<StorySelectCellView>() is { } answer) Tap(answer.SelectButton);
            else TapAt(new(320, 250));
            Loop.RunFor(.4f);
        }
    }

    [Fact]
    public void The_button_for_skipping_to_the_next_stop_disappears_as_soon_as_the_bike_is_there()
    {
        Enter(200, lap: 2, chapter: 11, []);
        WaitUntil("the bike rides", () => Ride.IsDriving);
        var skip = Find<CommonButton>("_stageSkipButton")!;
        Assert.True(skip.Node.Active);
        Ride.SkipStage();
        Loop.RunFor(.1f);
        // The bike still has to come to a stop.
        Assert.Equal((IdleCharacterState.None, false), (State, skip.Node.Active));
    }

    [Fact]
    public void The_offer_to_skip_to_the_next_stop_closes_if_the_bike_has_arrived_meanwhile()
    {
        Enter(200, lap: 2, chapter: 11, []);
        WaitUntil("the bike rides", () => Ride.IsDriving);
        Tap<CommonButton>("_stageSkipButton");
        var offer = Popup<StageSkipPopup>();
        Clock.Ahead += TimeSpan.FromHours(1);
        TimeUtility.ForgetServerTime();
        Tap<CommonTextButton>("_coinButton");
        WaitUntil("the offer has gone", () => !offer.IsAlive());
        WaitToStand();
    }

    [Fact]
    public void The_bike_stops_for_a_story_and_rides_on_after_it()
    {
        Enter(299);
        WaitToStand();
        TapWhoWaits();
        Listen();
        // The story can't be started again while the stop is celebrated.
        TapWhoWaits();
        Loop.RunFor(1);
        Assert.False(Scenes.IsLoaded(SceneNames.OutGameStory));
        WaitUntil("the bike rides again", () => Ride.IsDriving && Ride.ChapterInfo.CurrentValue?.CurrentCourse?.StageId == FirstBattle);
    }

    [Fact]
    public void A_battle_by_the_road_is_entered_there_and_leads_back()
    {
        Enter(600, finished: FirstStory);
        WaitToStand();
        TapWhoWaits();
        WaitUntil("its details are there", () => Find<IdleStageDetailPopup>() is not null);
        Loop.RunFor(1);
        Tap((Component)Find<IdleStageDetailPopup>()!.YesButtonInput!);
        ReachScene(SceneNames.InGame);
        WaitUntil("the battle has begun", () => Scenes.IsLoaded(SceneNames.InGame) && EnemyManager.Instance.Enemies.CurrentValue.Count > 0);
        Loop.RunFor(5);
        EventBus.Instance.Publish(new StageClearedMessage());
        EventBus.Instance.Publish(new StageClearSequenceMessage());
        WaitUntil("the result is there", () => Find<IdleEventResultView>() is not null);
        for (var taps = 0; taps < 60 && Find<IdleEventTopUIView>() is null; taps++)
        {
            GoOn();
            if ((Find<CommonButton>("_nextPointButton") ?? Find<CommonButton>("_nextButton")) is { } next) Tap(next);
            Loop.RunFor(1);
            Thread.Sleep(5);
        }
        WaitUntil("the bike rides on to the next stop", () => Ride.IsDriving && Ride.ChapterInfo.CurrentValue!.CurrentCourse!.StageId == 30);
    }

    [Fact]
    public void Missing_stamina_is_reported_before_the_level_of_the_boss_has_to_be_confirmed()
    {
        Enter(2700, finished: [FirstStory, FirstBattle, 30]);
        WaitToStand();
        StatusAPI.SetStaminaCount(0);
        StaminaStore.Instance.Initialize();
        EventBus.Instance.Publish(new IdleStageDetailRequestAction(40, 1));
        WaitUntil("the details of the boss are shown after his story", () =>
        {
            if (Scenes.IsLoaded(SceneNames.OutGameStory)) Listen();
            return Find<IdleStageDetailPopup>() is not null;
        });
        Loop.RunFor(1);
        Tap((Component)Find<IdleStageDetailPopup>()!.YesButtonInput!);
        WaitUntil("something opens", () => Find<BasePopup>() is not IdleStageDetailPopup);
        Assert.IsType<StaminaRecoveryPopup>(Find<BasePopup>());
    }

    [Fact]
    public void Each_of_several_replayed_stories_is_shown_over_the_blurred_road()
    {
        Display.IsWatched = true;
        Enter(10);
        WaitUntil("the bike rides", () => Ride.IsDriving);
        SceneNavigator.OpenSubScene(new IdleEventStoryChartSceneContext(Event, 0));
        WaitUntil("the chart is there", () => Find<IdleEventStoryChartUIView>() is not null);
        Loop.RunFor(1);
        EventBus.Instance.Publish(new IdleStoryChartRequestAction([2, 3]));
        for (var story = 0; story < 2; story++)
        {
            WaitUntil($"story {story} begins", () => Scenes.IsLoaded(SceneNames.OutGameStory) && Find<AdditiveSceneBlurView>() is not null);
            Loop.RunFor(.5f);
            Assert.Contains(Find<AdditiveSceneBlurView>()!.Node.Find("_blurRawImage")!.Get<RawImage>()!.Texture!.Pixels, part => part > 0);
            Listen();
        }
    }

    static bool IsSpongeHeard => new[] { Effects.Pool1, Effects.Pool2, Effects.Pool3, Effects.Pool4, Effects.Pool5 }
        .Any(group => AudioMixerOperator.Instance.IsPlayingClipOnGroup(group, SoundCatalogue.Se.IdleBikeWashSwipe));

    /// <summary>Waits until the bike can be washed, and takes the sponge from its bucket.</summary>
    void BeginWash()
    {
        Enter(7180, chapter: 20, finished: [50, 60]);
        TutorialAPI.SetCompleted(TutorialType.IdleEventBikeWashTutorial, false);
        WaitUntil("the stories can be opened", () => Find<CommonButton>("_storyButton") is { } button
            && Input.NodeAt(button.Box.MiddleOnScreen)?.Above<CommonButton>() == button);
        Tap<CommonButton>("_storyButton");
        WaitUntil("the stories are listed", () => Find<IdleEventStoryChartUIView>() is not null);
        Assert.False(Find<Toggle>("special")!.Interactable);    // the special course isn't open yet
        Clock.Ahead += TimeSpan.FromMinutes(1);
        WaitUntil("the bike stands in mud", () => State == IdleCharacterState.StopBikeWash);
        Loop.RunFor(1);
        Assert.Null(Find<TutorialSlidePopup>());
        Assert.False(AudioMixerOperator.Instance.IsPlaying(SoundCatalogue.Group.Bgm.Bgs1), "the engine is still heard");
        Tap<CommonButton>("_backButton");
        WaitUntil("washing is explained", () => Find<TutorialSlidePopup>() is not null);
        for (; Find<TutorialSlidePopup>() is not null; Loop.RunFor(.5f)) GoOn();
        WaitUntil("the bike can be washed", () => State == IdleCharacterState.StopBikeWash && Input.NodeAt(new(200, 340))?.Name == "_colliderBike");
        Input.PressAt(0, new(550, 200));
    }

    static void Rub(int times)
    {
        for (var i = 0; i < times && State == IdleCharacterState.StopBikeWash; i++)
        {
            Input.MoveTo(0, new(i % 2 == 0 ? 420 : 200, 340));
            Loop.Step(1 / 60f);
        }
    }

    [Fact]
    public void Rubbing_the_bike_long_enough_cleans_it_and_the_ride_goes_on()
    {
        BeginWash();
        Rub(400);
        Input.ReleaseAt(0, new(200, 340));
        Assert.Equal(IdleCharacterState.CompleteBikeWash, State);
        // On a clean bike, the sponge makes no sound.
        Input.PressAt(0, new(200, 340));
        Input.MoveTo(0, new(420, 340));
        Loop.RunFor(.1f);
        Assert.False(IsSpongeHeard);
        Input.ReleaseAt(0, new(420, 340));
        WaitUntil("the ride can go on", () => Find<IdleEventTopUIView>()!.Node.Find("_completeBikeWashButton")!.Active);
        Loop.RunFor(1);
        Tap<CommonButton>("_completeBikeWashButton");
        WaitUntil("the bike rides again", () => Ride.IsDriving && Ride.Mileage.CurrentValue > 15);
    }

    [Fact]
    public void Short_strokes_clean_the_bike_even_if_the_player_lets_go_in_between()
    {
        BeginWash();
        Input.ReleaseAt(0, new(550, 200));
        for (var stroke = 0; stroke < 40; stroke++)
        {
            Input.PressAt(0, new(220, 340));
            for (var x = 235; x <= 400; x += 15)
            {
                Input.MoveTo(0, new(x, 340));
                Loop.Step(1 / 60f);
            }
            Input.ReleaseAt(0, new(400, 340));
            Loop.RunFor(.1f);
        }
        Assert.Equal(IdleCharacterState.CompleteBikeWash, State);
    }

    [Fact]
    public void Rubbing_cleans_the_bike_equally_fast_at_any_frame_rate()
    {
        BeginWash();
        var spots = 0;
        using var _ = Find<SDBikeCharacterView>()!.OnDragBikeEvent.Subscribe(_ => spots++);
        Assert.All([20, 60, 100], rate =>
        {
            Input.MoveTo(0, new(220, 340));
            Loop.Step(1f / rate);
            spots = 0;
            for (var frame = 1; frame <= rate * 1.2f; frame++)
            {
                // Back and forth over 180 units, in 0.4 s.
                var part = frame * 2.5f / rate % 1;
                Input.MoveTo(0, new(220 + 360 * MathF.Min(part, 1 - part), 340));
                Loop.Step(1f / rate);
            }
            Assert.InRange(spots, 3, 5);
        });
    }

    [Fact]
    public void The_sound_of_the_sponge_ends_when_the_player_leaves_while_rubbing()
    {
        BeginWash();
        Rub(10);
        Assert.True(IsSpongeHeard);
        Connect(SceneNames.OutGameShop);
        WaitUntil("the market is open", () => Scenes.Active.Name == SceneNames.OutGameShop && !Scenes.IsLoaded(SceneNames.IdleEventTop));
        Loop.RunFor(.1f);
        Assert.False(IsSpongeHeard);
    }

    [Fact]
    public void The_special_course_ends_once_and_the_main_road_goes_on()
    {
        const int Ending = 1000005;
        Enter(10);
        WaitUntil("the bike rides", () => Ride.IsDriving);
        IdleStoryAPI.MarkShown(Event, IdleEventConstants.GetInt("limited_op_story_id"));
        RecordStore.Instance.Change(Ride.PlayerIdle, row => (row.CurrentLimitedChapterId, row.MileageLimitedLap, row.LastClearType, row.LastClearId)
            = (IdleChapterAPI.GetFirstChapter(Event, IdleContentKind.Limited)!.ChapterId, 2, (int)IdleClearType.Lap, Ending));
        Tap<CommonButton>("_limitedCourseButton");
        Tap(Popup<CommonPopup>().YesButton);
        Listen();
        for (var taps = 0; taps < 60 && Ride.CourseType == IdleContentKind.Limited; taps++)
        {
            if (PopupProvider.Instance.HasPopup) GoOn();
            else TapAt(new(320, 300));
            Loop.RunFor(1);
        }
        WaitUntil("the bike rides on the main road", () => Ride.CourseType == IdleContentKind.Normal && Ride.IsDriving);
    }

    [Theory]
    [InlineData("_coinButton")]
    [InlineData("_movieButton")]
    public void Speed_ups_are_refilled_for_gems_or_an_ad(string button)
    {
        Enter(10);
        WaitUntil("the bike rides", () => Ride.IsDriving);
        Loop.Run(Gems.GiveAsync(300));
        Ride.ConsumeSpeedUpStock(20, TimeUtility.NowSeconds);
        EventBus.Instance.Publish(new IdleSpeedRecoveryOpenAction(StaminaRecoveryOrigin.IdleTop));
        Tap(Popup<SpeedRecoveryPopup>().Node.Find(button)!.Get<CommonTextButton>()!);
        WaitUntil("the offer is gone", () => Find<SpeedRecoveryPopup>() is null);
        Assert.True(Ride.SpeedUpStock.CurrentValue >= IdleEventModel.SpeedUpStockMax);
    }

    [Fact]
    public void Speed_ups_cannot_be_bought_after_the_event_has_ended()
    {
        Clock.Set("2027-1-1 15:57:00");
        Restart();
        Enter(10);
        WaitUntil("the bike rides", () => Ride.IsDriving);
        var gems = CurrencyWalletStore.Instance.TotalCoin.CurrentValue;
        EventBus.Instance.Publish(new IdleSpeedRecoveryOpenAction(StaminaRecoveryOrigin.IdleTop));
        WaitUntil("speed-ups are offered", () => Find<SpeedRecoveryPopup>() is not null);
        Loop.RunFor(1);
        Clock.Ahead += TimeSpan.FromMinutes(3);
        TimeUtility.ForgetServerTime();
        Tap(Find<SpeedRecoveryPopup>()!.Node.Find("_coinButton")!.Get<CommonButton>()!);
        WaitUntil("the player is told that the event has ended", () => Find<SpeedRecoveryPopup>() is null && Find<CommonPopup>() is not null);
        Assert.Equal((gems, 30), (CurrencyWalletStore.Instance.TotalCoin.CurrentValue, Ride.SpeedUpStock.CurrentValue));
    }

    [Fact]
    public void Fuel_gives_as_many_speed_ups_as_its_confirmation_says()
    {
        Enter(10);
        WaitUntil("the bike rides", () => Ride.IsDriving);
        GasolineStore.Instance.Acquire(Event, 3, new(RewardRoute.Debug));
        EventBus.Instance.Publish(new IdleSpeedRecoveryOpenAction(StaminaRecoveryOrigin.IdleTop));
        Tap(Popup<SpeedRecoveryPopup>().Node.Find("_gasolineButton")!.Get<CommonButton>()!);
        var use = Popup<UseItemConfirmPopup>();
        Tap(use.Node.Find("_plusButton")!.Get<CommonButton>()!);
        Assert.Equal(("2", "3", "1", "30", "50"), (Said("_useCountText"), Said("_prevUseItemAmountText"), Said("_afterUseItemAmountText"),
            Said("_prevEffectCountText"), Said("_afterEffectCountText")));
        Tap((Component)use.YesButtonInput);
        WaitUntil("the fuel is used", () => GasolineStore.Instance.Gasoline.CurrentValue == 1);
        Assert.Equal(50, Ride.SpeedUpStock.CurrentValue);

        string Said(string name) => use.Node.Find(name)!.Get<Text>()!.Value;
    }

    [Fact]
    public void Boost_time_that_ended_elsewhere_leaves_nothing_behind()
    {
        Enter(200);
        WaitUntil("the bike rides", () => Ride.IsDriving);
        Tap<CommonButton>("_boostTimeButton");
        Tap((Component)Popup<BoostTimePopup>().YesButtonInput);
        WaitUntil("boost time runs", () => State == IdleCharacterState.BoostTime);
        Assert.True(Find<IdleEventSpeedUpUIView>()!.Node.Find("_speedUpCountInfinity")!.Active);
        Scenes.Load(SceneNames.OutGameCharacterTop);
        WaitUntil("the crew is there", () => Scenes.IsLoaded(SceneNames.OutGameCharacterTop));
        Clock.Ahead += TimeSpan.FromMinutes(2);
        Scenes.Load(SceneNames.IdleEventTop);
        WaitToStand();
        Assert.Equal((false, false), (Find<IdleEventSpeedUpUIView>()!.Node.Find("_speedUpCountInfinity")!.Active,
            Find<IdleEventScreenEffectView>()!.Node.Find("_sideScreenAnimation")!.Active));
    }

    [Fact]
    public void The_ride_can_be_left_even_if_boost_time_begins_at_that_moment()
    {
        Enter(10);
        WaitUntil("the bike rides", () => Ride.IsDriving);
        Loop.RunFor(1);
        var buttons = Find<IdleEventTopUIView>()!.Node.Get<ClipPlayer>()!;
        SceneNavigator.ChangeScene(new MapSceneContext());
        WaitUntil("the buttons disappear", () => buttons.Current == "Hide");
        EventBus.Instance.Publish(new IdleBoostTimeAdRewardAction());
        Assert.Equal("ShowNormalToBoostTime", buttons.Current);
        WaitUntil("the map is there", () => Scenes.Active.Name == SceneNames.OutGameMap);
    }

    [Fact]
    public void Points_found_while_the_player_was_away_are_reported_and_an_ad_gives_more()
    {
        Enter(10, finished: [FirstStory, FirstBattle]);
        WaitUntil("the bike rides", () => Ride.IsDriving);
        Scenes.Load(SceneNames.OutGameCharacterTop);
        WaitUntil("the crew is there", () => Scenes.IsLoaded(SceneNames.OutGameCharacterTop));
        var points = EventPoints.Of(EventKind.Idle, Event);
        var before = points.CurrentValue;
        Clock.Ahead += TimeSpan.FromHours(1);
        TimeUtility.ForgetServerTime();
        Scenes.Load(SceneNames.IdleEventTop);
        var offer = Popup<DPGetPopup>();
        var found = points.CurrentValue - before;
        Assert.Equal($"{found:N0}pt", Reported(offer));
        Tap((Component)offer.YesButtonInput!);
        WaitUntil("the points for the ad are reported, too", () => Find<DPGetPopup>() is { } report && report != offer);
        Assert.Equal($"{points.CurrentValue - before:N0}pt", Reported(Find<DPGetPopup>()!));
        Assert.True(points.CurrentValue - before > found);

        static string Reported(DPGetPopup popup) => popup.Node.Find("_pointText")!.Get<Text>()!.Value;
    }

    [Fact]
    public void The_exchange_by_the_road_shows_the_event_points()
    {
        Enter(10);
        EventPoints.Add(EventKind.Idle, Event, 50_000, new(RewardRoute.Debug));
        WaitUntil("the bike rides", () => Ride.IsDriving);
        Loop.RunFor(1);
        Tap<CommonButton>("_exchangeButton");
        WaitUntil("the exchange is open", () => Find<ExchangePopup>() is not null);
        Assert.Contains(Find<ExchangePopup>()!.Node.All<Text>(), text => text.Value == "50,000");
    }

    [Fact]
    public void After_the_event_the_exchange_says_when_it_closes_and_what_stays_locked()
    {
        Clock.Set("2027-1-3 12:00:00");
        Restart();
        EnterMap();
        EventBus.Instance.Publish(new OpenExchangeAction(1));
        WaitUntil("the exchange is open", () => Find<ExchangePopup>() is not null);
        Loop.RunFor(1);
        var words = Find<ExchangePopup>()!.Node.All<Text>().Select(text => text.Value).ToList();
        Assert.Contains(words, word => word.StartsWith("Open until Jan.14,2027", StringComparison.Ordinal));
        Assert.Contains("Your next chance: the next Night Ride", words);
    }
}
