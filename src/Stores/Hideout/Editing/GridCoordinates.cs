using System.Numerics;

namespace Ostra.Stores;

/// <summary>
/// Where the cells of the hideout lie in its world. Each row begins further right than the one before it, so the floor is a
/// slanted field of which the screen shows an upright part.
/// </summary>
public static class GridCoordinates
{
    static RoomSettings Room => RoomSettings.Current;

    public static int XSize => Room.XSize;
    public static int YSize => Room.YSize;
    public static float Width => Room.Width;
    public static float Height => Room.Height;
    public static float Slant => Room.Slant;

    /// <summary>The part of the floor that can be seen.</summary>
    public static float Left => Slant * Height * YSize;
    /// <inheritdoc cref="Left"/>
    public static float Right => Width * XSize;

    // Cells are told apart by their middle line, half a slant left of their corner.
    static float ColumnOffset => -Slant * Height / 2;
    /// <summary>Rounding puts nothing one row off.</summary>
    const float Margin = .001f;

    public static Vector2 HalfCell => new((Width + Slant * Height) / 2, Height / 2);

    /// <summary>An element in the cell is at this point.</summary>
    /// <param name="origin">Of the group of cells.</param>
    public static Vector2 CellCorner(CellIndex cell, Vector2 origin = default) =>
        origin + new Vector2(Width * cell.X + Slant * Height * cell.Y, Height * cell.Y);

    /// <summary>The middle of the cell.</summary>
    /// <inheritdoc cref="CellCorner"/>
    public static Vector2 CellToWorld(CellIndex cell, Vector2 origin = default) => CellCorner(cell, origin) + HalfCell;

    /// <summary>The cell at a point; beside the room it goes on.</summary>
    /// <inheritdoc cref="CellCorner"/>
    public static CellIndex WorldToCellUnclamped(Vector2 point, Vector2 origin = default)
    {
        var (x, y) = (point.X - origin.X, point.Y - origin.Y);
        return new((int)MathF.Floor((x - Slant * y - ColumnOffset) / Width + Margin), (int)MathF.Floor(y / Height + Margin));
    }

    /// <summary>The nearest cell of the room.</summary>
    /// <inheritdoc cref="CellCorner"/>
    public static CellIndex WorldToCell(Vector2 point, Vector2 origin = default)
    {
        var cell = WorldToCellUnclamped(point, origin);
        return new(Math.Clamp(cell.X, 0, XSize - 1), Math.Clamp(cell.Y, 0, YSize - 1));
    }

    /// <summary>The nearest anchor from which an element can be seen as a whole.</summary>
    /// <param name="size">Of the element, in cells.</param>
    public static CellIndex KeepInView(CellIndex anchor, CellIndex size)
    {
        var y = Math.Clamp(anchor.Y, 0, YSize - size.Y);
        var first = (int)MathF.Ceiling((Left - Slant * Height * y) / Width - Margin);
        var last = (int)MathF.Floor((Right - Slant * Height * (y + size.Y)) / Width + Margin) - size.X;
        return new(Math.Clamp(anchor.X, first, Math.Max(first, last)), y);
    }
}
