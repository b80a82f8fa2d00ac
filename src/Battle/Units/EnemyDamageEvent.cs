namespace Ostra.InGame;

/// <summary>A piece has hurt a boss; a shot flies to its gauge from the place where the piece was.</summary>
public readonly record struct EnemyDamageEvent(long RemainingHp, float PositionX, float PositionY, PieceModel Piece);
