namespace Engine;

/// <summary>
/// Looks through all of the memory before and after it is shown, when nothing moves: that takes longer than a frame, and meanwhile
/// only new objects have to be cleaned away. For scenes in which a stop would be felt.
/// </summary>
public sealed class QuietMemory : Component
{
    // The system's own mode for low latency cleans so early that it stops the game five times a second.
    protected internal override void OnShow() => GC.Collect();
    protected internal override void OnHide() => GC.Collect();
}
