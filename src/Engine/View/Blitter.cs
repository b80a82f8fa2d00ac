using System.Runtime.Intrinsics.X86;
using SkiaSharp;

namespace Engine;

/// <summary>
/// Lays an image over plain memory, in its place, between two pixels, scaled or turned. Nearly everything on the screen goes this
/// way, since it is several times as fast as a general library. What lies between pixels is mixed from its four neighbours;
/// around an image all is transparent, so its sides come out smooth.
/// </summary>
static unsafe partial class Blitter
{
    /// <summary>
    /// Pixels in memory: blue, green, red and alpha, multiplied. An image to be drawn has <see cref="Margin"/> transparent pixels
    /// on every side, which are not counted here.
    /// </summary>
    /// <param name="Filled">Outside of it nothing is seen: often most of a puff or a burst. None: nobody has looked.</param>
    public readonly record struct Raster(nint Pixels, int Width, int Height, int Stride, SKRectI? Filled = null)
    {
        public uint* Row(int y) => (uint*)Pixels + (nint)y * Stride;

        /// <summary>The same after a look at all pixels.</summary>
        public Raster Looked()
        {
            var (left, top, right, bottom) = (Width, Height, 0, 0);
            for (var y = 0; y < Height; y++)
            {
                var row = new ReadOnlySpan<uint>(Row(y), Width);
                if (row.IndexOfAnyExcept(0u) is not (>= 0 and var first)) continue;
                (left, top, right, bottom) = (Math.Min(left, first), Math.Min(top, y),
                    Math.Max(right, row.LastIndexOfAnyExcept(0u) + 1), y + 1);
            }
            return this with { Filled = left < right ? new(left, top, right, bottom) : SKRectI.Empty };
        }
    }

    /// <summary>One for the neighbours of the pixels at the sides, one for what steps lose by rounding.</summary>
    public const int Margin = 2;

    /// <summary>
    /// Bytes that must be readable behind the last row, of images and of targets: rows are read in pieces of eight pixels.
    /// </summary>
    public const int Overrun = 32;

    const int One = 1 << 16;

    /// <summary>Eight pixels at a time: only then images in their place are faster here than in Skia.</summary>
    public static bool IsWide { get; set; } = Avx2.IsSupported;

    /// <param name="matrix">From the image's pixels to those of the target.</param>
    /// <param name="window">Nothing outside of it is touched.</param>
    public static void Draw(in Raster target, in Raster image, in Matrix3x2 matrix, in Ink ink, SKRectI window)
    {
        if (!Matrix3x2.Invert(matrix, out var back)) return;
        // Pixels whose middle is less than one away from one of the image.
        var filled = image.Filled ?? new(0, 0, image.Width, image.Height);
        if (filled.IsEmpty) return;
        var bounds = Painter.Map(new SKRect(filled.Left - .5f, filled.Top - .5f, filled.Right + .5f, filled.Bottom + .5f), matrix);
        var top = Math.Max(window.Top, (int)MathF.Floor(bounds.Top + .5f));
        var bottom = Math.Min(window.Bottom, (int)MathF.Ceiling(bounds.Bottom - .5f));
        var left = Math.Max(window.Left, (int)MathF.Floor(bounds.Left + .5f));
        var right = Math.Min(window.Right, (int)MathF.Ceiling(bounds.Right - .5f));
        if (left >= right || top >= bottom) return;
        var isTurned = back.M12 != 0 || back.M21 != 0;
        var isMoved = back is { M11: 1, M22: 1 } && !isTurned;
        var (stepU, stepV) = (Fix(back.M11), Fix(back.M12));
        // Larger steps would lead out of what is looked at.
        var isScaled = !isTurned && stepU is > 0 and < 2 * One;
        for (var y = top; y < bottom; y++)
        {
            // Middles of pixels: what lies exactly on one of the image takes that alone.
            var u = (left + .5f) * back.M11 + (y + .5f) * back.M21 + back.M31 - .5f;
            var v = (left + .5f) * back.M12 + (y + .5f) * back.M22 + back.M32 - .5f;
            var (first, last) = (0, right - left);
            if (isTurned)
            {
                var (from, to) = (0f, (float)last);
                Narrow(u, back.M11, filled.Left - 1, filled.Right, ref from, ref to);
                Narrow(v, back.M12, filled.Top - 1, filled.Bottom, ref from, ref to);
                (first, last) = ((int)MathF.Ceiling(from), (int)MathF.Ceiling(to));
                if (first >= last) continue;
                (u, v) = (u + first * back.M11, v + first * back.M12);
            }
            var row = target.Row(y) + left + first;
            if (!IsWide) Mix(row, last - first, image, Fix(u), Fix(v), stepU, stepV, ink);
            else if (isMoved) Move(row, last - first, image, Fix(u), Fix(v), ink);
            else if (isScaled) Scale(row, last - first, image, Fix(u), Fix(v), stepU, ink);
            else Turn(row, last - first, image, Fix(u), Fix(v), stepU, stepV, ink);
        }
    }

    /// <summary>Gives a rectangle one colour, whatever was there.</summary>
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

    /// <summary>Keeps the part of the way on which start + i * step lies between two limits.</summary>
    static void Narrow(float start, float step, float low, float high, ref float from, ref float to)
    {
        if (MathF.Abs(step) < 1e-7f)
        {
            if (start <= low || start >= high) to = from;
            return;
        }
        var (a, b) = ((low - start) / step, (high - start) / step);
        from = MathF.Max(from, MathF.Min(a, b));
        to = MathF.Max(from, MathF.Min(to, MathF.Max(a, b)));
    }
}
