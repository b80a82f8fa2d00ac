namespace Ostra;

/// <summary>The three kinds of events. Master data calls them game event types.</summary>
public enum EventKind { None = 0, Marathon = 1, Raid = 2, Idle = 3 }

/// <summary>
/// The phases of an event. During Tally the scores are counted, and nobody can play. During Result the results
/// can still be viewed. An idle event has no results: it stays in Tally as long as its points can be exchanged.
/// </summary>
public enum EventPhase { None = 0, Open = 1, Tally = 2, Result = 3 }

public enum EventBannerBadge { None = 0, Stop = 1, Boss = 2, Story = 3, Max = 4, New = 5 }

public enum ChallengeMode { Challenge = 0, Skip = 1 }

/// <summary>Which score a ranking is about.</summary>
public enum RankingType { HighScore = 0, TotalScore = 1 }

public enum RaidHalf { None = 0, FirstHalf = 1, SecondHalf = 2 }

public enum RaidStageLevel { None = 0, Beginner = 1, Middle = 2, Hard = 3, Super = 4 }
