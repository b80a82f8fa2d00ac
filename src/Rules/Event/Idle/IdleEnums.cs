namespace Ostra;

/// <summary>The two courses of the idle event.</summary>
public enum IdleContentKind { Normal = 1, Limited = 2 }

/// <summary>What the riders are doing.</summary>
public enum IdleCharacterState
{
    None = 0, EnterMainCharacterStart = 1, StartStopBikeForStageEvent = 2, EndStopBikeForStageEvent = 3, StopBikeForStageEvent = 4,
    EnterSubCharacterForBoostTimeFromAd = 5, EnterSubCharacterForBoostTimeFromPresent = 6, StartBoostTimeEffect = 7, BoostTime = 8,
    EndBoostTimeEffect = 9,
    ExitSubCharacterFromBoostTime = 10, EnterSubCharacterForPresentItem = 11, WaitSubCharacterForPresentItem = 12, AcquirePresentItem = 13,
    ExitSubCharacterFromPresentItem = 14, Exit = 15, StartStopBikeWash = 16, StopBikeWash = 17, CompleteBikeWash = 18,
}

public enum IdleBikeSpeed { Default = 0, Bakusou1 = 1, Bakusou2 = 2, Bakusou3 = 3, Stop = 4 }
public enum IdleSpeedChange { None = 0, Up = 1, Down = 2 }
public enum IdleCourseKind { None = 0, Story = 1, NormalStage = 2, BossStage = 3 }
public enum IdleCourseEffectType { None = 0, Opening = 1, Stage = 2, StageClear = 3, Chapter = 4, Lap = 5 }

/// <summary>
/// What the player has completed last, which decides what is shown first when they return. Stage is
/// a story along the course. Battles only count if they complete a chapter or a lap.
/// </summary>
public enum IdleClearType { None = 0, Opening = 1, Stage = 2, StageClear = 3, Chapter = 4, Lap = 5 }

public enum IdleStoryTiming { None = 0, Opening = 1, StageClear = 2, Ending = 3, Stage = 4 }
public enum IdleStoryResult { None = 0, Clear = 1, Complete = 2 }
