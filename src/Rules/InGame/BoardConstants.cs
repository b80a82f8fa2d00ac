using System.Numerics;

namespace Ostra.InGame;

/// <summary>The size of the puzzle board in cells, and its place in the world.</summary>
public static class BoardConstants
{
    public const int Columns = 8, Rows = 8;
    public static readonly BoardCell Size = new(Columns, Rows);

    /// <summary>Distance between the centres of neighbouring cells.</summary>
    public const float CellPitch = 0.78f;

    /// <summary>The centre of the first cell. The columns are centred on x = 0.</summary>
    public static readonly Vector2 Origin = new(-2.73f, 0);

    public static bool IsInside(int x, int y) => (uint)x < Columns && (uint)y < Rows;
    public static bool IsInside(BoardCell cell) => IsInside(cell.X, cell.Y);
}
