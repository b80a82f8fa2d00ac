namespace Ostra;

/// <summary>Identifies a stage of any type.</summary>
/// <param name="EventId">The event that it belongs to; 0 for none.</param>
/// <param name="Level">The level of an event's boss; 0 for stages without levels.</param>
public readonly record struct StageKey(StageType Type, int StageId, int EventId = 0, int Level = 0);

/// <summary>What the player has reached on a stage.</summary>
/// <param name="HasRankReward">Whether the reward for rank S was received.</param>
public readonly record struct StageBest(int ClearCount, int Rank, long Score, bool HasRankReward);
