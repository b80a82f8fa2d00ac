/*
 * Plays the game's map screens without a window and checks what a player would see, tap and pay
 * there. A test first prepares progress, then brings up the map with EnterMap or by a scene change
 * of its own, sends taps and swipes, and runs frames until a condition holds. Results are read
 * from the objects on screen and from the stores, which are shared static state, so progress has
 * to be set before the scene that displays it is loaded. TapSpot turns a stage id into a tap, and
 * OfferTeaOnASlowLine prepares purchases whose answer arrives late.
 */
using System.Numerics;
using Ostra.OutGame.Header;
using Ostra.OutGame.Map;
using Ostra.OutGame.Stage;
using Ostra.OutGame.TeamRank;
using Ostra.OutGame.UI.Popup;
using Ostra.Stores;
using Ostra.Tests.UI;
using Ostra.UI;
using Shared.Audio;
using Shared.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.OutGame;

/// <summary>
/// Two kinds of waiting occur here: WaitUntil is for a state whose frame is not known beforehand,
/// Loop.RunFor lets a fixed stretch of game time pass. Find gives null when nothing matches, so a
/// lookup without a wait before it relies on the object being there already.
/// </summary>
public sealed class HomeMapTests : GameTest
{
    /// <summary>
    /// Projects the spot's place in the world through the main camera and taps that point of the
    /// screen. It does not scroll, so the spot must already be in view, and First throws if the map
    /// has no node with this id.
    /// </summary>
    static void TapSpot(int stageId)
    {
        // The position is read only after this pause, because a spot or camera that still moved
        // between reading and tapping would make the tap miss.
        Loop.RunFor(.5f);
        var spot = Find<MapFieldView>()!.MapView!.Nodes.First(node => node.StageId == stageId);
        TapAt(Camera.Main!.ToScreen(((Component)spot).Place.Position));
    }

    /// <summary>
    /// Clearing the stages through StageAPI goes past the map, so the opening story of map 101 is
    /// still owed when the player arrives there with its last stage cleared.
    /// </summary>
    [Fact]
    public void A_map_that_was_cleared_before_its_opening_story_was_shown_plays_both_stories()
    {
        SkipFirstSteps();
        Loop.Run(OstraApplicationStarter.Runner.InitializeOnceAsync());
        for (var stage = 1001; stage <= 1010; stage++) StageAPI.ClearStage(stage, (int)Ostra.InGame.ScoreRank.S, 50_000);
        // A player who closes the game during a story sees it again next time.
        var told = new List<(string Story, bool IsBeginningNoted)>();
        // The record is read inside the subscription, at the moment a story begins. Read after the
        // wait, it would give the same answer for both stories and hide when the opening one was
        // noted.
        using var _ = StoryStore.Instance.StoryKey.Where(key => key.StartsWith("Map/", StringComparison.Ordinal))
            .Subscribe(key => told.Add((key, MapAPI.GetMapRecord(101)!.IsShownStartStory)));
        SceneNavigator.ChangeScene(new MapSceneContext(1010, StageCleared: true));
        var frame = 0;
        WaitUntil("both stories have begun", () =>
        {
            // Moves the story on at the 30th, 60th and 90th check and so on, since a story waits
            // for the player and the second one cannot begin before the first has ended.
            if (frame++ % 30 == 29) GoOn();
            return told.Count > 1;
        });
        // The list also fixes the order: the opening story begins while it is not yet noted as
        // shown, and it is noted by the time the clear story begins.
        Assert.Equal([("Map/101_start", false), ("Map/101_clear", true)], told);
    }

    [Fact]
    public void The_map_does_not_jump_after_its_first_frame()
    {
        SkipFirstSteps();
        Loop.Run(OstraApplicationStarter.Runner.InitializeOnceAsync());
        for (var stage = 1001; stage <= 1007; stage++) StageAPI.ClearStage(stage, (int)Ostra.InGame.ScoreRank.S, 50_000);
        SceneNavigator.ChangeScene(new MapSceneContext());
        WaitUntil("the map is drawn", () => Find<MapFieldView>() is { MapView: not null });
        // Taken as soon as the map view exists, before WaitForMap lets more frames pass. The
        // comparison below has no tolerance, so even a small correction of the camera fails.
        var place = Camera.Main!.Place.Position;
        WaitForMap();
        Assert.Equal(place, Camera.Main!.Place.Position);
    }

    /// <summary>An offer that opened now would count as seen, though the loading screen covers it at once.</summary>
    [Fact]
    public void Nothing_opens_unasked_while_the_player_is_leaving_the_map()
    {
        EnterMap();
        SceneNavigator.ChangeScene(new CharacterTopSceneContext());
        // This task completes once the screen is free for something that opens by itself, so it
        // has to stay pending for the whole change of scene.
        var free = FreeScreen.WaitAsync(default);
        WaitUntil("the next page is there", () =>
        {
            // Asserting inside the condition tests each check along the way; a look at the end
            // alone could not tell when the task was completed.
            Assert.False(free.IsCompleted);
            return Scenes.IsLoaded(SceneNames.OutGameCharacterTop);
        });
    }

