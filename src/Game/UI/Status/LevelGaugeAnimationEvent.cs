namespace Ostra.UI;

/// <summary>Lets a clip report the moment at which a shown number is to change.</summary>
public sealed class LevelGaugeAnimationEvent : Component
{
    readonly Subject<Unit> _event = new();

    public Observable<Unit> OnAnimationEvent => _event;
    public void PlayAnimation() => _event.OnNext(Unit.Default);
}
