using Ostra;
using Ostra.Desktop;
using Ostra.UI;

namespace Bench;

/// <summary>The main screen of the Big Job, where light turns behind the boss, at 640 x 1136 on one core.</summary>
public sealed class BigJobHome : ICase
{
    const int RaidId = 2;

    public string Name => "big job, home";
    public double Budget => 4;

    public Task<double> MeasureAsync()
    {
        using var game = new HeadlessGame(Directory.CreateTempSubdirectory("bench-job-").FullName);
        HeadlessGame.SkipFirstSteps();
        Scenes.Load(SceneNames.OutGameMap);
        HeadlessGame.WaitForMap();
        RaidAPI.GetOrCreate(RaidId);
        RaidAPI.MarkOpeningShown(RaidId);
        SceneNavigator.ChangeScene(new RaidEventTopSceneContext(RaidId));
        HeadlessGame.WaitUntil("the boss is there", () => Scenes.IsLoaded(SceneNames.RaidEventTop) && !LoadingScreen.Instance.IsShowing);
        return PlayedScreen.MeasureAsync(Name, _ => { });
    }
}