    [Fact]
    public void The_end_of_a_region_names_the_regions_that_still_have_stages_to_play()
    {
        EnterMap();
        var isles = MapMasterAPI.GetStages(1, CountryType.Hawaii);
        // Other kinds of node on the road are passed over; only normal and boss stages are cleared
        // here.
        foreach (var road in isles.Where(road => (NodeKind)road.NodeType is NodeKind.Normal or NodeKind.Boss))
        {
            StageAPI.UnlockStage(road.StageId);
            StageAPI.ClearStage(road.StageId, (int)Ostra.InGame.ScoreRank.A, 50_000);
        }
        SkipRunOpenings();
        // The story at the region's end was already shown.
        MapLapAPI.SetAllClearStoryShown(1, true, CountryType.Hawaii);
        // The old view can still be found while the next map loads, so it is kept to tell the two
        // apart.
        var home = Find<MapFieldView>();
        MapFieldView.GoToMapOf(isles.Last(road => road.NodeType == (int)NodeKind.Boss).StageId);
        WaitUntil("the Warm Isles are there", () => Find<MapFieldView>() is { MapView: not null } field && field != home);
        WaitForMap();
        // The node with stage id 0 stands for the end of the region. It has to be scrolled into
        // view first, as TapSpot taps wherever the node happens to be.
        Find<MapScrollView>()!.SetForceScrollPosition(((Component)Find<MapFieldView>()!.MapView!.Nodes.First(node => node.StageId == 0)).Place.Position.Y);
        TapSpot(0);
        WaitUntil("the end of the region is explained", () => Find<CommonPopup>() is not null);
        // EndsWith allows just one name after the colon, so a finished region listed there would
        // fail. The name holds a non-breaking space, which an ordinal comparison does not treat as
        // a plain one.
        Assert.Contains(Find<CommonPopup>()!.Node.All<Text>(),
            text => text.Value.EndsWith("Still waiting for their post:\nOld\u00a0Harbour", StringComparison.Ordinal));
    }

    [Fact]
    public void The_parts_of_the_ground_leave_no_seam()
    {
        EnterMap();
        // Sorting by the lower edge puts neighbouring parts next to each other, which the pairing
        // below depends on.
        var ground = Find<MapFieldView>()!.Node.All<Picture>().Where(part => part.Node.Parent!.Name == "Ground")
            .Select(part => part.Bounds).OrderBy(part => part.Min.Y).ToArray();
        // A single part would give no pairs, and Assert.All passes on an empty list.
        Assert.True(ground.Length > 1);
        // The value is the overlap of two neighbours: a part that ends at 10.05 under one that
        // starts at 10.00 gives .05 and passes. A gap gives a negative number and fails, as does
        // an overlap above .1.
        Assert.All(ground.Zip(ground.Skip(1)), pair => Assert.InRange(pair.First.Max.Y - pair.Second.Min.Y, .02f, .1f));
    }

    [Fact]
    public void The_map_glides_on_without_a_stop_when_it_is_let_go()
    {
        EnterMap();
        var camera = Find<MapCameraView>()!.Place;
        Find<ScrollArea>()!.Offset = new(0, 300);
        Input.PressAt(0, new(320, 500));
        List<float> heights = [];
        for (var frame = 0; frame < 100; frame++)
        {
            // The finger moves 6 pixels down per frame, from 500 to 446 in frame 9, and is lifted
            // at that same point, so the release itself adds no movement.
            if (frame < 10) Input.MoveTo(0, new(320, 500 - 6 * frame));
            else Input.ReleaseAt(0, new(320, 446));
            Loop.Step(1 / 60f);
            heights.Add(camera.Position.Y);
        }
        // A hundred heights give 99 steps. Leaving out the first five skips the start of the drag
        // but keeps its last frames, so the change from dragging to gliding is covered too.
        var steps = heights.Zip(heights.Skip(1), (from, to) => to - from).Skip(5).ToArray();
        // A map that stands still would pass the comparison below, since zero follows zero within
        // its limits. There, a step of .1 may be followed by anything from .09 to .1011.
        Assert.True(steps[0] > .05f);
        // Each step is a little shorter than the one before, even where the map moves by less than a pixel.
        Assert.All(steps.Zip(steps.Skip(1)), pair => Assert.InRange(pair.Second, pair.First * .9f, pair.First * 1.01f + .0001f));
    }

    /// <summary>Balloons rise from the banners of events, which hang just below the name.</summary>
    [Fact]
    public void No_balloon_of_an_event_covers_the_name_of_the_district()
    {
        EnterMap();
        var name = Find<Text>("_mapNameText")!;
        // A long name reaches far enough to the side to stand above the balloon; the first
        // assertion makes sure that it does.
        name.Value = "Allée des Cordiers";
        Loop.RunFor(.5f);
        var letters = OverlappingTexts.OnScreen(name.Node, name.CoveredArea);
        var balloon = Find<Text>("new")!.Node.Parent!;
        var (min, max) = OverlappingTexts.OnScreen(balloon, balloon.Box!.Rect);
        Assert.True(letters.Max.X > min.X, "the balloon is beside the name, so this test shows nothing");
        // Screen heights grow upwards, so the top of the balloon must not rise above the lower
        // edge of the letters.
        Assert.InRange(max.Y, 0, letters.Min.Y);
    }

