namespace Ostra.InGame;

/// <summary>Why a stage was lost.</summary>
public enum GameEndReason { MoveCount, CantMove, Escape, Timeover }
