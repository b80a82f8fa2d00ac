using Ostra.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.OutGame;

/// <summary>Years after the last event of the tables the town goes on, and with a clock that stands years before the first.</summary>
public sealed class LaterYearsTests : GameTest
{
    [Theory]
    [InlineData("2041-3-5 12:00:00")]
    [InlineData("2018-3-5 12:00:00")]
    public void Everything_that_is_no_event_is_still_there(string time)
    {
        Clock.Set(time);
        SkipFirstSteps();
        SkipLessons();
        Scenes.Load(SceneNames.OutGameMap);
        WaitForMap();
        string[] screens =
        [
            SceneNames.OutGameTrainingStage, SceneNames.OutGameShop, SceneNames.OutGameGachaTop, SceneNames.OutGameMission,
            SceneNames.OutGameMiniGameTop, SceneNames.OutGameCharacterTop, SceneNames.OutGameMap,
        ];
        foreach (var screen in screens)
        {
            var before = Scenes.Active;
            Connect(screen);
            WaitUntil($"{screen} stands", () => Scenes.Active != before && !LoadingScreen.Instance.IsShowing);
            Loop.RunFor(2);
            Assert.DoesNotContain(Log.Recent(), line => line.Kind == LogKind.Error);
        }
    }
}
