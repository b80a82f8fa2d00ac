using Ostra.InGame;

namespace Ostra.Tests.Events;

public sealed class NightRideTests : StoresTest
{
    const int Ride = 1, FirstStory = 10, FirstBattle = 20, Boss = 40, Minute = 60, Hour = 3600, Day = 24 * Hour;

    /// <summary>A screen that shows everything at once, and gives the same answer in every story.</summary>
    sealed class Reader : IIdleEventScreen
    {
        public List<string> Seen { get; } = [];
        public StoryDetailDTO? Answer { get; init; }
        public int OfferedPoints { get; private set; }
        public bool ClosesGame { get; init; }

        public Task PlayStoryAsync(IdleStoryPlayDto story)
        {
            if (Answer is not null && story.Timing == IdleStoryTiming.Stage) Bus.Publish(new RecordIdleStoryChoiceAction(Answer));
            return Note($"{story.Timing} {story.StoryId}{(story.Result == IdleStoryResult.Complete ? " completes the chart" : "")}");
        }

        public Task ReplayStoriesAsync(IReadOnlyList<IdleStoryPlayDto> stories) => Note("again");
        public Task ShowLapAsync(int lap, string chapter, bool isChartComplete) => Note($"lap {lap}{(isChartComplete ? ", all of it" : "")}");
        public Task ShowCourseEffectAsync(IdleCourseEffectDto effect) => Note($"{effect.EffectType}");
        public Task ShowLimitedCourseOpenAsync(string courier) => ReadUnlessClosed("course opened");
        public Task ShowLimitedCourseClearAsync() => ReadUnlessClosed("course cleared");

        public Task OfferPoolPointsAsync(int points, int adRewardPoints, float adRewardRate)
        {
            OfferedPoints += points;
            return Task.CompletedTask;
        }

        Task ReadUnlessClosed(string what) => ClosesGame ? Task.FromCanceled(new(canceled: true)) : Note(what);

        Task Note(string what)
        {
            Seen.Add(what);
            return Task.CompletedTask;
        }
    }

    readonly string _end;

    public NightRideTests() => _end = IdleEventAPI.GetEvent(Ride)!.EndDate;

    public override void Dispose()
    {
        // All tests share the rows of the master data.
        IdleEventAPI.GetEvent(Ride)!.EndDate = _end;
        base.Dispose();
    }

    static IdleEventModel Model => IdleEventModel.Instance;
    static PlayerIdleRecord Rider => IdleAPI.Find(Ride)!;
    static float Mileage => IdleMileageAPI.Find(Ride)!.MileageNormal;
    static long Points => EventPoints.Of(EventKind.Idle, Ride).CurrentValue;

    /// <summary>Opens the screen of the event.</summary>
    static async Task<Reader> OpenScreen(Reader? reader = null)
    {
        reader ??= new();
        GasolineStore.Instance.Initialize();
        Model.Initialize();
        Model.EnterTopScreen(reader);
        await Model.RunTopScreenSequenceAsync(default);
        return reader;
    }

    static void CloseScreen()
    {
        Model.LeaveTopScreen();
        Bus.Destroy();
    }

    static void Watch(int seconds)
    {
        for (var i = 0; i < seconds; i++)
        {
            Pass(1);
            Model.AdvanceDrive(1);
            Bus.Publish(new IdleDrivePointTickAction());
            Bus.Publish(new IdleSpeedRecoveryTickAction());
            Bus.Publish(new StaminaTickAction());
        }
    }

    /// <summary>Marks stages as finished, as if the bike had passed them.</summary>
    static void Finish(params int[] stages)
    {
        foreach (var stage in stages.Select(id => IdleStageAPI.GetStage(Ride, id)!))
            IdleCurrentLapStageAPI.RecordStage(Ride, stage.ChapterId, stage.StageId, stage.StageType, false, isFinished: true);
    }

    static async Task VisitAndFinish(params int[] finished)
    {
        await OpenScreen();
        Finish(finished);
        CloseScreen();
    }

    [Fact]
    public async Task A_new_player_sees_the_opening_once_and_begins_in_the_first_chapter()
    {
        Assert.Equal(["Opening 1", "Opening"], (await OpenScreen()).Seen);
        Assert.Equal((11, true), (Rider.CurrentNormalChapterId, Rider.IsShowOpening));
        CloseScreen();
        Restart();
        Assert.Empty((await OpenScreen()).Seen);
    }

