namespace Ostra.OutGame.Event.Idle;

/// <summary>Passes on the clip's events when the front wheel leaves the road, and when it is back.</summary>
public sealed class SDBikeCharacterAnimationEventHandler : Component
{
    readonly Subject<Unit> _willieStart = new(), _willieEnd = new();

    public Observable<Unit> PublishWillieStartStream => _willieStart;
    public Observable<Unit> PublishWillieEndStream => _willieEnd;

    public void PublishWillieStartEvent() => _willieStart.OnNext(Unit.Default);
    public void PublishWillieEndEvent() => _willieEnd.OnNext(Unit.Default);

    protected override void OnDestroy()
    {
        _willieStart.Dispose();
        _willieEnd.Dispose();
    }
}
