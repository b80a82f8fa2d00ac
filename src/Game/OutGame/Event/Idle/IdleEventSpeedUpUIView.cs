/*
 * Runs the speed-up button: its taps, stock display, run sound, vibration and boost look. A tap
 * changes neither speed nor stock here; it publishes an action, and the result comes back through
 * the streams of IdleEventModel. Changes of speed and rider state both lead to AllowTaps, which
 * decides whether taps count and then calls ShowStock. ShowStock repaints the count, ring and
 * texts from the shared flags and picks the idle clip through Wait. A tap without stock asks for
 * the recovery popup and locks the button until that closes.
 */
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Event.Idle;

/// <summary>The throttle: each tap uses up a speed-up, and several quick taps shift up. It plays sounds and vibrates.</summary>
public sealed class IdleEventSpeedUpUIView : SimpleViewBase
{
    CommonButton _speedUpButton = null!;
    Node _effectGlow = null!, _speedUpCount = null!, _speedUpCountInfinity = null!, _allRecoveryTimeObject = null!, _tapGuard = null!;
    Node _mashText = null!, _fillAdd = null!;
    Text _speedUpCountCurrentText = null!, _speedUpCountMaxText = null!, _allRecoveryTimeText = null!;
    TickRing _fill = null!;
    Color _countColor, _emptyColor;
    [States("Default", "Show_01", "Show_02", "Show_03")]
    ClipPlayer _waitAnimation = null!;
    [States("Show_01", "Show_02")]
    ClipPlayer _tapAnimation = null!;
    [States("Show_01", "Show_02", "Show_03")]
    ClipPlayer _boostAnimAnimation = null!;
    IdleEventBoostTimeView _idleEventBoostTimeView = null!;

    /// <summary>
    /// _isWaiting lasts from a tap without stock until the recovery popup closes. _hasStarted keeps
    /// the run sound silent until the drive begins.
    /// </summary>
    bool _isBoosted, _isWaiting, _allowsTaps = true, _hasStarted;
    /// <summary>
    /// The stock last shown. It lets the display be repainted when only a flag changes, and reveals
    /// when the stock rises from zero.
    /// </summary>
    int _stock;
    IDisposable? _vibrating;

    static IdleEventModel Ride => IdleEventModel.Instance;
    static IdleBikeSpeed Level => Ride.SpeedState.CurrentValue.Speed;
    static void Publish<T>(T message) => EventBus.Instance.Publish(message);

    public override void Setup()
    {
        if (!Ride.IsOpen) return;
        _tapGuard.Active = false;
        // Tap plays its own sounds, which differ with and without stock.
        _speedUpButton.SetSeEnabled(false);
        _speedUpCountMaxText.Value = $"{IdleEventModel.SpeedUpStockMax}";
        _speedUpButton.OnClick.Subscribe(_ => Tap()).AddTo(this);
        Ride.DriveStarted.Subscribe(_ =>
        {
            _hasStarted = true;
            PlayRunSound();
        }).AddTo(this);
        Ride.SpeedRecoveryPopupClosed.Subscribe(_ =>
        {
            _isWaiting = false;
            // The riders may have become busy while the popup was open, so the button is not
            // simply enabled again.
            _speedUpButton.SetInteractable(_allowsTaps);
        }).AddTo(this);
        Ride.SpeedUpStock.Subscribe(ShowStock).AddTo(this);
        Ride.SpeedUpFullRecoverySeconds.CombineLatest(Ride.Speed, (seconds, speed) => (seconds, speed))
            .Subscribe(now => ShowRecovery(now.seconds, now.speed)).AddTo(this);
        Ride.SpeedState.Subscribe(ShowLevel).AddTo(this);
        Ride.CharacterState.Subscribe(Follow).AddTo(this);
        Observable.Interval(TimeSpan.FromSeconds(1)).Subscribe(_ => Publish(new IdleSpeedRecoveryTickAction())).AddTo(this);
        // The boost view can switch the button to its boost look before the BoostTime state
        // arrives. Follow leaves that look alone during StartBoostTimeEffect.
        _idleEventBoostTimeView.OnShowButtonBoostAnime.Subscribe(_ => SetBoosted(true)).AddTo(this);
    }

