namespace Ostra;

/// <summary>A cell of a hideout's grid, or the offset from one cell to another. X counts to the right, Y to the back.</summary>
public readonly record struct CellIndex(int X, int Y)
{
    public static CellIndex operator +(CellIndex a, CellIndex b) => new(a.X + b.X, a.Y + b.Y);
    public static CellIndex operator -(CellIndex a, CellIndex b) => new(a.X - b.X, a.Y - b.Y);
    public static implicit operator CellIndex((int X, int Y) cell) => new(cell.X, cell.Y);
    public override string ToString() => $"({X}, {Y})";
}