    [Theory]
    [InlineData(10 * Minute, 600, EventBannerBadge.Max)]
    [InlineData(Hour, 1800, EventBannerBadge.Story)]
    [InlineData(9 * Hour, 1800, EventBannerBadge.Story)]
    [InlineData(30 * Day, 1800, EventBannerBadge.Story)]
    [InlineData(-Day, 0, EventBannerBadge.Max)]
    public async Task The_bike_rides_on_to_the_next_stop_while_the_player_is_away(long away, int mileage, EventBannerBadge status)
    {
        await VisitAndFinish(FirstStory, FirstBattle);
        Pass(away);
        Assert.Equal(status, IdleRide.Of(Ride)!.StatusAt(TimeUtility.NowSeconds, includeTimeSinceUpdate: true));
        Restart();
        var reader = await OpenScreen();
        Assert.Equal(mileage, Mileage);
        Assert.Equal(mileage / 30, Rider.DrivePointAcquiredCount);
        Assert.InRange(Points, mileage / 30 * 10, mileage / 30 * 50);
        Assert.Equal(Points >= 150 ? Points : 0, reader.OfferedPoints);

        // Opening the screen again adds nothing.
        var points = Points;
        CloseScreen();
        Restart();
        await OpenScreen();
        Assert.Equal((mileage, points), (Mileage, Points));
    }

    /// <summary>
    /// Twenty minutes pass, and everything that they bring has to be there, whatever the game does meanwhile. Daily counts begin
    /// again at 16:00, not at midnight.
    /// </summary>
    [Theory]
    [InlineData("closed", "12:00")]
    [InlineData("closed", "15:50")]
    [InlineData("closed", "23:50")]
    [InlineData("looked at", "15:50")]
    [InlineData("asleep", "15:50")]
    [InlineData("minimised again before the player has signed in", "15:50")]
    [InlineData("saved while the player signs in", "15:50")]
    [InlineData("minimised while the screen loads", "15:50")]
    [InlineData("covered by something that is closed", "15:50")]
    [InlineData("saved in vain", "15:50")]
    [InlineData("closed after a boss was beaten", "15:50")]
    [InlineData("closed in the story after the boss", "15:50")]
    public async Task Twenty_minutes_count_in_full_whatever_the_game_does_meanwhile(string what, string since)
    {
        NowIs($"2026-6-15 {since}:00");
        await VisitAndFinish(FirstStory, FirstBattle);
        if (what.Contains("boss"))
        {
            Finish(30);
            Pass(-Hour);
            await VisitAndFinish();
            Pass(Hour);
            StageKind.Of(StageType.Idle).RecordClear(new(StageType.Idle, Boss, Ride, 1), ScoreRank.A, 1000);
        }
        else await OpenScreen();

        // Use some of everything that comes back with time or on the next day.
        StatusAPI.SetStaminaCount(60);
        Bus.Publish(new UseStaminaAction(20, 1001));
        RecordStore.Instance.Change(Rider, row => (row.CurrentSpeedUpCount, row.SpeedUpCountRecoveryAt) = (5, TimeUtility.FormatDate(TimeUtility.NowSeconds)));
        IdleAPI.SetMovieBoostCount(Rider, 1);
        StaminaStore.GetAdRecoveryCountToday();
        StaminaStore.SetAdRecoveryCount(2);
        TrainingStageStore.Instance.Rebuild();
        TrainingStageStore.Instance.AddChallenges(TrainingStageKind.OstraCoin, 3);
        StatusAPI.SetTrainingBoost(true, TimeUtility.FormatDate(TimeUtility.NowSeconds));
        var home = HideoutLocateApi.GetCurrentLocateId();
        RecordStore.Instance.SaveKeyedList([new PlayerHideoutLayoutedCharacterInLocationRecord { Id = 1, ResourceId = 1, DivisionId = home }], home);
        CharacterPresentRules.PlanNext(TimeSpan.FromMinutes(15));
        Assert.False(CharacterPresentRules.CanPublish());

        PassTwentyMinutes(what);

        CloseScreen();
        Restart();
        await OpenScreen();
        StaminaStore.Instance.Initialize();
        TrainingStageStore.Instance.Initialize();
        Assert.Equal((1200, 40, 24, 44), (Mileage, Rider.DrivePointAcquiredCount, Model.SpeedUpStock.CurrentValue, StaminaStore.Instance.Stamina.CurrentValue));
        Assert.True(CharacterPresentRules.CanPublish());
        var speedUps = IdleEventConstants.GetInt("boost_time_add_reward_daily_max_count") - Model.BoostAdsLeftToday;
        var rounds = TrainingStageAPI.GetOrCreate(TrainingStageKind.OstraCoin).ChallengeCount;
        Assert.Equal(since == "15:50" ? (0, 0, 0, false) : (1, 2, 3, true),
            (speedUps, StaminaStore.GetAdRecoveryCountToday(), rounds, StatusAPI.GetIsTrainingBoost()));
    }