    [Fact]
    [Trait("Kind", "sweep")]
    public void No_stage_on_the_map_takes_the_taps_of_its_neighbour()
    {
        SkipFirstSteps();
        Loop.Run(OstraApplicationStarter.Runner.InitializeOnceAsync());
        // Maps with the same ResourceMapId are visited once, as a further visit would show the
        // same resource again.
        foreach (var map in Enum.GetValues<CountryType>().SelectMany(country => MapMasterAPI.GetAvailableMaps(1, country)).DistinctBy(map => map.ResourceMapId))
        {
            var before = Find<MapFieldView>();
            SceneNavigator.ChangeScene(new MapSceneContext(MapMasterAPI.GetFirstStageOfMap(map.MapId)!.StageId));
            WaitUntil($"map {map.MapId} is there", () => Find<MapFieldView>() is { MapView: not null } field && field != before);
            Loop.RunFor(.5f);
            // Looks through what lies under the centre of each spot and takes the first hit that
            // belongs to any spot. If a neighbour covers the centre, that neighbour comes first
            // and the comparison fails.
            Assert.All(Find<MapFieldView>()!.MapView!.Nodes.Cast<MapNodeBaseView>(), spot => Assert.Equal(spot,
                Input.NodesAt(Camera.Main!.ToScreen(spot.Place.Position)).Select(met => met.Above<MapNodeBaseView>()).First(met => met is not null)));
        }
    }

    [Fact]
    public void A_tap_on_the_open_stage_shows_its_details_and_leads_into_it()
    {
        EnterMap();
        var stamina = StaminaStore.Instance.Stamina.CurrentValue;
        // Stage 1001 has not been cleared, so 1002 is still locked and a tap on it must open
        // nothing.
        TapSpot(1002);
        Loop.RunFor(1);
        Assert.Null(Find<StageDetailPopup>());

        TapSpot(1001);
        WaitUntil("the details are there", () => Find<StageDetailPopup>() is not null);
        Loop.RunFor(1);
        // Found before the tap because the text is followed until it is destroyed. It already
        // shows the stamina that will be left, one less than now, and must keep showing that after
        // the payment.
        var price = Find<Text>("_afterStaminaCountText")!;
        Tap<CommonButton>("_yesButton");
        WaitUntil("the road is paid for", () => StaminaStore.Instance.Stamina.CurrentValue < stamina);
        // The displayed stamina must not drop a second time.
        while (price.IsAlive())
        {
            Assert.Equal($"{stamina - 1}", price.Value);
            Loop.Step(1 / 60f);
        }
        ReachScene(SceneNames.InGame);
        // Checked again in the stage, so a second charge during the change of scene would be
        // noticed.
        Assert.Equal(stamina - 1, StaminaStore.Instance.Stamina.CurrentValue);
    }

    [Fact]
    public void A_new_team_rank_reached_in_the_details_of_a_stage_is_celebrated_there()
    {
        EnterMap();
        // With these couriers the recommended team differs from the present one, so accepting it
        // can lift the team to a new rank.
        foreach (var courier in new[] { 2, 3, 4 }) CharacterAPI.Acquire(courier, false, 0, false);
        TapSpot(1001);
        WaitUntil("the details are there", () => Find<StageDetailPopup>() is not null);
        Loop.RunFor(1);
        Tap<CommonButton>("_recommendDeckButton");
        WaitUntil("the player is asked to confirm", () => Find<CommonPopup>() is not null);
        Loop.RunFor(1);
        Tap((Component)Find<CommonPopup>()!.YesButtonInput);
        WaitUntil("the new rank is shown", () => Find<TeamRankPopup>() is not null);
    }

    [Fact]
    public void A_stage_can_only_be_started_with_enough_stamina()
    {
        EnterMap();
        // Uses up exactly what the player has, which leaves 0.
        EventBus.Instance.Publish(new UseStaminaAction(StaminaStore.Instance.Stamina.CurrentValue, 1001));
        TapSpot(1001);
        WaitUntil("the details are there", () => Find<StageDetailPopup>() is not null);
        Loop.RunFor(1);
        Tap<CommonButton>("_yesButton");
        WaitUntil("more tea is offered", () => Find<StaminaRecoveryPopup>() is not null);
        Loop.RunFor(1);
        // Offering tea is not enough: the stage must not have been requested behind the offer
        // either.
        Assert.False(IsAskedFor(SceneNames.InGame));
        Tap((Component)Find<StaminaRecoveryPopup>()!.CloseButtonInput!);
        EventBus.Instance.Publish(new AddStaminaAction(1));
        // Gives the offer time to close and the details underneath time to take up the new count,
        // which the next assertion reads from the screen.
        Loop.RunFor(1.5f);
        Assert.Equal("1", Find<Text>("_currentStaminaCountText")!.Value);
        Tap<CommonButton>("_yesButton");
        ReachScene(SceneNames.InGame);
        Assert.Equal(0, StaminaStore.Instance.Stamina.CurrentValue);
    }

