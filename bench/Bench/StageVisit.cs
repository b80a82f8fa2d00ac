using System.Diagnostics;
using Ostra;
using Ostra.Desktop;
using Ostra.InGame;
using Ostra.OutGame.Map;
using Ostra.OutGame.Stage;
using Shared.UI;

namespace Bench;

/// <summary>
/// A player's first way from the map into a stage and back. Animations don't count: time runs in large steps, so that they are over
/// after a few frames and only the work is left.
/// </summary>
public sealed class StageVisit
{
    static readonly Lazy<StageVisit> Once = new(() => new());

    StageVisit()
    {
        using var game = new HeadlessGame(Directory.CreateTempSubdirectory("bench-visit-").FullName);
        Log.ToConsole = false;
        HeadlessGame.SkipFirstSteps();
        Scenes.Load(SceneNames.OutGameMap);
        HeadlessGame.WaitForMap();
        Display.UseThreads(1);
        Display.Resize(640, 1136);
        Loop.RunFor(.5f);

        var road = (Component)HeadlessGame.Find<MapFieldView>()!.MapView!.Nodes.First(node => node.StageId == 1001);
        HeadlessGame.TapAt(Camera.Main!.ToScreen(road.Place.Position));
        HeadlessGame.WaitUntil("the details are there", () => HeadlessGame.Find<StageDetailPopup>() is not null);
        Loop.RunFor(1);
        var isReady = false;
        EventBus.Instance.Register<InGameSceneReadyMessage>(_ => isReady = true);
        HeadlessGame.Tap(HeadlessGame.Find<CommonButton>("_yesButton")!);
        // The first stage begins with a lesson.
        ToBoard = TimeUntil(() => isReady || (Scenes.Active.Name == SceneNames.InGame && PopupProvider.Instance.HasPopup));

        EventBus.Instance.Publish(new ResultClosedMessage());
        ToMap = TimeUntil(() => Scenes.Active.Name == SceneNames.OutGameMap && HeadlessGame.Find<ScrollArea>() is { Enabled: true });
    }

    public static StageVisit Made => Once.Value;

    /// <summary>Milliseconds from the tap on "start" to a board that takes moves, or to what is explained first there.</summary>
    public double ToBoard { get; }

    /// <summary>Milliseconds from the end of the result to a map that scrolls.</summary>
    public double ToMap { get; }

    static double TimeUntil(Func<bool> isThere)
    {
        var start = Stopwatch.GetTimestamp();
        var compiling = CpuTime.CompilationMilliseconds;
        while (!isThere())
        {
            if (Stopwatch.GetElapsedTime(start) > TimeSpan.FromMinutes(1))
                throw new TimeoutException(string.Join('\n', Log.Recent().TakeLast(30).Select(line => line.Text)));
            Loop.Step(.25f);
            // The backend answers on other threads.
            Thread.Yield();
        }
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds - (CpuTime.CompilationMilliseconds - compiling);
    }
}

public sealed class WayIntoStage : ICase
{
    public string Name => "stage, from the tap on start to the board";
    public double Budget => 700;
    public Task<double> MeasureAsync() => Task.FromResult(StageVisit.Made.ToBoard);
}

public sealed class WayBackToMap : ICase
{
    public string Name => "stage, from the result back to the map";
    public double Budget => 500;
    public Task<double> MeasureAsync() => Task.FromResult(StageVisit.Made.ToMap);
}
