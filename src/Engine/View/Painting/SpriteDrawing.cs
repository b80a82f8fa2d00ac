using System.Runtime.CompilerServices;
using SkiaSharp;

namespace Engine;

/// <summary>
/// A sprite with a body of any size. With borders, it is painted in nine parts: the corners keep their shape, and outline and shadow extend
/// beyond the body. If the body is smaller than its corners, corners and edge shrink together. (0, 0) is the upper left corner of the body.
/// </summary>
sealed class SpriteDrawing(Sprite sprite, Vector2 body) : Drawing, IEquatable<SpriteDrawing>
{
    /// <summary>Whether sprites have only one colour, by their source.</summary>
    static readonly ConditionalWeakTable<object, object> KnownOneColor = [];

    readonly object _source = sprite.PictureKey;
    readonly int _hash = HashCode.Combine(RuntimeHelpers.GetHashCode(sprite.PictureKey), body);

    public override SKRect Bounds { get; } = BoundsOf(sprite, body);

    public override bool HasOneColor => (bool)KnownOneColor.GetValue(_source, _ => FindOneColor(sprite));

    /// <summary>A sprite at its own size.</summary>
    public static SpriteDrawing Of(Sprite sprite) => new(sprite, sprite.BodySize);

    /// <summary>Returns the factor by which corners and edge shrink in a body of this size; 1 if they fit.</summary>
    public static float CornerScaleOf(Sprite sprite, Vector2 body)
    {
        if (sprite.Border.IsNone) return 1;
        var border = sprite.Border;
        var edge = sprite.Edge;
        return MathF.Min(1, MathF.Min(
            body.X / MathF.Max(1, border.Width - edge.Width),
            body.Y / MathF.Max(1, border.Height - edge.Height)));
    }

    public override void Paint(SKCanvas canvas)
    {
        if (sprite.Border.IsNone) PaintWhole(canvas);
        else PaintParts(canvas);
    }

    void PaintWhole(SKCanvas canvas)
    {
        var size = sprite.BodySize;
        canvas.Save();
        canvas.Scale(body.X / size.X, body.Y / size.Y);
        canvas.DrawPicture(sprite.Picture, -sprite.Edge.Left, -sprite.Edge.Top);
        canvas.Restore();
    }

    void PaintParts(SKCanvas canvas)
    {
        Span<float> fromX = stackalloc float[4], toX = stackalloc float[4], fromY = stackalloc float[4], toY = stackalloc float[4];
        GetSlices(sprite, body, fromX, toX, fromY, toY);
        for (var row = 0; row < 3; row++)
        {
            for (var column = 0; column < 3; column++)
            {
                var from = new SKRect(fromX[column], fromY[row], fromX[column + 1], fromY[row + 1]);
                var to = new SKRect(toX[column], toY[row], toX[column + 1], toY[row + 1]);
                if (from.Width <= 0 || from.Height <= 0 || to.Width <= .001f || to.Height <= .001f) continue;
                canvas.Save();
                // Hard edges on purpose: neighbours then meet on the same pixel, without a seam.
                canvas.ClipRect(to, SKClipOperation.Intersect, antialias: false);
                canvas.Translate(to.Left, to.Top);
                canvas.Scale(to.Width / from.Width, to.Height / from.Height);
                canvas.DrawPicture(sprite.Picture, -from.Left, -from.Top);
                canvas.Restore();
            }
        }
    }

    /// <summary>Sets where the nine parts begin and end, in the sprite and around the body.</summary>
    public static void GetSlices(Sprite sprite, Vector2 body, Span<float> fromX, Span<float> toX, Span<float> fromY, Span<float> toY)
    {
        var border = sprite.Border;
        var edge = sprite.Edge;
        var size = sprite.Size;
        var scale = CornerScaleOf(sprite, body);
        fromX[0] = 0;
        fromX[1] = border.Left;
        fromX[2] = size.X - border.Right;
        fromX[3] = size.X;
        fromY[0] = 0;
        fromY[1] = border.Top;
        fromY[2] = size.Y - border.Bottom;
        fromY[3] = size.Y;
        toX[0] = -edge.Left * scale;
        toX[1] = toX[0] + border.Left * scale;
        toX[3] = body.X + edge.Right * scale;
        toX[2] = toX[3] - border.Right * scale;
        toY[0] = -edge.Top * scale;
        toY[1] = toY[0] + border.Top * scale;
        toY[3] = body.Y + edge.Bottom * scale;
        toY[2] = toY[3] - border.Bottom * scale;
    }

    static SKRect BoundsOf(Sprite sprite, Vector2 body)
    {
        var scale = sprite.Border.IsNone ? body / Vector2.Max(sprite.BodySize, new(.001f)) : new Vector2(CornerScaleOf(sprite, body));
        var edge = sprite.Edge;
        return new(-edge.Left * scale.X, -edge.Top * scale.Y, body.X + edge.Right * scale.X, body.Y + edge.Bottom * scale.Y);
    }

    /// <summary>Returns whether a sprite has only one colour, by drawing a small copy.</summary>
    static object FindOneColor(Sprite sprite)
    {
        using var small = Texture.Of(sprite, 32 / MathF.Max(1, MathF.Max(sprite.Size.X, sprite.Size.Y)));
        var pixels = small.Pixels;
        int red = -1, green = 0, blue = 0;
        for (var i = 0; i < pixels.Length; i += 4)
        {
            if (pixels[i] < 200) continue;
            if (red < 0)
            {
                red = pixels[i + 1];
                green = pixels[i + 2];
                blue = pixels[i + 3];
            }
            else if (Math.Abs(pixels[i + 1] - red) + Math.Abs(pixels[i + 2] - green) + Math.Abs(pixels[i + 3] - blue) > 12) return false;
        }
        return red >= 0;
    }

    public bool Equals(SpriteDrawing? other) =>
        other is not null && _source == other._source && Body == other.Body;

    Vector2 Body => body;

    public override bool Equals(object? other) => Equals(other as SpriteDrawing);
    public override int GetHashCode() => _hash;
}
