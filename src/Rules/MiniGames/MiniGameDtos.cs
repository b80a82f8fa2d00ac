using System.Numerics;

namespace Ostra;

public sealed record MiniGameMissionSummaryDto(MiniGameType MiniGameType, int MiniGameId, int BestScore, int ClearCount, string Title,
    string HeaderImageName, MissionCategory Category)
{
    public int ClearCount { get; } = Math.Max(0, ClearCount);
}

/// <summary>A thing of the merge game.</summary>
public interface IMergePiece
{
    int Id { get; }
    int MiniGameId { get; }
    int Size { get; }

    /// <summary>Two of the largest leave nothing behind.</summary>
    bool IsOverMax { get; }
}

/// <summary>Waits to be dropped.</summary>
public sealed record MergePieceSpawnDto(int Id, int MiniGameId, int Size, bool IsOverMax) : IMergePiece;

/// <summary>Two have become this one.</summary>
public sealed record MergePieceDto(int Id, int MiniGameId, int Size, int Score, bool IsOverMax, Vector2 Position) : IMergePiece;

/// <param name="BestScore">Before this game.</param>
/// <param name="MergeCounts">By the size that came of them.</param>
public sealed record MergeResultDto(int MiniGameId, bool IsBestScoreUpdated, int CurrentScore, int BestScore,
    IReadOnlyDictionary<int, int> MergeCounts, int TotalMergeCount);

/// <summary>What the top screen of any mini-game knows.</summary>
public interface IMiniGameTop
{
    int MiniGameId { get; }
}

public sealed record MiniGameTopEntryDto(int MiniGameId, int BestScore) : IMiniGameTop;

public sealed record MiniGameTopScoreDto(int MiniGameId, int StageNumber, int PlayCount) : IMiniGameTop;
