using System.Numerics;
using Ostra.InGame;
using Ostra.OutGame.Map;
using Ostra.OutGame.Offers;
using Ostra.Stores;
using Ostra.Tests.UI;
using Ostra.UI;
using Shared.UI;
using ZQ.Lumenfold;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.OutGame;

/// <summary>The map celebrates what has happened since the last visit once, and only when the player can see it.</summary>
public sealed class MapCelebrationTests : GameTest
{
    const int Run = 1, Bonus = 1901;

    public MapCelebrationTests()
    {
        SkipFirstSteps();
        Loop.Run(OstraApplicationStarter.Runner.InitializeOnceAsync());
        MarathonAPI.GetOrCreate(Run);
        MarathonAPI.MarkOpeningShown(Run);
    }

    static IEnumerable<(int Stage, ClipPlayer Clips)> Spots => Find<FieldView>()?.MapView?.Nodes
        .Select(spot => (spot.StageId, ((Component)spot).Node.All<ClipPlayer>().First(clips => clips["WaitClear"] is not null))) ?? [];

    /// <returns>The animations of stages that were played until the map could be used, in order.</returns>
    static string Arrive(Action go)
    {
        var before = Find<FieldView>();
        var moved = new List<string>();
        go();
        WaitUntil("another map is there", () => Find<FieldView>() is { MapView: not null } map && map != before);
        using (Observable.EveryUpdate().Subscribe(_ =>
        {
            foreach (var (stage, clips) in Spots)
                if (clips.Current is { } clip && clip.StartsWith("Show", StringComparison.Ordinal) && clips[clip] is { Time: > 0 }
                    && !moved.Exists(line => line.StartsWith($"{stage} {clip}", StringComparison.Ordinal)))
                    moved.Add($"{stage} {clip}{(Find<LoadingScreenView>() is null ? "" : " unseen")}");
        })) WaitForMap();
        Assert.Empty(StuckAnimations.Find([Find<FieldView>()!.Node]));
        return string.Join(", ", moved);
    }

    /// <summary>The heights include the tallest figures, two characters who ride together.</summary>
    [Theory]
    [InlineData(SceneNames.OutGameMap)]
    [InlineData(SceneNames.MarathonEventMap)]
    public void Buttons_and_banners_cover_no_face_on_the_map(string map)
    {
        Scenes.Load(map);
        WaitForMap();
        foreach (var spot in Find<FieldView>()!.MapView!.Nodes.Where(spot => spot.GetMapNode().NodeType == NodeKind.Normal))
        {
            var place = ((Component)spot).Place;
            Find<MapScrollView>()!.SetForceScrollPosition(place.Position.Y);
            Loop.RunFor(.1f);
            foreach (var height in new[] { .55f, 1, 1.15f })
            {
                var face = Camera.Main!.ToScreen(place.Position + new Vector3(0, height, 0));
                Assert.DoesNotContain(Scenes.Active.Roots.SelectMany(root => root.All<Image>()),
                    image => image.Node.IsActive && image.Sprite is not null && image.Box.Contains(face, image.Node.ShownBy!));
            }
        }
    }

    [Theory]
    [InlineData(1004, "1004 ShowClear_01, 1005 ShowUnLock")]
    [InlineData(1009, "1009 ShowClear_01, 1010 ShowUnLock_01")]
    [InlineData(1010, "1010 ShowClear_01, 0 ShowUnLock, 1901 ShowUnLock")]
    [InlineData(Bonus, "1901 ShowClear_01")]
    public void A_first_clear_is_celebrated_once_and_seen_even_if_the_game_ends_on_the_way_home(int stage, string expected)
    {
        Deliver(stage == Bonus ? 1010 : stage - 1);
        Arrive(() => SceneNavigator.ChangeScene(new MapSceneContext()));
        StageAPI.ClearStage(stage, (int)ScoreRank.S, 50_000);
        StatusMapAPI.SetFirstClearNormalStage(CountryType.Japan, true);
        var before = Find<FieldView>();
        SceneNavigator.ChangeScene(new MapSceneContext(stage, StageCleared: true));
        WaitUntil("the map is drawn", () => Find<FieldView>() is { MapView: not null } map && map != before);
        Restart();
        Scenes.Load(SceneNames.OutGameTitle);
        Assert.Equal(expected, Arrive(TapToStart));
        Assert.Equal("", Arrive(() => SceneNavigator.ChangeScene(new MapSceneContext())));
    }

