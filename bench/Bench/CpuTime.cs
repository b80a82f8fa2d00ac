using System.Diagnostics;
using System.Runtime;
using System.Runtime.InteropServices;

namespace Bench;

/// <summary>
/// The CPU time of this thread. While other programs are busy, it says more about a
/// frame than the elapsed time. On systems other than Linux, it is the elapsed time.
/// </summary>
public static class CpuTime
{
    const int ThreadCpuTimeClock = 3;

    public static double Milliseconds => OperatingSystem.IsLinux() && clock_gettime(ThreadCpuTimeClock, out var time) == 0
        ? time.Seconds * 1e3 + time.Nanoseconds / 1e6
        : Stopwatch.GetTimestamp() * 1e3 / Stopwatch.Frequency;

    /// <summary>How much of that went into JIT compilation, in milliseconds. Cases subtract it, as players get the game compiled.</summary>
    public static double CompilationMilliseconds => JitInfo.GetCompilationTime(currentThread: true).TotalMilliseconds;

    [DllImport("libc")]
    static extern int clock_gettime(int clock, out Moment time);

    struct Moment
    {
        public long Seconds, Nanoseconds;
    }
}
