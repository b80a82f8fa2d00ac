using Shared.Audio;

namespace Ostra.OutGame.Event.Idle;

/// <summary>A rider on a bike, with its animations, faces and balloons. It can be tapped and, when it is dirty, washed.</summary>
[Needs(typeof(Pointer))]
public sealed class SDBikeCharacterView : Component
{
    const string Run = "Run_01", Dash = "Dash_01";
    const float MaxTapDistance = 10;

    [States(Run, "Run_Stop", "Stop_Default", "Stop_Attack", "Stop_Smile", "Stop_Damage", "Dash_Show", Dash, "Dash_Hide")]
    ClipPlayer _mainAnimation = null!;
    [States("Tap")]
    ClipPlayer _tapAnimation = null!;
    [States("Default", "Attack", "Smile", "Damage")]
    ClipPlayer _faceAnimation = null!;
    [States("Show_01", "Show_02", "Show_03")]
    ClipPlayer _effectBoostAnimation = null!, _effectEndAnimation = null!;
    [States("Loop_01", "Loop_02", "Loop_03")]
    ClipPlayer _effectWaitAnimation = null!;
    Node _smokeParticleObject = null!, _effectWashGoko = null!, _balloonRoot = null!, _dirtRoot = null!, _washArea = null!;
    Place _characterTransform = null!;
    SDBikeCharacterAnimationEventHandler _eventHandler = null!;
    HitBox _colliderHead = null!, _colliderBike = null!;
    Pointer _pointer = null!;

    readonly Subject<Unit> _onClick = new(), _onPointerDown = new(), _onPointerUp = new(), _onBeginDrag = new(), _onEndDrag = new(),
        _onDragHead = new(), _onDragBike = new(), _onCompleteBikeWash = new();
    IdleBikeSpeed _boostLevel;
    IDisposable? _followUp;
    IdleEventRewardBalloonView? _rewardBalloon;
    IdleEventEmoteBalloonView? _emoteBalloon;
    IdleEventBikeWashDirtView? _dirtView;
    Camera? _dirtCamera;
    Vector2 _lastDragPosition;
    float _swipeDistance, _swipeThreshold;
    bool _isEnabled;

    public Place CharacterTransform => _characterTransform;
    public SDBikeCharacterAnimationEventHandler EventHandler => _eventHandler;
    public Observable<Unit> OnClickEvent => _onClick;
    public Observable<Unit> OnPointerDownEvent => _onPointerDown;
    public Observable<Unit> OnPointerUpEvent => _onPointerUp;
    public Observable<Unit> OnBeginDragEvent => _onBeginDrag;
    public Observable<Unit> OnEndDragEvent => _onEndDrag;
    public Observable<Unit> OnDragHeadEvent => _onDragHead;
    public Observable<Unit> OnDragBikeEvent => _onDragBike;
    public Observable<Unit> OnCompleteBikeWash => _onCompleteBikeWash;

    protected override void OnCreate()
    {
        _swipeThreshold = IdleEventConstants.GetFloat("bike_wash_swipe_threshold");
        _pointer.Down.Where(_ => _isEnabled).Subscribe(_ => _onPointerDown.OnNext(Unit.Default)).AddTo(this);
        _pointer.Up.Where(_ => _isEnabled).Subscribe(e =>
        {
            _onPointerUp.OnNext(Unit.Default);
            var isTap = !e.IsCancelled && Vector2.DistanceSquared(e.Position, e.PressPosition) <= MaxTapDistance * MaxTapDistance;
            if (isTap) _onClick.OnNext(Unit.Default);
        }).AddTo(this);
        _pointer.BeginDrag.Where(_ => _isEnabled).Subscribe(e =>
        {
            // Keep the distance of earlier strokes: short ones would never clean anything otherwise.
            _lastDragPosition = e.PressPosition;
            _onBeginDrag.OnNext(Unit.Default);
        }).AddTo(this);
        _pointer.Drag.Where(_ => _isEnabled && _dirtCamera is not null).Subscribe(e => Rub(e.Position)).AddTo(this);
        _pointer.EndDrag.Subscribe(_ => _onEndDrag.OnNext(Unit.Default)).AddTo(this);
    }

