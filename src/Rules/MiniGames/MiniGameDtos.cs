using System.Numerics;

namespace Ostra;

/// <param name="Value">Best score.</param>
/// <param name="SubTitle">Name of the header's picture.</param>
public sealed record MiniGameMissionSummaryDto(MiniGameType MiniGameType, int MiniGameId, int Value, int ClearCount, string Title, string SubTitle, MissionCategory Category)
{
    public int ClearCount { get; } = Math.Max(0, ClearCount);
}

public sealed record MergePieceDto(int SerialNumber, int MiniGameId, int Level, int LevelValue, bool IsNewHighestLevel, Vector3 Position);
public sealed record MergePieceSpawnDto(int SerialNumber, int MiniGameId, int Level, bool IsNewHighestLevel);

/// <param name="MergeCounts">By level.</param>
/// <param name="ExtraValue">All merges.</param>
public sealed record MergeResultDto(int MiniGameId, int MiniGameType, bool IsBestScore, int Score, int PreviousBestScore, IReadOnlyDictionary<int, int> MergeCounts, int ExtraValue);

/// <summary>What the top screen of any mini-game knows.</summary>
public interface IMiniGameTop
{
    int MiniGameId { get; }
}

public sealed record MiniGameTopEntryDto(int MiniGameId, int BestScore) : IMiniGameTop;

/// <param name="ValueA">Number of the current stage.</param>
/// <param name="ValueB">All plays.</param>
public sealed record MiniGameTopScoreDto(int MiniGameId, int ValueA, int ValueB) : IMiniGameTop;