    protected override void OnDestroy()
    {
        _vibrating?.Dispose();
        // The loop is started with bindOnScene: false, so it has to be stopped here.
        AudioMixerOperator.Instance.Stop(SoundCatalogue.Group.Bgm.Bgs1);
    }

    void Tap()
    {
        if (!_allowsTaps || _isWaiting) return;
        // During boost time taps count even with an empty stock.
        if (_stock > 0 || _isBoosted)
        {
            AudioMixerOperator.PlaySe(SoundCatalogue.Se.IdleTapSpeedUp);
            _tapAnimation.Play("Show_01");
            Publish(new IdleSpeedUpTapAction());
            return;
        }
        // Locked before the clip starts, so that further taps can't ask for the popup twice. The
        // guard goes when the clip ends, but the button stays locked until the popup closes.
        _isWaiting = _tapGuard.Active = true;
        _speedUpButton.SetInteractable(false);
        AudioMixerOperator.PlaySe(SoundCatalogue.Se.IdleTapSpeedUpLack);
        _tapAnimation.Play("Show_02", () =>
        {
            _tapGuard.Active = false;
            Publish(new IdleSpeedRecoveryOpenAction(StaminaRecoveryOrigin.IdleTop));
        });
    }

    // Speed-ups

    void ShowStock(int stock)
    {
        var limit = IdleEventConstants.GetInt("speed_up_max_display_count");
        var full = IdleEventModel.SpeedUpStockMax;
        // Must be worked out before _stock is overwritten. It is true only when the stock rises
        // from zero outside boost time.
        var isBack = stock > 0 && _stock == 0 && !_isBoosted;
        _stock = stock;
        // With a limit of 99, a stock of 99 shows as "99" and 120 as "99+".
        _speedUpCountCurrentText.Value = stock > limit ? $"{limit}+" : $"{stock}";
        _speedUpCountCurrentText.Color = stock < 1 && !_isBoosted ? _emptyColor : _countColor;
        _speedUpCount.Active = !_isBoosted;
        _speedUpCountInfinity.Active = _isBoosted;
        // A stock of 4 out of 10 fills the ring to .4. A maximum of zero gives an empty ring
        // instead of a division by zero.
        var part = full > 0 ? (float)stock / full : 0;
        _fill.Fill = _isBoosted ? 1 : part;
        _fillAdd.Active = _isBoosted || stock >= full;
        _mashText.Active = _allowsTaps && (_isBoosted || stock >= full);
        if (isBack) _boostAnimAnimation.Play("Show_01");
        Wait();
    }

    void SetBoosted(bool isBoosted)
    {
        _isBoosted = isBoosted;
        if (isBoosted) _boostAnimAnimation.Play("Show_01");
        // The count, its colour, the infinity sign and the ring all depend on the flag, so the
        // same stock is painted again.
        ShowStock(_stock);
    }

    /// <summary>Shows how long the speed-ups take to recover, but only at normal speed: otherwise the player has other things to look at.</summary>
    void ShowRecovery(long seconds, float speed)
    {
        _allRecoveryTimeObject.Active = seconds > 0 && speed == Ride.SpeedLevels[0].BaseSpeed;
        if (!_allRecoveryTimeObject.Active) return;
        var (number, unit) = TimeUtility.RemainingTimePartsOrEnd(seconds);
        _allRecoveryTimeText.Value = LocalizedText.Format("idle-event-speed-up-ui-view-setup-all-recovery-time-text", number, unit);
    }

    // Speed