    /// <param name="what">What the game does meanwhile.</param>
    void PassTwentyMinutes(string what)
    {
        switch (what)
        {
            case "closed":
                CloseScreen();
                Pass(20 * Minute);
                break;
            case "looked at":
                Watch(20 * Minute);
                break;
            case "asleep":
                Pass(20 * Minute);
                Watch(0);
                Bus.Publish(new IdleAppPausedAction());
                Bus.Publish(new IdleAppResumedAction());
                break;
            case "minimised again before the player has signed in":
                Bus.Publish(new IdleAppPausedAction());
                Pass(10 * Minute);
                Bus.Publish(new IdleAppPausedAction());
                Pass(10 * Minute);
                break;
            case "saved while the player signs in":
                Bus.Publish(new IdleAppPausedAction());
                Pass(20 * Minute);
                Bus.Publish(new IdleDriveStateSaveAction());
                break;
            case "minimised while the screen loads":
                CloseScreen();
                Pass(20 * Minute);
                Model.Initialize();
                Bus.Publish(new IdleAppPausedAction());
                break;
            case "covered by something that is closed":
                Bus.Publish(new IdleDrivePauseAction());
                Pass(20 * Minute);
                Bus.Publish(new IdleDriveStateSaveAction());
                Bus.Publish(new IdleDriveResumeAction());
                Model.AdvanceDrive(1);
                break;
            case "saved in vain":
                Pass(10 * Minute);
                Assert.Throws<IOException>(() => RecordStore.Instance.InTransaction(() =>
                {
                    Model.CatchUp(TimeUtility.NowSeconds);
                    throw new IOException("the disk is full");
                }));
                Pass(10 * Minute);
                Model.AdvanceDrive(1);
                break;
            case "closed after a boss was beaten":
                Pass(20 * Minute);
                break;
            case "closed in the story after the boss":
                Model.Initialize();
                Model.EnterTopScreen(new Reader());
                Pass(20 * Minute);
                break;
            default:
                throw new ArgumentException(what);
        }
    }

    [Fact]
    public async Task The_bike_rides_on_after_the_clock_was_set_back()
    {
        await VisitAndFinish(FirstStory, FirstBattle);
        Pass(-30 * Day);
        await OpenScreen();
        CloseScreen();
        Pass(10 * Minute);
        await OpenScreen();
        Assert.Equal((600, 20), (Mileage, Rider.DrivePointAcquiredCount));
    }

    [Fact]
    public async Task Setting_the_clock_forward_repeatedly_adds_the_same_distance_only_once()
    {
        await VisitAndFinish(FirstStory, FirstBattle);
        await OpenScreen();
        for (var taps = 0; taps < 5; taps++) Bus.Publish(new IdleSpeedUpTapAction());
        CloseScreen();
        foreach (var (minutes, mileage, stock) in new[] { (3, 180, 27), (-3, 180, 27), (3, 180, 27), (1, 240, 28) })
        {
            Pass(minutes * Minute);
            Restart();
            await OpenScreen();
            Assert.Equal((mileage, stock), (Mileage, Model.SpeedUpStock.CurrentValue));
            CloseScreen();
        }
    }

