using Ostra.InGame.Define.Parameter;

namespace Ostra.Stores;

public enum SpecialStageKind { None = 0, Story = 1, NormalStage = 2, BossStage = 3 }

/// <summary>A series of stages and stories that are opened one by one.</summary>
/// <param name="SortKey">When the series began.</param>
/// <param name="IsComplete">Whether everything in it has been cleared.</param>
/// <param name="BackgroundName">The background behind its stages.</param>
public sealed record SpecialStageGroupDTO(
    int GroupId, long SortKey, string EndDate, string BannerName, string Caption, IReadOnlyList<SpecialStageDetailDTO> Stages,
    bool IsComplete, string BackgroundName)
{
    public long RemainingSeconds => TimeUtility.SecondsUntil(EndDate);
}

/// <param name="Title">The title of the series.</param>
/// <param name="LockText">Says how to unlock the stage.</param>
/// <param name="IconName">The picture of a story.</param>
/// <param name="LimitStageDetailId">Identifies the stage when a deck is put together for it.</param>
public sealed record SpecialStageDetailDTO(
    int GroupId, int StageId, int CharacterId, string Title, string LockText, SpecialStageKind Kind, StageState LockState,
    InGame.ScoreRank Rank, int StageNumber,
    int RecommendPower, int HighScore, bool IsNew, string IconName, string StoryPath, IReadOnlyList<StageRewardDto> Rewards,
    int StageLimitId,
    IReadOnlyList<LimitDetailEntity> Conditions, bool IsBeforePeriod, int ReleaseGroup, SpecialStageReleaseConditionEntity? Period,
    int LimitStageDetailId);

/// <summary>Everything that the details of a special stage show.</summary>
public sealed record SpecialStageDetail(StageParameter Parameter, SpecialStageDetailDTO Stage, int Stamina, bool Skippable,
    int SkipTickets);
