/*
 * Places finds on the road ahead of a rider, lets the road carry them back, and turns each into
 * coins that fly to a counter. The root view rents a find from its pool for every spawn event of
 * the model and hands it a start, a target and a rider. From then on the find moves itself in
 * OnUpdate until the rider is close. It reports back through two streams: coin arrivals, which
 * make the counter count up, and the end of its animation, which returns it to the pool.
 */
using System.Globalization;
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Event.Idle;

/// <summary>Ride points on the road ahead, and the counter into which they fly. It counts up when they arrive.</summary>
public sealed class IdleEventDrivePointRootView : Component
{
    float _speedOffset, _startPositionX, _startPositionRandomRange, _offsetPositionY;
    Place _effectEndTransform = null!;
    Text _drivePoint = null!;
    [States("Show")]
    ClipPlayer _acquireDrivePointAnimation = null!;
    Camera _worldCamera = null!, _uiCamera = null!;
    IdleEventCharacterRootView _idleEventCharacterRootView = null!;
    /// <summary>
    /// Stays null if the template can't be loaded. Spawn then does nothing, while the counter still
    /// works.
    /// </summary>
    Pool<IdleEventDrivePointView>? _pool;
    Tween? _counting;
    /// <summary>
    /// The number last written to the counter. A new count starts from here, so one that is cut
    /// short goes on from what the player sees.
    /// </summary>
    long _shownPoints;
    /// <summary>
    /// Finds that were spawned but whose first coin has not landed yet. While there are some, new
    /// totals are held back unless the bike stands.
    /// </summary>
    int _pendingFinds;

    public void Setup()
    {
        var ride = IdleEventModel.Instance;
        ride.OnDrivePointSpawn.Subscribe(find => Spawn(find.Kind, find.IsMain)).AddTo(this);
        // Points are credited before the bike reaches them. If it stands, it won't get there, so show them at once.
        var isStanding = ride.Speed.Select(speed => speed == 0).DistinctUntilChanged();
        ride.DrivePoints.CombineLatest(isStanding, (points, stands) => (Points: points, Stands: stands)).Subscribe(now =>
        {
            if (_pendingFinds == 0 || now.Stands) ShowPoints(now.Points);
        }).AddTo(this);
        // Only the first start counts, or a second one would publish two ticks per frame.
        ride.DriveStarted.Take(1).Subscribe(_ => TickEveryFrame()).AddTo(this);
        if (ResourceLoader.LoadIdleDrivePointItemTemplate() is not { } template) return;
        _pool = new(template, Node);
        _pool.Created.Subscribe(find =>
        {
            // Subscribed when a find is created, not when it is rented, so that a reused find does
            // not report each arrival several times.
            find.OnArrived.Subscribe(isFirst => Arrive(isFirst)).AddTo(find);
            find.OnEndGetAnimation.Subscribe(_ => _pool.Return(find)).AddTo(find);
        }).AddTo(this);
    }

    void TickEveryFrame() =>
        Node.EveryUpdate().Subscribe(_ => EventBus.Instance.Publish(new IdleDrivePointTickAction())).AddTo(this);

    /// <summary>
    /// Puts a find ahead of the chosen rider. The checks come before the count goes up, because a
    /// find that never appears would never lower it again.
    /// </summary>
    void Spawn(int kind, bool isMain)
    {
        if (_pool is null) return;
        var riders = _idleEventCharacterRootView;
        var rider = isMain ? riders.MainSDBikeCharacterView : riders.SubSDBikeCharacterView;
        if (!rider.IsAlive()) return;
        _pendingFinds++;
        var at = rider.Place.Position + new Vector3(_startPositionX + Dice.Effects.Range(0, _startPositionRandomRange), _offsetPositionY, 0);
        // The counter belongs to the UI camera and the coins to the world camera, so its position
        // goes through screen coordinates to become a world target.
        _pool.Rent()
            .Setup(at, _speedOffset, kind, _worldCamera.ToWorld(_uiCamera.ToScreen(_effectEndTransform.Position)),
                rider.CharacterTransform);
    }

    /// <summary>
    /// Every coin plays the counter's animation, but only a find's first coin starts the count. If
    /// 1,000 is shown and the model holds 1,250, the text climbs to 1,250 in half a second. The old
    /// count is killed so that two don't write to the same text.
    /// </summary>
    void Arrive(bool isFirst)
    {
        _acquireDrivePointAnimation.Play("Show");
        if (!isFirst) return;
        _pendingFinds--;
        var points = IdleEventModel.Instance.DrivePoints.CurrentValue;
        _counting?.Kill();
        _counting = Tween.Value(_shownPoints, points, .5f, ShowPoints).Ease(Ease.Linear).Of(Node);
    }

