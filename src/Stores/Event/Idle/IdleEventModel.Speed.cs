using Shared.Utility;

namespace Ostra.Stores;

// The speed of the bike. Each tap on the throttle uses a speed-up for a short burst.
// Many taps in a short time raise the speed level, which falls back step by step.
partial class IdleEventModel
{
    readonly ReactiveProperty<float> _speed = new();
    readonly ReactiveProperty<IdleBikeSpeedDto> _speedState = new(new(IdleBikeSpeed.Default, IdleSpeedChange.None));
    readonly ReactiveProperty<int> _speedUpStock = new();
    readonly ReactiveProperty<long> _speedUpFullRecoverySeconds = new();
    readonly OneShotTimer _levelTimer = new();
    long _tapCountBeganAt;
    int _taps;

    /// <summary>Seconds since the burst began; null if there is none.</summary>
    float? _burst;
    bool _isRising, _isFalling;

    /// <summary>The speed levels, indexed by <see cref="IdleBikeSpeed"/>.</summary>
    public IReadOnlyList<IdleSpeedLevelDto> SpeedLevels { get; private set; } = [];

    /// <summary>The mileage that the bike gains per second.</summary>
    public ReadOnlyReactiveProperty<float> Speed => _speed;
    public ReadOnlyReactiveProperty<IdleBikeSpeedDto> SpeedState => _speedState;
    public ReadOnlyReactiveProperty<int> SpeedUpStock => _speedUpStock;
    public ReadOnlyReactiveProperty<long> SpeedUpFullRecoverySeconds => _speedUpFullRecoverySeconds;
    public static int SpeedUpStockMax => IdleEventConstants.GetInt("speed_up_max_count");

    // The phases of a burst: it begins, the bike accelerates, and slows down again.
    public Signal<Unit> OnSpeedUpStart { get; } = new();
    public Signal<Unit> OnSpeedUpAccelerate { get; } = new();
    public Signal<Unit> OnSpeedUpDecelerate { get; } = new();
    public Signal<SpeedRecoveryOffer> SpeedRecoveryPopupRequested { get; } = new();
    public Signal<Unit> SpeedRecoveryPopupClosed { get; } = new();

    IdleBikeSpeed Level => _speedState.Value.Speed;

    /// <summary>Publishes the state even if it hasn't changed, so that views also react to a boost time that begins at the highest level.</summary>
    void SetSpeedState(IdleBikeSpeed level, IdleSpeedChange change) => _speedState.OnNext(new(level, change));

    void SetLevel(IdleBikeSpeed level, IdleSpeedChange change)
    {
        SetSpeedState(level, change);
        _speed.Value = SpeedLevels[(int)level].BaseSpeed;
    }

    void TapSpeedUp()
    {
        if (Level == IdleBikeSpeed.Stop || _speedUpStock.Value < 1 && _characterState.Value.State != IdleCharacterState.BoostTime) return;
        StartSpeedBurst();
        ConsumeSpeedUpStock(1, TimeUtility.NowSeconds);
        CountSpeedUpTap();
    }

    void CountSpeedUpTap()
    {
        if (Level >= IdleBikeSpeed.Bakusou3) return;
        var next = Level + 1;
        var now = TimeUtility.NowSeconds;
        if (now - _tapCountBeganAt > IdleEventConstants.GetFloat($"require_tap_time_base_speed_{(int)next}"))
        {
            _tapCountBeganAt = now;
            _taps = 0;
        }
        if (++_taps < IdleEventConstants.GetInt($"require_tap_count_base_speed_{(int)next}")) return;
        _tapCountBeganAt = now;
        _taps = 0;
        StopBurst();
        SetLevel(next, IdleSpeedChange.Up);
        RestartLevelTimer();
    }

    void StartSpeedBurst()
    {
        if (Level == IdleBikeSpeed.Stop) return;
        OnSpeedUpStart.Publish();
        RestartLevelTimer();
        _burst = 0;
        _isRising = false;
        _isFalling = false;
    }

    void StopBurst() => _burst = null;

    void UpdateSpeedBurst(float seconds)
    {
        if (_burst is not { } time) return;
        _burst = time += seconds;
        if (Level == IdleBikeSpeed.Stop) return;
        var level = SpeedLevels[(int)Level];
        var top = IdleEventConstants.GetFloat("speed_acceleration_time");
        var fall = top + IdleEventConstants.GetFloat("max_speed_time");
        if (time < top)
        {
            _speed.Value = Math.Min(_speed.Value + seconds * level.Acceleration, level.BoostedSpeed);
            if (!_isRising) OnSpeedUpAccelerate.Publish();
            _isRising = true;
        }
        else if (time <= fall) _speed.Value = level.BoostedSpeed;
        else if (time <= fall + IdleEventConstants.GetFloat("speed_deceleration_time"))
        {
            _speed.Value = Math.Max(_speed.Value + seconds * level.Deceleration, level.BaseSpeed);
            if (!_isFalling) OnSpeedUpDecelerate.Publish();
            _isFalling = true;
        }
        else
        {
            _speed.Value = level.BaseSpeed;
            StopBurst();
        }
    }

