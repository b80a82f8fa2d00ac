/*
 * Takes event screens through a player's visit: banners on the map, rankings and other popups,
 * homes, prize boxes, and what is left after an event has ended. A test brings the game to the map
 * or a box, prepares points, scores or couriers through the APIs, and then taps its way on. Scenes
 * and popups need game time to appear, so waits check both that the view is there and, where a
 * scene changes, that the loading screen is gone. For the end of an event, either the clock is
 * moved and the game restarted, or the end date is changed while the player is inside.
 */
using System.Numerics;
using Ostra.OutGame.Event;
using Ostra.OutGame.Map;
using Ostra.OutGame.TrainingStage;
using Ostra.OutGame.UI.Popup;
using Ostra.Stores;
using Ostra.UI;
using Shared.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.OutGame;

public sealed class EventScreenTests : GameTest
{
    /// <summary>
    /// Ids of the events that the tests play. They are constants because the attributes of a theory
    /// take nothing else.
    /// </summary>
    const int Raid = 2, Marathon = 1;
    /// <summary>
    /// The source noted for points that a test hands out itself.
    /// </summary>
    static readonly RewardRouteKey Gift = new(RewardRoute.Debug);

    [Fact]
    public void The_map_shows_event_banners_and_the_popups_of_events_are_filled()
    {
        SkipFirstSteps();
        CharacterAPI.Acquire(10, isGacha: false, 1, sendLog: false);
        Scenes.Load(SceneNames.OutGameMap);
        WaitForMap();
        // One banner is shown permanently, the others alternate.
        Assert.Single(Find<EventBannerAreaView>()!.Node.All<EventBannerView>(), banner => banner.Node.Above<EventBannerContentView>() is null);
        Assert.NotEmpty(Find<EventBannerAreaView>()!.Node.All<EventBannerContentView>());

        // The player's record of the raid is made before scores are stored for it.
        RaidAPI.GetOrCreate(Raid);
        EventRankings.StoreScores(EventKind.Raid, Raid, 30_000, 30_000);
        var sent = EventRankings.SendAsync(EventKind.Raid, Raid);
        // A send that fails doesn't meet this condition, so the test can't go on to a ranking
        // without the score.
        WaitUntil("the score is sent", () => sent.IsCompletedSuccessfully);
        EventPopups.OpenRanking(EventKind.Raid, Raid);
        var ranking = Popup<EventScoreRankingListPopup>();
        // More than three rows can't be the player's own entry alone.
        WaitUntil("the other players are listed", () => ranking.Node.All<EventScoreRankingListCellView>().Count() > 3);
        Loop.RunFor(2);
        Tap(ranking.Node.All<Toggle>().First(tab => tab.Node.Name == "_rangeAroundMeToggle"));
        WaitUntil("the answer is there", () => !LoadingScreen.Instance.IsShowing);
        Loop.RunFor(3);
        const int noFriends = 50005;
        // Makes the request behind the friends' tab fail with this code. It has to be set before
        // the tap that sends it.
        ExceptionSimulation.Instance.SelectedCode = noFriends;
        Tap(ranking.Node.All<Toggle>().First(tab => tab.Node.Name == "_rangeFriendToggle"));
        WaitUntil("the player is told that the friends can't be loaded", () => ErrorPopupUtility.CurrentPopup.IsAlive());
        // The rows of the former tab must be gone too, or they would pass for friends.
        Assert.Empty(ranking.Node.All<EventScoreRankingListCellView>());
        ErrorPopupUtility.Dismiss();
        Tap<CommonButton>("_rewardListButton");
        Popup<EventRewardListPopup>();
        // The rewards lie over the ranking, so this closes them, and the same button name a second
        // later closes the ranking.
        Tap<CommonButton>("_closeButton");
        Loop.RunFor(1);
        Tap<CommonButton>("_closeButton");
        Loop.RunFor(1);

        foreach (var kind in (EventKind[])[EventKind.Marathon, EventKind.Raid, EventKind.Idle])
        {
            // The raid is event 2 here, while the other two kinds are asked for with id 1.
            EventPopups.OpenBonus(kind, kind == EventKind.Raid ? Raid : 1);
            Popup<EventBonusPopup>();
            Tap<CommonButton>("_closeButton");
            Loop.RunFor(1);
        }
        EventPopups.OpenStories(EventKind.Marathon, Marathon);
        Popup<PreviewEventStoryPopup>();
        Tap(Find<PreviewEventStoryListCellView>()!);
        Loop.RunFor(1);
        // The preview begins with the logo: present after one second, gone after seven.
        Assert.NotNull(Find<EventLogoAnimation>());
        Loop.RunFor(6);
        Assert.Null(Find<EventLogoAnimation>());
    }

