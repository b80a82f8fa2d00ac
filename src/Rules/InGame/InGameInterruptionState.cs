namespace Ostra.InGame;

/// <summary>How far a battle had come when its record was last written. Stored as numbers.</summary>
public enum InGameInterruptionState { CompleteInGame = 0, OnInGame = 1, WaitRemovePiece = 2, WaitLandingPiece = 3 }
