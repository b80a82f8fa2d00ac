using Ostra.InGame;
using Ostra.InGame.Simulation;
using SkiaSharp;

namespace Bench;

/// <summary>
/// Ten minutes of a battle at 60 frames a second, played by pointer without a rest and drawn on one core at
/// 640 x 1136: swaps, bursts, special pieces, falls, cut-ins. It is played once, as fast as possible, and
/// several cases use its figures. FERNQUILL_MINUTES sets its length, FERNQUILL_FRAMES prints percentiles of
/// the frame times, BENCH_PICTURES is a folder for every fiftieth frame as the window shows it.
/// </summary>
public sealed class LongBattle
{
    static readonly Lazy<LongBattle> NormalBattle = new(() => new(() => new(build: BattleMoves.EndlessStage, seed: 7, prepare: OpenWindow)));
    static readonly Lazy<LongBattle> BigJob = new(() => new(OpenRaid));

    LongBattle(Func<BattleScreen> open)
    {
        var minutes = double.Parse(Environment.GetEnvironmentVariable("FERNQUILL_MINUTES") ?? "10");
        using var screen = open();
        var player = new RandomPlayer(7);
        for (var i = 0; i < 20; i++) Play(screen, player);

        var times = new List<double>((int)(minutes * 3600) + 1000);
        var garbage = new List<long>(times.Capacity);
        screen.Step = () =>
        {
            var start = CpuTime.Milliseconds;
            var compiling = CpuTime.CompilationMilliseconds;
            var allocated = GC.GetAllocatedBytesForCurrentThread();
            var paused = GC.GetTotalPauseDuration();
            Loop.Step(1 / 60f);
            times.Add(CpuTime.Milliseconds - start - (CpuTime.CompilationMilliseconds - compiling));
            // Like the window, use the spare time after each frame.
            Display.UseSpareTime(GarbageCollector.CollectInSpareTime(FramePacer.FrameSeconds * .7 - times[^1] / 1000));
            if (PictureFolder.Length > 0 && times.Count % 50 == 0) SavePicture(Path.Combine(PictureFolder, $"{times.Count:00000}.png"));
            garbage.Add(GC.GetAllocatedBytesForCurrentThread() - allocated);
            // Garbage is collected on this thread, so a pause can't be longer than the frame's CPU time: the rest was other programs.
            LongestPause = Math.Max(LongestPause, Math.Min(times[^1], (GC.GetTotalPauseDuration() - paused).TotalMilliseconds));
        };
        while (times.Count < minutes * 3600 && !screen.IsOver) Play(screen, player);
        Frames = [.. times.Order()];
        Garbage = garbage.Average();
        if (Environment.GetEnvironmentVariable("FERNQUILL_FRAMES") is not { Length: > 0 }) return;
        var parts = new[] { 50, 90, 95, 99 }.Select(percent => $"{percent} % within {FrameTimePercentile(percent):0.00}");
        Console.WriteLine($"     {times.Count} frames, {string.Join(", ", parts)}, longest {Frames[^1]:0.00} ms");
    }

    public static LongBattle Played => NormalBattle.Value;

    /// <summary>A Big Job until its time is up, with three teams, strikes and cut-ins. The boss isn't beaten.</summary>
    public static LongBattle PlayedRaid => BigJob.Value;

    /// <summary>The longest pause for garbage collection, in milliseconds.</summary>
    public double LongestPause { get; private set; }

    /// <summary>The average number of bytes that a frame allocates.</summary>
    public double Garbage { get; }
    double[] Frames { get; }

    /// <summary>Returns a percentile of the frame times, in milliseconds.</summary>
    public double FrameTimePercentile(int percent) => Frames[Frames.Length * percent / 100];

    static string PictureFolder => Environment.GetEnvironmentVariable("BENCH_PICTURES") ?? "";

    static void SavePicture(string file)
    {
        var size = new SKImageInfo(Display.Area.Width, Display.Area.Height, SKColorType.Bgra8888, SKAlphaType.Opaque);
        using var image = SKImage.FromPixelCopy(size, Display.Pixels, Display.RowBytes);
        using var data = image.Encode(SKEncodedImageFormat.Png, 60);
        File.WriteAllBytes(file, data.ToArray());
    }

    static void OpenWindow()
    {
        Display.UseThreads(1);
        var width = int.Parse(Environment.GetEnvironmentVariable("FERNQUILL_WIDTH") ?? "640");
        Display.Resize(width, width * 1136 / 640 + 1);
    }

    static BattleScreen OpenRaid()
    {
        const int HardestStage = 204;
        return new(HardestStage, seed: 7, isRaid: true, prepare: OpenWindow);
    }

    static void Play(BattleScreen screen, RandomPlayer player)
    {
        screen.Play(player.Choose(screen.Board));
        screen.Settle();
    }
}
