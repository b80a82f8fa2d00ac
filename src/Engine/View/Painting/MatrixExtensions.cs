using SkiaSharp;

namespace Engine;

static class MatrixExtensions
{
    /// <summary>Returns the axis-aligned bounds of a transformed rectangle.</summary>
    public static SKRect Map(this in Matrix3x2 matrix, in SKRect rect)
    {
        var a = Vector2.Transform(new(rect.Left, rect.Top), matrix);
        var b = Vector2.Transform(new(rect.Right, rect.Top), matrix);
        var c = Vector2.Transform(new(rect.Left, rect.Bottom), matrix);
        var d = Vector2.Transform(new(rect.Right, rect.Bottom), matrix);
        var min = Vector2.Min(Vector2.Min(a, b), Vector2.Min(c, d));
        var max = Vector2.Max(Vector2.Max(a, b), Vector2.Max(c, d));
        return new(min.X, min.Y, max.X, max.Y);
    }

    public static SKMatrix ToSkia(this in Matrix3x2 m) => new(m.M11, m.M21, m.M31, m.M12, m.M22, m.M32, 0, 0, 1);

    /// <summary>Whether the x and y axis keep their directions, or are mirrored.</summary>
    public static bool IsUpright(this in Matrix3x2 m) => m is { M12: 0, M21: 0 };

    /// <summary>Whether the matrix rotates by 90 degrees to the left or right.</summary>
    public static bool IsQuarterTurn(this in Matrix3x2 m) =>
        MathF.Abs(m.M11) < 1e-4f * MathF.Abs(m.M12) && MathF.Abs(m.M22) < 1e-4f * MathF.Abs(m.M21);

    /// <summary>Whether two matrices are the same, apart from the position and rounding errors.</summary>
    public static bool IsNearlySameSize(this in Matrix3x2 a, in Matrix3x2 b) =>
        MathF.Abs(a.M11 - b.M11) + MathF.Abs(a.M12 - b.M12) + MathF.Abs(a.M21 - b.M21) + MathF.Abs(a.M22 - b.M22) < 1e-3f;
}
