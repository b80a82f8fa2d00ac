/*
 * Starts the idle clip only if the gate is neither locked, newly unlocked nor cleared for the
 * first time.
 */
namespace Ostra.OutGame.Map;

/// <summary>The gate to the next map.</summary>
public sealed class MapNodeNextView : MapNodeBaseView
{
    public override void Setup(MapNode node)
    {
        base.Setup(node);
        if (node.LockState != StageState.Lock && node.Appearance != NodeEffect.FirstClear && !node.IsNewlyUnlocked)
            _animation.Play(MapNodeStates.WaitUnLock);
    }
}