    /// <summary>A swipe and the click after it must not be taken for a series of quick taps.</summary>
    [Fact]
    public void An_event_banner_can_be_clicked_right_after_a_swipe()
    {
        EnterMap();
        Loop.RunFor(2);
        var banners = Find<EventBannerSlideBoxController>()!;
        var middle = banners.Box.MiddleOnScreen;
        var clicks = 0;
        // Counts selections, so the test notices a swipe taken for a click as well as a click that
        // was swallowed.
        banners.OnSelectEvent.Subscribe(_ => clicks++);
        Input.PressAt(0, middle);
        // One frame passes between press and release, so the two arrive in different frames. The
        // release is 40 to the left of the press, which makes it a swipe.
        Loop.Step(1 / 60f);
        Input.ReleaseAt(0, middle - new Vector2(40, 0));
        Loop.RunFor(.4f);
        TapAt(middle);
        Assert.Equal(1, clicks);
    }

    /// <summary>
    /// Goes to the prize box twice, since coming back to the home and entering again must work as
    /// well. The Idle event has no box in this test and ends at its home.
    /// </summary>
    [Theory]
    [InlineData(EventKind.Raid, SceneNames.RaidEventTop, SceneNames.RaidEventGachaTop)]
    [InlineData(EventKind.Marathon, SceneNames.MarathonEventMap, SceneNames.MarathonEventGachaTop)]
    [InlineData(EventKind.Idle, SceneNames.IdleEventTop, null)]
    public void The_banner_leads_to_the_events_home_and_that_to_its_prize_box(EventKind kind, string home, string? box)
    {
        EnterMap();
        for (var courier = 1; courier <= 15; courier++) CharacterAPI.Acquire(courier, isGacha: false, 1, sendLog: false);
        RaidAPI.GetOrCreate(Raid);
        // Counts the raid's opening as seen, so that it doesn't get between the banner and the
        // home.
        RaidAPI.MarkOpeningShown(Raid);
        Scenes.Load(SceneNames.OutGameMap);
        WaitForMap();
        // Looked up anew at each call, because the banners alternate and the one found earlier may
        // have moved away.
        EventBannerView? Banner() => Find<EventBannerAreaView>()!.Node.All<EventBannerView>().FirstOrDefault(banner => IsInFront(banner, kind));
        WaitUntil("the banner is there", () => Banner() is not null);
        Tap(Banner()!);
        WaitUntil("the event's home is there", () => Scenes.IsLoaded(home) && !LoadingScreen.Instance.IsShowing);
        if (box is null) return;
        // The home of a Marathon event is a map itself and needs the longer wait before its
        // buttons are used.
        if (kind == EventKind.Marathon) WaitForMap();
        Loop.RunFor(2);
        Tap<CommonButton>("_boxGachaButton");
        WaitUntil("its prize box is there", () => Scenes.IsLoaded(box) && Find<BoxGachaTopMainView>() is not null && !LoadingScreen.Instance.IsShowing);
        Loop.RunFor(2);
        Tap<CommonButton>("_backButton");
        WaitUntil("the event's home is there again", () => Scenes.IsLoaded(home) && !LoadingScreen.Instance.IsShowing);
        if (kind == EventKind.Marathon) WaitForMap();
        Loop.RunFor(2);
        Tap<CommonButton>("_boxGachaButton");
        WaitUntil("the prize box is there again", () => Scenes.IsLoaded(box) && Find<BoxGachaTopMainView>() is not null && !LoadingScreen.Instance.IsShowing);
        Loop.RunFor(2);
        // The event ends while the player is there.
        var end = TimeUtility.FormatDate(TimeUtility.NowSeconds - 1);
        var page = Scenes.Active;
        if (kind == EventKind.Raid) RaidMasterAPI.GetRaidBase(Raid)!.EndDate = end;
        else MarathonMasterAPI.GetMarathonEntity(1)!.EndDate = end;
        Tap<CommonButton>("_backButton");
        WaitUntil("the player leaves", () => Scenes.Active != page && !LoadingScreen.Instance.IsShowing);
        // Before, the same button led back to the event's home. Now that the event is over, it
        // must lead to the map.
        Assert.Equal(SceneNames.OutGameMap, Scenes.Active.Name);
    }

