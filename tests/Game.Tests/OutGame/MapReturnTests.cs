using Ostra.InGame;
using Ostra.InGame.UI;
using Ostra.InGame.View;
using Ostra.OutGame.Map;
using Ostra.OutGame.Stage;
using Ostra.UI;
using Shared.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.OutGame;

/// <summary>After a stage, the map must look exactly as it does when it is opened directly.</summary>
[Trait("Kind", "sweep")]
public sealed class MapReturnTests : GameTest
{
    /// <summary>The last stage before the boss, the boss, and any other; won, won twice, or given up the second time.</summary>
    [Theory]
    [InlineData(1004, "win")]
    [InlineData(1004, "win win")]
    [InlineData(1004, "win leave")]
    [InlineData(1009, "win leave")]
    [InlineData(1010, "win leave")]
    public void A_map_looks_the_same_after_a_stage_as_when_it_is_opened_directly(int stage, string rides)
    {
        SkipFirstSteps();
        Settings.Set(SettingKeys.IsTutorialCompleted, 1);
        Loop.Run(OstraApplicationStarter.Runner.InitializeOnceAsync());
        for (var before = 1001; before < stage; before++) StageAPI.ClearStage(before, (int)ScoreRank.A, 1000);
        StatusAPI.SetEnableReview(false);
        SkipLessons();
        // After the first boss an arrow leads to the Town Run.
        MarathonAPI.GetOrCreate(1);
        MarathonAPI.MarkOpeningShown(1);
        GoToMap();
        Assert.True(Loop.Run(StageGate.EnterAsync(new StageKey(StageType.Normal, stage), "")));
        foreach (var (time, ride) in rides.Split(' ').Index())
        {
            if (time > 0) Tap<CommonTextButton>("_retryButton");
            WaitUntil("the stage has started", () =>
            {
                RefuseHelp();
                return Find<ResultView>() is null && Find<PuzzleView>() is not null && BoardModel.Instance.IsInputEnabled;
            });
            // Wait for the entrance of a boss, and close tutorials.
            for (var second = 0; second < 8; second++)
            {
                Loop.RunFor(1);
                RefuseHelp();
            }
            if (ride == "win") Win();
            else EventBus.Instance.Publish(new GameOverMessage(GameEndReason.Escape));
        }
        Tap<CommonTextButton>(rides.EndsWith("win", StringComparison.Ordinal) ? "_nextButton" : "_goMapButton");
        WaitUntil("the map is there", () => Scenes.IsLoaded(SceneNames.OutGameMap));
        WaitForMap();
        var returned = Look();
        GoToMap();
        Assert.Equal(Look(), returned);
    }

    /// <summary>Closes the offer of a booster, and tutorials.</summary>
    static void RefuseHelp()
    {
        Find<BoosterPopup>()?.HideImmediately();
        Find<TutorialMessagePopup>()?.HideImmediately();
        Find<TutorialSlidePopup>()?.HideImmediately();
    }

    static void Win()
    {
        EventBus.Instance.Publish(new AddScoreMessage(9_000));
        EventBus.Instance.Publish(new StageClearedMessage());
        EventBus.Instance.Publish(new StageClearSequenceMessage());
        WaitUntil("the result is there", () => Find<ResultView>() is not null);
        Loop.RunFor(1);
        TapAt(new(320, 300));
        Loop.RunFor(4);
        WaitUntil("the jar is gone", () => Find<ResultBankView>() is null);
    }

    static void GoToMap()
    {
        SceneNavigator.ChangeScene(new MapSceneContext());
        Loop.RunFor(1);
        WaitForMap();
    }

    /// <summary>Lists all visible pictures of each stage on the map.</summary>
    static string Look()
    {
        // After a boss, the game changes to the next map.
        WaitUntil("the roads are there", () => Find<MapFieldView>()?.MapView is not null);
        Loop.RunFor(3);
        return string.Join('\n', Find<MapFieldView>()!.MapView!.Nodes.OfType<Component>()
            .Select(spot => $"{((IMapNodeView)spot).StageId}: {string.Join(' ', PartsOf(spot))}"));

        static IEnumerable<string> PartsOf(Component spot) => spot.Node.All<Picture>()
            .Where(part => part.Node.IsActive && part.Color.Alpha > 0).Select(part => $"{part.Node.Name}={part.Sprite?.Path} {part.Color}");
    }
}
