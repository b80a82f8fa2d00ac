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
    /// Pixels in memory, as premultiplied BGRA. An image to be drawn has <see cref="MarginPixels"/>
    /// transparent pixels on every side, which the width and height don't include.
    /// </summary>
    /// <param name="FilledArea">The bounds of all pixels that aren't transparent. Only this area is drawn. Null if they weren't determined.</param>
    /// <param name="SolidArea">An area of one opaque colour, often most of a panel. Empty if there is none, or if it wasn't determined.</param>
    public readonly record struct Raster(nint Pixels, int Width, int Height, int Stride, SKRectI? FilledArea = null, SKRectI SolidArea = default)
    {
        public uint* Row(int y) => (uint*)Pixels + (nint)y * Stride;

        /// <summary>Returns this image with <see cref="FilledArea"/> and <see cref="SolidArea"/> determined from its pixels.</summary>
        public Raster WithAreas()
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
            return this with { FilledArea = left < right ? new(left, top, right, bottom) : SKRectI.Empty, SolidArea = FindSolidArea(this) };
        }

        /// <summary>Finds an opaque area of one colour around the middle. It extends up and down as long as 90 % of the middle row's width remains.</summary>
        static SKRectI FindSolidArea(Raster image)
        {
            var middle = image.Width / 2;
            var top = image.Height / 2;
            var color = image.Row(top)[middle];
            var bottom = top + 1;
            var (left, right) = RunAt(top);
            var minWidth = Math.Max(MinFilledPixels, (right - left) * 9 / 10);
            if (color >> 24 < 255 || right - left < minWidth) return default;
            while (top > 0 && Extend(top - 1)) top--;
            while (bottom < image.Height && Extend(bottom)) bottom++;
            return new(left, top, right, bottom);

            bool Extend(int y)
            {
                var (from, to) = RunAt(y);
                from = Math.Max(from, left);
                to = Math.Min(to, right);
                if (to - from < minWidth) return false;
                left = from;
                right = to;
                return true;
            }

            (int Left, int Right) RunAt(int y)
            {
                var row = new ReadOnlySpan<uint>(image.Row(y), image.Width);
                var end = row[middle..].IndexOfAnyExcept(color);
                return (row[..middle].LastIndexOfAnyExcept(color) + 1, end < 0 ? image.Width : middle + end);
            }
        }
    }

    /// <summary>The margin in pixels: one because filtering reads the neighbours of the outermost pixels, one for rounding errors in the steps.</summary>
    public const int MarginPixels = 2;

    /// <summary>Bytes that must be readable behind the last row, of images and of targets, as up to 17 pixels are read at once.</summary>
    public const int OverrunBytes = 17 * 4;

    /// <summary>1 as a fixed-point number: coordinates in images have 16 bits after the point.</summary>
    const int FixedOne = 1 << 16;

    /// <summary>Images shrunk by this factor or more aren't drawn: they would hardly be visible, and rounding errors could exceed the margin.</summary>
    const float MaxShrinkFactor = 1024;

    /// <summary>The shortest run of one colour, in pixels, that is worth filling at once instead of drawing it.</summary>
    const int MinFilledPixels = 32;

    /// <summary>Whether to draw eight pixels at a time, with AVX2, instead of four. The result is the same.</summary>
    public static bool UsesEightPixels { get; set; } = Avx2.IsSupported;

    /// <param name="matrix">From the image's pixels to those of the target.</param>
    /// <param name="area">Nothing outside of it is touched.</param>
    public static void Draw(in Raster target, in Raster image, in Matrix3x2 matrix, in Ink ink, SKRectI area)
    {
        if (UsesEightPixels) Draw<EightPixels>(target, image, matrix, ink, area);
        else Draw<FourPixels>(target, image, matrix, ink, area);
    }

    static void Draw<T>(in Raster target, in Raster image, in Matrix3x2 matrix, in Ink ink, SKRectI area) where T : struct, IPixels<T>
    {
        if (!Matrix3x2.Invert(matrix, out var toImage)) return;
        if (!Vector4.LessThanAll(Vector4.Abs(new(toImage.M11, toImage.M12, toImage.M21, toImage.M22)), new(MaxShrinkFactor))) return;
        // Filtering also colours target pixels whose centre is less than one image pixel away from the centre of a filled one.
        var filled = image.FilledArea ?? new(0, 0, image.Width, image.Height);
        if (filled.IsEmpty) return;
        var bounds = matrix.Map(new SKRect(filled.Left - .5f, filled.Top - .5f, filled.Right + .5f, filled.Bottom + .5f));
        var top = Math.Max(area.Top, (int)MathF.Floor(bounds.Top + .5f));
        var bottom = Math.Min(area.Bottom, (int)MathF.Ceiling(bounds.Bottom - .5f));
        var left = Math.Max(area.Left, (int)MathF.Floor(bounds.Left + .5f));
        var right = Math.Min(area.Right, (int)MathF.Ceiling(bounds.Right - .5f));
        if (left >= right || top >= bottom) return;
        var isRotated = !toImage.IsUpright();
        var pixelsPerTexel = new Vector2(1 / toImage.M11, 1 / toImage.M12);
        var solid = ink.IsNormal ? image.SolidArea : default;
        for (var y = top; y < bottom; y++)
        {
            // (0, 0) is the centre of the first image pixel: a target pixel that lies exactly on an image pixel takes only its colour.
            // Adding toImage.M31 and toImage.M32 at the end would be less exact, as they are very large for a tiny image.
            var dx = left + .5f - matrix.M31;
            var dy = y + .5f - matrix.M32;
            var u = dx * toImage.M11 + dy * toImage.M21 - .5f;
            var v = dx * toImage.M12 + dy * toImage.M22 - .5f;
            var first = 0;
            var last = right - left;
            if (isRotated) (first, last) = PixelsWithin(u, v, pixelsPerTexel, filled.Left - 1, filled.Top - 1, filled.Right, filled.Bottom, last);
            if (first >= last) continue;
            var row = target.Row(y) + left;
            if (!solid.IsEmpty)
            {
                var (from, to) = PixelsWithin(u, v, pixelsPerTexel, solid.Left, solid.Top, solid.Right - 1, solid.Bottom - 1, last);
                if (to - from >= MinFilledPixels)
                {
                    new Span<uint>(row + from, to - from).Fill(*(image.Row(solid.Top) + solid.Left));
                    DrawPart<T>(row, first, from, image, u, v, toImage, ink);
                    first = to;
                }
            }
            DrawPart<T>(row, first, last, image, u, v, toImage, ink);
        }
    }

    /// <summary>Draws a part of a row.</summary>
    /// <param name="u">Where the row's first pixel lies in the image.</param>
    static void DrawPart<T>(uint* row, int first, int last, in Raster image, float u, float v, in Matrix3x2 toImage, in Ink ink)
        where T : struct, IPixels<T>
    {
        if (first >= last) return;
        var target = row + first;
        var count = last - first;
        var startU = ToFixed(u + first * toImage.M11);
        var startV = ToFixed(v + first * toImage.M12);
        var stepU = ToFixed(toImage.M11);
        var stepV = ToFixed(toImage.M12);
        var isRotated = !toImage.IsUpright();
        if (toImage is { M11: 1, M22: 1 } && !isRotated) DrawMoved<T>(target, count, image, startU, startV, ink);
        // DrawScaled reads at most twice as many image pixels as it draws, so its steps must be smaller than 2.
        else if (!isRotated && stepU is > 0 and < 2 * FixedOne) DrawScaled<T>(target, count, image, startU, startV, stepU, ink);
        else DrawRotated<T>(target, count, image, startU, startV, stepU, stepV, ink);
    }

    /// <summary>Returns the range of pixels in a row that lie within a part of the image.</summary>
    /// <param name="pixelsPerTexel">Pixels of the row per image pixel, along the x and y axis of the image.</param>
    static (int First, int Last) PixelsWithin(float u, float v, Vector2 pixelsPerTexel, int left, int top, int right, int bottom, int count)
    {
        var from = 0f;
        var to = (float)count;
        Narrow(u, pixelsPerTexel.X, left, right, ref from, ref to);
        Narrow(v, pixelsPerTexel.Y, top, bottom, ref from, ref to);
        return ((int)MathF.Ceiling(from), (int)MathF.Ceiling(to));
    }

    /// <summary>Blends one colour over a rectangle.</summary>
    public static void Fill(in Raster target, SKRectI area, SKColor color, bool isAdditive)
    {
        if (color.Alpha == 255 && !isAdditive) Overwrite(target, area, color);
        else if (UsesEightPixels) Fill<EightPixels>(target, area, color, isAdditive);
        else Fill<FourPixels>(target, area, color, isAdditive);
    }

    /// <summary>Masks an image: keeps only what lies inside, or outside, the shape in another image of the same size.</summary>
    public static void Mask(in Raster image, in Raster shape, bool isInside)
    {
        if (UsesEightPixels) Mask<EightPixels>(image, shape, isInside);
        else Mask<FourPixels>(image, shape, isInside);
    }

    /// <summary>Draws an image over the target at twice its size.</summary>
    /// <param name="left">The number of the target's column at which the image begins, divided by 2.</param>
    /// <param name="area">Must begin in an even column.</param>
    public static void DrawDoubled(in Raster target, in Raster image, int left, int top, bool isAdditive, SKRectI area)
    {
        if (UsesEightPixels) DrawDoubled<EightPixels>(target, image, left, top, isAdditive, area);
        else DrawDoubled<FourPixels>(target, image, left, top, isAdditive, area);
    }

    /// <summary>Fills a rectangle with one colour, replacing what was there.</summary>
    public static void Overwrite(in Raster target, SKRectI area, SKColor color)
    {
        for (var y = area.Top; y < area.Bottom; y++) new Span<uint>(target.Row(y) + area.Left, area.Width).Fill(Premultiply(color));
    }

    static uint Premultiply(SKColor color)
    {
        return (uint)(color.Alpha << 24 | Part(color.Red) << 16 | Part(color.Green) << 8 | Part(color.Blue));
        int Part(byte of) => (of * color.Alpha + 127) / 255;
    }

    static int ToFixed(float value) => (int)MathF.Round(value * FixedOne);

    /// <summary>Narrows a range of i to where start + i / pixelsPerTexel lies between two limits.</summary>
    static void Narrow(float start, float pixelsPerTexel, float low, float high, ref float from, ref float to)
    {
        if (MathF.Abs(pixelsPerTexel) > 1e7f)
        {
            if (start <= low || start >= high) to = from;
            return;
        }
        var a = (low - start) * pixelsPerTexel;
        var b = (high - start) * pixelsPerTexel;
        if (a > b) (a, b) = (b, a);
        // Not Math.Max: this runs for every row, and Math.Max also handles NaN.
        if (a > from) from = a;
        if (b < to) to = b;
        if (to < from) to = from;
    }
}
