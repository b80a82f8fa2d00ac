using System.Diagnostics;

namespace Engine;

/// <summary>
/// Notices that the machine has slept while the window stayed open. Some systems say nothing of it, and the clock that frames go by
/// stands still meanwhile; only the time of day moves on.
/// </summary>
/// <param name="frames">Seconds on the clock that frames go by.</param>
/// <param name="now">The time of day.</param>
public sealed class SleepWatch(Func<double>? frames = null, Func<DateTime>? now = null)
{
    static readonly TimeSpan Noticeable = TimeSpan.FromSeconds(30);

    readonly Func<double> _frames = frames ?? (static () => Stopwatch.GetTimestamp() / (double)Stopwatch.Frequency);
    readonly Func<DateTime> _now = now ?? (static () => DateTime.UtcNow);
    (double Frames, DateTime Now)? _last;

    /// <summary>Asked once in each frame.</summary>
    public bool HasSlept()
    {
        var (frames, now) = (_frames(), _now());
        var hasSlept = _last is var (framesBefore, before) && now - before - TimeSpan.FromSeconds(frames - framesBefore) > Noticeable;
        _last = (frames, now);
        return hasSlept;
    }
}
