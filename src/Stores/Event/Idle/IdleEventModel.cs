using Shared.Utility;

namespace Ostra.Stores;

/// <summary>
/// The current idle event, which players know as the Night Ride. The bike drives on its own, even while the player is away. A player who watches can speed
/// it up, collect presents and wash it. Changes are saved before they are shown, and the distance ridden in the player's absence is added all at once.
/// </summary>
public sealed partial class IdleEventModel : LazySingleton<IdleEventModel>, IStore
{
    readonly ReactiveProperty<float> _mileage = new();
    readonly ReactiveProperty<IdleChapterDto?> _chapterInfo = new();
    IdleRide? _ride;
    IIdleEventScreen? _screen;
    long _washInterval;
    double _remainder;

    public IdleBaseEntity? EventMaster { get; private set; }
    public int EventId => EventMaster?.IdleId ?? 0;

    /// <summary>Whether there is an event to show, and it isn't under maintenance.</summary>
    public bool IsOpen => EventMaster is { IsMaintenance: false } && _ride is not null;
    public PlayerIdleRecord? PlayerIdle { get; private set; }
    public IdleContentKind CourseType => _ride?.Course ?? IdleContentKind.Normal;

    /// <summary>Whether the bike is moving. False while it stands, or the ride is paused, for example for an ad.</summary>
    public bool IsDriving { get; private set; }
    public ReadOnlyReactiveProperty<float> Mileage => _mileage;
    public ReadOnlyReactiveProperty<IdleChapterDto?> ChapterInfo => _chapterInfo;

    /// <summary>Published when everything for the player's arrival has been shown. The buttons appear, and the ride is updated every frame.</summary>
    public Signal<Unit> DriveStarted { get; } = new();
    public Signal<Unit> EventEnded { get; } = new();

    public void Initialize()
    {
        EventMaster = IdleEventAPI.GetOpenEvent();
        PlayerIdle = null;
        _ride = null;
        _screen = null;
        IsDriving = false;
        _isAway = false;
        _remainder = 0;
        _choices.Clear();
        if (EventMaster is not { IsMaintenance: false }) return;
        IdleCurrentLapStageAPI.FixFinishFlags();
        PlayerIdle = IdleAPI.GetOrCreate(EventId);
        IdleMileageAPI.GetOrCreate(EventId);
        SpeedLevels = IdleSpeedLevelDto.All();
        _washInterval = 3600L * Dice.Effects.Range(IdleEventConstants.GetInt("bike_wash_interval_range_hour_1"),
            IdleEventConstants.GetInt("bike_wash_interval_range_hour_2") + 1);
        ReadRide();
        if (_ride is not null) UnlockChart(IdleChartMasterAPI.GetChartOfChapter(EventId, _ride.Next.ChapterId));
    }

