using System.Numerics;

namespace Ostra;

public sealed record MiniGameMissionSummaryDto(MiniGameType MiniGameType, int MiniGameId, int BestScore, int ClearCount, string Title,
    string HeaderImageName, MissionCategory Category)
{
    public int ClearCount { get; } = Math.Max(0, ClearCount);
}

/// <summary>A piece in the merge game.</summary>
public interface IMergePiece
{
    int Id { get; }
    int MiniGameId { get; }
    int Size { get; }

    /// <summary>Whether two of the largest pieces were merged. They disappear, and no new piece is shown.</summary>
    bool IsOverMax { get; }
}

/// <summary>A piece that waits to be dropped.</summary>
public sealed record MergePieceSpawnDto(int Id, int MiniGameId, int Size, bool IsOverMax) : IMergePiece;

/// <summary>The result of merging two pieces.</summary>
public sealed record MergePieceDto(int Id, int MiniGameId, int Size, int Score, bool IsOverMax, Vector2 Position) : IMergePiece;

/// <param name="BestScore">The best score before this game.</param>
/// <param name="MergeCounts">The number of merges, by the size of the new piece.</param>
public sealed record MergeResultDto(int MiniGameId, bool IsBestScoreUpdated, int CurrentScore, int BestScore,
    IReadOnlyDictionary<int, int> MergeCounts, int TotalMergeCount);

/// <summary>The data that the top screen of every mini-game needs.</summary>
public interface IMiniGameTop
{
    int MiniGameId { get; }
}

public sealed record MiniGameTopEntryDto(int MiniGameId, int BestScore) : IMiniGameTop;

public sealed record MiniGameTopScoreDto(int MiniGameId, int StageNumber, int PlayCount) : IMiniGameTop;
