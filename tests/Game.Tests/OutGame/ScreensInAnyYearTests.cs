using Ostra.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.OutGame;

/// <summary>The game must also work years after the last event of the master data, and with a clock that is years behind.</summary>
public sealed class ScreensInAnyYearTests : GameTest
{
    [Theory]
    [InlineData("2041-3-5 12:00:00")]
    [InlineData("2018-3-5 12:00:00")]
    public void Screens_that_belong_to_no_event_open_in_any_year(string time)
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
