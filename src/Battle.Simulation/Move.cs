namespace Ostra.InGame.Simulation;

/// <summary>What a player does in one turn: drags a piece, or taps a skill piece (no direction).</summary>
public readonly record struct Move(BoardCell Cell, SwipeDirection? Direction);
