using Ostra.InGame;

namespace Ostra.Stores;

/// <summary>A stage of a night ride was cleared.</summary>
/// <param name="Level">Of its boss; 0 without one.</param>
public sealed record IdleStageClearReportAction(int EventId, int StageId, ScoreRank Rank, int Level, long Score, float BonusRate);

public sealed record IdleDrivePointGainAction(int EventId, int Amount, RewardRouteKey Route);
