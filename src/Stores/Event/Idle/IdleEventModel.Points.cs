namespace Ostra.Stores;

// Points lie on the course at regular intervals, and are collected even while the player is away.
partial class IdleEventModel
{
    int _pickUpsSinceEndCheck;
    bool _isAway;

    public ReadOnlyReactiveProperty<long> DrivePoints => EventPoints.Of(EventKind.Idle, EventId);

    /// <summary>Points appear ahead of the bike: their kind and amount, and whether the main rider collects them or the companion.</summary>
    public Signal<(int Kind, int Amount, bool IsMain)> OnDrivePointSpawn { get; } = new();

    static float BonusRateOf(int eventId) => 1 + EventBonusCalculator.RateOf(EventKind.Idle, eventId);
    static float Interval => IdleEventConstants.GetFloat("drive_point_interval");

    /// <summary>The number of finds (places with points to collect) that the ride has passed so far.</summary>
    static int FindsDue(IdleRide ride) => Interval > 0 ? (int)Math.Min(ride.TotalMileage / Interval, int.MaxValue) : 0;

    void TickDrivePoint()
    {
        if (!IsDriving || _ride is not { } ride || PlayerIdle is not { } player) return;
        if (player.DrivePointAcquiredCount >= FindsDue(ride)) return;
        if (_pickUpsSinceEndCheck++ >= IdleEventConstants.GetInt("check_times_count_end_date_get_drive_point"))
        {
            _pickUpsSinceEndCheck = 0;
            if (EndIfOver()) return;
        }
        AcquireDrivePoint(player);
    }

    /// <summary>Ends the ride if the event is over, and tells the player before they spend anything on it.</summary>
    /// <returns>Whether the event is over.</returns>
    public bool EndIfOver()
    {
        if (EventMaster is not { } master || TimeUtility.SecondsUntil(master.EndDate) >= 0) return false;
        AcquirePresent(mayBoost: false);
        // Reset `_wasDriving` too. Otherwise, the ride would continue when a popup or an ad is closed.
        IsDriving = _wasDriving = false;
        EventEnded.Publish();
        return true;
    }

    /// <summary>Collects the next find. In boost time, the companion finds something too.</summary>
    void AcquireDrivePoint(PlayerIdleRecord player)
    {
        var sum = 0;
        bool[] finders = _characterState.Value.State == IdleCharacterState.BoostTime ? [true, false] : [true];
        foreach (var isMain in finders)
        {
            if (WeightedPick.PickOne(IdleRewardAPI.GetRewards(), row => row.Weight) is not { } find) continue;
            var amount = (int)(BonusRateOf(EventId) * find.Item.Amount);
            sum += amount;
            // Publish this before adding the points: the screen's counter waits for them to arrive.
            OnDrivePointSpawn.Publish((find.TargetId, amount, isMain));
        }
        RecordStore.Instance.WithoutSync(() => RecordStore.Instance.InTransaction(() =>
        {
            EventPoints.Add(EventKind.Idle, EventId, sum, new(RewardRoute.IdleIngame));
            RecordStore.Instance.Change(player, row => row.DrivePointAcquiredCount++);
            SaveDriveState();
        }));
    }

    /// <summary>Collects all finds up to the current mileage that weren't collected one by one.</summary>
    /// <returns>The points added.</returns>
    static int CollectFinds(PlayerIdleRecord? player, IdleRide ride, RewardRoute route)
    {
        if (player is null) return 0;
        var finds = FindsDue(ride) - player.DrivePointAcquiredCount;
        if (finds <= 0) return 0;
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

    /// <summary>Adds the distance since the last update, and its points, in one transaction.</summary>
    /// <returns>The points added.</returns>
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

    /// <summary>Adds what the riders have found between the player's last visit and the end of an event, because its exchange is still open.</summary>
    public static void BringLastFinds()
    {
        foreach (var over in IdleEventAPI.GetEventsBeforeClosing().Where(row => IdleEventAPI.GetEventState(row.IdleId) == EventPhase.Tally))
        {
            var end = TimeUtility.ParseToSeconds(over.EndDate);
            if (IdleAPI.Find(over.IdleId) is not { IsShowOpening: true } player) continue;
            if (IdleRide.Of(over.IdleId) is not { } ride || ride.Since >= end) continue;
            RecordStore.Instance.InTransaction(() =>
            {
                ride.CatchUp(end);
                CollectFinds(player, ride, RewardRoute.IdlePoolPoint);
                ride.Save(end, washInterval: 0);
            });
        }
    }

    async Task OfferPointsAdAsync(int points)
    {
        if (points <= 0) return;
        var rate = IdleEventConstants.GetFloat("pool_point_ad_reward_rate");
        var extra = Math.Max(1, (int)(rate * points) - points);
        if (extra >= IdleEventConstants.GetFloat("pool_point_show_dp_get_popup"))
            await Shown(screen => screen.OfferPoolPointsAsync(points, extra, rate));
    }

    /// <summary>Whether the pause was long enough to tell the player what was found meanwhile.</summary>
    bool IsLongPause(long now) => _ride is { } ride && now - ride.Since > IdleEventConstants.GetInt("check_pool_point_resume_elapsed_sec");

    /// <summary>
    /// Called when the window was minimised or the device has slept. Nothing is added to the ride until the game has checked that the player can continue.
    /// </summary>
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
            await OfferPointsAdAsync(CatchUp(now));
        }
        finally
        {
            IsDriving = _screen is not null;
        }
    }

    /// <summary>
    /// Whether there is any distance left to skip. At a stop there is none, although the bike still rolls for a moment: the player would pay for nothing.
    /// </summary>
    public bool CanSkipStage => _ride is { CanSkip: true };

    /// <summary>Whether the bike has reached the stop anyway, because the offer to skip the distance was open for so long.</summary>
    public bool ReachesStopAnyway => _ride?.ReachesStop(TimeUtility.NowSeconds) == true;

    /// <summary>Moves on to the next stop, and adds the points on the way.</summary>
    public void SkipStage()
    {
        if (_ride is not { } ride) return;
        ride.Skip(TimeUtility.NowSeconds);
        CollectFinds(PlayerIdle, ride, RewardRoute.IdleStageSkipPoint);
        SaveDriveState();
        _mileage.Value = (float)ride.Mileage;
    }
}