    /// <summary>Sets whether the rider reacts to touches. For the wash, a touch may also begin beside the bike.</summary>
    public void SetEnable(bool isEnabled)
    {
        _isEnabled = isEnabled;
        _washArea.Active = isEnabled && _dirtCamera is not null;
    }

    /// <summary>Handles rubbing with the sponge. On the head it annoys the rider; on the bike it adds up until the next spot is clean.</summary>
    void Rub(Vector2 position)
    {
        var place = _dirtCamera!.ToWorld(position) with { Z = 0 };
        if (_colliderHead.Bounds.Contains(place)) _onDragHead.OnNext(Unit.Default);
        else if (_colliderBike.Bounds.Contains(place))
        {
            // With fewer frames a second, steps are longer, and their squares would add up to more.
            _swipeDistance += Vector2.DistanceSquared(position, _lastDragPosition) / GestureTime.FrameSixtieths;
            if (_swipeDistance >= _swipeThreshold)
            {
                _swipeDistance = 0;
                _onDragBike.OnNext(Unit.Default);
            }
        }
        _lastDragPosition = position;
    }

    // How they ride

    public void PlayRun() => PlayBody(Run, isRunning: true);

    /// <summary>Plays the braking, then the pose. The face only changes when the bike stands.</summary>
    public void PlayRunStop(string pose) => PlayBody("Run_Stop", false, "Stop_" + pose, () => PlayFace(pose));

    /// <param name="pose">Default, Attack, Smile or Damage.</param>
    public void PlayStop(string pose)
    {
        PlayFace(pose);
        PlayBody("Stop_" + pose, false);
    }

    /// <summary>Sets the speed of the riding animation.</summary>
    public void SetAnimationSpeed(float speed)
    {
        if (_mainAnimation[Run] is { } run) run.Speed = speed;
    }

    public void PlayFace(string face) => _faceAnimation.Play(face);
    public void PlayTap() => _tapAnimation.Play("Tap");

    /// <summary>Plays a wheelie.</summary>
    public void ShowWillie() => PlayBody("Dash_Show", true, Dash);

    /// <summary>Shows the effect of a single speed-up.</summary>
    public void ShowSpeedUp() => _effectBoostAnimation.Play("Show_01");

    void PlayBody(string state, bool isRunning, string next = "", Action? then = null)
    {
        _followUp?.Dispose();
        _followUp = null;
        _mainAnimation.Play(state);
        _smokeParticleObject.Active = isRunning;
        if (next.Length == 0 || _mainAnimation[state] is not { } first) return;
        _followUp = Node.EveryUpdate().Where(_ => first.Progress >= 1).Take(1).Subscribe(_ =>
        {
            then?.Invoke();
            _mainAnimation.Play(next);
        });
    }

    protected override void OnDestroy() => _followUp?.Dispose();

    // Speed effects

    static bool IsBoosted(IdleBikeSpeed level) => level is IdleBikeSpeed.Bakusou1 or IdleBikeSpeed.Bakusou2 or IdleBikeSpeed.Bakusou3;

    /// <summary>Shows that the bike has become faster.</summary>
    public void ShowStartEffect(IdleBikeSpeed level)
    {
        _effectEndAnimation.Stop();
        PlayBoostEffects(level);
        _boostLevel = level;
        if (level == IdleBikeSpeed.Bakusou1) PlayBody(Dash, true);
    }

    /// <summary>Shows a speed at which the bike is riding already.</summary>
    public void ShowRunEffect(IdleBikeSpeed level)
    {
        PlayBoostEffects(level);
        if (IsBoosted(level)) PlayBody(Dash, true);
    }

    /// <summary>Shows that the bike has become slower.</summary>
    public void ShowEndEffect(IdleBikeSpeed level)
    {
        var before = level == IdleBikeSpeed.Stop ? _boostLevel : level + 1;
        _effectBoostAnimation.Stop();
        _effectWaitAnimation.Stop();
        if (IsBoosted(before)) _effectEndAnimation.Play($"Show_0{(int)before}");
        if (IsBoosted(level)) _effectWaitAnimation.Play($"Loop_0{(int)level}");
        else if (IsBoosted(before)) PlayBody("Dash_Hide", true, Run);
        _boostLevel = level;
    }

    void PlayBoostEffects(IdleBikeSpeed level)
    {
        _effectBoostAnimation.Stop();
        _effectWaitAnimation.Stop();
        if (!IsBoosted(level)) return;
        _effectBoostAnimation.Play($"Show_0{(int)level}");
        _effectWaitAnimation.Play($"Loop_0{(int)level}");
    }

