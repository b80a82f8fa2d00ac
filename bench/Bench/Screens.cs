using Ostra;
using Ostra.Desktop;

namespace Bench;

/// <summary>A frame of the slowest of all screens once it is open and nobody touches it, on one core at 640 x 1136.</summary>
public sealed class Screens : ICase
{
    static readonly string[] All =
    [
        SceneNames.OutGameTitle, SceneNames.OutGameOpeningStory, SceneNames.OutGameTutorialMap, SceneNames.OutGameMap, SceneNames.OutGameDeck,
        SceneNames.OutGameTeamDeck, SceneNames.OutGameTrainingStage, SceneNames.OutGameResourceDownload, SceneNames.InGame,
    ];

    public string Name => "screens at rest";
    public double Budget => 4;

    public async Task<double> MeasureAsync()
    {
        var slowest = 0.0;
        foreach (var scene in All)
        {
            using var game = new HeadlessGame(Directory.CreateTempSubdirectory("bench-screens-").FullName);
            Log.ToConsole = false;
            HeadlessGame.SkipFirstSteps();
            Scenes.Load(scene);
            Display.UseThreads(1);
            Display.Resize(640, 1136);
            var until = DateTime.UtcNow.AddSeconds(4);
            HeadlessGame.WaitUntil("it is open", () => DateTime.UtcNow > until);
            var before = GC.GetAllocatedBytesForCurrentThread();
            var time = await Median.OfAsync(240, () => Loop.Step(1 / 60f));
            Console.WriteLine($"     {time:0.000} ms, {(GC.GetAllocatedBytesForCurrentThread() - before) / 300} bytes of garbage  {scene}");
            if (Environment.GetEnvironmentVariable("BENCH_PICTURES") is { Length: > 0 } folder) Display.Save(Path.Combine(folder, scene + ".png"));
            slowest = Math.Max(slowest, time);
        }
        return slowest;
    }
}
