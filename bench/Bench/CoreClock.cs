using System.Diagnostics;
using System.Runtime;
using System.Runtime.InteropServices;

namespace Bench;

/// <summary>
/// How long this thread has had a core. While others work on the machine, that says more about a frame than the time that has
/// passed. Where the system does not tell it, it is the time that has passed.
/// </summary>
public static class CoreClock
{
    const int ThreadTime = 3;

    public static double Milliseconds => OperatingSystem.IsLinux() && clock_gettime(ThreadTime, out var time) == 0
        ? time.Seconds * 1e3 + time.Nanoseconds / 1e6
        : Stopwatch.GetTimestamp() * 1e3 / Stopwatch.Frequency;

    /// <summary>How much of that went into compiling, in milliseconds: the game is delivered compiled.</summary>
    public static double Compiling => JitInfo.GetCompilationTime(currentThread: true).TotalMilliseconds;

    [DllImport("libc")]
    static extern int clock_gettime(int clock, out Moment time);

    struct Moment
    {
        public long Seconds, Nanoseconds;
    }
}
