using Ostra.InGame;

namespace Ostra;

public sealed record StageDetailHeaderDto(int StageId, string StageLabel, int HighScore, bool IsBoss, ScoreRank BestRank,
    int StageDetailId, bool CanSkip, int SkipTicketCount);

/// <summary>The data for the question before a stage is skipped.</summary>
/// <param name="RaidTicketCost">Raids take tickets instead of stamina.</param>
public sealed record SkipClockConfirmDto(StageKey Stage, long Score, int SkipTicketCost, int StaminaCost, int OwnedStamina,
    int OwnedSkipTickets, int TrainingCount = 0, bool IsBoostActive = false, int RaidTicketCost = 0, int OwnedRaidTickets = 0);

/// <param name="Level">The player's level before the skip. The same goes for <paramref name="Exp"/>.</param>
public sealed record SkipClockResultDto(IReadOnlyList<StageRewardDto> Rewards, StageType StageType, int Level, int Exp, int UserExp,
    long PointsBefore, int PointsGained, long PointsAfter, float BonusRate, long ScoreTotal);

/// <summary>The stage from which the deck screen was opened, and to which it returns.</summary>
/// <param name="StageDetailId">The id under which the order and filters of the couriers are saved for a stage with conditions.</param>
public sealed record StageDeckArgumentDto(int StageId, int StageLevel, int StageDetailId, bool UsesStageRecommendation);
