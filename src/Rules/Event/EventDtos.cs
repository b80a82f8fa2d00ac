using Ostra.InGame;

namespace Ostra;

/// <summary>The result of a stage of an idle event, and the base class for the result of a marathon stage.</summary>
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
    /// <summary>The total score of all plays in the event; null as long as it isn't known.</summary>
    public long? TotalScore { get; set; }
    /// <summary>Whether the player may watch an ad for more points.</summary>
    public bool ShowMovieReward { get; set; }
    public float MovieRewardBonusRate { get; set; }
    public int MovieRewardPoints { get; set; }
    public long MovieRewardPointsAfter { get; set; }
    /// <summary>The boss's next level, or 0 if there is none.</summary>
    public int UnlockNextLevel { get; set; }
}

// Rankings

/// <summary>The rewards for a range of ranks.</summary>
public sealed record RankRewardRowDto(string Title, IReadOnlyList<(ThumbnailDto Thumbnail, int Amount)> Rewards);

/// <summary>One player in a ranking.</summary>
/// <param name="BackgroundIndex">The index of the row's colour, which depends on the rewards for the rank.</param>
public sealed record EventRankingRowDto(int Rank, string UserName, string UserId, bool IsMe, string IconKey, ThumbFrame IconFrame,
    int Level, long Score, int BackgroundIndex, RankingType RankingType);

/// <summary>The part of a ranking that is shown, and the player's own place.</summary>
/// <param name="Title">The title of a part of the event that has its own ranking; otherwise empty.</param>
/// <param name="Mine">The player's place; rank 0 if they aren't in the ranking.</param>
public sealed record EventRankingBlockDto(int EventId, string Title, IReadOnlyList<EventRankingRowDto> Rows,
    RankingUserInformationModel Mine);

// Couriers with a bonus

/// <param name="BonusRate">0.25 is 25 %.</param>
public sealed record EventBonusCharacterDto(int UniqId, float BonusRate, bool IsOwned,
    IPlayerCharacterInventoryRecordView? PlayerCharacter);

/// <param name="BonusTitle">The heading above the bonus; empty for none.</param>
public sealed record EventBonusThumbDto(ThumbnailDto Thumbnail, string BonusTitle, int BonusPercent, bool IsOwned,
    AwakeningCharacterStatus? CharacterStatus);

/// <summary>A row in the list of couriers with a bonus.</summary>
public sealed record EventBonusListDto(IReadOnlyList<EventBonusThumbDto> Items);

// Stories

public sealed record EventStoryPreviewDto(int CharacterUniqId, string LockLabel, string UnlockedText, string StoryJsonPath,
    bool IsUnlocked, int PreviewType);
public sealed record EventStoryPreviewListDto(int EventId, EventKind Kind, IReadOnlyList<EventStoryPreviewDto> Episodes);
