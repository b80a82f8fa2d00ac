namespace Ostra.Stores;

/// <summary>One level of the pass, with its free and its premium reward.</summary>
/// <param name="IsPassed">Whether the player has reached a higher level.</param>
public sealed record EventPassLevelDTO(int Level, bool IsLastLevel, bool IsReached, bool IsPassed, int FreeRewardId, ThumbnailDto FreeItem,
    int FreeAmount, int FreeValidateId,
    PassRewardState FreeState, int PremiumRewardId, ThumbnailDto PremiumItem, int PremiumAmount, int PremiumValidateId,
    PassRewardState PremiumState, int EventPassId);
