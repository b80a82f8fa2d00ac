using Shared.Utility;

namespace Ostra.Stores;

/// <summary>
/// The Night Ride that is on. The bike drives by itself, with or without the player; whoever looks on can speed it up, pick up
/// presents and wash it. What changes is saved before it is shown, and the way that was ridden meanwhile comes all at once.
/// </summary>
public sealed partial class IdleEventModel : LazySingleton<IdleEventModel>, IStore
{
    readonly ReactiveProperty<float> _mileage = new();
    readonly ReactiveProperty<IdleChapterDto?> _chapterInfo = new();
    IdleRide? _ride;
    IIdleEventScreen? _screen;
    long _washInterval;
    double _crumbs;

    public IdleBaseEntity? EventMaster { get; private set; }
    public int EventId => EventMaster?.IdleId ?? 0;

    /// <summary>Otherwise there is nothing to ride on.</summary>
    public bool IsOpen => EventMaster is { IsMaintenance: false } && _ride is not null;
    public PlayerIdleRecord? PlayerIdle { get; private set; }
    public IdleContentKind CourseType => _ride?.Course ?? IdleContentKind.Normal;

    /// <summary>The bike moves on: otherwise it stands, or something covers it.</summary>
    public bool IsDriving { get; private set; }
    public ReadOnlyReactiveProperty<float> Mileage => _mileage;
    public ReadOnlyReactiveProperty<IdleChapterDto?> ChapterInfo => _chapterInfo;

    /// <summary>The ride can be seen from now on.</summary>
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
        _crumbs = 0;
        _choices.Clear();
        if (EventMaster is not { IsMaintenance: false }) return;
        IdleCurrentLapStageAPI.FixFinishFlags();
        PlayerIdle = IdleAPI.GetOrCreate(EventId);
        IdleMileageAPI.GetOrCreate(EventId);
        SpeedLevels = IdleSpeedLevelDto.All();
        _washInterval = 3600L * Dice.Engine.Range(IdleEventConstants.GetInt("bike_wash_interval_range_hour_1"),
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
        bus.Register<IdleSpeedRecoveryAdCountAction>(_ => RecoverSpeedByFilm());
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
        bus.Register<IdleLimitedCourseNoticeSeenAction>(_ => RecordStore.Instance.Change(PlayerIdle,
            row => (row.IsShowLimitedCourseNoti, row.IsLimitedCourseNews) = (true, false)));
        bus.RegisterAsync<IdleStoryChartRequestAction>((action, _) => TellAgainAsync(action.StoryIds));
        bus.Register<IdlePoolPointCollectAction>(action => EventPoints.Add(EventKind.Idle, EventId, action.AdRewardPoints,
            new(RewardRoute.IdlePoolPointAdReward)));
        bus.Register<IdleEventTopReturnAction>(_ => OpenTopScene());
        bus.Register<RecordIdleStoryChoiceAction>(action => _choices.Add(action.Choice));
    }

    /// <summary>Whatever was changed in its rows, the ride goes on from there.</summary>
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
        // Who never got there has no way of their own to save.
        if (_screen is null) return;
        SaveDriveState();
        IsDriving = false;
        _screen = null;
        StopBurst();
        // The next screen shows the bike stop anew.
        _stopCurve?.Kill();
    }

    bool _wasDriving;

    void PauseDrive() => (_wasDriving, IsDriving) = (IsDriving, false);
    void ResumeDrive() => IsDriving = _wasDriving;

    /// <summary>One frame on the road. After a pause the whole way comes at once.</summary>
    public void AdvanceDrive(float seconds)
    {
        const int Pause = 2;
        UpdateSpeedBurst(seconds);
        if (!IsDriving || _isAway || _ride is not { } ride) return;
        var now = TimeUtility.NowSeconds;
        if (now - ride.Since > Pause)
        {
            CatchUp(now);
            return;
        }
        switch (ride.StatusAt(now, withWayMeanwhile: false))
        {
            case EventBannerBadge.Boss or EventBannerBadge.Story:
                ArriveAtStage();
                StartStageStop();
                return;
            case EventBannerBadge.Stop when !IsBoosting:
                StopForBikeWash(isStanding: false);
                return;
        }
        // Whole hundredths; what is left of them isn't lost.
        _crumbs += seconds * _speed.Value * 100d;
        var way = Math.Floor(_crumbs);
        _crumbs -= way;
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
