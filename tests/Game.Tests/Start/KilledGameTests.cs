/*
 * Each test plays a stretch of the game once under Watch, which notes what was heard and lets
 * KeepMoment copy the data folder at each new place. EndEverywhere then starts the game from each
 * copy, lets it run to the map and has the result compared with the undisturbed run. Whatever was
 * neither heard before the copy nor after the restart is missing.
 */
using Ostra.InGame;
using Ostra.Stores;
using Shared.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.Start;

/// <summary>Kills the game whenever something new is on the screen, and starts it again with what was saved until then.</summary>
[Trait("Kind", "sweep")]
public sealed class KilledGameTests : GameTest
{
    /// <summary>
    /// Heard holds what had been told up to the copy, and need not be told again after it.
    /// </summary>
    sealed record Moment(string Place, string Folder, string[] Heard);

    readonly DirectoryInfo _copies = Directory.CreateTempSubdirectory("fernquill-killed-");
    readonly List<Moment> _moments = [];

    /// <summary>Stories that were completed, and popups that were open for a moment.</summary>
    readonly HashSet<string> _heard = [];

    public KilledGameTests()
    {
        SkipFirstSteps();
        Loop.Run(OstraApplicationStarter.Runner.InitializeOnceAsync());
        SkipLessons();
        MarathonAPI.GetOrCreate(1);
        MarathonAPI.MarkOpeningShown(1);
    }

    /// <summary>After the last boss, everything comes at once: the first and the last story of the map, the region's end, and rewards.</summary>
    [Fact]
    public void Every_story_is_completed_and_every_reward_given_once_whenever_the_game_is_killed()
    {
        var roads = MapMasterAPI.GetStages(1, CountryType.Japan);
        var boss = roads.Last(road => (NodeKind)road.NodeType == NodeKind.Boss);
        foreach (var road in roads) StageAPI.ClearStage(road.StageId, (int)ScoreRank.A, 1000);
        StatusMapAPI.SetStayMap(CountryType.Japan, boss.MapId);
        Settings.Save();

        // The watch ends with this block, so no more moments are added while the copies are being
        // played.
        using (Watch(KeepMoment))
        {
            SceneNavigator.ChangeScene(new MapSceneContext(boss.StageId, StageCleared: true));
            Loop.RunFor(1);
            WaitForMap();
        }
        var all = _heard.Where(IsStory).ToArray();
        var rewards = Rewards();
        // Without stories and rewards in the first run the comparisons below would prove nothing.
        Assert.True(all.Length > 3 && rewards > 0);
        // The place is on both sides so that a failure names the moment. An equal number of
        // rewards means that none was lost and none given twice.
        EndEverywhere(moment => Assert.Equal((moment.Place, "", rewards), (moment.Place, Missed(all, moment), Rewards())));
    }

    [Fact]
    [Trait("Takes", "long")]
    public void Every_popup_that_waits_on_the_map_is_shown_whenever_the_game_is_killed()
    {
        foreach (var boss in new[] { CommonConstants.GetInt("first_area_boss_stage_id"), GoldPassConstants.GetInt("unlock_appeal_gold_pass_stage_id") })
        {
            StageAPI.AddStage(boss);
            StageAPI.ClearStage(boss, (int)ScoreRank.A, 1000);
        }
        StatusAPI.SetLevel(10);
        var things = StoredItems.Write([new() { ItemType = (int)ItemType.CharacterExpUpM, ItemVal = 5 }]);
        foreach (var key in new[] { SettingKeys.UnseenWebPurchases, SettingKeys.UnseenDraws, SettingKeys.HasRestoredPurchase }) Settings.Set(key, things);
        // Saved before the restart so that the next run finds these entries.
        Settings.Save();
        Restart();
        using (Watch(KeepMoment)) ComeHome();
        // The popup about checking resources only appears if the start takes long.
        var check = LocalizedText.Get("title-view-resource-check-popup-description");
        var all = _heard.Where(told => !IsStory(told) && !told.EndsWith(check, StringComparison.Ordinal)).ToArray();
        Assert.True(all.Length > 8, string.Join('\n', all));
        EndEverywhere(moment => Assert.Equal((moment.Place, ""), (moment.Place, Missed(all, moment))));
    }

