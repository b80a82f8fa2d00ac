namespace Ostra.InGame;

/// <summary>A piece has hurt a boss; the number flies from the place where the piece was.</summary>
public readonly record struct EnemyDamageEvent(long RemainingHp, float PositionX, float PositionY, PieceModel Piece);
