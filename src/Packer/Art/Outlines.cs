using System.Numerics;
using SkiaSharp;

namespace Packer.Art;

/// <summary>Finds the polygons around the visible parts of an image. Taps on a shape are tested against them.</summary>
static class Outlines
{
    const int MaxPixelsPerSide = 96;    // fine enough for a finger
    const byte MinVisibleAlpha = 128;      // shadows and glows are paler
    const float TolerancePixels = .8f, MinAreaPixels = 6;

    /// <summary>Returns the polygons in units, relative to the centre of the image, with y pointing up.</summary>
    public static Vector2[][] Of(SKPicture picture, SKSize size, float pixelsPerUnit)
    {
        var scale = Math.Min(1, MaxPixelsPerSide / Math.Max(size.Width, size.Height));
        var width = Math.Max(1, (int)MathF.Ceiling(size.Width * scale));
        var height = Math.Max(1, (int)MathF.Ceiling(size.Height * scale));
        using var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Alpha8));
        using (var canvas = new SKCanvas(bitmap))
        {
            canvas.Clear();
            canvas.Scale(scale);
            canvas.DrawPicture(picture);
        }
        var middle = new Vector2(size.Width, size.Height) / 2;
        var loops = Trace(bitmap.GetPixelSpan(), bitmap.RowBytes, width, height).Where(loop => Area(loop) >= MinAreaPixels);
        return [.. loops.Select(loop => Simplify(loop).Select(ToUnits).ToArray())];

        Vector2 ToUnits(Vector2 pixel) => (pixel / scale - middle) * new Vector2(1, -1) / pixelsPerUnit;
    }

    // Walks along the borders between visible and invisible pixels, the visible side on the right hand. Loops that run
    // the other way are holes, which taps ignore.
    static List<List<Vector2>> Trace(ReadOnlySpan<byte> alpha, int stride, int width, int height)
    {
        var leaving = new byte[(width + 1) * (height + 1)];     // a bit for each direction: right, down, left, up
        for (var y = 0; y < height; y++)
            for (var x = 0; x < width; x++)
            {
                if (alpha[y * stride + x] < MinVisibleAlpha) continue;
                if (y == 0 || alpha[(y - 1) * stride + x] < MinVisibleAlpha) leaving[y * (width + 1) + x] |= 1;
                if (x == width - 1 || alpha[y * stride + x + 1] < MinVisibleAlpha) leaving[y * (width + 1) + x + 1] |= 2;
                if (y == height - 1 || alpha[(y + 1) * stride + x] < MinVisibleAlpha) leaving[(y + 1) * (width + 1) + x + 1] |= 4;
                if (x == 0 || alpha[y * stride + x - 1] < MinVisibleAlpha) leaving[(y + 1) * (width + 1) + x] |= 8;
            }

        int[] step = [1, width + 1, -1, -width - 1];
        var loops = new List<List<Vector2>>();
        for (var start = 0; start < leaving.Length; start++)
            while (leaving[start] != 0)
            {
                var loop = new List<Vector2>();
                var direction = BitOperations.TrailingZeroCount(leaving[start]);
                var at = start;
                do
                {
                    // Where two corners touch, turning right keeps them apart.
                    var next = (direction + 1) % 4;
                    while ((leaving[at] & 1 << next) == 0) next = (next + 3) % 4;
                    if (next != direction || loop.Count == 0) loop.Add(new Vector2(at % (width + 1), at / (width + 1)));
                    direction = next;
                    leaving[at] &= (byte)~(1 << direction);
                    at += step[direction];
                }
                while (at != start);
                loops.Add(loop);
            }
        return loops;
    }

    // Positive for loops around something visible.
    static float Area(List<Vector2> loop)
    {
        var twice = 0f;
        for (var i = 0; i < loop.Count; i++)
        {
            var a = loop[i];
            var b = loop[(i + 1) % loop.Count];
            twice += a.X * b.Y - b.X * a.Y;
        }
        return twice / 2;
    }

    static List<Vector2> Simplify(List<Vector2> loop)
    {
        var opposite = 0;
        for (var i = 1; i < loop.Count; i++)
            if (Vector2.DistanceSquared(loop[i], loop[0]) > Vector2.DistanceSquared(loop[opposite], loop[0])) opposite = i;
        var kept = new List<Vector2>();
        Keep(0, opposite);
        Keep(opposite, loop.Count);
        return kept;

        // Simplifies the points from one index up to, but not including, the other (Douglas-Peucker).
        void Keep(int from, int to)
        {
            var a = loop[from];
            var b = loop[to % loop.Count];
            var farthest = -1;
            var distance = TolerancePixels;
            var along = b - a;
            var length = Math.Max(along.Length(), 1e-6f);
            for (var i = from + 1; i < to; i++)
            {
                var off = Math.Abs(along.X * (loop[i].Y - a.Y) - along.Y * (loop[i].X - a.X)) / length;
                if (off > distance)
                {
                    farthest = i;
                    distance = off;
                }
            }
            if (farthest < 0)
            {
                kept.Add(a);
                return;
            }
            Keep(from, farthest);
            Keep(farthest, to);
        }
    }
}
