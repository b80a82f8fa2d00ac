using System.Diagnostics;

namespace Bench;

public static class Median
{
    /// <summary>Milliseconds of one run: the median of many, after some to warm up.</summary>
    public static async Task<double> OfAsync(int runs, Func<Task> run)
    {
        var times = new double[runs];
        for (var i = -runs / 4; i < runs; i++)
        {
            var start = Stopwatch.GetTimestamp();
            await run();
            if (i >= 0)
                times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        Array.Sort(times);
        return times[runs / 2];
    }

    /// <summary>Runs something so often that the runtime compiles all of it with full optimisation, which takes a while.</summary>
    public static void WarmUp(Action run)
    {
        for (var i = 0; i < 12; i++)
        {
            for (var j = 0; j < 100; j++) run();
            Thread.Sleep(100);
        }
    }

    public static Task<double> OfAsync(int runs, Action run) => OfAsync(runs, () =>
    {
        run();
        return Task.CompletedTask;
    });
}
