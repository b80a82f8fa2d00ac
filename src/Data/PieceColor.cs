namespace Ostra;

/// <summary>The five colours of pieces, couriers and keepsakes. Stored as numbers.</summary>
public enum PieceColor
{
    None = 0,
    Blue = 1,
    Green = 2,
    Purple = 3,
    Red = 4,
    Yellow = 5,
}