    [Fact]
    public async Task The_bike_is_no_slower_while_the_screen_is_open_and_finds_its_points_on_time()
    {
        await VisitAndFinish(FirstStory);
        await OpenScreen();
        for (var i = 0; i < 60 * 100; i++)
        {
            if (i % 60 == 0) Pass(1);
            Model.AdvanceDrive(1 / 60f);
            Bus.Publish(new IdleDrivePointTickAction());
        }
        Model.SaveDriveState();
        Assert.InRange(Mileage, 99.9f, 100.1f);
        Assert.Equal(3, Rider.DrivePointAcquiredCount);
        Assert.InRange(Points, 30, 150);
    }

    [Theory]
    [InlineData("2026-6-15 12:04:00", false)]
    [InlineData("0", true)]
    public async Task The_ride_ends_with_the_event_unless_that_has_no_end(string end, bool isDriving)
    {
        IdleEventAPI.GetEvent(Ride)!.EndDate = end;
        await VisitAndFinish(FirstStory);
        await OpenScreen();
        Watch(400);
        Assert.Equal((isDriving, isDriving ? 1 : 0),
            (Model.IsDriving, EventBanners.Get().Count(banner => banner is { Kind: EventKind.Idle, RemainingSeconds: > 0 })));
    }

    /// <summary>Two minutes before the end, the player leaves the screen or minimises the game, and returns to the map hours later, twice.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task Points_found_until_the_end_of_the_event_are_added_once(bool isMinimised)
    {
        await VisitAndFinish(FirstStory);
        await OpenScreen();
        if (isMinimised) Bus.Publish(new IdleAppPausedAction());
        else CloseScreen();
        var end = TimeUtility.NowSeconds + 120;
        var before = Rider.DrivePointAcquiredCount;
        IdleEventAPI.GetEvent(Ride)!.EndDate = TimeUtility.FormatDate(end);
        for (var visit = 0; visit < 2; visit++)
        {
            Pass(5 * Hour);
            if (isMinimised) Bus.Publish(new IdleAppResumedAction());
            IdleEventModel.BringLastFinds();
            Assert.Equal(before + 4, Rider.DrivePointAcquiredCount);
        }
        Assert.InRange(Points, 40, 200);
    }

    /// <summary>The player comes for ten minutes a day and completes each stop. Then the bike rides alone until the next day.</summary>
    [Fact]
    public async Task Ten_minutes_a_day_earn_enough_points_for_the_most_expensive_prize()
    {
        for (var day = 0; day < 14; day++, Pass(Day - 10 * Minute))
            for (var minute = 0; minute < 10; minute++, Pass(Minute))
            {
                await OpenScreen();
                var stop = Model.ChapterInfo.CurrentValue!.CurrentCourse!;
                switch (IdleRide.Of(Ride)!.StatusAt(TimeUtility.NowSeconds, includeTimeSinceUpdate: false))
                {
                    case EventBannerBadge.Stop: Bus.Publish(new IdleBikeWashCompleteAction()); break;
                    case EventBannerBadge.Story: await Model.OpenStagePointAsync(stop); break;
                    case EventBannerBadge.Boss:
                        StageKind.Of(StageType.Idle).RecordClear(new(StageType.Idle, stop.StageId, Ride, stop.IsBoss ? 1 : 0), ScoreRank.A, 1000);
                        break;
                }
                CloseScreen();
            }
        await OpenScreen();
        Assert.InRange(ExchangeAPI.GetExchangeItemEntitiesOf(IdleEventAPI.GetEvent(Ride)!.ExchangeId).Max(item => item.CostItemValue), 1, Points);
    }

    [Theory]
    [InlineData(0, 1)]
    [InlineData(1, 0)]
    public void The_banner_of_an_ended_ride_is_only_shown_to_players_who_can_still_buy_something(int tooFew, int calls)
    {
        NowIs("2027-1-5 12:00:00");
        var prices = ExchangeAPI.GetExchangeItemEntitiesOf(IdleEventAPI.GetEvent(Ride)!.ExchangeId).Select(item => item.CostItemValue);
        IdleAPI.GetOrCreate(Ride)!.IdlePoint = prices.Min() - tooFew;
        Assert.Equal(calls, EventBanners.Get().Count(home => home.Kind == EventKind.Idle));
    }