    /// <summary>Raises the speed level when a companion has announced boost time.</summary>
    void RaiseSpeedLevel()
    {
        if (Level == IdleBikeSpeed.Stop) EndBoostTime();
        else SetLevel(Level < IdleBikeSpeed.Bakusou3 ? Level + 1 : Level, IdleSpeedChange.Up);
    }

    void RestartLevelTimer()
    {
        _levelTimer.Stop();
        // Boost time keeps the first level from falling.
        var isHeld = Level == IdleBikeSpeed.Bakusou1 && _characterState.Value.State == IdleCharacterState.BoostTime;
        if (Level is IdleBikeSpeed.Default or IdleBikeSpeed.Stop || isHeld) return;
        _levelTimer.Start(SpeedLevels[(int)Level].Duration, () =>
        {
            if (Level is IdleBikeSpeed.Default or IdleBikeSpeed.Stop) return;
            SetLevel(Level - 1, IdleSpeedChange.Down);
            RestartLevelTimer();
        });
    }

    // Speed-ups

    /// <summary>Takes speed-ups. During boost time, they are free.</summary>
    public void ConsumeSpeedUpStock(int count, long now)
    {
        if (PlayerIdle is not { } player || _characterState.Value.State == IdleCharacterState.BoostTime || player.CurrentSpeedUpCount < 1)
            return;
        RecordStore.Instance.WithoutSync(() => RecordStore.Instance.Change(player, row =>
        {
            if (row.CurrentSpeedUpCount >= SpeedUpStockMax) row.SpeedUpCountRecoveryAt = TimeUtility.FormatDate(now);
            row.CurrentSpeedUpCount -= count;
        }));
        ShowStock(now);
    }

    /// <summary>Adds speed-ups to those that have recovered with time, even beyond the maximum.</summary>
    public void AddSpeedUpStock(int count, long now) => RecordStore.Instance.InTransaction(() =>
    {
        RecoverSpeedUpStock(now);
        RecordStore.Instance.Change(PlayerIdle, row => row.CurrentSpeedUpCount += count);
        ShowStock(now);
    });

    /// <summary>Adds a full stock to what is left.</summary>
    public void FillSpeedUpStock() => AddSpeedUpStock(SpeedUpStockMax, TimeUtility.NowSeconds);

    /// <summary>Adds the speed-ups that have recovered since the last call, even if the player was away.</summary>
    public void RecoverSpeedUpStock(long now)
    {
        if (PlayerIdle is not { } player) return;
        var noted = TimeUtility.ParseToSeconds(player.SpeedUpCountRecoveryAt);
        var each = RecoverySeconds;
        var purpose = GivenTimeAPI.SpeedUpsOf(EventId);
        var since = GivenTimeAPI.Begin(purpose, noted, now);
        // A speed-up counts as recovered when the next one has begun to recover.
        var recovered = Math.Clamp((now - since - 1) / each, 0, Math.Max(0, SpeedUpStockMax - player.CurrentSpeedUpCount));
        if (recovered > 0 || noted > now)
            RecordStore.Instance.WithoutSync(() => RecordStore.Instance.InTransaction(() =>
            {
                var until = since + recovered * each;
                RecordStore.Instance.Change(player, row =>
                {
                    row.CurrentSpeedUpCount += (int)recovered;
                    row.SpeedUpCountRecoveryAt = TimeUtility.FormatDate(Math.Min(until, now));
                });
                if (recovered > 0) GivenTimeAPI.MarkGiven(purpose, until);
            }));
        ShowStock(now);
    }

    static long RecoverySeconds => Math.Max(1, IdleEventConstants.GetInt("speed_up_recovery_sec"));

    void ShowStock(long now)
    {
        if (PlayerIdle is not { } player) return;
        var missing = SpeedUpStockMax - player.CurrentSpeedUpCount;
        _speedUpStock.Value = player.CurrentSpeedUpCount;
        _speedUpFullRecoverySeconds.Value = missing > 0
            ? Math.Max(0, RecoverySeconds * missing - Math.Max(0, now - TimeUtility.ParseToSeconds(player.SpeedUpCountRecoveryAt))) : 0;
    }

    /// <summary>Takes the fuel and adds the speed-ups in one transaction.</summary>
    public void UseFuel(int cans) => RecordStore.Instance.InTransaction(() =>
    {
        if (GasolineStore.Instance.Spend(EventId, cans))
            AddSpeedUpStock(cans * IdleEventConstants.GetInt("gasoline_recovery_value"), TimeUtility.NowSeconds);
    });

    int SpeedAdsWatchedToday =>
        PlayerIdle is { } player ? DailyCount.Today(player.SpeedAdRewardRecoveryCount, player.SpeedAdRecoveryLastDate) : 0;

    /// <summary>Counts the ad and adds its speed-ups in one transaction.</summary>
    public void RecoverSpeedByAd() => RecordStore.Instance.InTransaction(() =>
    {
        IdleAPI.SetSpeedAdRecoveryCount(EventId, SpeedAdsWatchedToday + 1);
        FillSpeedUpStock();
    });
}
