/*
 * Sets the clock to a day in 2027 and checks what the season changes: music, stories, menu labels,
 * the title and a raid's home. ComeOn sets the date, restarts the game and waits for the map, so a
 * test can call it again to jump to another day. The title test restarts once more by itself, as
 * it needs settings saved before the start.
 */
using Ostra.OutGame.Event;
using Ostra.OutGame.Header;
using Ostra.Stores;
using Ostra.UI;
using Shared.Audio;
using Shared.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.OutGame;

/// <summary>The town in the dress of a season.</summary>
public sealed class SeasonTests : GameTest
{
    /// <summary>
    /// The clock is set before the restart, so that the game already starts on that day.
    /// </summary>
    void ComeOn(int month, int day)
    {
        Clock.Set($"2027-{month}-{day} 21:00:00");
        Restart();
        SkipFirstSteps();
        Settings.Set(SettingKeys.IsTutorialCompleted, 1);
        Scenes.Load(SceneNames.OutGameMap);
        Loop.Step(0);
        WaitForMap();
    }

    /// <summary>
    /// The path of the background music played last, which tells the dress of the map.
    /// </summary>
    static string Music => AudioMixerOperator.Instance.FetchLastPlayAudioClipPath(SoundCatalogue.Group.Bgm.Root);

    [Fact]
    public void A_season_dresses_the_town_for_two_months_and_tells_its_story_once()
    {
        // By the time the map stands, the season's story already counts as watched: none is open
        // unwatched, one is watched.
        ComeOn(4, 3);
        Assert.Equal("Audio/BGM/bgm_map_spring", Music);
        Assert.Empty(LimitedStoryLister.ListOpenStories(isWatched: false));
        Assert.Single(LimitedStoryLister.ListOpenStories(isWatched: true));

        // Subscribes before publishing, so that the entries sent in answer are caught.
        IReadOnlyList<StoryButtonEntry> replays = [];
        MapStoryStore.Instance.ButtonsReady.Subscribe(entries => replays = entries);
        EventBus.Instance.Publish(new ShowLimitedStoriesAction());
        Assert.Equal(["Limited/season_winter", "Limited/season_spring"], replays.Select(entry => entry.StoryPath));

        // What is on all the year keeps its own.
        Assert.Equal("se_guest_attack", LimitedEditionAPI.GetCurrentEditionOf(StageType.Marathon, 1)?.SeAttackPath);

        ComeOn(6, 20);
        Assert.Equal("Audio/BGM/bgm_map", Music);
    }

    [Fact]
    public void No_two_keys_of_the_menu_say_the_same_while_a_season_begins()
    {
        ComeOn(4, 3);
        foreach (var language in Enum.GetValues<Language>())
        {
            Tables.Language = language;
            Tap<CommonButton>("_menuButton");
            WaitUntil("the menu is there", () => Find<MenuPopup>() is not null);
            string[] words = [.. Find<MenuPopup>()!.Node.All<CommonButton>().Select(key => key.Node.Below<Text>()?.Value ?? "").Where(word => word != "")];
            // Shows that the season's button is on the menu, or the comparison below could pass
            // without it.
            Assert.Contains(LocalizedText.Get("label-season-btn-button"), words);
            // Fails on any repeated label, as Distinct shortens the list: A, B, A would become A,
            // B. Empty labels were left out above.
            Assert.Equal(words.Distinct(), words);
            Tap((Component)Find<MenuPopup>()!.CloseButtonInput!);
            WaitUntil("the menu is gone", () => Find<MenuPopup>() is null);
            Loop.RunFor(1);
        }
    }

    [Fact]
    public void The_title_takes_off_a_dress_whose_season_is_over()
    {
        ComeOn(2, 20);
        // Saved in February and read after the restart, so the winter title is in place before the
        // clock moves to June.
        TitleStore.SaveBootSettings(true);
        Restart();
        Assert.Equal("Title_winter", TitleStore.LimitedEditionTitle);
        Clock.Set("2027-6-20 21:00:00");
        Restart();
        Assert.NotEqual("Title_winter", TitleStore.LimitedEditionTitle);
    }

    [Fact]
    public void A_Big_Job_in_a_storm_has_air_of_its_own_around_the_boss()
    {
        const int February = 102;
        ComeOn(2, 3);
        for (var courier = 1; courier <= 15; courier++) CharacterAPI.Acquire(courier, isGacha: false, 1, sendLog: false);
        RaidAPI.GetOrCreate(February);
        // Marked before the home is opened, so that the opening counts as seen.
        RaidAPI.MarkOpeningShown(February);
        EventHomes.Open(EventKind.Raid, February);
        WaitUntil("the job's home is there", () => Scenes.IsLoaded(SceneNames.RaidEventTop) && !LoadingScreen.Instance.IsShowing);
        Assert.Equal(3, Find<RaidEventTopUIView>()!.Node.Find("_collaborationBossEffectArea")!.Children.Count);
    }
}