    [Fact]
    public void A_celebration_that_the_player_left_is_not_repeated_in_the_next_district()
    {
        Deliver(1015);
        MapAPI.SetStartStoryShown(102, true);
        StatusMapAPI.SetFirstClearNormalStage(CountryType.Japan, true);
        SceneNavigator.ChangeScene(new MapSceneContext(1015, StageCleared: true));
        WaitUntil("the celebration has begun", () => Spots.Any(spot => spot.Clips.IsPlaying(MapNodeStates.ShowClear)));
        Assert.Equal("1901 ShowUnLock", Arrive(() => MapFieldView.GoToMapOf(1010)));
    }

    [Fact]
    public void A_better_rank_is_celebrated_before_the_players_eyes()
    {
        Deliver(1005);
        Assert.Equal("1004 ShowClear_02", Arrive(() => SceneNavigator.ChangeScene(new MapSceneContext(1004, StageCleared: true, HighlightResult: true))));
    }

    [Fact]
    public void The_next_story_waits_until_the_players_popup_is_closed()
    {
        Deliver(1010);
        SceneNavigator.ChangeScene(new MapSceneContext(1010, StageCleared: true, HighlightResult: true));
        WaitUntil("the map can be seen", () => Spots.Any(spot => spot.Clips.IsPlaying(MapNodeStates.ShowRankUp)) && !LoadingScreen.Instance.IsShowing);
        var popup = Notices.TellWithClose("", "");
        Loop.RunFor(3);
        Assert.False(Scenes.IsLoaded(SceneNames.OutGameStory));
        // The story waits for the loading screen, too, which would be part of the picture behind it.
        Loop.Run(LoadingScreen.Instance.CoverAsync(() =>
        {
            popup.HideImmediately();
            return Wait.Seconds(3);
        }));
        Assert.False(Scenes.IsLoaded(SceneNames.OutGameStory));
        WaitUntil("the story begins", () => Scenes.IsLoaded(SceneNames.OutGameStory));
    }

    [Fact]
    public void The_popups_after_the_first_boss_wait_until_the_players_own_popup_is_closed()
    {
        Deliver(1010);
        MapAPI.SetStartStoryShown(101, true);
        MapAPI.SetClearStoryShown(101, true);
        SceneContextHolder<MapSceneContext>.Instance.Set(new(1010, StageCleared: true) { SourceSceneName = SceneNames.InGame });
        Scenes.Load(SceneNames.OutGameMap);
        WaitUntil("the map can be seen", () => Find<FieldView>()?.MapView is not null && !LoadingScreen.Instance.IsShowing);
        Tap((Component)ReadBefore<ShopAppealPopup>().CloseButtonInput);
        Assert.True(Says(ReadBefore<CommonPopup>(), LocalizedText.Get("map-field-view-secret-stage-popup-content")));

        static T ReadBefore<T>() where T : BasePopup
        {
            var page = Notices.TellWithClose("", "");
            Loop.RunFor(5);
            Assert.Same(page, TopPopup());
            page.HideImmediately();
            return Popup<T>();
        }
    }

    /// <summary>
    /// The player may come from the fair, from the news, or after the game was closed on the way. Players who had cleared a district before
    /// the game began to record this don't see the opening any more.
    /// </summary>
    [Theory]
    [InlineData(CountryType.America)]
    [InlineData(CountryType.Hawaii)]
    [InlineData(CountryType.Re)]
    [InlineData(CountryType.Re, 1)]
    public void The_opening_story_of_a_region_is_shown_once(CountryType region, int districtsBehind = 0)
    {
        var districts = MapMasterAPI.GetAvailableMaps(1, region);
        StageAPI.UnlockStage(MapMasterAPI.GetFirstStageIdOfCountry(region));
        foreach (var road in districts.Take(districtsBehind).SelectMany(district => MapMasterAPI.GetStagesOfMap(district.MapId)))
            StageAPI.ClearStage(road.StageId, (int)ScoreRank.S, 50_000);
        Restart();
        SkipFirstSteps();
        Loop.Run(OstraApplicationStarter.Runner.InitializeOnceAsync());
        Assert.Equal(districtsBehind > 0, StatusMapAPI.IsOpened(region));

        List<string> told = [];
        using var _ = StoryStore.Instance.StoryKey.Where(key => key.StartsWith("Opening/", StringComparison.Ordinal)).Subscribe(told.Add);
        var first = MapMasterAPI.GetFirstStageOfMap(districts[districtsBehind].MapId)!.StageId;
        for (var visit = 0; visit < 2; visit++) Arrive(() => SceneNavigator.ChangeScene(new MapSceneContext(first)));
        Assert.Equal(districtsBehind > 0 ? [] : [MapStoryStore.OpeningOf(region).Path], told);
        Assert.True(StatusMapAPI.IsOpened(region));
    }

    static void Deliver(int last)
    {
        for (var stage = 1001; stage <= last; stage++) StageAPI.ClearStage(stage, (int)ScoreRank.S, 50_000);
    }
}
