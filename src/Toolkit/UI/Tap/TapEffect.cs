using Shared.Extension;

namespace Shared.UI;

public enum TapEffectType { None, Normal, Interactive, Tracking }

/// <summary>Selects the effect of a tap on this node. Buttons have one, so that they sparkle.</summary>
public sealed class InteractableEffectTrigger : Component
{
    public TapEffectType TapEffectType { get; set; } = TapEffectType.Interactive;
    public void SetTapEffectType(TapEffectType type) => TapEffectType = type;
}

/// <summary>One burst at the finger, or the trail that follows it.</summary>
public sealed class TapEffect : Component
{
    [States("Show")]
    ClipPlayer? _transition;
    public Particles? InteractiveEffectParticle, TrackingEffectParticle;
    readonly Subject<Unit> _finished = new();

    public Observable<Unit> OnFinishAnimation => _finished;

    public void Play() => _transition?.Play("Show", () => _finished.OnNext(Unit.Default));
}
