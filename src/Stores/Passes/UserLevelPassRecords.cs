namespace Ostra.Stores;

public sealed record UserLevelPassLevelRow(int Level, bool IsLast, bool IsReached, bool IsPassed, UserLevelPassRewardDto FreeCell,
    UserLevelPassRewardDto PremiumCell);

/// <param name="ReachedLevel">The highest level with rewards that the player has reached. <paramref name="NextLevel"/> is the next one with rewards.</param>
/// <param name="Progress">The progress from one of these levels to the other, from 0 to 1.</param>
/// <param name="IsCompleted">Whether the player has reached the last level of the last pass.</param>
public sealed record UserLevelPassHeader(int UserLevelPassId, int ReachedLevel, int PlayerLevel, int NextLevel, int ExpToNext,
    int ReceivableCount, bool IsPremium, int Price, bool IsMaintenance, float Progress, bool IsCompleted);
