/*
 * Fills in the stage's details, but starts no idle look while the stage is newly unlocked.
 */
namespace Ostra.OutGame.Map;

/// <summary>A stage by the road.</summary>
public sealed class MapNodeNormalView : MapNodeBaseView
{
    AnimationSoundEffectEvent _animationSoundEffectEvent = null!;

    public override void Setup(MapNode node)
    {
        base.Setup(node);
        SetupStage(node, _animationSoundEffectEvent);
        if (!node.IsNewlyUnlocked) Rest(node);
    }
}
