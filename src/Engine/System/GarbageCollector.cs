using System.Diagnostics;

namespace Engine;

/// <summary>
/// Runs a full garbage collection when its node becomes active and when it becomes inactive. That takes longer than a frame, but nothing
/// moves at these moments. In between, only new objects have to be collected. For scenes in which a pause would be noticed.
/// </summary>
public sealed class GarbageCollector : Component
{
    const int CollectAfterBytes = 2_000_000;
    const double NeededSeconds = .007;

    static long _allocatedAtLastCollection;

    /// <summary>Collects a generation and all younger ones. The host replaces this, to queue sound first: no managed code runs meanwhile.</summary>
    public static Action<int> Collect { get; set; } = GC.Collect;

    // Not .NET's own low-latency mode: it collects so early that it interrupts the game five times a second.
    protected internal override void OnShow() => CollectAll();
    protected internal override void OnHide() => CollectAll();

    /// <summary>Does nothing without a host that calls <see cref="CollectInSpareTime"/>: if no frames are shown, nobody notices a pause.</summary>
    static void CollectAll()
    {
        if (_allocatedAtLastCollection > 0) Collect(GC.MaxGeneration);
    }

    /// <summary>Collects new objects if this frame was short, so that it needn't be done in a long one. Called by the host once a frame.</summary>
    /// <returns>The seconds that are still left.</returns>
    public static double CollectInSpareTime(double spare)
    {
        var allocated = GC.GetTotalAllocatedBytes();
        if (spare < NeededSeconds || allocated - _allocatedAtLastCollection < CollectAfterBytes) return spare;
        var start = Stopwatch.GetTimestamp();
        _allocatedAtLastCollection = allocated;
        Collect(0);
        return spare - Stopwatch.GetElapsedTime(start).TotalSeconds;
    }
}