    /// <summary>
    /// Returns with the stamina offer open and answers to the stamina request held back until the
    /// caller calls Release. In between, a test can act while the payment is under way.
    /// </summary>
    HeldResponses OfferTeaOnASlowLine()
    {
        var line = new HeldResponses(BackendConnection.Handler);
        // The wrapper goes in before the map is entered, so later requests pass through it;
        // nothing is held until Hold names a path.
        BackendConnection.Handler = line;
        EnterMap();
        Loop.Run(new BackendStore().BuyAsync("fernquill.gems.3", "t", default));
        Loop.Run(GameApi.Instance.FetchUserInformation());
        // Comes after the gems are bought and the user information is fetched, as those calls are
        // run to their end and must get their answers.
        line.Hold("/api/sp");
        StaminaRecoveryPopup.Open(0, 0, StaminaRecoveryOrigin.Header);
        Loop.RunFor(1);
        return line;
    }

    [Fact]
    public void Stamina_that_was_paid_for_arrives_even_if_the_player_has_left_the_screen()
    {
        var line = OfferTeaOnASlowLine();
        var stamina = StatusAPI.GetStaminaCount();
        Tap<CommonTextButton>("_coinButton");
        WaitUntil("it is being paid", () => line.HasAnswer);
        // The player leaves after the answer has come but before it is handed on, so the screen
        // that asked is gone when the stamina arrives.
        SceneNavigator.ChangeScene(new LotteryTopSceneContext());
        WaitUntil("the raffle is there", () => Scenes.IsLoaded(SceneNames.OutGameLotteryTop));
        Loop.RunFor(1);
        line.Release();
        WaitUntil("the tea is there", () => StatusAPI.GetStaminaCount() == stamina + CommonConstants.GetInt("coin_recovery_stamina_value"));
    }

    [Fact]
    public void Repeated_taps_while_buying_stamina_buy_it_once()
    {
        var line = OfferTeaOnASlowLine();
        var stamina = StatusAPI.GetStaminaCount();
        var button = Find<CommonTextButton>("_coinButton")!;
        Tap(button);
        WaitUntil("it is being paid", () => line.HasAnswer);
        Loop.RunFor(1.5f);
        line.Release();
        // Taps on while the button exists and no loading screen is up. It ends only when both are
        // gone, so a purchase started by a late tap would be finished before the count is
        // compared.
        WaitUntil("the offer is gone", () =>
        {
            if (LoadingScreen.Instance.IsShowing) return false;
            if (button.IsAlive()) Tap(button);
            return !button.IsAlive() && !LoadingScreen.Instance.IsShowing;
        });
        // A second purchase would add the constant twice and fail here.
        Assert.Equal(stamina + CommonConstants.GetInt("coin_recovery_stamina_value"), StatusAPI.GetStaminaCount());
    }

    [Fact]
    public void An_ad_gives_stamina_and_counts_for_the_day()
    {
        EnterMap();
        var stamina = StatusAPI.GetStaminaCount();
        StaminaRecoveryPopup.Open(0, 0, StaminaRecoveryOrigin.Header);
        Loop.RunFor(1);
        Tap<CommonTextButton>("_movieButton");
        WaitUntil("the offer is gone", () => Find<StaminaRecoveryPopup>() is null);
        // Comparing both values as a pair shows them together on failure; the count for the day
        // must be exactly 1.
        Assert.Equal((stamina + CommonConstants.GetInt("ad_reward_recovery_stamina_value"), 1),
            (StatusAPI.GetStaminaCount(), StaminaStore.GetAdRecoveryCountToday()));
    }

    [Fact]
    public void Players_with_a_pass_get_more_stamina_without_an_ad()
    {
        EnterMap();
        // Without a pass only the button with the film is there; after the pass is activated the
        // two change places.
        Assert.Equal((true, false), Buttons());
        VipPassStore.Instance.Activate(2);
        EventBus.Instance.Publish(new RequestVipPassSetAction());
        Assert.Equal((false, true), Buttons());

        static (bool Film, bool Free) Buttons()
        {
            var popup = StaminaRecoveryPopup.Open(0, 0, StaminaRecoveryOrigin.SkipConfirm);
            Loop.RunFor(1);
            var buttons = (Find<CommonTextButton>("_movieButton") is not null, Find<CommonTextButton>("_skipMovieButton") is not null);
            // The popup has to be gone before the next call, or its buttons could be found instead
            // of the new ones.
            popup.HideImmediately();
            Loop.RunFor(.5f);
            return buttons;
        }
    }

