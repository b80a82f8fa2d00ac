namespace Ostra.Stores;

// What the screen of the Night Ride asks for. The ride itself answers each.

/// <summary>Every frame, while the course is shown.</summary>
public sealed record IdleDriveFrameAction(float Seconds);
/// <summary>Every frame, so that each find on the road is paid when it is due.</summary>
public sealed record IdleDrivePointTickAction;
public sealed record IdleDriveStateSaveAction;
/// <summary>Something covers the screen, such as a film.</summary>
public sealed record IdleDrivePauseAction;
public sealed record IdleDriveResumeAction;
public sealed record IdleAppPausedAction;
public sealed record IdleAppResumedAction;

// Speed

/// <summary>A press of the throttle: it takes a speed-up and gives a push, and many of them raise the speed for a while.</summary>
public sealed record IdleSpeedUpTapAction;
/// <summary>Every second.</summary>
public sealed record IdleSpeedRecoveryTickAction;
/// <summary>Fills so many cans of fuel in.</summary>
public sealed record IdleSpeedItemRecoverAction(int Cans);
public sealed record IdleSpeedRecoveryOpenAction(StaminaRecoveryOrigin Origin);
public sealed record IdleSpeedRecoveryPopupClosedAction;
/// <summary>A film was watched for speed-ups.</summary>
public sealed record IdleSpeedRecoveryAdCountAction;

// Who rides along

/// <summary>What the riders show has come so far.</summary>
public sealed record IdleCharacterStateAction(IdleCharacterState State);
/// <summary>The companion has left.</summary>
public sealed record IdleCharacterStateResetAction;
public sealed record IdlePresentItemAcquireAction;
/// <summary>A film was watched for boost time.</summary>
public sealed record IdleBoostTimeAdRewardAction;
/// <summary>Whoever boosts the ride has arrived.</summary>
public sealed record IdleBoostTimeEffectStartAction;
/// <summary>Has said so, too.</summary>
public sealed record IdleSpeedLevelUpAction;
/// <summary>Boost time has been announced, and begins.</summary>
public sealed record IdleBoostTimeStartAction;
public sealed record IdleBikeWashCompleteAction;

// The course

/// <summary>The player goes to what waits by the road.</summary>
public sealed record IdleStageNodeTapAction(IdleCourseDto Stop);
public sealed record IdleStageDetailRequestAction(int StageId, int Level);
public sealed record IdleCourseSelectAction(IdleContentKind Course);
public sealed record IdleLimitedCourseNoticeSeenAction;
/// <summary>Tells stories again.</summary>
public sealed record IdleStoryChartRequestAction(IReadOnlyList<int> StoryIds);
/// <summary>A film was watched for more of the points that came together while the player was away.</summary>
public sealed record IdlePoolPointCollectAction(int AdRewardPoints);
public sealed record IdleEventTopReturnAction;