    /// <summary>
    /// Works because Watch replaces slashes in popup names, which leaves them to story keys alone.
    /// </summary>
    static bool IsStory(string heard) => heard.Contains('/', StringComparison.Ordinal);

    /// <summary>
    /// If all is a, b, c, the copy had heard a and the new run hears b, the result is "c". An empty
    /// string means nothing was missed.
    /// </summary>
    string Missed(string[] all, Moment moment) => string.Join('\n', all.Except(_heard).Except(moment.Heard));

    void EndEverywhere(Action<Moment> check)
    {
        Assert.True(_moments.Count > 10);
        foreach (var moment in _moments)
        {
            StartFrom(moment.Folder);
            // Cleared for each moment, or what one run heard would hide a gap in the next. The
            // moments hold their own copies and are not affected.
            _heard.Clear();
            // The empty callback keeps no new moments, but Watch still fills _heard.
            using (Watch(_ => { })) ComeHome();
            check(moment);
        }
        // The game goes first, since it was last started from one of the folders that are deleted
        // next.
        Game.Dispose();
        _copies.Delete(recursive: true);
    }

    static void ComeHome()
    {
        Scenes.Load(SceneNames.OutGameTitle);
        TapToStart();
        ReachScene(SceneNames.OutGameMap);
        WaitForMap();
    }

    static int Rewards() => GiftBoxAPI.GetAll().Count(gift => gift.RouteId.StartsWith($"{RewardRoute.MapLapClearReward}", StringComparison.Ordinal));

    /// <summary>
    /// Scene names joined by a plus sign, then the popup, so a new popup over the same scene counts
    /// as a new place.
    /// </summary>
    static string Place => $"{string.Join('+', Scenes.All.Select(scene => scene.Name).Where(Scenes.Exists))} {Popup}";

    /// <summary>The type and the title of the top popup.</summary>
    static string Popup => Find<BasePopup>() is { } popup
        ? $"{popup.GetType().Name} {popup.Node.All<Text>().Select(text => text.Value).FirstOrDefault(text => text.Length > 9)}" : "";

    /// <param name="meet">Called with each place that has been on the screen for five frames.</param>
    CompositeDisposable Watch(Action<string> meet)
    {
        var place = "";
        var frames = 0;
        return new(
            Observable.EveryUpdate().Subscribe(_ =>
            {
                // The story key tells apart stories that play in the same scene.
                var now = $"{Place} {(Scenes.IsLoaded(SceneNames.OutGameStory) ? StoryStore.Instance.StoryKey.CurrentValue : "")}";
                (place, frames) = (now, now == place ? frames + 1 : 0);
                // Exactly 5 lets each stay through once: frames 0 to 4 are too early, 6 and later
                // are repeats.
                if (frames != 5) return;
                // Comes before meet, so that a copy made now already counts the open popup as
                // heard.
                if (Popup is { Length: > 0 } popup) _heard.Add(popup.Replace('/', ' '));
                meet(place);
            }),
            StoryStore.Instance.StoryClosed.Subscribe(_ => _heard.Add(StoryStore.Instance.StoryKey.CurrentValue)));
    }

    void KeepMoment(string place)
    {
        // Only the first visit to a place is kept, which limits the number of restarts.
        if (_moments.Exists(moment => moment.Place == place)) return;
        var copy = Path.Combine(_copies.FullName, $"{_moments.Count}");
        Copy(Files.DataFolder, copy);
        // The set is copied because it goes on growing.
        _moments.Add(new(place, copy, [.. _heard]));
    }
}