    void ShowLevel(IdleBikeSpeedDto speed)
    {
        // The sound and the button follow every change of speed. What comes after the check below
        // is only for shifting up.
        PlayRunSound();
        AllowTaps();
        if (speed.Change != IdleSpeedChange.Up) return;
        var (sound, vibration, times) = speed.Speed switch
        {
            IdleBikeSpeed.Bakusou1 => (SoundCatalogue.Se.IdleSpeedUpBakusou01, VibrateType.Rigid, 5),
            IdleBikeSpeed.Bakusou2 => (SoundCatalogue.Se.IdleSpeedUpBakusou02, VibrateType.Medium, 10),
            IdleBikeSpeed.Bakusou3 => (SoundCatalogue.Se.IdleSpeedUpBakusou03, VibrateType.Heavy, 15),
            _ => ("", default, 0),
        };
        // Speeds without an entry above have no shift effects.
        if (times == 0) return;
        AudioMixerOperator.PlaySe(sound);
        _boostAnimAnimation.Play($"Show_0{(int)speed.Speed}");
        Vibrate(vibration, times);
    }

    /// <summary>
    /// Picks the clip the button rests in. The empty stock is tested first because it overrides the
    /// speed.
    /// </summary>
    void Wait() => _waitAnimation.Play(Level switch
    {
        _ when _stock < 1 && !_isBoosted => "Default",
        IdleBikeSpeed.Bakusou2 => "Show_02",
        IdleBikeSpeed.Bakusou3 => "Show_03",
        _ => "Show_01",
    });

    /// <summary>
    /// Called at the start of the drive and at every speed change, so a loop that is already
    /// playing is left to run on. A speed without a sound, such as a stop, silences the group.
    /// </summary>
    void PlayRunSound()
    {
        var audio = AudioMixerOperator.Instance;
        var group = SoundCatalogue.Group.Bgm.Bgs1;
        var sound = Level switch
        {
            IdleBikeSpeed.Default => SoundCatalogue.Se.IdleRunDefault,
            IdleBikeSpeed.Bakusou1 => SoundCatalogue.Se.IdleRunBakusou01,
            IdleBikeSpeed.Bakusou2 => SoundCatalogue.Se.IdleRunBakusou02,
            IdleBikeSpeed.Bakusou3 => SoundCatalogue.Se.IdleRunBakusou03,
            _ => "",
        };
        if (sound.Length == 0) audio.Stop(group);
        else if (_hasStarted && !audio.IsPlayingClipOnGroup(group, sound)) audio.Play(group, sound, isLoop: true, bindOnScene: false);
    }

    void Vibrate(VibrateType type, int times)
    {
        // Ends the earlier series, so that two don't overlap. The first pulse comes at once and
        // the others .1 seconds apart: 5 pulses take .4 seconds.
        _vibrating?.Dispose();
        _vibrating = Observable.Interval(TimeSpan.FromSeconds(.1)).Prepend(Unit.Default).Take(times)
            .Subscribe(_ => VibrationService.Play(type));
    }

    // What the riders are doing

    void Follow(IdleCharacterStateDto state)
    {
        if (state.State == IdleCharacterState.BoostTime) SetBoosted(true);
        else if (_isBoosted && state.State != IdleCharacterState.StartBoostTimeEffect) SetBoosted(false);
        AllowTaps();
    }

    /// <summary>Enables the button, even if no speed-ups are left, unless the riders are busy. While the bike stands, it is always disabled.</summary>
    void AllowTaps()
    {
        // Reads the current values instead of taking them as arguments, since both speed and state
        // changes lead here.
        var state = Ride.CharacterState.CurrentValue;
        var canSpeedUp = state.AllowsSpeedUp || state.State == IdleCharacterState.BoostTime;
        var isCompanionComing = state.State == IdleCharacterState.EnterSubCharacterForBoostTimeFromPresent;
        // A companion who is coming in blocks taps even if the state allows speed-ups.
        _allowsTaps = Level != IdleBikeSpeed.Stop && canSpeedUp && !isCompanionComing;
        _effectGlow.Active = _allowsTaps;
        if (!_isWaiting) _speedUpButton.SetInteractable(_allowsTaps);
        // The mash text depends on _allowsTaps, so the stock is painted again.
        ShowStock(_stock);
    }
}
