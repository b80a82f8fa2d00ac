/*
 * Fills a mesh's outline and strokes its edge, and compares by value so that equal drawings find
 * the same image in the cache. Bounds and Paint must scale and flip y alike, or the image would
 * cut the shape off.
 */
using SkiaSharp;

namespace Engine;

/// <summary>A shape with a line inside its edge. 100 of its pixels are a unit.</summary>
sealed class MeshDrawing(Mesh mesh, Color fill, Color line, float width) : Drawing, IEquatable<MeshDrawing>
{
    public const float PixelsPerUnit = 100;

    readonly (Mesh Mesh, uint Fill, uint Line, float Width) _key = (mesh, fill.Bits, line.Bits, width);

    public override SKRect Bounds
    {
        get
        {
            var (min, max) = mesh.Bounds;
            // Flipping y swaps the edges: corners from y -1 to 2 give top -200 and bottom 100.
            return new(min.X * PixelsPerUnit, -max.Y * PixelsPerUnit, max.X * PixelsPerUnit, -min.Y * PixelsPerUnit);
        }
    }

    public override void Paint(SKCanvas canvas)
    {
        using var builder = new SKPathBuilder();
        builder.AddPoly([.. mesh.Corners.Select(c => new SKPoint(c.X * PixelsPerUnit, -c.Y * PixelsPerUnit))], true);
        using var path = builder.Detach();
        using var paint = new SKPaint { IsAntialias = true, ColorF = fill };
        canvas.DrawPath(path, paint);
        // The clip below stays on the canvas, so a caller that draws on must restore it.
        if (width <= 0 || line.Alpha <= 0) return;
        // Draw the line at twice its width, because the clip cuts off its outer half.
        canvas.ClipPath(path, SKClipOperation.Intersect, antialias: true);
        paint.Style = SKPaintStyle.Stroke;
        // A width of .05 strokes 10 pixels, of which the inner 5 remain.
        paint.StrokeWidth = 2 * width * PixelsPerUnit;
        paint.ColorF = line;
        canvas.DrawPath(path, paint);
    }

    public bool Equals(MeshDrawing? other) => other is not null && _key == other._key;
    public override bool Equals(object? other) => Equals(other as MeshDrawing);
    public override int GetHashCode() => _key.GetHashCode();
}
