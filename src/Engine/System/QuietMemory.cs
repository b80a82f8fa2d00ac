using System.Diagnostics;

namespace Engine;

/// <summary>
/// Looks through all of the memory before and after it is shown, when nothing moves: that takes longer than a frame, and meanwhile
/// only new objects have to be cleaned away. For scenes in which a stop would be felt.
/// </summary>
public sealed class QuietMemory : Component
{
    const int Full = 2_000_000;
    const double Needed = .007;

    static long _cleaned;

    // The system's own mode for low latency cleans so early that it stops the game five times a second.
    protected internal override void OnShow() => CleanAll();
    protected internal override void OnHide() => CleanAll();

    /// <summary>Without a host that shows the frames nobody feels a stop.</summary>
    static void CleanAll()
    {
        if (_cleaned > 0) GC.Collect();
    }

    /// <summary>For the host, once a frame: cleans new objects away after a short one, so that it needn't be done in a long one.</summary>
    /// <returns>The seconds that are still left.</returns>
    public static double Clean(double spare)
    {
        var allocated = GC.GetTotalAllocatedBytes();
        if (spare < Needed || allocated - _cleaned < Full) return spare;
        var start = Stopwatch.GetTimestamp();
        _cleaned = allocated;
        GC.Collect(0);
        return spare - Stopwatch.GetElapsedTime(start).TotalSeconds;
    }
}
