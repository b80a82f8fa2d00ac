namespace Ostra.OutGame.Map;

/// <summary>A bonus stage. While it is locked it can be tapped all the same, to learn how it opens.</summary>
public sealed class MapNodeSecretView : MapNodeBaseView
{
    AnimationSoundEffectEvent _animationSoundEffectEvent = null!;

    public override void Setup(MapNode node)
    {
        base.Setup(node);
        SetupStage(node, _animationSoundEffectEvent);
        Rest(node);
    }
}
