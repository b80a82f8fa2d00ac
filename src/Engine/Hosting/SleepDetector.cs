namespace Engine;

/// <summary>
/// Detects that the machine has slept while the window stayed open, which some systems don't report. The clock
/// used for frames stops during sleep on some systems and continues on others, so only the time of day can tell.
/// </summary>
public sealed class SleepDetector(Func<DateTime>? now = null)
{
    static readonly TimeSpan ShortestSleep = TimeSpan.FromSeconds(30);

    readonly Func<DateTime> _now = now ?? (static () => DateTime.UtcNow);
    DateTime _last = DateTime.MaxValue;

    /// <summary>Whether the machine has slept since the last call. Called once in each frame.</summary>
    public bool HasSlept()
    {
        var now = _now();
        var hasSlept = now - _last > ShortestSleep;
        _last = now;
        return hasSlept;
    }
}
