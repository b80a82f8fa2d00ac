using Engine;
using Ostra;
using Ostra.Desktop;

namespace Bench;

public sealed class HomeMapScrolling() : MapScrolling("home map", SceneNames.OutGameMap);
public sealed class TownRunScrolling() : MapScrolling("town run", SceneNames.MarathonEventMap);

/// <summary>A map under a finger that never rests, at 640 x 1136 on one core.</summary>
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
        Display.UseThreads(1);
        Display.Resize(640, 1136);
        Input.PressAt(0, new(320, 600));
        var frame = 0;
        // The runtime needs a while until it has compiled everything for good.
        for (var i = 0; i < 12; i++)
        {
            for (var j = 0; j < 100; j++) Step();
            Thread.Sleep(100);
        }
        var time = Median.OfAsync(240, Step);
        if (Environment.GetEnvironmentVariable("BENCH_PICTURES") is { Length: > 0 } pictures) Display.Save(Path.Combine(pictures, Name + ".png"));
        return time;

        void Step()
        {
            Input.MoveTo(0, new(320, 600 + 250 * MathF.Sin(++frame * .05f)));
            Loop.Step(1 / 60f);
        }
    }
}
