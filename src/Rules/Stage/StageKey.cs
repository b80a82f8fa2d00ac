namespace Ostra;

/// <summary>A stage as it is played.</summary>
/// <param name="EventId">The event that it belongs to; 0 for none.</param>
/// <param name="Level">At which an event's boss is met; 0 for stages that have only one.</param>
public readonly record struct StageKey(StageType Type, int StageId, int EventId = 0, int Level = 0);

/// <summary>What the player has reached on a stage.</summary>
/// <param name="HasRankReward">The reward for rank S was received.</param>
public readonly record struct StageBest(int ClearCount, int Rank, long Score, bool HasRankReward);
