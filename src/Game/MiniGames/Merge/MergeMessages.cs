namespace Ostra.Merge.InGame;

public enum MergeGameState { None, Play, Pause, Result }

public sealed record MergeGameStateMessage(MergeGameState State);

/// <summary>The scene has become visible.</summary>
public sealed record MergeGameStartMessage;

/// <summary>The player drops the piece that the gull holds.</summary>
public sealed record MergePieceDropMessage;
public sealed record MergeNextPieceRequest;

/// <summary>A piece touches another of its size. The other one reports the same right before or after.</summary>
public sealed record MergeReportMessage(int PieceId, int NewSize, Vector2 Position);

/// <summary>A piece has been above the line for too long.</summary>
public sealed record MergeGameOverMessage;