    public void RegisterActions(EventBus bus)
    {
        bus.Register<IdleDriveFrameAction>(frame => AdvanceDrive(frame.Seconds));
        bus.Register<IdleDrivePointTickAction>(_ => TickDrivePoint());
        bus.Register<IdleDriveStateSaveAction>(_ => SaveDriveState());
        bus.Register<IdleDrivePauseAction>(_ => PauseDrive());
        bus.Register<IdleDriveResumeAction>(_ => ResumeDrive());
        bus.Register<IdleAppPausedAction>(_ => PauseForApp());
        bus.RegisterAsync<IdleAppResumedAction>((_, _) => HandleAppResumedAsync());
        bus.Register<IdleSpeedUpTapAction>(_ => TapSpeedUp());
        bus.Register<IdleSpeedRecoveryTickAction>(_ => RecoverSpeedUpStock(TimeUtility.NowSeconds));
        bus.Register<IdleSpeedItemRecoverAction>(action => UseFuel(action.Cans));
        bus.Register<IdleSpeedRecoveryOpenAction>(action =>
            SpeedRecoveryPopupRequested.Publish(SpeedRecoveryOffer.Create(SpeedAdsWatchedToday, EventId, action.Origin)));
        bus.Register<IdleSpeedRecoveryPopupClosedAction>(_ => SpeedRecoveryPopupClosed.Publish());
        bus.Register<IdleSpeedRecoveryAdCountAction>(_ => RecoverSpeedByAd());
        bus.Register<IdleCharacterStateAction>(action => SetCharacterState(action.State));
        bus.Register<IdleCharacterStateResetAction>(_ => ResetCharacterState());
        bus.Register<IdlePresentItemAcquireAction>(_ => AcquirePresent());
        bus.Register<IdleBoostTimeAdRewardAction>(_ => EarnBoostTime());
        bus.Register<IdleBoostTimeEffectStartAction>(_ => AnnounceBoostTime());
        bus.Register<IdleSpeedLevelUpAction>(_ => RaiseSpeedLevel());
        bus.Register<IdleBoostTimeStartAction>(_ => StartBoostTime());
        bus.Register<IdleBikeWashCompleteAction>(_ => CompleteBikeWash());
        bus.RegisterAsync<IdleStageNodeTapAction>((action, _) => OpenStagePointAsync(action.Stop));
        bus.Register<IdleStageDetailRequestAction>(action => StageDetailRequested.Publish(KeyOf(action.StageId, action.Level)));
        bus.Register<IdleCourseSelectAction>(action => SelectCourse(action.Course));
        bus.Register<IdleLimitedCourseNoticeSeenAction>(_ => RecordStore.Instance.Change(PlayerIdle, row =>
        {
            row.IsShowLimitedCourseNoti = true;
            row.IsLimitedCourseNews = false;
        }));
        bus.RegisterAsync<IdleStoryChartRequestAction>((action, _) => ReplayStoriesAsync(action.StoryIds));
        bus.Register<IdlePoolPointCollectAction>(action => EventPoints.Add(EventKind.Idle, EventId, action.AdRewardPoints,
            new(RewardRoute.IdlePoolPointAdReward)));
        bus.Register<IdleEventTopReturnAction>(_ => OpenTopScene());
        bus.Register<RecordIdleStoryChoiceAction>(action => _choices.Add(action.Choice));
    }

    /// <summary>Reads the ride from the database again, after its rows have changed.</summary>
    void ReadRide()
    {
        _ride = IdleRide.Of(EventId);
        if (_ride?.Next is not { } next) return;
        _mileage.Value = (float)_ride.Mileage;
        _chapterInfo.Value = new(next.ChapterId, IdleChartMasterAPI.GetChartOfChapter(EventId, next.ChapterId)?.Title ?? "",
            next.CourseNumber, IdleStageAPI.GetStagesOfChapter(EventId, next.ChapterId).Count, next);
    }

    public void SaveDriveState() => _ride?.Save(TimeUtility.NowSeconds, _washInterval);

    /// <summary>The player goes elsewhere, and the bike rides on.</summary>
    public void LeaveTopScreen()
    {
        // The player never got to the screen, so there is nothing to save.
        if (_screen is null) return;
        SaveDriveState();
        IsDriving = false;
        _screen = null;
        StopBurst();
        // The bike needn't finish slowing down: when this screen opens again, it is already standing at the stop.
        _stopCurve?.Kill();
    }

    bool _wasDriving;

    void PauseDrive() => (_wasDriving, IsDriving) = (IsDriving, false);
    void ResumeDrive() => IsDriving = _wasDriving;

    /// <summary>Advances the ride by one frame. After a pause, adds the whole distance at once.</summary>
    public void AdvanceDrive(float seconds)
    {
        const int ShortestPauseSeconds = 2;
        UpdateSpeedBurst(seconds);
        if (!IsDriving || _isAway || _ride is not { } ride) return;
        var now = TimeUtility.NowSeconds;
        if (now - ride.Since > ShortestPauseSeconds)
        {
            CatchUp(now);
            return;
        }
        switch (ride.StatusAt(now, includeTimeSinceUpdate: false))
        {
            case EventBannerBadge.Boss or EventBannerBadge.Story:
                ArriveAtStage();
                StartStageStop();
                return;
            case EventBannerBadge.Stop when !IsBoosting:
                StopForBikeWash(isStanding: false);
                return;
        }
        // The mileage advances in whole hundredths. Keep the remainder for the next frame.
        _remainder += seconds * _speed.Value * 100d;
        var way = Math.Floor(_remainder);
        _remainder -= way;
        ride.Advance(way / 100, now);
        _mileage.Value = (float)ride.Mileage;
        MeetSomebody();
    }

    void OpenTopScene()
    {
        SetSpeedState(IdleBikeSpeed.Default, IdleSpeedChange.None);
        SceneNavigator.ChangeScene(new IdleEventTopSceneContext(EventId));
    }
}
