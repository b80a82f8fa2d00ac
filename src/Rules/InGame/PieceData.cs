namespace Ostra.InGame;

/// <summary>Colour and type of a piece, as stages, targets and weights name it.</summary>
public record struct PieceData(PieceColor Color, PieceType Type);