    [Fact]
    public async Task Speed_ups_raise_the_gear_and_come_back_with_time()
    {
        await VisitAndFinish(FirstStory);
        await OpenScreen();
        Assert.Equal(30, Model.SpeedUpStock.CurrentValue);
        for (var i = 0; i < 5; i++) Bus.Publish(new IdleSpeedUpTapAction());
        Assert.Equal((25, IdleBikeSpeed.Bakusou1), (Model.SpeedUpStock.CurrentValue, Model.SpeedState.CurrentValue.Speed));
        Watch(10);
        Model.SaveDriveState();
        Assert.Equal(20, Mileage);
        CloseScreen();
        Pass(3 * Minute);
        Restart();
        await OpenScreen();
        Assert.Equal(28, Model.SpeedUpStock.CurrentValue);
        for (var i = 0; i < 28; i++) Bus.Publish(new IdleSpeedUpTapAction());   // more than the highest gear needs
        Assert.Equal((0, IdleBikeSpeed.Bakusou3), (Model.SpeedUpStock.CurrentValue, Model.SpeedState.CurrentValue.Speed));
        CloseScreen();
        Pass(Day);
        await OpenScreen();
        Assert.Equal(30, Model.SpeedUpStock.CurrentValue);
    }

    [Fact]
    public async Task Each_can_of_fuel_brings_ten_speed_ups()
    {
        await VisitAndFinish(FirstStory);
        await OpenScreen();
        RecordStore.Instance.Change(Rider, row => row.GasolineCount = 4);
        foreach (var cans in new[] { 3, 2 }) Bus.Publish(new IdleSpeedItemRecoverAction(cans));   // only one is left for the second time
        Assert.Equal((30 + 3 * 10, 1), (Model.SpeedUpStock.CurrentValue, Rider.GasolineCount));
    }

    [Fact]
    public async Task A_video_ad_brings_thirty_speed_ups_a_few_times_a_day()
    {
        await VisitAndFinish(FirstStory);
        await OpenScreen();
        var offers = Hear(Model.SpeedRecoveryPopupRequested);
        var ads = Offer().AdsRemaining;
        for (var watched = 1; watched <= ads; watched++)
        {
            Bus.Publish(new IdleSpeedRecoveryAdCountAction());
            Assert.Equal((30 + 30 * watched, ads - watched), (Model.SpeedUpStock.CurrentValue, Offer().AdsRemaining));
        }
        Assert.Equal((false, 30 + 30 * ads), (Offer().CanWatchAd, Rider.CurrentSpeedUpCount));
        Pass(Day);
        Assert.Equal(ads, Offer().AdsRemaining);

        SpeedRecoveryOffer Offer()
        {
            Bus.Publish(new IdleSpeedRecoveryOpenAction(StaminaRecoveryOrigin.IdleTop));
            return offers[^1];
        }
    }

    [Fact]
    public async Task A_speed_up_makes_the_bike_faster_for_a_while()
    {
        await VisitAndFinish(FirstStory);
        await OpenScreen();
        Bus.Publish(new IdleSpeedUpTapAction());
        var speeds = new List<float>();
        for (var i = 0; i < 60 * 10; i++)
        {
            if (i % 60 == 0) Pass(1);
            Model.AdvanceDrive(1 / 60f);
            speeds.Add(Model.Speed.CurrentValue);
        }
        Model.SaveDriveState();
        Assert.InRange(Mileage, 11, 11.3f);
        Assert.Equal((1.5f, 1), (speeds.Max(), speeds[^1]));
    }

    [Fact]
    public async Task A_bike_that_was_slowing_down_stands_when_the_player_returns()
    {
        await VisitAndFinish(FirstStory);
        Pass(Hour);
        await OpenScreen();
        Loop.RunFor(.5f);
        Assert.NotEqual(0, Model.Speed.CurrentValue);
        CloseScreen();
        await OpenScreen();
        Loop.RunFor(.2f);
        Assert.Equal((0, IdleCharacterState.StopBikeForStageEvent), (Model.Speed.CurrentValue, Model.CharacterState.CurrentValue.State));
    }

    [Fact]
    public async Task No_speed_up_is_spent_while_the_bike_is_at_a_stop()
    {
        await VisitAndFinish(FirstStory, FirstBattle);
        Pass(Hour);
        await OpenScreen();
        Bus.Publish(new IdleSpeedUpTapAction());
        Assert.Equal((30, IdleBikeSpeed.Stop), (Model.SpeedUpStock.CurrentValue, Model.SpeedState.CurrentValue.Speed));
    }