    // Balloons

    /// <summary>Creates a balloon above the rider, of the same size for every rider.</summary>
    T? CreateBalloon<T>(Template? template) where T : Component
    {
        var balloon = template?.Create<T>(_balloonRoot);
        if (balloon is not null) balloon.Place.LocalScale /= _balloonRoot.Place.WorldScale.X;
        return balloon;
    }

    public void ShowEmoteBalloonExclamation() =>
        CreateBalloon<IdleEventEmoteBalloonView>(ResourceLoader.LoadIdleEmoteBalloonTemplate())?.ShowAndDestroy("Exclamation");
    public void ShowEmoteBalloonAngry() =>
        CreateBalloon<IdleEventEmoteBalloonView>(ResourceLoader.LoadIdleEmoteBalloonTemplate())?.ShowAndDestroy("Angry");

    public void ShowEmoteBalloonSweat()
    {
        HideEmoteBalloon();
        _emoteBalloon = CreateBalloon<IdleEventEmoteBalloonView>(ResourceLoader.LoadIdleEmoteBalloonTemplate());
        _emoteBalloon?.ShowSweat();
    }

    public void HideEmoteBalloon()
    {
        if (_emoteBalloon.IsAlive()) _emoteBalloon.Node.Destroy();
        _emoteBalloon = null;
    }

    /// <summary>Shows that the rider has a present, which can be tapped.</summary>
    public void ShowRewardBalloon()
    {
        _rewardBalloon = CreateBalloon<IdleEventRewardBalloonView>(ResourceLoader.LoadIdleRewardBalloonTemplate());
        SetEnable(true);
    }

    /// <summary>Shows what is in the present, then removes it.</summary>
    public async Task TapRewardBalloon(IdleRewardBalloonDto? present)
    {
        // If the rider has to leave before arriving, the present hasn't been shown yet.
        if (!_rewardBalloon.IsAlive() && present is not null) ShowRewardBalloon();
        SetEnable(false);
        if (_rewardBalloon.IsAlive() && present is not null) await _rewardBalloon.ShowDetail(present);
        if (_rewardBalloon.IsAlive()) _rewardBalloon.Node.Destroy();
    }

    public async Task ShowRewardBalloonBikeWash(IdleRewardBalloonDto present)
    {
        _rewardBalloon = CreateBalloon<IdleEventRewardBalloonView>(ResourceLoader.LoadIdleRewardBalloonTemplate());
        if (_rewardBalloon is null) return;
        _rewardBalloon.SetBikeWashView();
        await _rewardBalloon.ShowDetail(present);
    }

    /// <summary>Shows a line, and completes when it has disappeared. Without text it completes at once.</summary>
    public async Task ShowTextBalloon(string line, string voice, bool isBikeWash)
    {
        if (line is "" or AppConstants.UnsetText) return;
        if (CreateBalloon<IdleEventTextBalloonView>(ResourceLoader.LoadIdleTextBalloonTemplate()) is not { } balloon) return;
        if (isBikeWash) balloon.SetBikeWashScale();
        if (voice.Length > 0 && voice != AppConstants.UnsetText)
            AudioMixerOperator.Instance.PlayOneShot(SoundCatalogue.Group.Voice.Root, SoundCatalogue.Voice.IdleEventCharacter + voice, false);
        await balloon.ShowAndDestroy(line);
    }

    // The wash

    /// <summary>Puts mud on the bike, unless there is some already.</summary>
    public void ShowDirt(Camera camera, bool splashes)
    {
        if (_dirtView is not null) return;
        _dirtCamera = camera;
        _dirtView = ResourceLoader.LoadIdleWashDirtTemplate()?.Create<IdleEventBikeWashDirtView>(_dirtRoot);
        _dirtView?.OnCompleteDirtState.Subscribe(_ => _onCompleteBikeWash.OnNext(Unit.Default)).AddTo(this);
        if (splashes) _dirtView?.Splash();
    }

    public void ShowDirtNext() => _dirtView?.ShowDirtNext();

    /// <summary>Shows the sparkling after the wash.</summary>
    public void ShowWashGoko() => _effectWashGoko.Active = true;
}
