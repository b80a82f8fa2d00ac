using System.Runtime.Intrinsics.X86;
using SkiaSharp;

namespace Engine;

/// <summary>
/// Draws images into memory: moved, scaled or rotated, with bilinear filtering. Nearly everything on the screen is drawn here, as
/// this is several times as fast as a general graphics library. Images have a transparent margin, so their edges come out smooth.
/// </summary>
static unsafe partial class Blitter
{
    /// <summary>
    /// Pixels in memory, as premultiplied BGRA. An image to be drawn has <see cref="Margin"/>
    /// transparent pixels on every side, which the width and height don't include.
    /// </summary>
    /// <param name="Filled">The bounds of all pixels that aren't transparent. Only this area is drawn. Null if they weren't determined.</param>
    /// <param name="Plain">An area of one opaque colour, often most of a panel. Empty if there is none, or if it wasn't determined.</param>
    public readonly record struct Raster(nint Pixels, int Width, int Height, int Stride, SKRectI? Filled = null, SKRectI Plain = default)
    {
        public uint* Row(int y) => (uint*)Pixels + (nint)y * Stride;

        /// <summary>Returns this image with <see cref="Filled"/> and <see cref="Plain"/> determined from its pixels.</summary>
        public Raster Looked()
        {
            var left = Width;
            var top = Height;
            var right = 0;
            var bottom = 0;
            for (var y = 0; y < Height; y++)
            {
                var row = new ReadOnlySpan<uint>(Row(y), Width);
                if (row.IndexOfAnyExcept(0u) is not (>= 0 and var first)) continue;
                left = Math.Min(left, first);
                top = Math.Min(top, y);
                right = Math.Max(right, row.LastIndexOfAnyExcept(0u) + 1);
                bottom = y + 1;
            }
            return this with { Filled = left < right ? new(left, top, right, bottom) : SKRectI.Empty, Plain = FindPlain(this) };
        }

        /// <summary>Finds an opaque area of one colour around the middle. It extends up and down as long as 90 % of the middle row's width remains.</summary>
        static SKRectI FindPlain(Raster image)
        {
            var middle = image.Width / 2;
            var top = image.Height / 2;
            var color = image.Row(top)[middle];
            var bottom = top + 1;
            var (left, right) = Reach(top);
            var least = Math.Max(WorthFilling, (right - left) * 9 / 10);
            if (color >> 24 < 255 || right - left < least) return default;
            while (top > 0 && Takes(top - 1)) top--;
            while (bottom < image.Height && Takes(bottom)) bottom++;
            return new(left, top, right, bottom);

            bool Takes(int y)
            {
                var (from, to) = Reach(y);
                from = Math.Max(from, left);
                to = Math.Min(to, right);
                if (to - from < least) return false;
                left = from;
                right = to;
                return true;
            }

            (int Left, int Right) Reach(int y)
            {
                var row = new ReadOnlySpan<uint>(image.Row(y), image.Width);
                var end = row[middle..].IndexOfAnyExcept(color);
                return (row[..middle].LastIndexOfAnyExcept(color) + 1, end < 0 ? image.Width : middle + end);
            }
        }
    }

    /// <summary>The margin in pixels: one because filtering reads the neighbours of the outermost pixels, one for rounding errors in the steps.</summary>
    public const int Margin = 2;

    /// <summary>Bytes that must be readable behind the last row, of images and of targets, as up to 17 pixels are read at once.</summary>
    public const int Overrun = 17 * 4;

    const int One = 1 << 16;

    /// <summary>Images shrunk by this factor or more aren't drawn: they would hardly be visible, and rounding errors could exceed the margin.</summary>
    const float MostShrunk = 1024;

    /// <summary>The shortest run of one colour, in pixels, that is worth filling at once instead of drawing it.</summary>
    const int WorthFilling = 32;

    /// <summary>Whether to draw eight pixels at a time, with AVX2, instead of four. The result is the same.</summary>
    public static bool IsWide { get; set; } = Avx2.IsSupported;

    /// <param name="matrix">From the image's pixels to those of the target.</param>
    /// <param name="window">Nothing outside of it is touched.</param>
    public static void Draw(in Raster target, in Raster image, in Matrix3x2 matrix, in Ink ink, SKRectI window)
    {
        if (IsWide) Draw<EightPixels>(target, image, matrix, ink, window);
        else Draw<FourPixels>(target, image, matrix, ink, window);
    }