    [Theory]
    [InlineData("1", 20)]
    [InlineData("0", 21)]
    public async Task An_answer_in_a_story_decides_which_chapter_comes_next(string flag, int chapter)
    {
        await VisitAndFinish(FirstStory, FirstBattle);
        Pass(Hour);
        var reader = await OpenScreen(new() { Answer = new(0, default, "", "", "", flag, "1") });
        Pass(10 * Minute);
        await Model.OpenStagePointAsync(Model.ChapterInfo.CurrentValue!.CurrentCourse!);
        Assert.Equal(["Stage 3", "StageClear"], reader.Seen);
        Assert.Equal(0, Mileage);
        CloseScreen();
        await OpenScreen();
        Assert.Equal(0, Mileage);
        CloseScreen();
        StageKind.Of(StageType.Idle).RecordClear(new(StageType.Idle, Boss, Ride, 1), ScoreRank.A, 1000);
        Assert.Equal(chapter, Rider.CurrentNormalChapterId);
        Assert.Equal(["None 5", "Chapter"], (await OpenScreen()).Seen);
    }

    [Fact]
    public async Task A_story_that_is_opened_after_the_end_reports_that_the_event_is_over()
    {
        await VisitAndFinish(FirstStory, FirstBattle);
        Pass(Hour);
        var reader = await OpenScreen();
        var isTold = false;
        using var _ = Model.EventEnded.Subscribe(_ => isTold = true);
        IdleEventAPI.GetEvent(Ride)!.EndDate = TimeUtility.FormatDate(TimeUtility.NowSeconds - 1);
        await Model.OpenStagePointAsync(Model.ChapterInfo.CurrentValue!.CurrentCourse!);
        Assert.True(isTold);
        Assert.Empty(reader.Seen);
    }

    [Fact]
    public async Task The_bike_waits_at_a_battle_until_it_is_won()
    {
        await VisitAndFinish(FirstStory);
        Pass(Hour);
        await OpenScreen();
        Assert.Equal((600, false, FirstBattle), (Mileage, Model.IsDriving, Model.ChapterInfo.CurrentValue!.CurrentCourse!.StageId));
        Watch(10 * Minute);
        CloseScreen();
        Pass(5 * Minute);
        StageKind.Of(StageType.Idle).RecordClear(new(StageType.Idle, FirstBattle, Ride), ScoreRank.D, 1000);
        Pass(Minute);
        await OpenScreen();
        Assert.Equal((660, true), (Mileage, Model.IsDriving));
    }

    [Fact]
    public async Task A_boss_who_is_skipped_leaves_the_bike_at_the_beginning_of_the_next_chapter()
    {
        await VisitAndFinish(FirstStory, FirstBattle, 30);
        Pass(Hour);
        await OpenScreen();
        Assert.Equal(2700, Mileage);
        StageKind.Of(StageType.Idle).RecordClear(new(StageType.Idle, Boss, Ride, 1), ScoreRank.S, 1000);
        Bus.Publish(new IdleDriveStateSaveAction());
        CloseScreen();
        await OpenScreen();
        Assert.Equal((21, 0), (Rider.CurrentNormalChapterId, Mileage));
        Reload();
        Assert.Equal(new(1, (int)ScoreRank.S, 1000, HasRankReward: true), StageKind.Of(StageType.Idle).FindBest(new(StageType.Idle, Boss, Ride, 1)));
    }

    [Fact]
    public async Task The_story_of_the_last_boss_comes_before_the_ending()
    {
        await VisitAndFinish(FirstStory);
        RecordStore.Instance.Change(Rider, row => row.CurrentNormalChapterId = 20);
        StageKind.Of(StageType.Idle).RecordClear(new(StageType.Idle, 70, Ride, 1), ScoreRank.A, 1000);
        Assert.Equal(["None 8", "Ending 13", "lap 2"], (await OpenScreen()).Seen);
    }

