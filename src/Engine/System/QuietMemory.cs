using System.Runtime;

namespace Engine;

/// <summary>
/// While it is shown, only new objects are cleaned away, which takes a millisecond or two; looking through all of them would take
/// longer than a frame. That is done before and after, when nothing moves. For scenes in which a stop would be felt.
/// </summary>
public sealed class QuietMemory : Component
{
    GCLatencyMode _before;

    protected internal override void OnShow()
    {
        GC.Collect();
        _before = GCSettings.LatencyMode;
        GCSettings.LatencyMode = GCLatencyMode.LowLatency;
    }

    protected internal override void OnHide()
    {
        GCSettings.LatencyMode = _before;
        GC.Collect();
    }
}
