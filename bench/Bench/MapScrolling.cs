using Ostra;
using Ostra.Desktop;

namespace Bench;

public sealed class HomeMapScrolling() : MapScrolling("home map", SceneNames.OutGameMap);
public sealed class TownRunScrolling() : MapScrolling("town run", SceneNames.MarathonEventMap);

/// <summary>A map that is dragged without a rest, at 640 x 1136 on one core.</summary>
public abstract class MapScrolling(string map, string scene) : ICase
{
    public string Name => map + ", scrolling";
    public double Budget => 4;

    public Task<double> MeasureAsync()
    {
        var folder = Directory.CreateTempSubdirectory("bench-map-").FullName;
        using var game = new HeadlessGame(folder);
        HeadlessGame.SkipFirstSteps();
        Scenes.Load(scene);
        HeadlessGame.WaitForMap();
        Input.PressAt(0, new(320, 600));
        return PlayedScreen.MeasureAsync(Name, frame => Input.MoveTo(0, new(320, 600 + 250 * MathF.Sin(frame * .05f))));
    }
}