    [Fact]
    public void An_empty_place_of_the_team_leads_to_the_deck_and_back_to_the_same_stage()
    {
        EnterMap();
        TapSpot(1001);
        WaitUntil("the details are there", () => Find<StageDetailDeckContentView>() is not null);
        Loop.RunFor(1);
        // Several places share this name, and Last picks the final one in the tree.
        Tap(Find<StageDetailDeckContentView>()!.Node.All<CommonButton>().Last(button => button.Node.Name == "_notSetThumbViews"));
        WaitUntil("the deck is there", () => DeckStore.Instance.ReturnInfo is not null);
        Assert.Equal(1001, DeckStore.Instance.ReturnInfo!.StageId);
    }

    [Fact]
    public void A_stage_cleared_with_rank_S_can_be_skipped_as_often_as_tickets_and_stamina_allow()
    {
        EnterMap();
        StageAPI.ClearStage(1001, (int)Ostra.InGame.ScoreRank.S, 30_000);
        StageSkipStore.Instance.AddTickets(10);
        var stamina = StaminaStore.Instance.Stamina.CurrentValue;
        // The stage was cleared while the map was already open, so the scene is loaded again to
        // show it as cleared.
        Scenes.Load(SceneNames.OutGameMap);
        Loop.RunFor(.5f);
        WaitForMap();
        TapSpot(1001);
        WaitUntil("the details are there", () => Find<StageDetailPopup>() is not null);
        Loop.RunFor(1);
        // The stage is skipped with the team that is shown, as its couriers count for missions.
        Tap<Button>("next");
        Loop.RunFor(1);
        Tap<CommonButton>("_skipButton");
        // Skipping has to store the team on display, here the second, as the one in use.
        Assert.Equal(2, StatusAPI.GetUseDeckId());
        WaitUntil("it is asked how often", () => Find<SkipClockConfirmPopup>() is not null);
        // Ten skip tickets are enough for three times.
        Tap<CommonButton>("_plus10Button");
        Tap((Component)Find<SkipClockConfirmPopup>()!.YesButtonInput);
        WaitUntil("the rewards are shown", () => Find<SkipClockResultPopup>() is not null);
        // Three skips take three tickets and one stamina each: of ten tickets 10 - 9 = 1 is left,
        // too few for a fourth.
        Assert.Equal((1, stamina - 3), (StageSkipStore.Instance.SkipTicketCount.CurrentValue, StaminaStore.Instance.Stamina.CurrentValue));
    }

    [Fact]
    public void The_first_tap_at_the_title_starts_the_game_even_if_a_new_day_has_begun()
    {
        EnterMap();
        SceneNavigator.ChangeScene(new TitleSceneContext());
        WaitUntil("the title is there", () => Scenes.IsLoaded(SceneNames.OutGameTitle) && !Scenes.IsLoaded(SceneNames.OutGameMap));
        // The day changes while the title is showing, so what was loaded before the tap dates from
        // the day before.
        Clock.Ahead += TimeSpan.FromDays(1);
        TapToStart();
        ReachScene(SceneNames.OutGameMap);
        Assert.False(ErrorPopupUtility.CurrentPopup.IsAlive());
    }

    [Fact]
    public void A_new_player_is_led_into_the_first_stage()
    {
        SkipFirstSteps();
        // SkipFirstSteps leaves a player who has finished the tutorial, so the status is set back
        // to the step that plays the first stage.
        RecordStore.Instance.Change(StatusAPI.GetStatus(), status => status.TutorialStatus = (int)TutorialStep.TutorialStage);
        Scenes.Load(SceneNames.OutGameTutorialMap);
        WaitForMap();
        TapSpot(1001);
        WaitUntil("an arrow points at the start", () => Find<TutorialArrowPopup>() is not null);
        Loop.RunFor(3);
        Tap<CommonButton>("_yesButton");
        ReachScene(SceneNames.InGame);
    }

    /// <summary>
    /// Here the status stays as SkipFirstSteps leaves it, and the tutorial map must pass the player
    /// on without a tap.
    /// </summary>
    [Fact]
    public void Players_who_have_finished_the_tutorial_go_on_to_the_whole_map()
    {
        SkipFirstSteps();
        Scenes.Load(SceneNames.OutGameTutorialMap);
        ReachScene(SceneNames.OutGameMap);
    }

    [Fact]
    public void Clearing_a_stage_unlocks_the_next_one_on_the_map()
    {
        EnterMap();
        // Kept so that the wait can tell when the old map is destroyed; otherwise TapSpot could
        // hit the one that is about to go.
        var before = Find<MapFieldView>()!;
        StageAPI.ClearStage(1001, (int)Ostra.InGame.ScoreRank.A, 12_000);
        StatusMapAPI.SetFirstClearNormalStage(CountryType.Japan, true);
        SceneNavigator.ChangeScene(new MapSceneContext(1001, true, false, null));
        WaitUntil("the map is another one", () => !before.IsAlive());
        WaitForMap();
        TapSpot(1002);
        WaitUntil("the details are there", () => Find<StageDetailPopup>() is not null);
    }

