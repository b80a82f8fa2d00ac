namespace Bench;

/// <summary>Frames of a screen that somebody plays, at 640 x 1136 on one core.</summary>
static class PlayedScreen
{
    /// <param name="name">The name of the picture of the last frame.</param>
    /// <param name="play">What the player does in each frame, counted from 1.</param>
    public static Task<double> MeasureAsync(string name, Action<int> play)
    {
        Display.UseThreads(1);
        Display.Resize(640, 1136);
        var frame = 0;
        Median.WarmUp(Step);
        var time = Median.OfAsync(240, Step);
        if (Environment.GetEnvironmentVariable("BENCH_PICTURES") is { Length: > 0 } pictures) Display.Save(Path.Combine(pictures, name + ".png"));
        return time;

        void Step()
        {
            play(++frame);
            Loop.Step(1 / 60f);
        }
    }
}
