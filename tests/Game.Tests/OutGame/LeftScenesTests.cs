using System.Runtime.CompilerServices;
using Ostra.OutGame.UI.Popup;
using Ostra.OutGame.UserProfile.View;
using Ostra.Stores;
using Ostra.UI;
using Shared.UI;
using ZQ.Lumenfold;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.OutGame;

/// <summary>However long somebody plays, the memory holds at most the last of each scene and popup.</summary>
public sealed class LeftScenesTests : GameTest
{
    static readonly Action<string>[] Tour =
    [
        from => SceneNavigator.ChangeScene(new CharacterTopSceneContext(from)),
        from => SceneNavigator.ChangeScene(new CharacterDetailSceneContext(from, 1)),
        from => SceneNavigator.ChangeScene(new GachaTopSceneContext(from, 0)),
        from => SceneNavigator.ChangeScene(new ShopSceneContext(from, 0, 0, false)),
        from => SceneNavigator.ChangeScene(new MissionSceneContext(from, MissionCategory.Daily, 0)),
        from => SceneNavigator.ChangeScene(new HideoutSceneContext(from)),
        from => SceneNavigator.ChangeScene(new UserProfileSceneContext(from)),
        from => SceneNavigator.ChangeScene(new SpecialPageSceneContext(from)),
        from => SceneNavigator.ChangeScene(new SkillDeckSceneContext(from)),
        from => SceneNavigator.ChangeScene(new MiniMergeInGameSceneContext(from, 2)),
        from => SceneNavigator.ChangeScene(new MiniNutsInGameSceneContext(from, 1)),
        from => SceneNavigator.ChangeScene(new ScratchTopSceneContext(from)),
        from => SceneNavigator.ChangeScene(new InGameSceneContext(from, new StageKey(StageType.Normal, 1005), "1-5")),
        from => SceneNavigator.ChangeScene(new MapSceneContext(from, 0, false, false, null)),
    ];

    readonly List<(Type Type, WeakReference Kept)> _seen = [];

    public LeftScenesTests()
    {
        SkipFirstSteps();
        foreach (var lesson in Enum.GetValues<TutorialType>()) TutorialAPI.SetCompleted(lesson, true);
        Scenes.Load(SceneNames.OutGameMap);
        WaitForMap();
    }

    [Fact]
    public void Scenes_and_popups_that_were_left_go_from_memory()
    {
        for (var round = 0; round < 2; round++)
            foreach (var next in Tour) Visit(next);
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect();
        Assert.Empty(_seen.Where(seen => seen.Kept.IsAlive).GroupBy(seen => seen.Type).Where(kept => kept.Count() > 1).Select(kept => kept.Key.Name));
    }

    [Fact]
    public void A_scene_that_is_left_before_it_stands_leaves_no_loading_screen_behind()
    {
        var before = Scenes.Active;
        Tour[^1](before.Name);
        WaitUntil("the next map begins", () => Scenes.Active != before);
        var shop = new ShopSceneContext(SceneNames.OutGameMap, 0, 0, false);
        _ = new SceneConnect<ShopSceneContext>(SceneNames.OutGameShop, SceneConnectMode.Single, shop, Task.CompletedTask, null).ConnectAsync(TestContext.Current.CancellationToken);
        WaitUntil("the shop stands", () => Scenes.Active.Name == SceneNames.OutGameShop && !LoadingScreen.Instance.IsShowing);
    }

    [Fact]
    public void The_world_goes_on_when_a_new_day_leads_away_from_a_question_under_which_it_stands_still()
    {
        SkipFirstSteps();
        Scenes.Load(SceneNames.OutGameMap);
        WaitForMap();
        SkipQuestion.Ask("trade-item-effect-popup-skip-title", "trade-item-effect-popup-skip-description", () => { });
        WaitUntil("the world stands still", () => Time.Scale == 0);
        ErrorPopupUtility.ShowDateUpdatePopup(SceneNames.OutGameMap);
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
        Input.Type(" ");
        Loop.RunFor(.1f);
        TextField.Focused!.End();
        WaitUntil("the name is refused", () => Find<CommonPopup>() is not null);
        ErrorPopupUtility.ShowDateUpdatePopup(SceneNames.OutGameUserProfile);
        Tap<CommonButton>("_yesButton");
        WaitUntil("the title is there", () => Scenes.Active.Name == SceneNames.OutGameTitle);
        Assert.Null(Find<CommonPopup>());
    }

    // Apart, so that no variable keeps what it has seen.
    [MethodImpl(MethodImplOptions.NoInlining)]
    void Visit(Action<string> next)
    {
        var before = Scenes.Active;
        next(before.Name);
        WaitUntil("the next scene stands", () => Scenes.Active != before && !LoadingScreen.Instance.IsShowing);
        Loop.RunFor(1);
        foreach (var root in Scenes.All.SelectMany(scene => scene.Roots))
            foreach (var part in root.All<Component>(inactive: true))
                if (part is ISceneLifecycle or IPopupOperate && !_seen.Exists(seen => seen.Kept.Target == part)) _seen.Add((part.GetType(), new(part)));
    }
}