    /// <summary>
    /// The waits are the check here: the test passes once the old map is gone and another is ready.
    /// </summary>
    [Fact]
    public void Another_district_can_be_chosen_from_the_list_of_regions()
    {
        EnterMap();
        var before = Find<MapFieldView>()!;
        Tap<CommonButton>("_mapSelectButton");
        Tap<CommonButton>("_cellButton");
        WaitUntil("the districts are there", () => Find<SelectMapButton>() is not null);
        Loop.RunFor(1);
        Tap(Find<SelectMapButton>("map_01")!);
        WaitUntil("the map is another one", () => !before.IsAlive());
        WaitForMap();
    }

    [Fact]
    public void The_button_for_the_official_site_appears_as_soon_as_there_is_an_address()
    {
        EnterMap();
        Tap<CommonButton>("_openButton");
        Assert.Null(Find<OfficialPageButtonView>());
        EventBus.Instance.Publish(new ShowOfficialUrlAction("https://fernquill.test"));
        // No frame runs after the event, so the button has to appear while the event is being
        // published. If it is missing, the name is null and the comparison fails.
        Assert.Equal("_officialSiteButton", Find<OfficialPageButtonView>()?.Node.Name);
    }

    [Fact]
    public void Escape_closes_the_event_tray_even_when_it_is_full()
    {
        // The clock is set before the restart so that the game starts on a day with enough events
        // to fill the tray.
        Clock.Set("2027-3-20 12:00:00");
        Restart();
        EnterMap();
        Tap<CommonButton>("_openButton");
        Loop.RunFor(.5f);
        var sheet = Find<CommonButton>("dim")!;
        // Makes sure that the tray really covers the middle of the sheet behind it; otherwise the
        // test would not show the full case.
        Assert.NotSame(sheet.Node, Input.NodeAt(sheet.Box.MiddleOnScreen));
        Press(Key.Escape);
        Assert.False(sheet.Node.IsActive);
    }

    [Fact]
    public void A_swipe_moves_the_map_even_if_it_begins_on_a_stage()
    {
        EnterMap();
        Loop.RunFor(.5f);
        var camera = Camera.Main!;
        var spot = (Component)Find<MapFieldView>()!.MapView!.Nodes[0];
        var before = camera.Place.Position.Y;
        var at = camera.ToScreen(spot.Place.Position);
        Input.PressAt(0, at);
        // Ten frames of 20 pixels pull the map down by 200, which moves the camera up.
        for (var i = 1; i <= 10; i++)
        {
            Input.MoveTo(0, at - new Vector2(0, 20 * i));
            Loop.Step(1 / 60f);
        }
        Input.ReleaseAt(0, at - new Vector2(0, 200));
        Loop.RunFor(1);
        Assert.True(camera.Place.Position.Y > before + 1.5f);
        Assert.Null(Find<StageDetailPopup>());
    }

    [Fact]
    public void A_tap_on_a_stage_that_rolls_by_only_stops_the_map()
    {
        SkipFirstSteps();
        Loop.Run(OstraApplicationStarter.Runner.InitializeOnceAsync());
        for (var stage = 1001; stage <= 1008; stage++) StageAPI.ClearStage(stage, (int)Ostra.InGame.ScoreRank.S, 50_000);
        Scenes.Load(SceneNames.OutGameMap);
        WaitForMap();
        // A drag of 15 pixels per frame, or 900 per second, leaves the map rolling after the
        // release.
        Input.PressAt(0, new(320, 400));
        for (var i = 1; i <= 10; i++)
        {
            Input.MoveTo(0, new(320, 400 + 15 * i));
            Loop.Step(1 / 60f);
        }
        Input.ReleaseAt(0, new(320, 550));
        Loop.RunFor(.1f);
        var camera = Camera.Main!;
        // Takes the spot nearest to height 500 while the map still rolls, so the tap lands on a
        // stage and not on empty ground.
        var spot = Find<MapFieldView>()!.MapView!.Nodes.Cast<Component>().MinBy(node => MathF.Abs(camera.ToScreen(node.Place.Position).Y - 500))!;
        TapAt(camera.ToScreen(spot.Place.Position));
        var stopped = camera.Place.Position;
        Loop.RunFor(1);
        Assert.Equal(stopped, camera.Place.Position);
        Assert.Null(TopPopup());
        // The second tap proves that the spot does react, so the first one opened nothing only
        // because the map was moving. Which popup opens depends on the spot, hence the base type.
        TapAt(camera.ToScreen(spot.Place.Position));
        Popup<BasePopup>();
    }

    [Fact]
    public void A_full_jar_of_gems_can_be_bought_from_the_map_and_makes_room_for_the_next()
    {
        EnterMap();
        SkipLessons();
        // With a birth date on record, the purchase is not interrupted by the question for the
        // player's age.
        StatusAPI.SetBirthDate("199001");
        var jar = BankStore.Instance.View!;
        // Counts in the amount that one event saves and rounds up: for a jar of 100 filled by 30,
        // saved runs through 0, 30, 60 and 90, which makes four events.
        for (var saved = 0; saved < jar.Saving!.FreeCoin; saved += jar.AddSavingAmount) EventBus.Instance.Publish(new AddBankSavingAction());
        var gems = CurrencyWalletStore.Instance.TotalCoin.CurrentValue;
        Tap<CommonButton>("_arrowButton");
        Tap<CommonButton>("_bankButton");
        Tap((Component)Popup<BankPopup>().PurchaseButtonInput);
        Popup<PurchaseDiaCompletePopup>();
        Assert.Equal(($"{gems:N0}", $"{gems + jar.Saving.TotalCoin:N0}"), (Find<Text>("_preAmount")!.Value, Find<Text>("_afterAmount")!.Value));
        Assert.Equal((gems + jar.Saving.TotalCoin, jar.BankRankId + 1), (CurrencyWalletStore.Instance.TotalCoin.CurrentValue, BankStore.Instance.View!.BankRankId));
    }

