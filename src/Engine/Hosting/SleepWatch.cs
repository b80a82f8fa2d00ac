namespace Engine;

/// <summary>
/// Notices that the machine has slept while the window stayed open, which some systems say nothing of. The clock that frames go by stands
/// still meanwhile on some and goes on on others, so only the time of day can tell.
/// </summary>
public sealed class SleepWatch(Func<DateTime>? now = null)
{
    static readonly TimeSpan Noticeable = TimeSpan.FromSeconds(30);

    readonly Func<DateTime> _now = now ?? (static () => DateTime.UtcNow);
    DateTime _last = DateTime.MaxValue;

    /// <summary>Asked once in each frame.</summary>
    public bool HasSlept()
    {
        var now = _now();
        var hasSlept = now - _last > Noticeable;
        _last = now;
        return hasSlept;
    }
}
