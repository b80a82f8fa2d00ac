namespace Shared.UI;

/// <summary>Shows a burst at every tap and a trail behind a finger that moves.</summary>
public class TapEffectView : Component
{
    const float TrackingMoveThreshold = 3;      // squared distance between two frames
    const float TrackingStopTime = .1f;
    const int PreloadCount = 15;

    Template _tapEffectPrefab = null!;
    TapEffect _trackingEffect = null!;
    readonly Subject<Unit> _preloaded = new(), _destroyed = new();
    readonly Subject<TapEffect> _created = new();
    Pool<TapEffect>? _pool;
    Camera? _camera;
    Vector2 _last;
    bool _tracking;
    float _stillSeconds;

    public bool Active { get; private set; }
    public Observable<Unit> OnPreloadedPool => _preloaded;
    public Observable<TapEffect> OnCreateTapEffect => _created;
    public Observable<Unit> OnDestroyTapEffect => _destroyed;

    /// <summary>The first call builds everything; later ones only exchange the camera.</summary>
    public void Setup(Camera? camera = null)
    {
        _camera = camera ?? _camera ?? Camera.Main;
        // An earlier scene may have disabled the effects.
        Active = true;
        if (_pool is not null) return;
        _pool = new Pool<TapEffect>(_tapEffectPrefab, Node);
        _pool.Created.Subscribe(effect =>
        {
            effect.OnFinishAnimation.Subscribe(_ => Return(effect)).AddTo(this);
            _created.OnNext(effect);
        }).AddTo(this);
        Node.Run(async () =>
        {
            // Particles start automatically when they are activated, but these have to wait for a moving finger.
            _trackingEffect.TrackingEffectParticle?.Stop();
            await _pool.Preload(PreloadCount, perFrame: 1);
            _preloaded.OnNext(Unit.Default);
        });
        Node.EveryLateUpdate().Subscribe(_ => Check()).AddTo(this);
    }

    public void SetTapEffectActive(bool active)
    {
        if (!active) SetTracking(false);
        Active = active;
    }

    protected override void OnDestroy() => _destroyed.OnNext(Unit.Default);

    void Check()
    {
        if (Active && Input.WentDown) Tap(Input.Position);
        if (Active && Input.IsDown) Hold(Input.Position);
        if (Input.WentUp) SetTracking(false);
    }

    void Tap(Vector2 position)
    {
        if (!_camera.IsAlive()) return;
        _last = position;
        var at = _camera.ToWorld(position) with { Z = 0 };
        _trackingEffect.Place.Position = at;
        if (CreateTapEffect(GetTapEffectType(position)) is not { } effect) return;
        effect.Place.Position = at;
        effect.Play();
    }

    void Hold(Vector2 position)
    {
        if (!_camera.IsAlive()) return;
        var moves = Vector2.DistanceSquared(_last, position) >= TrackingMoveThreshold;
        if (_tracking && !moves)
        {
            _stillSeconds += Time.Delta;
            if (_stillSeconds > TrackingStopTime) SetTracking(false);
        }
        else if (!_tracking && moves)
        {
            _stillSeconds = 0;
            SetTracking(true);
        }
        _trackingEffect.Place.Position = _camera.ToWorld(position) with { Z = 0 };
        _last = position;
    }

    /// <summary>
    /// Returns the type that the topmost node at this position specifies, or else its nearest parent. If none does, the effect is the normal one.
    /// </summary>
    protected virtual TapEffectType GetTapEffectType(Vector2 position) =>
        Input.NodeAt(position)?.Above<InteractableEffectTrigger>() is { } trigger ? trigger.TapEffectType : TapEffectType.Normal;

    protected virtual TapEffect? CreateTapEffect(TapEffectType type)
    {
        if (type == TapEffectType.None || !Active) return null;
        var effect = _pool!.Rent();
        if (type == TapEffectType.Interactive && effect.InteractiveEffectParticle is { } sparks) sparks.Node.Active = true;
        return effect;
    }

    void Return(TapEffect effect)
    {
        if (effect.InteractiveEffectParticle is { } sparks) sparks.Node.Active = false;
        _pool!.Return(effect);
    }

    void SetTracking(bool on)
    {
        if (!Active || _tracking == on) return;
        _tracking = on;
        if (on) _trackingEffect.TrackingEffectParticle?.Play();
        else _trackingEffect.TrackingEffectParticle?.Stop();
    }
}
