namespace Ostra.Merge.InGame;

public enum MergeGameState { None, Play, Pause, Result }

public sealed record MergeGameStateMessage(MergeGameState State);

/// <summary>The scene can be seen.</summary>
public sealed record MergeGameStartMessage;

/// <summary>What hangs is let go.</summary>
public sealed record MergePieceDropMessage;
public sealed record MergeNextPieceRequest;

/// <summary>A piece touches one of its size. The other one says so, too, right before or after.</summary>
public sealed record MergeReportMessage(int PieceId, int NewSize, Vector2 Position);

/// <summary>Something rests above the line.</summary>
public sealed record MergeGameOverMessage;
