namespace Ostra.Stores;

// The actions of the idle event's screen, handled by IdleEventModel.

/// <summary>Sent every frame, to move the bike.</summary>
public sealed record IdleDriveFrameAction(float Seconds);
/// <summary>Sent every frame, so that points are granted as soon as the bike reaches them.</summary>
public sealed record IdleDrivePointTickAction;
public sealed record IdleDriveStateSaveAction;
/// <summary>Pauses the ride during an ad, or while the player decides whether to skip a stage.</summary>
public sealed record IdleDrivePauseAction;
public sealed record IdleDriveResumeAction;
public sealed record IdleAppPausedAction;
public sealed record IdleAppResumedAction;

// Speed

/// <summary>A tap on the throttle: it uses a speed-up for a short burst. Many taps raise the speed level for a while.</summary>
public sealed record IdleSpeedUpTapAction;
/// <summary>Sent every second, so that speed-ups recover.</summary>
public sealed record IdleSpeedRecoveryTickAction;
/// <summary>Uses cans of fuel to get speed-ups.</summary>
public sealed record IdleSpeedItemRecoverAction(int Cans);
public sealed record IdleSpeedRecoveryOpenAction(StaminaRecoveryOrigin Origin);
public sealed record IdleSpeedRecoveryPopupClosedAction;
/// <summary>Adds the speed-ups for watching an ad.</summary>
public sealed record IdleSpeedRecoveryAdCountAction;

// Riders

/// <summary>Changes the riders' state when the screen has finished animating the last one.</summary>
public sealed record IdleCharacterStateAction(IdleCharacterState State);
/// <summary>The companion has left the screen.</summary>
public sealed record IdleCharacterStateResetAction;
public sealed record IdlePresentItemAcquireAction;
/// <summary>Grants boost time for watching an ad.</summary>
public sealed record IdleBoostTimeAdRewardAction;
/// <summary>The companion who brings boost time has caught up with the rider.</summary>
public sealed record IdleBoostTimeEffectStartAction;
/// <summary>The companion has announced boost time, and the speed level rises.</summary>
public sealed record IdleSpeedLevelUpAction;
/// <summary>The screen has shown the effect for boost time, which begins now.</summary>
public sealed record IdleBoostTimeStartAction;
public sealed record IdleBikeWashCompleteAction;

// The course

/// <summary>Opens the battle or story at a stop.</summary>
public sealed record IdleStageNodeTapAction(IdleCourseDto Stop);
public sealed record IdleStageDetailRequestAction(int StageId, int Level);
public sealed record IdleCourseSelectAction(IdleContentKind Course);
public sealed record IdleLimitedCourseNoticeSeenAction;
/// <summary>Replays stories.</summary>
public sealed record IdleStoryChartRequestAction(IReadOnlyList<int> StoryIds);
/// <summary>Adds the points for watching an ad, on top of those earned while the player was away.</summary>
public sealed record IdlePoolPointCollectAction(int AdRewardPoints);
public sealed record IdleEventTopReturnAction;
