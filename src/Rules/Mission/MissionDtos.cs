namespace Ostra;

/// <summary>One mission in a list.</summary>
/// <param name="UnlockMissionDetailId">The mission whose reward must be received first.</param>
/// <param name="LimitedMissionId">The campaign that the mission belongs to; 0 for daily and main missions, and in mini-games.</param>
/// <param name="DestScene">The scene where it is done.</param>
/// <param name="DestParam">Its parameter, or the text to share.</param>
public sealed record MissionItemDto(int Index, int MissionDetailId, int UnlockMissionDetailId, MissionCategory Category,
    MissionRewardType RewardType, string Title,
    ItemAmount ItemDto, ThumbnailDto Thumbnail, int ValidateId, string RewardName, int Rarity, int LimitedMissionId, int CurrentCount,
    int MaxCount, bool IsActive, bool IsNew, bool IsReceived, string DestScene, string DestParam, MiniGameType MiniGameType)
{
    /// <summary>Whether the mission is complete and its reward not yet received. It may still be locked.</summary>
    public bool IsClaimable => CurrentCount >= MaxCount && !IsReceived;
}

public sealed record LimitedMissionGroupDto(int LimitedMissionId, LimitedMissionKind Kind, string Title,
    DateTime StartDate, DateTime EndDate, int CurrentCount, int MaxCount, bool IsNew, int BadgeCount)
{
    public long RemainingSeconds => TimeUtility.ToSeconds(EndDate) - TimeUtility.NowSeconds;
}

/// <summary>Something happened that missions count. The keys are in <see cref="MissionKeys"/>.</summary>
public sealed record MissionProgressEvent(string Key, MissionSubject Subject = default, int Count = 1);

/// <summary>A level has risen from CurrentLevel to ReachedLevel, which advances missions that ask for a level in between or count levels.</summary>
public sealed record MissionLevelProgressEvent(string Key, MissionSubject Subject, int ReachedLevel, int CurrentLevel);

/// <summary>One or several missions have reached their goal, and their rewards wait.</summary>
public sealed record MissionDoneMessage;
