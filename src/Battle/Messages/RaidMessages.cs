namespace Ostra.InGame;

/// <summary>A raid's stage is cleared. Published before the clear is recorded.</summary>
public sealed record RaidStageClearMessage;

/// <summary>Records the clear of a raid's stage and grants its rewards; ends with <see cref="FinalScoreMessage"/>.</summary>
public sealed record RaidStageClearResultAction : IAsyncAction;

/// <summary>Something is open that the player reads: the clock waits.</summary>
public sealed record RaidTimerPauseMessage;

/// <summary>The player has finished reading: the clock goes on, unless something else is open or the boss is striking.</summary>
public sealed record RaidTimerResumeMessage;

public sealed record RaidBossAttackEndMessage;

/// <summary>The player has seen the end of the battle, and leaves it.</summary>
public sealed record RaidReturnToTopAction;
