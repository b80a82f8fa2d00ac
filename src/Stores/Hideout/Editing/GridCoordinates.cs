using System.Numerics;

namespace Ostra.Stores;

/// <summary>
/// Converts between the hideout's cells and world coordinates. Each row starts further right than the
/// one before it, so the floor is a parallelogram, and the screen shows an upright rectangle of it.
/// </summary>
public static class GridCoordinates
{
    static RoomSettings Room => RoomSettings.Current;

    public static int XSize => Room.XSize;
    public static int YSize => Room.YSize;
    public static float Width => Room.Width;
    public static float Height => Room.Height;
    public static float Slant => Room.Slant;

    /// <summary>The edges of the visible part of the floor.</summary>
    public static float Left => Slant * Height * YSize;
    /// <inheritdoc cref="Left"/>
    public static float Right => Width * XSize;

    // The slanted lines between columns are shifted left by half of a row's slant. Halfway
    // up each row, a line is thus exactly above the corner of its cell.
    static float ColumnOffset => -Slant * Height / 2;
    /// <summary>Keeps rounding errors from moving a point to the neighbouring cell.</summary>
    const float RoundingTolerance = .001f;

    public static Vector2 HalfCell => new((Width + Slant * Height) / 2, Height / 2);

    /// <summary>Returns the position of an element that stands in the cell.</summary>
    /// <param name="origin">The position of the cell group.</param>
    public static Vector2 CellCorner(CellIndex cell, Vector2 origin = default) =>
        origin + new Vector2(Width * cell.X + Slant * Height * cell.Y, Height * cell.Y);

    /// <summary>The middle of the cell.</summary>
    /// <inheritdoc cref="CellCorner"/>
    public static Vector2 CellToWorld(CellIndex cell, Vector2 origin = default) => CellCorner(cell, origin) + HalfCell;

    /// <summary>Returns the cell at a point. It may lie outside the room.</summary>
    /// <inheritdoc cref="CellCorner"/>
    public static CellIndex WorldToCellUnclamped(Vector2 point, Vector2 origin = default)
    {
        var x = point.X - origin.X;
        var y = point.Y - origin.Y;
        return new((int)MathF.Floor((x - Slant * y - ColumnOffset) / Width + RoundingTolerance), (int)MathF.Floor(y / Height + RoundingTolerance));
    }

    /// <summary>Returns the cell of the room that is nearest to a point.</summary>
    /// <inheritdoc cref="CellCorner"/>
    public static CellIndex WorldToCell(Vector2 point, Vector2 origin = default)
    {
        var cell = WorldToCellUnclamped(point, origin);
        return new(Math.Clamp(cell.X, 0, XSize - 1), Math.Clamp(cell.Y, 0, YSize - 1));
    }

    /// <summary>Returns the nearest anchor at which the whole element is visible.</summary>
    /// <param name="size">The size of the element, in cells.</param>
    public static CellIndex KeepInView(CellIndex anchor, CellIndex size)
    {
        var y = Math.Clamp(anchor.Y, 0, YSize - size.Y);
        var first = (int)MathF.Ceiling((Left - Slant * Height * y) / Width - RoundingTolerance);
        var last = (int)MathF.Floor((Right - Slant * Height * (y + size.Y)) / Width + RoundingTolerance) - size.X;
        return new(Math.Clamp(anchor.X, first, Math.Max(first, last)), y);
    }
}