    /// <summary>Whether this is the event's banner and it can be tapped. Of several that alternate, only one can.</summary>
    static bool IsInFront(EventBannerView banner, EventKind kind) =>
        banner.Node.All<Image>().First(image => image.Node.Name == "_banner").Sprite == ResourceLoader.LoadEventBanner(kind, kind == EventKind.Raid ? Raid : 1)
        && (banner.Node.Above<EventBannerSlideBoxController>() is not { } box || Math.Abs(box.Box.Corners()[0].X - banner.Box.Corners()[0].X) < .2f);

    [Fact]
    public void Ranking_rewards_are_in_the_gift_box_after_the_event()
    {
        EnterMap();
        RaidAPI.GetOrCreate(Raid);
        // Noted, and the game is closed before it is sent.
        EventRankings.StoreScores(EventKind.Raid, Raid, 1_000_000_000, 1_000_000_000);
        // Comes after the score is stored and before the restart, so the next start finds an ended
        // event with a score still unsent.
        Clock.Set("2027-1-3 12:00:00");
        Restart();
        SkipFirstSteps();
        Scenes.Load(SceneNames.OutGameMap);
        WaitUntil("the rewards are there", () => RaidAPI.IsTotalScoreRankRewardReceived(Raid));
        var gifts = GiftBoxAPI.GetReceivable().Where(gift => gift.RouteId.StartsWith("RaidEvent", StringComparison.Ordinal)).ToList();
        // The score of a billion is meant to take first place, so the gifts must be as many as the
        // rewards for rank 1 on all boards of the raid together.
        Assert.Equal(RankingBoards.Of(EventKind.Raid, Raid).Sum(board => board.RewardsOf(1).Count()), gifts.Count);
        Assert.Equal(500, gifts.Max(gift => gift.Amount));
    }

    [Fact]
    public void After_its_end_an_event_leads_to_its_prize_box()
    {
        EnterMap();
        for (var courier = 1; courier <= 15; courier++) CharacterAPI.Acquire(courier, isGacha: false, 1, sendLog: false);
        // Enough for two draws at 100 points each, with 50 left over. The check after the draw
        // relies on these numbers.
        EventPoints.Add(EventKind.Raid, Raid, 250, Gift);
        Clock.Set("2027-1-3 12:00:00");
        Restart();
        SkipFirstSteps();
        Scenes.Load(SceneNames.OutGameTrainingStage);
        WaitUntil("the banner is there", () => Find<TrainingStageEventBannerCellView>() is not null && !LoadingScreen.Instance.IsShowing);
        // Waits two seconds, then moves through the slides with half a second between them until
        // none is left. Without slides the body doesn't run.
        for (Loop.RunFor(2); Find<TutorialSlidePopup>() is not null; Loop.RunFor(.5f)) GoOn();
        Tap(Find<TrainingStageEventBannerCellView>()!);
        WaitUntil("the box is there", () => Find<BoxGachaTopMainView>() is not null && !LoadingScreen.Instance.IsShowing);
        Popup<CommonPopup>();
        GoOn();
        Loop.RunFor(1);
        Tap<BoxGachaPlayButton>("_playMultipleGachaButton");
        // Has to be set before the draw is confirmed, since the prizes are drawn after that.
        Dice.Shared.Seed(2);   // no top prize
        Tap((Component)Popup<BoxGachaPlayConfirmPopup>().YesButtonInput);
        // The result view is there while the prizes are still being revealed. It is finished when
        // the skip button has gone.
        WaitUntil("the prizes are out", () => Find<BoxGachaResultMainView>() is not null && Find<CommonButton>("_skipButton") is null);
        // 250 points less two draws at 100 leave 50, and the history has a row for both.
        Assert.Equal((50, 2), (EventPoints.Of(EventKind.Raid, Raid).CurrentValue, BoxGachaHistoryAPI.GetAll().Count));
        Tap<CommonTextButton>("_backButton");
        WaitUntil("the box is there again", () => Find<BoxGachaTopMainView>() is not null);
        Loop.RunFor(2);
        // The popup from the first visit must not come again on the way back from the results.
        Assert.Null(Find<CommonPopup>());
        // The popup doesn't send players to an event that has ended.
        Tap<BoxGachaPlayButton>("_playSingleGachaButton");
        Assert.Contains(Popup<BoxGachaPlayConfirmPopup>().Node.All<Text>(),
            text => text.Value.EndsWith("The next one brings new points!", StringComparison.Ordinal));
        Tap<CommonButton>("_closeButton");
        Loop.RunFor(1);
        Tap<CommonButton>("_backButton");
        WaitUntil("the map is there", () => Scenes.IsLoaded(SceneNames.OutGameMap));
    }

