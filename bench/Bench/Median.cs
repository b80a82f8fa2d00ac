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

    public static Task<double> OfAsync(int runs, Action run) => OfAsync(runs, () =>
    {
        run();
        return Task.CompletedTask;
    });
}