    static void Draw<T>(in Raster target, in Raster image, in Matrix3x2 matrix, in Ink ink, SKRectI window) where T : struct, IPixels<T>
    {
        if (!Matrix3x2.Invert(matrix, out var back)) return;
        if (!Vector4.LessThanAll(Vector4.Abs(new(back.M11, back.M12, back.M21, back.M22)), new(MostShrunk))) return;
        // Filtering also colours target pixels whose centre is less than one image pixel away from the centre of a filled one.
        var filled = image.Filled ?? new(0, 0, image.Width, image.Height);
        if (filled.IsEmpty) return;
        var bounds = Painter.Map(new SKRect(filled.Left - .5f, filled.Top - .5f, filled.Right + .5f, filled.Bottom + .5f), matrix);
        var top = Math.Max(window.Top, (int)MathF.Floor(bounds.Top + .5f));
        var bottom = Math.Min(window.Bottom, (int)MathF.Ceiling(bounds.Bottom - .5f));
        var left = Math.Max(window.Left, (int)MathF.Floor(bounds.Left + .5f));
        var right = Math.Min(window.Right, (int)MathF.Ceiling(bounds.Right - .5f));
        if (left >= right || top >= bottom) return;
        var isTurned = back.M12 != 0 || back.M21 != 0;
        var pace = new Vector2(1 / back.M11, 1 / back.M12);
        var plain = ink.IsPlain ? image.Plain : default;
        for (var y = top; y < bottom; y++)
        {
            // (0, 0) is the centre of the first image pixel: a target pixel that lies exactly on an image pixel takes only its colour.
            // Adding back.M31 and back.M32 at the end would be less exact, as they are very large for a tiny image.
            var dx = left + .5f - matrix.M31;
            var dy = y + .5f - matrix.M32;
            var u = dx * back.M11 + dy * back.M21 - .5f;
            var v = dx * back.M12 + dy * back.M22 - .5f;
            var first = 0;
            var last = right - left;
            if (isTurned) (first, last) = Within(u, v, pace, filled.Left - 1, filled.Top - 1, filled.Right, filled.Bottom, last);
            if (first >= last) continue;
            var row = target.Row(y) + left;
            if (!plain.IsEmpty)
            {
                var (from, to) = Within(u, v, pace, plain.Left, plain.Top, plain.Right - 1, plain.Bottom - 1, last);
                if (to - from >= WorthFilling)
                {
                    new Span<uint>(row + from, to - from).Fill(*(image.Row(plain.Top) + plain.Left));
                    DrawPart<T>(row, first, from, image, u, v, back, ink);
                    first = to;
                }
            }
            DrawPart<T>(row, first, last, image, u, v, back, ink);
        }
    }

    /// <summary>Draws a part of a row.</summary>
    /// <param name="u">Where the row's first pixel lies in the image.</param>
    static void DrawPart<T>(uint* row, int first, int last, in Raster image, float u, float v, in Matrix3x2 back, in Ink ink)
        where T : struct, IPixels<T>
    {
        if (first >= last) return;
        var target = row + first;
        var count = last - first;
        var startU = Fix(u + first * back.M11);
        var startV = Fix(v + first * back.M12);
        var stepU = Fix(back.M11);
        var stepV = Fix(back.M12);
        var isTurned = back.M12 != 0 || back.M21 != 0;
        if (back is { M11: 1, M22: 1 } && !isTurned) Move<T>(target, count, image, startU, startV, ink);
        // Scale reads at most twice as many image pixels as it draws, so its steps must be smaller than 2.
        else if (!isTurned && stepU is > 0 and < 2 * One) Scale<T>(target, count, image, startU, startV, stepU, ink);
        else Turn<T>(target, count, image, startU, startV, stepU, stepV, ink);
    }

    /// <summary>Returns the range of pixels in a row that lie within a part of the image.</summary>
    /// <param name="pace">Pixels of the row per image pixel, along the x and y axis of the image.</param>
    static (int First, int Last) Within(float u, float v, Vector2 pace, int left, int top, int right, int bottom, int count)
    {
        var from = 0f;
        var to = (float)count;
        Narrow(u, pace.X, left, right, ref from, ref to);
        Narrow(v, pace.Y, top, bottom, ref from, ref to);
        return ((int)MathF.Ceiling(from), (int)MathF.Ceiling(to));
    }

    /// <summary>Blends one colour over a rectangle.</summary>
    public static void Fill(in Raster target, SKRectI area, SKColor color, bool adds)
    {
        if (color.Alpha == 255 && !adds) Wash(target, area, color);
        else if (IsWide) Fill<EightPixels>(target, area, color, adds);
        else Fill<FourPixels>(target, area, color, adds);
    }

    /// <summary>Masks an image: keeps only what lies inside, or outside, the shape in another image of the same size.</summary>
    public static void Cut(in Raster image, in Raster shape, bool isInside)
    {
        if (IsWide) Cut<EightPixels>(image, shape, isInside);
        else Cut<FourPixels>(image, shape, isInside);
    }

    /// <summary>Draws an image over the target at twice its size.</summary>
    /// <param name="left">The number of the target's column at which the image begins, divided by 2.</param>
    /// <param name="window">Must begin in an even column.</param>
    public static void Double(in Raster target, in Raster image, int left, int top, bool adds, SKRectI window)
    {
        if (IsWide) Double<EightPixels>(target, image, left, top, adds, window);
        else Double<FourPixels>(target, image, left, top, adds, window);
    }

    /// <summary>Fills a rectangle with one colour, replacing what was there.</summary>
    public static void Wash(in Raster target, SKRectI area, SKColor color)
    {
        for (var y = area.Top; y < area.Bottom; y++) new Span<uint>(target.Row(y) + area.Left, area.Width).Fill(Multiplied(color));
    }

    static uint Multiplied(SKColor color)
    {
        return (uint)(color.Alpha << 24 | Part(color.Red) << 16 | Part(color.Green) << 8 | Part(color.Blue));
        int Part(byte of) => (of * color.Alpha + 127) / 255;
    }

    static int Fix(float value) => (int)MathF.Round(value * One);

    /// <summary>Narrows a range of i to where start + i / pace lies between two limits.</summary>
    static void Narrow(float start, float pace, float low, float high, ref float from, ref float to)
    {
        if (MathF.Abs(pace) > 1e7f)
        {
            if (start <= low || start >= high) to = from;
            return;
        }
        var a = (low - start) * pace;
        var b = (high - start) * pace;
        if (a > b) (a, b) = (b, a);
        // Not Math.Max: this runs for every row, and Math.Max also handles NaN.
        if (a > from) from = a;
        if (b < to) to = b;
        if (to < from) to = from;
    }
}
