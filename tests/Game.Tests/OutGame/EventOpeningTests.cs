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
    [Theory]
    [InlineData(SceneNames.MarathonEventMap, "2027-4-5", "2027-7-5", "2027-8-20")]
    [InlineData(SceneNames.RaidEventTop, "2027-2-5", "2027-8-5", "2028-2-5")]
    [InlineData(SceneNames.IdleEventTop, "2027-3-5", "2027-6-5", "2028-3-5")]
    public void How_an_event_begins_is_told_once(string home, params string[] days)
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
                if (Scenes.IsLoaded(SceneNames.OutGameStory)) told[^1] = true;
                else if (!PopupProvider.Instance.HasPopup) continue;
                GoOn();
                quiet = 0;
            }
        }
        Assert.Equal(days.Select(day => day != days[^1]), told);
    }

    [Fact]
    public void What_an_event_is_is_explained_on_the_way_to_the_first_one_and_later_an_arrow_is_enough()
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
                explained[^1] |= Find<TutorialMessagePopup>() is not null;
                if (frame++ % 30 == 29) GoOn();
                return Scenes.IsLoaded(SceneNames.IdleEventTop) && EventBanners.IsAnyKnown;
            });
        }
        Assert.Equal([true, false], explained);
    }

    [Fact]
    public void Whoever_has_opened_something_reads_it_before_an_event_calls()
    {
        Clock.Set("2027-3-5 12:00:00");
        Restart();
        SkipFirstSteps();
        Loop.Run(OstraApplicationStarter.Runner.InitializeOnceAsync());
        MapAPI.SetStartStoryShown(101, true);
        Scenes.Load(SceneNames.OutGameMap);
        WaitUntil("the map is drawn", () => Find<MapFieldView>()?.MapView is not null);
        var page = Notices.TellWithClose("", "");
        WaitUntil("the map stands", () => MapStore.Instance.IsComplete);
        Loop.RunFor(2);
        Assert.Null(Find<TutorialMessagePopup>());
        page.HideImmediately();
        WaitUntil("the event calls", () => Find<TutorialMessagePopup>() is not null);
    }

    /// <summary>The arrow may still point there when the day is over.</summary>
    [Theory]
    [InlineData(EventKind.Marathon, 1, "2027-1-20")]
    [InlineData(EventKind.Raid, 102, "2027-2-20")]
    public void Who_never_took_part_in_an_event_isnt_led_to_its_prizes(EventKind kind, int eventId, string day)
    {
        Clock.Set($"{day} 12:00:00");
        Restart();
        SkipFirstSteps();
        Scenes.Load(SceneNames.OutGameCharacterTop);
        WaitUntil("the crew is there", () => OstraApplicationStarter.Runner.IsInitialized && !LoadingScreen.Instance.IsShowing);
        EventHomes.Open(kind, eventId);
        WaitUntil("the player is somewhere else", () => Scenes.Active.Name != SceneNames.OutGameCharacterTop);
        Assert.Equal(SceneNames.OutGameMap, Scenes.Active.Name);
    }
}