    void ShowPoints(long points) => _drivePoint.Value = (_shownPoints = points).ToString("N0", CultureInfo.CurrentCulture);
}

/// <summary>Ride points that lie on the road. When the rider reaches them, they fly to the counter.</summary>
public sealed class IdleEventDrivePointView : Component
{
    /// <summary>An animation for each kind of find (ride points on the road), the smallest first.</summary>
    [States("Show", "Hide")]
    List<ClipPlayer> _animations = [];
    /// <summary>The coins that fly out, grouped by kind of find.</summary>
    List<Node> _effectDrivePoints = [];
    float _interval = .07f, _drivePointDuration = .6f, _scale = .5f, _characterPositionXOffset = 2f;
    readonly Subject<bool> _onArrived = new();
    readonly Subject<Unit> _onEndGetAnimation = new();
    Place? _rider;
    Vector3 _target;
    float _speedOffset;
    /// <summary>
    /// Counts from zero and picks the entry in both the animations and the coin groups, so the two
    /// lists need the same order.
    /// </summary>
    int _kind;
    bool _isCollected;

    /// <summary>Emits for each coin that reaches the counter: true for the first one of this find.</summary>
    public Observable<bool> OnArrived => _onArrived;
    public Observable<Unit> OnEndGetAnimation => _onEndGetAnimation;

    public void Setup(Vector3 at, float speedOffset, int kind, Vector3 target, Place rider)
    {
        Place.Position = at;
        _speedOffset = speedOffset;
        // Kinds count from one. With three animations, kind 0 becomes index 0 and kind 5 becomes
        // index 2. The list must not be empty, since Clamp throws if the maximum is below the
        // minimum.
        _kind = Math.Clamp(kind, 1, _animations.Count) - 1;
        _target = target;
        _rider = rider;
        _isCollected = false;
        foreach (var (index, find) in _animations.Index()) find.Node.Active = index == _kind;
        _animations[_kind].Play("Show");
    }

    protected override void OnUpdate()
    {
        if (_isCollected || _rider is null) return;
        Place.Position -= new Vector3(IdleEventModel.Instance.Speed.CurrentValue * _speedOffset * Time.Delta, 0, 0);
        // With an offset of 2 and the rider at -3, the find is collected once it is left of -1. It
        // is also collected if the rider is gone, so that it still finishes and returns to the
        // pool.
        if (!_rider.Node.IsAlive() || Place.Position.X < _rider.Position.X + _characterPositionXOffset) Collect();
    }

    void Collect()
    {
        _isCollected = true;
        _animations[_kind].Play("Hide");
        AudioMixerOperator.PlaySe(string.Format(CultureInfo.InvariantCulture, SoundCatalogue.Se.IdleDrivePointGet, $"{_kind + 1:D2}"));
        var coins = _effectDrivePoints[_kind].Children;
        // Both signals to the root view come from the coins: the first one reports the arrival,
        // the last one the end. With five coins, .07 apart and .6 in flight, the last lands after
        // .88 seconds.
        foreach (var (index, coin) in coins.Index()) Fly(coin, index, index == coins.Count - 1);
    }

    /// <summary>Lets a coin fly to the counter in an arc, a little later than the one before.</summary>
    void Fly(Node coin, int index, bool isLast)
    {
        // Set in world space first, then read back in local space, so that start and target are
        // both relative to the coin's parent.
        coin.Place.Position = Place.Position;
        coin.Place.LocalScale = Vector3.One;
        var from = coin.Place.LocalPosition;
        var to = coin.Parent!.Place.ToLocal(_target);
        new Sequence().Pause(_interval * index).Call(() => coin.Active = true)
            .Then(Tween.Value(0f, 1f, _drivePointDuration, MoveTo).Ease(Ease.Linear))
            .With(coin.Scale(_scale, _drivePointDuration).Ease(Ease.InQuad))
            .Call(Arrive).Of(Node);

        void MoveTo(float part)
        {
            // The two axes ease differently, which bends the path. Halfway through, y has covered
            // a quarter of its way, while x is still a little behind its start.
            var x = from.X + (to.X - from.X) * Ease.InBack.At(part);
            var y = from.Y + (to.Y - from.Y) * Ease.InQuad.At(part);
            coin.Place.LocalPosition = new(x, y, 0);
        }

        void Arrive()
        {
            AudioMixerOperator.PlaySe(SoundCatalogue.Se.IdleDrivePointAddIcon);
            coin.Active = false;
            _onArrived.OnNext(index == 0);
            if (isLast) _onEndGetAnimation.OnNext(Unit.Default);
        }
    }
}
