/*
 * Moves the game's clock to days on which events run and checks what the player is shown: opening
 * stories, explanations and arrows, and where those lead who come too late. The clock is set
 * before Restart, so that the game starts on that day. Progress carries over from one restart to
 * the next within a test, which is why the first steps are skipped just once.
 */
using Ostra.OutGame.Event;
using Ostra.OutGame.Map;
using Ostra.Stores;
using Ostra.UI;
using Shared.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.OutGame;

/// <summary>Events come back several times a year, with new stories each season.</summary>
public sealed class EventOpeningTests : GameTest
{
    /// <summary>
    /// The first two days fall into openings with a story of their own, the last into one without a
    /// new story, so three days must give true, true, false.
    /// </summary>
    [Theory]
    [InlineData(SceneNames.MarathonEventMap, "2027-4-5", "2027-7-5", "2027-8-20")]
    [InlineData(SceneNames.RaidEventTop, "2027-2-5", "2027-8-5", "2028-2-5")]
    [InlineData(SceneNames.IdleEventTop, "2027-3-5", "2027-6-5", "2028-3-5")]
    public void Each_opening_story_of_an_event_is_shown_once(string home, params string[] days)
    {
        var told = new List<bool>();
        foreach (var day in days)
        {
            Clock.Set($"{day} 12:00:00");
            Restart();
            if (told.Count == 0) SkipFirstSteps();
            Loop.Run(OstraApplicationStarter.Runner.InitializeOnceAsync());
            if (told.Count == 0)
            {
                // Couriers that the player already has are left out, so none is added twice.
                var others = DataContainers.Instance.Outgame.PlayableCharacterList!.Where(courier => !CharacterAPI.IsOwned(courier.UniqId));
                foreach (var courier in others) CharacterAPI.AddNew(courier.UniqId);
            }
            Scenes.Load(SceneNames.OutGameCharacterTop);
            Loop.RunFor(1);
            SceneNavigator.OpenDeepLink(home);
            WaitUntil("the event's home is there", () => Scenes.IsLoaded(home) && !LoadingScreen.Instance.IsShowing);
            told.Add(false);
            // It begins with its logo, then comes the story, and what there is to learn before or after it.
            for (var quiet = 0; quiet < 8; quiet++)
            {
                Loop.RunFor(1);
                // A story is noted and then moved on like a popup. With neither on screen, the
                // second counts as quiet.
                if (Scenes.IsLoaded(SceneNames.OutGameStory)) told[^1] = true;
                else if (!PopupProvider.Instance.HasPopup) continue;
                GoOn();
                quiet = 0;
            }
        }
        Assert.Equal(days.Select(day => day != days[^1]), told);
    }

    [Fact]
    public void The_first_event_is_explained_and_later_ones_only_have_an_arrow()
    {
        var explained = new List<bool>();
        foreach (var day in new[] { "2027-3-5", "2027-6-5" })
        {
            Clock.Set($"{day} 12:00:00");
            Restart();
            if (explained.Count == 0) SkipFirstSteps();
            Scenes.Load(SceneNames.OutGameMap);
            explained.Add(false);
            var frame = 0;
            WaitUntil("the arrow has led to the event, and it has begun", () =>
            {
                // The message may be gone again by the time the event opens, so one sighting is
                // kept for the rest of the day's run.
                explained[^1] |= Find<TutorialMessagePopup>() is not null;
                // Moves on at every thirtieth check, the first time when frame is 29, which leaves
                // popups time to open between the taps.
                if (frame++ % 30 == 29) GoOn();
                return Scenes.IsLoaded(SceneNames.IdleEventTop) && EventBanners.IsAnyKnown;
            });
        }
        Assert.Equal([true, false], explained);
    }

    [Fact]
    public void The_event_tutorial_waits_until_the_players_popup_is_closed()
    {
        Clock.Set("2027-3-5 12:00:00");
        Restart();
        SkipFirstSteps();
        Loop.Run(OstraApplicationStarter.Runner.InitializeOnceAsync());
        MapAPI.SetStartStoryShown(101, true);
        Scenes.Load(SceneNames.OutGameMap);
        WaitUntil("the map is drawn", () => Find<MapFieldView>()?.MapView is not null);
        // Opened after the map is drawn but before it is complete, so the popup is already there
        // when the tutorial could begin.
        var page = Notices.TellWithClose("", "");
        WaitUntil("the map stands", () => MapStore.Instance.IsComplete);
        Loop.RunFor(2);
        // Two seconds after the map is complete the tutorial is still held back. Without that
        // pause the check could pass just because it came too early.
        Assert.Null(Find<TutorialMessagePopup>());
        page.HideImmediately();
        WaitUntil("the event tutorial begins", () => Find<TutorialMessagePopup>() is not null);
    }

    /// <summary>The arrow on the map may still point to an event that has ended meanwhile.</summary>
    [Theory]
    [InlineData(EventKind.Marathon, 1, "2027-1-20")]
    [InlineData(EventKind.Raid, 102, "2027-2-20")]
    public void Players_who_missed_an_event_are_not_led_to_its_prizes(EventKind kind, int eventId, string day)
    {
        Clock.Set($"{day} 12:00:00");
        Restart();
        SkipFirstSteps();
        Scenes.Load(SceneNames.OutGameCharacterTop);
        WaitUntil("the crew is there", () => OstraApplicationStarter.Runner.IsInitialized && !LoadingScreen.Instance.IsShowing);
        // Opens the home directly, as if the outdated arrow had been followed.
        EventHomes.Open(kind, eventId);
        WaitUntil("the player is somewhere else", () => Scenes.Active.Name != SceneNames.OutGameCharacterTop);
        Assert.Equal(SceneNames.OutGameMap, Scenes.Active.Name);
    }
}