    [Fact]
    public void Gifts_are_collected_all_at_once()
    {
        EnterMap();
        GiftBoxStore.Put([.. Enumerable.Range(1, 5).Select(i => new GiftItemDto(new(ItemType.OstraCoin, 100 * i), new(RewardRoute.Compensation, i), ""))]);
        var before = CurrencyWalletStore.Instance.OstraCoin.CurrentValue;
        Tap<CommonButton>("_giftBoxButton");
        Tap<CommonButton>("_yesButton");
        WaitUntil("the player is told", () => Find<ReceivedItemPopup>() is not null);
        // The five gifts hold 100 + 200 + 300 + 400 + 500 = 1500 coins.
        Assert.Equal(before + 1500, CurrencyWalletStore.Instance.OstraCoin.CurrentValue);
        Assert.Equal(0, GiftBoxStore.Instance.UnreceivedCount.CurrentValue);
    }

    [Fact]
    public void Gifts_that_have_to_wait_say_why()
    {
        EnterMap();
        StatusAPI.SetTrainingBoost(true, TimeUtility.FormatDate(TimeUtility.Now));
        GoldPassAPI.Purchase(1, 30);
        EmblemAPI.Add(1);
        LotteryStore.Instance.Initialize(false, TimeUtility.Now);
        ItemAmount[] full = [new(ItemType.Lottery, 200, "0"), new(ItemType.CollectingItem, 500, "1")];
        // These two items are not put into the gift box by hand. What the player has no room for
        // must end up there, which the count at the end relies on.
        ItemAcquisitionActions.NotifyAcquired(full, new(RewardRoute.MissionDailyReward, 1));
        ItemAmount[] gifts =
        [
            new(ItemType.Emblem, 2, "1"), new(ItemType.GoldPass, 2, "1"), new(ItemType.PremiumPlayerPass, 1, "2"), new(ItemType.TrainingBoost, 1),
        ];
        GiftBoxStore.Put([.. gifts.Select(gift => new GiftItemDto(gift, new(RewardRoute.Compensation, 1), "A gift"))]);
        Tap<CommonButton>("_giftBoxButton");
        Loop.RunFor(2);
        var notes = GiftBoxStore.Instance.BuildList(GiftBoxTab.Unreceived).Select(gift => gift.Note).Distinct();
        // Four gifts and two overflowing items need six different notes, as Distinct merges equal
        // ones. Looking for a space counts only notes of more than one word.
        Assert.Equal(gifts.Length + full.Length, notes.Count(note => note.Contains(' ')));
    }

    [Fact]
    public void Each_option_changes_what_it_names_and_stays_set_after_a_restart()
    {
        var sliders = new[] { "_bgmVolumeSlider", "_seVolumeSlider", "_voiceVolumeSlider" };
        var toggles = new[] { "_vibrationToggle", "_staminaFullAnnounceToggle", "_infoExistsAnnounceToggle", "_dataSharingToggle" };
        Settings.Set(SettingKeys.IsAgeOverSixteen, 1);    // younger players have no option to share data
        EnterMap();
        OpenOptions();
        // The sliders are set to a quarter, a half and three quarters, so two that were mixed up
        // would show in the volumes.
        foreach (var (i, slider) in sliders.Index()) TapAt(Find<Slider>(slider)!.Box.PointOnScreen(new(.25f * (i + 1), .5f)));
        var volumes = string.Join(' ', sliders.Select(slider => $"{Find<Slider>(slider)!.Value:0.00}"));
        Assert.Equal(volumes, Volumes());
        foreach (var toggle in toggles)
        {
            if (Find<Toggle>(toggle) is not { } found) continue;    // vibration is only offered if the device has it
            var before = Saved();
            Tap(found);
            // Compares the saved values by position and expects a change only at the tapped
            // toggle, so one that also changes another setting fails.
            Assert.Equal([toggle], toggles.Where((_, i) => Saved()[i] != before[i]));
        }
        Tap(Find<TabStrip>("_hintSpeeds")!.Node.All<Toggle>()[1]);
        Assert.Equal(HintDisplaySpeedType.Slow, OptionAPI.GetHintDisplaySpeed());
        var saved = Saved();
        var shown = Shown();
        var usageData = File.ReadAllText(Files.Path("analytics.log"));

        Restart();
        Scenes.Load(SceneNames.OutGameTitle);
        TapToStart();
        WaitForMap();
        Assert.Equal(volumes, Volumes());
        Assert.Equal(saved, Saved());
        OpenOptions();
        Assert.Equal(shown, Shown());
        // Restoring the options and showing them again must not write anything further to the
        // usage log.
        Assert.Equal(usageData, File.ReadAllText(Files.Path("analytics.log")));

        static void OpenOptions()
        {
            Tap<CommonButton>("_menuButton");
            Tap<CommonButton>("_settingButton");
            WaitUntil("the options are there", () => Find<OptionPopup>() is not null);
            Loop.RunFor(1);
        }

        // Reads the volumes from the mixer, so the test sees what is applied to the sound and not
        // just where the sliders stand.
        static string Volumes() => string.Join(' ', new[] { SoundCatalogue.Group.Bgm.Root, SoundCatalogue.Group.Se.Root, SoundCatalogue.Group.Voice.Root }
            .Select(group => $"{AudioMixerOperator.Instance.GetMixerVolume(group):0.00}"));
        // The order must match that of the toggles array, because the two are compared by index.
        static bool[] Saved() =>
        [
            OptionAPI.IsVibrationEnabled(), OptionAPI.IsStaminaFullAnnounceEnabled(), OptionAPI.IsInfoExistsAnnounceEnabled(),
            Analytics.IsAttributionEnabled(),
        ];
        // A toggle that the device does not offer adds an empty text, which is the same before and
        // after the restart.
        string Shown() => string.Join(' ', sliders.Select(slider => $"{Find<Slider>(slider)!.Value:0.00}")
            .Concat(toggles.Select(toggle => $"{Find<Toggle>(toggle)?.On}")).Append($"{Find<TabStrip>("_hintSpeeds")!.Current}"));
    }

