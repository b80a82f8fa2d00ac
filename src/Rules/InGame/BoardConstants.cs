using System.Numerics;

namespace Ostra.InGame;

/// <summary>The puzzle board's measures, in cells and in the world.</summary>
public static class BoardConstants
{
    public const int Columns = 8, Rows = 8;
    public static readonly BoardCell Size = new(Columns, Rows);

    /// <summary>From one cell's centre to the next.</summary>
    public const float CellPitch = 0.78f;

    /// <summary>The centre of the first cell: the columns are centred on 0.</summary>
    public static readonly Vector2 Origin = new(-2.73f, 0);

    public static bool IsInside(int x, int y) => (uint)x < Columns && (uint)y < Rows;
    public static bool IsInside(BoardCell cell) => IsInside(cell.X, cell.Y);
}