    /// <summary>
    /// Draws until the main prizes are gone, looks at the help and both lineups, then resets the
    /// box and checks that the second one is full.
    /// </summary>
    [Theory]
    [InlineData(EventKind.Raid, Raid, 2)]
    [InlineData(EventKind.Marathon, Marathon, 1)]
    public void A_prize_box_is_emptied_and_the_next_one_opened(EventKind kind, int eventId, int boxId)
    {
        SkipFirstSteps();
        var box = new PrizeBoxEvent(kind, eventId, boxId);
        box.GoToBox();
        WaitUntil("the game has started", () => OstraApplicationStarter.Runner.IsInitialized);
        // Added after the game has started, as the points belong to the running game's data. At
        // 100 points a prize they pay for 1,000 prizes.
        EventPoints.Add(kind, eventId, 100_000, Gift);
        WaitUntil("the box is there", () => BoxGachaStore.Instance.AllSlots.CurrentValue.Count > 0);
        Loop.RunFor(2);
        BoxGachaResultMainView? result = null;
        // Runs until no slot that counts towards a reset remains. Other slots may still hold
        // prizes then.
        for (var draws = 0; BoxGachaStore.Instance.RemainingSlots.CurrentValue.Any(slot => slot.Content.IsResetTarget); draws++)
        {
            // The first draw starts from the box, the later ones from the result screen, where the
            // button has another name.
            Tap(Find<BoxGachaPlayButton>(draws == 0 ? "_playMultipleGachaButton" : "_replayGachaButton")!);
            var confirm = Popup<BoxGachaPlayConfirmPopup>();
            // Read before the confirmation, because the yes button spends the points.
            var before = EventPoints.Of(kind, eventId).CurrentValue;
            Tap((Component)confirm.YesButtonInput);
            var former = result;
            // After a replay the former result may still be found, so the wait asks for a
            // different view whose reveal has ended.
            WaitUntil("the prizes are out", () => (result = Find<BoxGachaResultMainView>()) is not null && result != former
                && Find<CommonButton>("_skipButton") is null);
            // The price follows the number of prizes really drawn: 10 prizes take 1,000 points. A
            // last draw from a nearly empty box may bring fewer.
            Assert.Equal(before - 100 * BoxGachaStore.Instance.LastDrawn.CurrentValue.Count, EventPoints.Of(kind, eventId).CurrentValue);
        }
        Popup<CommonPopup>();
        GoOn();
        Loop.RunFor(1);
        Tap<CommonTextButton>("_backButton");
        WaitUntil("the box is there again", () => Find<BoxGachaTopMainView>() is not null);
        Loop.RunFor(2);
        Tap<CommonButton>("_helpButton");
        Popup<HelpPopup>();
        Tap<CommonButton>("_closeButton");
        Loop.RunFor(1);
        Tap<CommonButton>("_openAllLineupButton");
        Popup<GachaAllRewardDetailPopup>();
        Tap<CommonButton>("_closeButton");
        Loop.RunFor(1);
        Tap<CommonButton>("_openCurrentLineupButton");
        Popup<GachaCurrentRewardDetailPopup>();
        Tap<CommonButton>("_resetButton");
        Tap((Component)Popup<CommonPopup>().YesButtonInput!);
        Loop.RunFor(1.5f);
        // Closes whatever popups follow the reset, however many there are.
        while (Find<CommonPopup>() is not null)
        {
            GoOn();
            Loop.RunFor(1);
        }
        var store = BoxGachaStore.Instance;
        // The lap is now 2, and as many slots remain as the box has in total, so nothing has been
        // drawn from it yet.
        Assert.Equal((2, store.AllSlots.CurrentValue.Count), (store.Lap.CurrentValue, store.RemainingSlots.CurrentValue.Count));
    }

    [Theory]
    [InlineData(SceneNames.OutGameLotteryTop)]
    [InlineData(SceneNames.IdleEventTop)]
    public void A_screen_that_has_closed_says_so_and_leads_back_to_the_map(string screen)
    {
        Clock.Set("2027-2-5 0:00:00");   // the raffle is running, but no Night Ride
        EnterMap();
        // Switches the raffle off after the data is loaded. For the Idle event it is the date
        // above that keeps it closed.
        DataContainers.Instance.Outgame.ParameterList!.Find(row => row.Keyword == "lottery_enable_function")!.Number = 0;
        Connect(screen);
        // Gives null until the popup has a button, which keeps the wait going.
        TapWhenReady(() => Find<CommonPopup>()?.Node.All<CommonButton>().FirstOrDefault());
        WaitUntil("the map is there", () => Scenes.Active.Name == SceneNames.OutGameMap);
    }
}
