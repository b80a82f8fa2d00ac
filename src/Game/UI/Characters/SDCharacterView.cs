namespace Ostra.UI;

/// <summary>
/// The small figure of a courier or enemy, wherever there is one: on maps, in battle, in the hideout. It plays one animation at a time.
/// </summary>
public sealed class SDCharacterView : Component
{
    ClipPlayer? _animation, _tapAnimation;
    SDCharacterAnimationEventHandler? _eventHandler;
    List<Picture> _renderers = [];
    List<SpriteMask> _masks = [];
    bool _isActivateMask;
    ReplaySubject<Unit>? _currentPlayStream;
    IDisposable? _endWatchSubscription;

    public Picture? ShadowRenderer { get; private set; }
    public Picture? SecondShadowRenderer { get; private set; }
    public ClipPlayer? Animation => _animation;
    public SDCharacterAnimationEventHandler? EventHandler => _eventHandler;

    protected override void OnCreate()
    {
        _animation ??= Node.Below<ClipPlayer>(inactive: true);
        _eventHandler ??= Node.Below<SDCharacterAnimationEventHandler>(inactive: true);
    }

    protected override void OnDestroy() => Cancel();

    public void PlayDefault() => PlayState("Default");
    public void ChangeSmileHeadSprite() => PlayState("Smile");

    // Each of these methods starts an animation and returns a stream that emits once, when the animation ends.
    // If another of these methods is called before that, the stream completes without emitting.

    public Observable<Unit> PlayDamageAsObservable() => PlayStateAsObservable("Enemy_Damage", "Default");
    public Observable<Unit> PlayDeadAsObservable() => PlayStateAsObservable("Enemy_Damage", "Dead");
    public Observable<Unit> PlayEnemyAttackAsObservable() => PlayStateAsObservable("Enemy_Attack");
    public Observable<Unit> PlayAttackAsObservable() => PlayStateAsObservable("Attack");
    public Observable<Unit> PlayStandbyAttackAsObservable() => PlayStateAsObservable("Enemy_AttackPre", "Default");
    public Observable<Unit> PlayAttack2DefaultAsObservable() => PlayStateAsObservable("Attack", "Default");
    public Observable<Unit> PlayPutAsObservable() => PlayStateAsObservable("Put", "Default");
    public Observable<Unit> PlayTapAsObservable() => PlayStateAsObservable("Tap", "Default");

    ClipPlayer? PlayerOf(string state) => state == "Tap" ? _tapAnimation ??= Get<ClipPlayer>() : _animation;

    void PlayState(string state)
    {
        if (PlayerOf(state) is not { } player) return;
        player.Stop();
        player.Play(state);
    }

    Observable<Unit> PlayStateAsObservable(string name, string next = "")
    {
        Cancel();
        PlayState(name);
        // Late subscribers still receive the end.
        var stream = _currentPlayStream = new ReplaySubject<Unit>(1);
        if (PlayerOf(name)?[name] is not { Length: > 0 } state)
        {
            if (next.Length > 0 && PlayerOf(name) is not null) PlayState(next);
            Finish(stream);
            return stream;
        }
        _endWatchSubscription = Node.EveryUpdate().Where(_ => state.Progress >= 1).Take(1).Subscribe(_ =>
        {
            if (next.Length > 0) PlayState(next);
            Finish(stream);
        });
        return stream;
    }

    static void Finish(ReplaySubject<Unit> stream)
    {
        stream.OnNext(Unit.Default);
        stream.OnCompleted();
    }

    void Cancel()
    {
        _endWatchSubscription?.Dispose();
        _endWatchSubscription = null;
        var replaced = _currentPlayStream;
        _currentPlayStream = null;
        if (replaced is { IsDisposed: false }) replaced.OnCompleted();
    }

    /// <summary>Sets the opacity of the whole figure. While it is translucent, masks keep its parts from showing through one another.</summary>
    public void UpdateAlpha(float alpha)
    {
        alpha = Math.Clamp(alpha, 0, 1);
        foreach (var part in _renderers) part.Color = part.Color.WithAlpha(alpha);
        if (alpha < 1 == _isActivateMask) return;
        _isActivateMask = alpha < 1;
        foreach (var mask in _masks) mask.Enabled = _isActivateMask;
    }

    public void SetMaskType(MaskMode mode)
    {
        foreach (var part in _renderers) part.Mask = mode;
    }

    public void SetSortingLayer(string name)
    {
        foreach (var part in _renderers) part.SortLayer = name;
    }

    /// <summary>Removes the animations that aren't needed on a map.</summary>
    public void InitializePlayerCharacterAnimationForMap()
    {
        if (_animation is not { } player) return;
        foreach (var state in player.States.ToArray())
            if (state.Name is not ("Default" or "Attack" or "Smile" or "Put")) player.Remove(state);
        player.Default = "Default";
        PlayDefault();
    }
}
