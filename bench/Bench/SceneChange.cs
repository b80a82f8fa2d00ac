using Ostra;
using Ostra.Desktop;
using Ostra.Stores;

namespace Bench;

/// <summary>What every change of scene costs before the new one is set up: all stores refresh, although nothing has changed meanwhile.</summary>
public sealed class SceneChange : ICase
{
    public string Name => "change of scene, stores";
    public double Budget => 1.5;

    public Task<double> MeasureAsync()
    {
        using var game = new HeadlessGame(Directory.CreateTempSubdirectory("bench-stores-").FullName);
        Log.ToConsole = false;
        HeadlessGame.SkipFirstSteps();
        Scenes.Load(SceneNames.OutGameMap);
        HeadlessGame.WaitForMap();
        return Median.OfAsync(1000, AllStores.Refresh);
    }
}
