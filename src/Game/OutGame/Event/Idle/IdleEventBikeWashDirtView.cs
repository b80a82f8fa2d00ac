namespace Ostra.OutGame.Event.Idle;

/// <summary>Mud on a bike and its rider. Every good rub takes one spot away.</summary>
public sealed class IdleEventBikeWashDirtView : Component
{
    [States("Wash")]
    List<ClipPlayer> _spots = [];
    readonly Subject<Unit> _onCompleteDirtState = new();
    int _cleaned;

    public Observable<Unit> OnCompleteDirtState => _onCompleteDirtState;

    public void ShowDirtNext()
    {
        if (_cleaned == _spots.Count) return;
        _spots[_cleaned++].Play("Wash");
        if (_cleaned == _spots.Count) _onCompleteDirtState.OnNext(Unit.Default);
    }
}
