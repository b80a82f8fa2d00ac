/*
 * Runs a drawing case from setup to result: it opens the content if needed, resets the loop,
 * builds a BattleScene, lets the subclass prepare an action for one frame, warms up and takes the
 * median over 240 frames. Subclasses supply the name, the budget and that action, and may change
 * the scene in Prepare, which is not timed. Loop and Display are global, so the cases must run one
 * after another.
 */
using Packer;

namespace Bench.Drawing;

/// <summary>Frames of the battle's screen at 640 x 1136 on one core, into plain memory.</summary>
public abstract class DrawingCase : ICase
{
    public abstract string Name { get; }
    public abstract double Budget { get; }

    public Task<double> MeasureAsync()
    {
        // The content stays open between cases, so it is opened only when a known picture is
        // missing. The layers need their names before the scene refers to them.
        if (!Assets.Has("screens/bg-battle"))
        {
            PackedContent.Open();
            Layers.Name(6, "Puzzle");
            Layers.Name(8, "UI");
        }
        Loop.Reset();
        Display.UseThreads(int.TryParse(Environment.GetEnvironmentVariable("BENCH_THREADS"), out var threads) ? threads : 1);
        Display.Resize(640, 1136);
        var scene = new BattleScene();
        var step = Prepare(scene);
        // Warm up: the runtime takes a while to compile everything with full optimisation.
        for (var i = 0; i < 4; i++)
        {
            Run(step, 100);
            // The pause gives the runtime's background compiler time to replace the quick first
            // code before the next round.
            Thread.Sleep(100);
        }
        var time = Median.OfAsync(240, step);
        var before = GC.GetAllocatedBytesForCurrentThread();
        Run(step, 100);
        // The check covers this thread only, and reports without failing the case. The division
        // rounds down, so fewer than 100 bytes over the 100 frames show as 0.
        if (GC.GetAllocatedBytesForCurrentThread() - before is > 0 and var garbage)
            Console.WriteLine($"     {garbage / 100} bytes of garbage a frame:");
        if (Environment.GetEnvironmentVariable("BENCH_PICTURES") is { Length: > 0 } folder)
            Display.Save(Path.Combine(folder, Name + ".png"));
        // Comes after the picture is saved, which needs the scene.
        Loop.Reset();
        return time;
    }

    static void Run(Action step, int frames)
    {
        for (var i = 0; i < frames; i++)
            step();
    }

    /// <returns>An action that runs one frame.</returns>
    protected abstract Action Prepare(BattleScene scene);
}

public sealed class BoardAtRest : DrawingCase
{
    public override string Name => "board at rest, everybody breathing";
    public override double Budget => 2;
    protected override Action Prepare(BattleScene scene) => scene.Step;
}

public sealed class ChainReaction : DrawingCase
{
    public override string Name => "chain reaction with 300 particles";
    public override double Budget => 4;

    protected override Action Prepare(BattleScene scene)
    {
        var emitters = scene.Burst();
        var frame = 0;
        return () =>
        {
            frame++;
            for (var i = 0; i < emitters.Length; i++)
            {
                // Each emitter plays again after 45 frames, 3 frames apart from its neighbour:
                // number 14 starts at frame 3, number 1 at frame 42 and number 0 at frame 45.
                if ((frame + i * 3) % 45 == 0)
                    emitters[i].Play();
            }
            // A third of the pieces falls.
            for (var i = 0; i < 64; i += 3)
            {
                var place = scene.Pieces[i].Place;
                // The offset is worked out from the piece's own row, so it doesn't add up. It
                // grows by .031 a frame to .589, just short of a row's .62, and is 0 again at each
                // twentieth frame.
                place.LocalPosition = place.LocalPosition with { Y = 1.05f - i / 8 * .62f + frame % 20 * .031f };
            }
            scene.Step();
        };
    }
}

public sealed class PopupSwinging : DrawingCase
{
    public override string Name => "popup swinging in";
    public override double Budget => 8;

    protected override Action Prepare(BattleScene scene)
    {
        var popup = scene.Popup();
        var place = popup.Place.LocalPosition;
        var frame = 0;
        return () =>
        {
            frame++;
            popup.Place.LocalAngles = new(0, 0, 3 * MathF.Sin(frame * .3f));
            // Swings around the position saved above, by 3 degrees and 20 units either way, so the
            // popup doesn't drift.
            popup.Place.LocalPosition = place with { Y = place.Y + 20 * MathF.Cos(frame * .2f) };
            scene.Step();
        };
    }
}
