/*
 * Changes scenes in a headless game and checks what is left behind: objects in memory, the loading
 * screen, popups or a stopped time scale. The constructor brings each test to the map with the
 * first steps and lessons skipped. A test then starts a change and lets the game go on with
 * WaitUntil or Loop.RunFor before it asserts. The memory test walks through Tour with Visit, which
 * fills _seen with weak references.
 */
using System.Runtime.CompilerServices;
using Ostra.OutGame.UI.Popup;
using Ostra.OutGame.UserProfile.View;
using Ostra.Stores;
using Ostra.UI;
using Shared.UI;
using ZQ.Lumenfold;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.OutGame;

public sealed class SceneChangeTests : GameTest
{
    /// <summary>
    /// The map has to stay last: it closes the round where the constructor began, and another test
    /// takes it as Tour[^1].
    /// </summary>
    static readonly Action[] Tour =
    [
        () => SceneNavigator.ChangeScene(new CharacterTopSceneContext()),
        () => SceneNavigator.ChangeScene(new CharacterDetailSceneContext(1)),
        () => SceneNavigator.ChangeScene(new GachaTopSceneContext(0)),
        () => SceneNavigator.ChangeScene(new ShopSceneContext(0, 0, false)),
        () => SceneNavigator.ChangeScene(new MissionSceneContext(MissionCategory.Daily, 0)),
        () => SceneNavigator.ChangeScene(new HideoutSceneContext()),
        () => SceneNavigator.ChangeScene(new UserProfileSceneContext()),
        () => SceneNavigator.ChangeScene(new SpecialPageSceneContext()),
        () => SceneNavigator.ChangeScene(new SkillDeckSceneContext()),
        () => SceneNavigator.ChangeScene(new MiniMergeInGameSceneContext(2)),
        () => SceneNavigator.ChangeScene(new MiniNutsInGameSceneContext(1)),
        () => SceneNavigator.ChangeScene(new ScratchTopSceneContext()),
        () => SceneNavigator.ChangeScene(new InGameSceneContext(new StageKey(StageType.Normal, 1005), "1-5")),
        () => SceneNavigator.ChangeScene(new MapSceneContext()),
    ];

    /// <summary>
    /// Holds the objects weakly, as strong references would keep alive the very things whose
    /// collection is tested.
    /// </summary>
    readonly List<(Type Type, WeakReference Kept)> _seen = [];

    public SceneChangeTests()
    {
        SkipFirstSteps();
        SkipLessons();
        Scenes.Load(SceneNames.OutGameMap);
        WaitForMap();
    }

    /// <summary>However long somebody plays, the memory holds at most the last of each scene and popup.</summary>
    [Fact]
    public void Closed_scenes_and_popups_are_garbage_collected()
    {
        // Two rounds, so that each scene of the tour is opened at least twice and an older copy
        // could show up beside the newer one.
        for (var round = 0; round < 2; round++)
            foreach (var next in Tour) Visit(next);
        // The first collection queues objects with finalizers, and the second can free them once
        // those have run.
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect();
        // One living object per type is allowed. If the shop views of both rounds were alive,
        // their group would count 2 and the type's name would be reported.
        Assert.Empty(_seen.Where(seen => seen.Kept.IsAlive).GroupBy(seen => seen.Type).Where(kept => kept.Count() > 1).Select(kept => kept.Key.Name));
    }

    [Fact]
    public void A_scene_that_is_left_before_it_is_set_up_leaves_no_loading_screen_behind()
    {
        var before = Scenes.Active;
        Tour[^1]();
        // Waits only until the active scene changes, not until the loading screen has gone, so
        // that the shop comes while the map may still be setting up.
        WaitUntil("the next map begins", () => Scenes.Active != before);
        var shop = new ShopSceneContext(0, 0, false);
        var way = new SceneConnect<ShopSceneContext>(SceneNames.OutGameShop, SceneConnectMode.Single, shop, Task.CompletedTask, null);
        _ = way.ConnectAsync(TestContext.Current.CancellationToken);
        WaitUntil("the shop stands", () => Scenes.Active.Name == SceneNames.OutGameShop && !LoadingScreen.Instance.IsShowing);
    }

    [Fact]
    public void A_page_opened_just_before_the_scene_changes_does_not_hide_the_loading_screen_early()
    {
        SceneNavigator.OpenSubScene(new UserProfileSceneContext());
        Loop.RunFor(.1f);
        SceneNavigator.ChangeScene(new ShopSceneContext(0, 0, false));
        // Without this wait, the next one could succeed at once, before the change has even
        // brought up the loading screen.
        WaitUntil("the loading screen is shown", () => LoadingScreen.Instance.IsBetweenScenes);
        WaitUntil("the loading screen has gone", () => !LoadingScreen.Instance.IsBetweenScenes);
        // If the opened page had taken the loading screen away early, the shop would not be active
        // yet.
        Assert.Equal(SceneNames.OutGameShop, Scenes.Active.Name);
    }

