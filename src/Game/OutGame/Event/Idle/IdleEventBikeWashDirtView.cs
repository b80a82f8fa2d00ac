namespace Ostra.OutGame.Event.Idle;

/// <summary>Mud on a bike and its rider. Every good rub takes one spot away.</summary>
public sealed class IdleEventBikeWashDirtView : Component
{
    const float SplashIntervalSeconds = .04f;

    [States("Splash", "Wash")]
    List<ClipPlayer> _spots = [];
    readonly Subject<Unit> _onCompleteDirtState = new();
    int _cleaned;

    public Observable<Unit> OnCompleteDirtState => _onCompleteDirtState;

    /// <summary>Makes the spots fly up from the road, one after another.</summary>
    public void Splash()
    {
        foreach (var (index, spot) in _spots.Index())
        {
            spot.Node.Active = false;
            Later.Call(index * SplashIntervalSeconds, () =>
            {
                spot.Node.Active = true;
                spot.Play("Splash");
            }, Node);
        }
    }

    public void ShowDirtNext()
    {
        if (_cleaned == _spots.Count) return;
        _spots[_cleaned++].Play("Wash");
        if (_cleaned == _spots.Count) _onCompleteDirtState.OnNext(Unit.Default);
    }
}