    [Fact]
    public void The_special_celebration_of_an_area_also_tells_the_map_when_it_is_over()
    {
        EnterMap();
        // Makes map 1 count as the special area, so that its celebration is the one played below.
        DataContainers.Instance.Outgame.ParameterList!.Find(row => row.Keyword == "hokkaido_map_id")!.Number = 1;
        var map = MapStore.Instance;
        foreach (var (kind, shown) in new[] { (MapEventKind.Clear, map.ClearStoryShown), (MapEventKind.AreaClear, map.LapClearStoryShown) })
        {
            var isAnswered = false;
            var frame = 0;
            // Subscribed before the scene opens so that the signal cannot be missed; the
            // subscription ends with each turn of the loop.
            using var answer = shown.Subscribe(_ => isAnswered = true);
            SceneNavigator.OpenSubScene(new MapEffectSceneContext(kind, 1, 1, false, 101, null));
            WaitUntil("the celebration is over", () =>
            {
                if (++frame % 60 == 0) GoOn();
                // Waits for the scene to be unloaded as well, or the second celebration would open
                // over the first.
                return isAnswered && !Scenes.IsLoaded(SceneNames.OutGameMapEffect);
            });
        }
    }

    [Fact]
    public void The_first_purchase_of_gems_asks_for_the_players_age()
    {
        EnterMap();
        Tap<CommonButton>("_purchaseAllButton");
        Tap<CommonButton>("_input");
        WaitUntil("the age is asked for", () => Find<AgeInputPopup>() is not null);
        Find<TextField>()!.Focus();
        Input.Type("199002");
        // The first yes leads to a confirmation, which has to be ticked before the second yes
        // registers the age.
        Tap<CommonButton>("_yesButton");
        Tap<Toggle>("_isConfirmTgl");
        Tap<CommonButton>("_yesButton");
        WaitUntil("it is registered", () => Find<CommonPopup>() is not null);
        Tap<CommonButton>("_closeButton");
        WaitUntil("the products are there again", () => Find<AgeInputPopup>() is null);

        // Make the packs contain something besides gems.
        foreach (var gems in DataContainers.Instance.Outgame.IapProductList!.ToArray())
            DataContainers.Instance.Outgame.IapProductDetailList!.Add(new() { IapId = gems.IapId, ItemType = (int)ItemType.OstraCoin, ItemVal = 500 });
        Assert.Equal("320 paid + 320 free", Find<Text>("_diaAmountText")!.Value);
        // The same button asked for the age before; now that it is registered, the tap leads to
        // the purchase.
        Tap<CommonButton>("_input");
        WaitUntil("the player is thanked", () => Find<PurchaseDiaCompletePopup>() is not null);
        // The 320 paid and 320 free gems make 640, which is the whole balance, as the player had
        // none before.
        Assert.Equal(640, CurrencyWalletStore.Instance.TotalCoin.CurrentValue);
        // The popup shows the pack that the player chose.
        Assert.Equal(ResourceLoader.LoadItemThumb256Sprite("item_gems_03"), Find<Image>("_diaImage")!.Sprite);
        Tap<CommonButton>("_closeButton");
        WaitUntil("the rest is shown", () => Find<ReceivedItemCellView>() is not null);
        Assert.Equal("×500", Find<ReceivedItemCellView>()!.Node.All<Text>().First(text => text.Value.Contains("500")).Value);
    }
}
