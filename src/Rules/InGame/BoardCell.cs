namespace Ostra.InGame;

/// <summary>A cell of the puzzle board: column from the left, row from the top. Pieces fall towards larger rows.</summary>
public readonly record struct BoardCell(int X, int Y)
{
    public static BoardCell operator +(BoardCell a, BoardCell b) => new(a.X + b.X, a.Y + b.Y);
    public static BoardCell operator -(BoardCell a, BoardCell b) => new(a.X - b.X, a.Y - b.Y);

    public override string ToString() => $"({X}, {Y})";
}
