using Ostra.InGame;

namespace Ostra;

/// <summary>The result of a stage of an event.</summary>
public class IdleEventResultDto
{
    public long Score { get; set; }
    public ScoreRank ClearRank { get; set; }
    public int BossLevelBonus { get; set; }
    public long PointsBefore { get; set; }
    public int PointsGained { get; set; }
    public long PointsAfter { get; set; }
}

public sealed class MarathonEventResultDto : IdleEventResultDto
{
    /// <summary>Of all plays of the event; none while nobody knows it.</summary>
    public long? TotalScore { get; set; }
    /// <summary>A video may be watched for more points.</summary>
    public bool ShowMovieReward { get; set; }
    public float MovieRewardBonusRate { get; set; }
    public int MovieRewardPoints { get; set; }
    public long MovieRewardPointsAfter { get; set; }
    /// <summary>The level of the boss that opened with this play.</summary>
    public int UnlockNextLevel { get; set; }
}

// Rankings

/// <summary>What a place in a ranking gives.</summary>
public sealed record RankRewardRowDto(string Title, IReadOnlyList<(ThumbnailDto Thumbnail, int Amount)> Rewards);

/// <summary>One player in a ranking.</summary>
/// <param name="BackgroundIndex">The band of rewards, which colours the row.</param>
public sealed record EventRankingRowDto(int Rank, string UserName, string UserId, bool IsMe, string IconKey, ThumbFrame IconFrame,
    int Level, long Score, int BackgroundIndex, RankingType RankingType);

/// <summary>What is shown of a ranking.</summary>
/// <param name="Title">Of a part of the event that is ranked by itself; else empty.</param>
/// <param name="Mine">Rank 0 for who isn't in it.</param>
public sealed record EventRankingBlockDto(int EventId, string Title, IReadOnlyList<EventRankingRowDto> Rows,
    RankingUserInformationModel Mine);

// Couriers with a bonus

/// <param name="BonusRate">0.25 is 25 %.</param>
public sealed record EventBonusCharacterDto(int UniqId, float BonusRate, bool IsOwned,
    IPlayerCharacterInventoryRecordView? PlayerCharacter);

/// <param name="BonusTitle">Empty for the usual one.</param>
public sealed record EventBonusThumbDto(ThumbnailDto Thumbnail, string BonusTitle, int BonusPercent, bool IsOwned,
    AwakeningCharacterStatus? CharacterStatus);

/// <summary>One row of the list.</summary>
public sealed record EventBonusListDto(IReadOnlyList<EventBonusThumbDto> Items);

// Stories

public sealed record EventStoryPreviewDto(int CharacterUniqId, string LockLabel, string UnlockedText, string StoryJsonPath,
    bool IsUnlocked, int PreviewType);
public sealed record EventStoryPreviewListDto(int EventId, EventKind Kind, IReadOnlyList<EventStoryPreviewDto> Episodes);