    [Fact]
    public async Task The_last_missing_ending_completes_the_story_chart_once()
    {
        await VisitAndFinish(FirstStory);
        foreach (var heard in (int[])[2, 4, 5]) IdleChartAPI.Clear(Ride, heard);
        foreach (var (ending, lap) in ((string, string)[])[("Ending 13 completes the chart", "lap 2, all of it"), ("Ending 13", "lap 3, all of it")])
        {
            RecordStore.Instance.Change(Rider, row => row.CurrentNormalChapterId = 20);
            StageKind.Of(StageType.Idle).RecordClear(new(StageType.Idle, 70, Ride, 1), ScoreRank.A, 1000);
            Assert.Equal([ending, lap], (await OpenScreen()).Seen[^2..]);
            CloseScreen();
        }
    }

    [Fact]
    public async Task A_muddy_bike_stands_until_it_is_washed_which_brings_fuel_once()
    {
        await VisitAndFinish(FirstStory);
        RecordStore.Instance.Change(IdleMileageAPI.Find(Ride), row => row.IsEncountBikeWashMileage = true);
        Pass(Hour);
        await OpenScreen();
        Assert.Equal((0, false, IdleCharacterState.StopBikeWash), (Mileage, Model.IsDriving, Model.CharacterState.CurrentValue.State));
        Bus.Publish(new IdleBikeWashCompleteAction());
        Assert.False(IdleMileageAPI.Find(Ride)!.IsEncountBikeWashMileage);   // is saved with the present
        Bus.Publish(new IdleBikeWashCompleteAction());
        Assert.Equal([(int)ItemType.Gasoline], Player.PlayerGiftBoxList.Where(gift => gift.ItemType == (int)ItemType.Gasoline).Select(gift => gift.ItemType));
        CloseScreen();
        Pass(Minute);
        await OpenScreen();
        Assert.Equal(60, Mileage);
    }

    [Fact]
    public async Task The_bike_can_be_washed_while_a_companion_is_leaving()
    {
        await VisitAndFinish(FirstStory);
        RecordStore.Instance.Change(IdleMileageAPI.Find(Ride), row => row.IsEncountBikeWashMileage = true);
        await OpenScreen();
        Bus.Publish(new IdleCharacterStateResetAction());
        Bus.Publish(new IdleBikeWashCompleteAction());
        Assert.Equal(IdleCharacterState.CompleteBikeWash, Model.CharacterState.CurrentValue.State);
    }

    /// <summary>Lets the bike ride on until a companion with a present appears.</summary>
    static void MeetCompanion(bool isThere)
    {
        for (var i = 0; i < 400 && Model.CharacterState.CurrentValue.State != IdleCharacterState.EnterSubCharacterForPresentItem; i++) Watch(1);
        if (isThere) Bus.Publish(new IdleCharacterStateAction(IdleCharacterState.WaitSubCharacterForPresentItem));
    }

    [Theory]
    [InlineData("a stop")]
    [InlineData("a stop, as soon as they come")]
    [InlineData("another road")]
    [InlineData("mud")]
    [InlineData("another companion")]
    [InlineData("a stop, while the player is elsewhere")]
    [InlineData("the end")]
    public async Task A_companion_hands_over_the_present_before_anything_ends_the_meeting(string what)
    {
        CharacterAPI.AddNew(IdleEventAPI.GetEvent(Ride)!.LimitedUnlockConditionValue);
        await VisitAndFinish(FirstStory);
        await OpenScreen();
        MeetCompanion(isThere: what != "a stop, as soon as they come");
        var gifts = Player.PlayerGiftBoxList.Count;
        switch (what)
        {
            case "another road":
                Model.SelectCourse(IdleContentKind.Limited);
                CloseScreen();
                await OpenScreen();
                break;
            case "a stop" or "a stop, as soon as they come":
                Model.SkipStage();
                Model.AdvanceDrive(1);
                break;
            case "mud":
                CloseScreen();
                RecordStore.Instance.Change(IdleMileageAPI.Find(Ride), row => row.IsEncountBikeWashMileage = true);
                await OpenScreen();
                break;
            case "another companion":
                Bus.Publish(new IdleBoostTimeAdRewardAction());
                break;
            case "the end":
                // An offer covers the screen.
                Bus.Publish(new IdleDrivePauseAction());
                IdleEventAPI.GetEvent(Ride)!.EndDate = TimeUtility.FormatDate(TimeUtility.NowSeconds - 1);
                Assert.True(Model.EndIfOver());
                Bus.Publish(new IdleDriveResumeAction());
                Assert.False(Model.IsDriving);
                break;
            default:
                CloseScreen();
                Pass(Hour);
                await OpenScreen();
                break;
        }
        Assert.Equal(gifts + 1, Player.PlayerGiftBoxList.Count);
        Assert.NotEqual(IdleCharacterState.WaitSubCharacterForPresentItem, Model.CharacterState.CurrentValue.State);
    }

