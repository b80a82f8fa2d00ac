namespace Ostra.Stores;

// Ride points lie on the road at even distances, whether the player picks them up or the crew does it alone.
partial class IdleEventModel
{
    int _pickUpsSinceEndCheck;
    bool _isAway;

    public ReadOnlyReactiveProperty<long> DrivePoints => EventPoints.Of(EventKind.Idle, EventId);

    /// <summary>Points on the road ahead: how rich a find, how much, and for which of the riders.</summary>
    public Signal<(int Kind, int Amount, bool IsMain)> OnDrivePointSpawn { get; } = new();

    static float BonusRateOf(int eventId) => 1 + EventBonusCalculator.RateOf(EventKind.Idle, eventId);
    static float Interval => IdleEventConstants.GetFloat("drive_point_interval");

    /// <summary>Finds up to here.</summary>
    static int FindsDue(IdleRide ride) => Interval > 0 ? (int)Math.Min(ride.TotalMileage / Interval, int.MaxValue) : 0;

    void TickDrivePoint()
    {
        if (!IsDriving || _ride is not { } ride || PlayerIdle is not { } player || player.DrivePointAcquiredCount >= FindsDue(ride)) return;
        if (_pickUpsSinceEndCheck++ >= IdleEventConstants.GetInt("check_times_count_end_date_get_drive_point"))
        {
            _pickUpsSinceEndCheck = 0;
            if (EndIfOver()) return;
        }
        AcquireDrivePoint(player);
    }

    /// <summary>Whoever still rides when the event has ended is told so, before they spend anything on it.</summary>
    /// <returns>Whether it has.</returns>
    public bool EndIfOver()
    {
        if (EventMaster is not { } master || TimeUtility.SecondsUntil(master.EndDate) >= 0) return false;
        AcquirePresent(mayBoost: false);
        // Nor does the ride go on when whatever covers it is closed.
        IsDriving = _wasDriving = false;
        EventEnded.Publish();
        return true;
    }

    /// <summary>In boost time the companion finds something, too.</summary>
    void AcquireDrivePoint(PlayerIdleRecord player)
    {
        var sum = 0;
        foreach (var isMain in _characterState.Value.State == IdleCharacterState.BoostTime ? [true, false] : new[] { true })
        {
            if (WeightedPick.PickOne(IdleRewardAPI.GetRewards(), row => row.Weight) is not { } find) continue;
            var amount = (int)(BonusRateOf(EventId) * find.Item.Amount);
            sum += amount;
            // Before the points are booked: the counter waits for them to arrive.
            OnDrivePointSpawn.Publish((find.TargetId, amount, isMain));
        }
        RecordStore.Instance.WithoutSync(() => RecordStore.Instance.InTransaction(() =>
        {
            EventPoints.Add(EventKind.Idle, EventId, sum, new(RewardRoute.IdleIngame));
            RecordStore.Instance.Change(player, row => row.DrivePointAcquiredCount++);
            SaveDriveState();
        }));
    }

    /// <summary>All finds up to here that weren't picked up one by one.</summary>
    /// <returns>Their points.</returns>
    static int CollectFinds(PlayerIdleRecord? player, IdleRide ride, RewardRoute route)
    {
        if (player is null || FindsDue(ride) - player.DrivePointAcquiredCount is not (> 0 and var finds)) return 0;
        var points = (int)(BonusRateOf(player.IdleId) * DrawFinds(finds));
        EventPoints.Add(EventKind.Idle, player.IdleId, points, new(route));
        RecordStore.Instance.Change(player, row => row.DrivePointAcquiredCount += finds);
        return points;
    }

    static long DrawFinds(int count)
    {
        var pool = IdleRewardAPI.GetRewards();
        var sum = 0L;
        for (var i = 0; i < count; i++) sum += WeightedPick.PickOne(pool, row => row.Weight)?.Item.Amount ?? 0;
        return sum;
    }

    /// <summary>The way since the last frame, at once: distance and points change together.</summary>
    /// <returns>The points.</returns>
    public int CatchUp(long now)
    {
        if (_ride is not { } ride) return 0;
        var points = 0;
        RecordStore.Instance.InTransaction(() =>
        {
            ride.CatchUp(now);
            points = CollectFinds(PlayerIdle, ride, RewardRoute.IdlePoolPoint);
            SaveDriveState();
        });
        _mileage.Value = (float)ride.Mileage;
        return points;
    }

    /// <summary>
    /// The crew of a ride that has ended rode on after the player's last visit, too, and its exchange still takes what they found until then.
    /// </summary>
    public static void BringLastFinds()
    {
        foreach (var over in IdleEventAPI.GetEventsBeforeClosing().Where(row => IdleEventAPI.GetEventState(row.IdleId) == EventPhase.Tally))
        {
            var end = TimeUtility.ParseToSeconds(over.EndDate);
            if (IdleAPI.Find(over.IdleId) is not { IsShowOpening: true } player
                || IdleRide.Of(over.IdleId) is not { } ride || ride.Since >= end) continue;
            RecordStore.Instance.InTransaction(() =>
            {
                ride.CatchUp(end);
                CollectFinds(player, ride, RewardRoute.IdlePoolPoint);
                ride.Save(end, washInterval: 0);
            });
        }
    }

    async Task OfferFilmAsync(int points)
    {
        if (points <= 0) return;
        var rate = IdleEventConstants.GetFloat("pool_point_ad_reward_rate");
        var extra = Math.Max(1, (int)(rate * points) - points);
        if (extra >= IdleEventConstants.GetFloat("pool_point_show_dp_get_popup"))
            await Shown(screen => screen.OfferPoolPointsAsync(points, extra, rate));
    }

    /// <summary>Worth telling what was found meanwhile.</summary>
    bool IsLongPause(long now) => _ride is { } ride && now - ride.Since > IdleEventConstants.GetInt("check_pool_point_resume_elapsed_sec");

    /// <summary>The device sleeps, or another window is in front. Nothing is booked before it is sure that the player may go on.</summary>
    void PauseForApp()
    {
        SaveDriveState();
        _isAway = true;
    }

    async Task HandleAppResumedAsync()
    {
        _isAway = false;
        var now = TimeUtility.NowSeconds;
        RecoverSpeedUpStock(now);
        if (!IsDriving || !IsLongPause(now)) return;
        IsDriving = false;
        try
        {
            await OfferFilmAsync(CatchUp(now));
        }
        finally
        {
            IsDriving = _screen is not null;
        }
    }

    /// <summary>Nobody pays for a way that lies behind them. The bike rolls on for a moment when it has come to a stop.</summary>
    public bool CanSkipStage => _ride is { CanSkip: true };

    /// <summary>It is there as soon as it rides again: the offer to skip the way was open for long, perhaps minimised.</summary>
    public bool ReachesStopAnyway => _ride?.ReachesStop(TimeUtility.NowSeconds) == true;

    /// <summary>Ahead to the next stop, with the points that lie on the way.</summary>
    public void SkipStage()
    {
        if (_ride is not { } ride) return;
        ride.Skip(TimeUtility.NowSeconds);
        CollectFinds(PlayerIdle, ride, RewardRoute.IdleStageSkipPoint);
        SaveDriveState();
        _mileage.Value = (float)ride.Mileage;
    }
}
