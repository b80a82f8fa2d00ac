using Ostra.OutGame.Event;
using Ostra.OutGame.Header;
using Ostra.Stores;
using Ostra.UI;
using Shared.Audio;
using Shared.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.OutGame;

/// <summary>Tests how a season changes the music, the stories, the menu and the title screen.</summary>
public sealed class LimitedEditionTests : GameTest
{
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

    static string Music => AudioMixerOperator.Instance.FetchLastPlayAudioClipPath(SoundCatalogue.Group.Bgm.Root);

    [Fact]
    public void A_season_changes_the_music_for_two_months_and_shows_its_story_once()
    {
        ComeOn(4, 3);
        Assert.Equal("Audio/BGM/bgm_map_spring", Music);
        Assert.Empty(LimitedStoryLister.ListOpenStories(isWatched: false));
        Assert.Single(LimitedStoryLister.ListOpenStories(isWatched: true));

        IReadOnlyList<StoryButtonEntry> replays = [];
        MapStoryStore.Instance.ButtonsReady.Subscribe(entries => replays = entries);
        EventBus.Instance.Publish(new ShowLimitedStoriesAction());
        Assert.Equal(["Limited/season_winter", "Limited/season_spring"], replays.Select(entry => entry.StoryPath));

        // The Town Run keeps its own sounds in every season.
        Assert.Equal("se_guest_attack", LimitedEditionAPI.GetCurrentEditionOf(StageType.Marathon, 1)?.SeAttackPath);

        ComeOn(6, 20);
        Assert.Equal("Audio/BGM/bgm_map", Music);
    }

    [Fact]
    public void No_two_buttons_of_the_menu_have_the_same_label_when_a_season_begins()
    {
        ComeOn(4, 3);
        foreach (var language in Enum.GetValues<Language>())
        {
            TextTables.Language = language;
            Tap<CommonButton>("_menuButton");
            WaitUntil("the menu is there", () => Find<MenuPopup>() is not null);
            string[] words =
                [.. Find<MenuPopup>()!.Node.All<CommonButton>().Select(button => button.Node.Below<Text>()?.Value ?? "").Where(word => word != "")];
            Assert.Contains(LocalizedText.Get("label-season-btn-button"), words);
            Assert.Equal(words.Distinct(), words);
            Tap((Component)Find<MenuPopup>()!.CloseButtonInput!);
            WaitUntil("the menu is gone", () => Find<MenuPopup>() is null);
            Loop.RunFor(1);
        }
    }

    [Fact]
    public void The_title_screen_no_longer_shows_a_season_that_is_over()
    {
        ComeOn(2, 20);
        TitleStore.SaveBootSettings(true);
        Restart();
        Assert.Equal("Title_winter", TitleStore.LimitedEditionTitle);
        Clock.Set("2027-6-20 21:00:00");
        Restart();
        Assert.NotEqual("Title_winter", TitleStore.LimitedEditionTitle);
    }

    [Fact]
    public void A_seasonal_raid_has_its_own_effects_around_the_boss()
    {
        const int February = 102;
        ComeOn(2, 3);
        for (var courier = 1; courier <= 15; courier++) CharacterAPI.Acquire(courier, isGacha: false, 1, sendLog: false);
        RaidAPI.GetOrCreate(February);
        RaidAPI.MarkOpeningShown(February);
        EventHomes.Open(EventKind.Raid, February);
        WaitUntil("the raid screen is there", () => Scenes.IsLoaded(SceneNames.RaidEventTop) && !LoadingScreen.Instance.IsShowing);
        Assert.Equal(3, Find<RaidEventTopUIView>()!.Node.Find("_collaborationBossEffectArea")!.Children.Count);
    }
}
