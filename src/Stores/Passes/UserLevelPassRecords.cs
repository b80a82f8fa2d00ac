namespace Ostra.Stores;

public sealed record UserLevelPassLevelRow(int Level, bool IsLast, bool IsReached, bool IsPassed, UserLevelPassRewardDto FreeCell,
    UserLevelPassRewardDto PremiumCell);

/// <param name="ReachedLevel">The last one with rewards that the player has reached; <paramref name="NextLevel"/> the one after it.</param>
/// <param name="Progress">Between the two, from 0 to 1.</param>
/// <param name="IsCompleted">Nothing more comes after it.</param>
public sealed record UserLevelPassHeader(int UserLevelPassId, int ReachedLevel, int PlayerLevel, int NextLevel, int ExpToNext,
    int ReceivableCount, bool IsPremium, int Price, bool IsMaintenance, float Progress, bool IsCompleted);