    /// <summary>This happens when the player returns to the hideout while a tab opens it again.</summary>
    [Fact]
    public void Two_scenes_that_take_the_loading_screen_away_at_the_same_time_both_go_on()
    {
        var screen = LoadingScreen.Instance;
        Loop.Run(screen.ShowAsync(LoadingScreenKind.Animation, default));
        // Both calls start before either is waited for, so they overlap. A failed or cancelled one
        // never counts as completed successfully.
        Task[] both = [screen.HideAsync(default, LoadingScreenKind.Animation), screen.HideAsync(default, LoadingScreenKind.Animation)];
        WaitUntil("both go on", () => both.All(hide => hide.IsCompletedSuccessfully));
        Assert.False(screen.IsShowing);
    }

    [Fact]
    public void A_late_error_in_a_scene_that_was_left_is_not_shown()
    {
        var answer = new TaskCompletionSource();
        var listeners = EventBus.Listeners;
        // Keeps the usual listeners and adds one that stays pending until the test completes the
        // answer, so the scene's request is still open when it is left.
        EventBus.Listeners = bus =>
        {
            listeners!(bus);
            bus.RegisterAsync<OpenScratchTopAction>((_, _) => answer.Task);
        };
        SceneNavigator.ChangeScene(new ScratchTopSceneContext());
        WaitUntil("the cards are asked for", () => Scenes.Active.Name == SceneNames.OutGameScratchLotteryTop);
        Loop.RunFor(1);
        // Puts the usual listeners back before the shop opens, so that the pending one isn't
        // registered again.
        EventBus.Listeners = listeners;
        SceneNavigator.ChangeScene(new ShopSceneContext(0, 0, false));
        WaitUntil("the shop stands", () => Scenes.Active.Name == SceneNames.OutGameShop && !LoadingScreen.Instance.IsShowing);
        // The error comes only when the shop stands. The second after it gives a popup the time to
        // appear, or its absence would prove nothing.
        answer.SetException(new InvalidOperationException("too late"));
        Loop.RunFor(1);
        Assert.Null(Find<CommonPopup>());
    }

    [Fact]
    public void Time_runs_again_after_a_new_day_has_closed_a_popup_that_paused_it()
    {
        EnterMap();
        SkipQuestion.Ask("trade-item-effect-popup-skip-title", "trade-item-effect-popup-skip-description", () => { });
        // Makes sure that time really stands still, as a scale of 1 at the end would otherwise say
        // nothing.
        WaitUntil("time is paused", () => Time.Scale == 0);
        ErrorPopupUtility.ShowDateUpdatePopup();
        Tap<CommonButton>("_yesButton");
        WaitUntil("the title is there", () => Scenes.Active.Name == SceneNames.OutGameTitle);
        Assert.Equal(1, Time.Scale);
    }

    [Fact]
    public void A_new_day_also_leads_away_from_a_name_that_was_refused()
    {
        Tap<CommonButton>("_menuButton");
        Tap<CommonButton>("_profileButton");
        WaitUntil("the profile is there", () => Find<UserProfilePlayerStatusView>() is not null && !LoadingScreen.Instance.IsShowing);
        Loop.RunFor(1);
        Tap<CommonButton>("_renameButton");
        // A lone space is the name that gets refused. The refusal has to be open before the popup
        // of the new day comes, so that two popups are there at once.
        Input.Type(" ");
        Loop.RunFor(.1f);
        TextField.Focused!.End();
        WaitUntil("the name is refused", () => Find<CommonPopup>() is not null);
        ErrorPopupUtility.ShowDateUpdatePopup();
        Tap<CommonButton>("_yesButton");
        WaitUntil("the title is there", () => Scenes.Active.Name == SceneNames.OutGameTitle);
        Assert.Null(Find<CommonPopup>());
    }

    // A method of its own, so that no local variable keeps the objects alive.
    [MethodImpl(MethodImplOptions.NoInlining)]
    void Visit(Action next)
    {
        // Compares the scene itself and not its name, so a new scene of the same name counts as a
        // change too.
        var before = Scenes.Active;
        next();
        WaitUntil("the next scene stands", () => Scenes.Active != before && !LoadingScreen.Instance.IsShowing);
        Loop.RunFor(1);
        // Includes inactive parts, as hidden popups can be kept in memory as well. A part that
        // outlives several scenes is added once, so it isn't mistaken for a second copy.
        foreach (var root in Scenes.All.SelectMany(scene => scene.Roots))
            foreach (var part in root.All<Component>(inactive: true))
                if (part is ISceneLifecycle or IPopupOperate && !_seen.Exists(seen => seen.Kept.Target == part)) _seen.Add((part.GetType(), new(part)));
    }
}