    [Fact]
    public async Task Skipping_to_the_next_stop_earns_the_points_on_the_way_once()
    {
        await VisitAndFinish(FirstStory);
        await OpenScreen();
        Model.SkipStage();
        Assert.Equal((600, 20), (Mileage, Rider.DrivePointAcquiredCount));
        var points = Points;
        Model.SkipStage();
        Assert.Equal((600, points), (Mileage, Points));
    }

    [Fact]
    public async Task Boost_time_from_a_video_ad_counts_only_when_it_begins()
    {
        await VisitAndFinish(FirstStory);
        Pass(Hour);
        await OpenScreen();
        Bus.Publish(new IdleBoostTimeAdRewardAction());
        Finish(FirstBattle);
        CloseScreen();
        await OpenScreen();
        Model.AdvanceDrive(1);
        Assert.Equal(IdleCharacterState.EnterSubCharacterForBoostTimeFromAd, Model.CharacterState.CurrentValue.State);
        Pass(Hour);
        Model.AdvanceDrive(1);
        Model.AdvanceDrive(1);
        // The bike reaches the next stop before the companion, who then turns back.
        Assert.Equal(IdleCharacterState.EndBoostTimeEffect, Model.CharacterState.CurrentValue.State);
        Bus.Publish(new IdleCharacterStateAction(IdleCharacterState.StartStopBikeForStageEvent));
        Bus.Publish(new IdleBoostTimeEffectStartAction());
        Assert.Equal(IdleCharacterState.StartStopBikeForStageEvent, Model.CharacterState.CurrentValue.State);
        Assert.Equal((0, false), (Rider.WatchMovieRewardBoostTimeCount, Model.IsDriving));
        Finish(30);
        CloseScreen();
        await OpenScreen();
        Model.AdvanceDrive(1);
        Bus.Publish(new IdleBoostTimeEffectStartAction());
        Bus.Publish(new IdleBoostTimeStartAction());
        Assert.Equal((1, IdleCharacterState.BoostTime), (Rider.WatchMovieRewardBoostTimeCount, Model.CharacterState.CurrentValue.State));
    }

    [Fact]
    public async Task The_special_course_opens_with_its_courier_and_has_its_own_mileage()
    {
        await VisitAndFinish(FirstStory);
        Pass(Minute);
        CharacterAPI.AddNew(IdleEventAPI.GetEvent(Ride)!.LimitedUnlockConditionValue);
        await Assert.ThrowsAsync<TaskCanceledException>(() => OpenScreen(new() { ClosesGame = true }));
        CloseScreen();
        Assert.Contains("course opened", (await OpenScreen()).Seen);
        Assert.Equal(IdleContentKind.Limited, IdleCourseUtility.GetCourseType(Rider.CurrentLimitedChapterId));
        CloseScreen();
        Assert.DoesNotContain("course opened", (await OpenScreen()).Seen);
        Assert.Equal(60, Mileage);
        Model.SelectCourse(IdleContentKind.Limited);
        CloseScreen();
        Assert.Equal(["Opening 1000001", "Opening"], (await OpenScreen()).Seen);
        Pass(Minute);
        Model.AdvanceDrive(1);
        Assert.Equal((60, 60), (Mileage, IdleMileageAPI.Find(Ride)!.MileageLimited));

        IdleAPI.SetLastClear(Ride, IdleClearType.Lap, 1000001);
        CloseScreen();
        await Assert.ThrowsAsync<TaskCanceledException>(() => OpenScreen(new() { ClosesGame = true }));
        CloseScreen();
        Assert.Contains("course cleared", (await OpenScreen()).Seen);
        Assert.Equal((int)IdleContentKind.Normal, Rider.CurrentIdleMapType);
    }
}
