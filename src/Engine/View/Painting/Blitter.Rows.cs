using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;
using SkiaSharp;

namespace Engine;

/// <summary>
/// The functions that draw rows, eight pixels at a time with AVX2, otherwise four. Filtering multiplies the bytes of two neighbouring
/// pixels by their weights and adds the results. Weights are signed bytes, so the two add up to 127, the largest value.
/// </summary>
static unsafe partial class Blitter
{
    /// <summary>Draws an image that is neither scaled nor rotated: all pixels are mixed with their neighbours by the same weights.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static void DrawMoved<T>(uint* target, int count, in Raster image, int u, int v, in Ink ink) where T : struct, IPixels<T>
    {
        var upper = image.Row(v >> 16) + (u >> 16);
        // Weights are 128ths of a pixel. With a smaller offset, the image lies exactly on the target's pixels.
        if (((u | v) & 0xfe00) == 0)
        {
            DrawAligned<T>(target, count, upper, ink);
            return;
        }
        var lower = upper + image.Stride;
        var brush = new Brush<T>(ink);
        var weightsX = Words<T>(127 + 255 * (u >> 9 & 127));
        var fractionY = Words<T>(v >> 1 & 0x7fff);
        for (var i = 0; i < count; i += T.Count)
        {
            var a = T.Load(upper + i);
            var b = T.Load(upper + i + 1);
            var c = T.Load(lower + i);
            var d = T.Load(lower + i + 1);
            if ((a | b | c | d).IsZero) continue;
            brush.DrawFiltered(target + i, count - i,
                Interpolate(T.UnpackLow(a, b), T.UnpackLow(c, d), weightsX, fractionY),
                Interpolate(T.UnpackHigh(a, b), T.UnpackHigh(c, d), weightsX, fractionY));
        }
    }

    /// <summary>Draws an image whose pixels lie exactly on those of the target.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static void DrawAligned<T>(uint* target, int count, uint* image, in Ink ink) where T : struct, IPixels<T>
    {
        var brush = new Brush<T>(ink);
        var i = 0;
        if (ink.IsNormal)
        {
            for (; i + T.Count <= count; i += T.Count)
            {
                var color = T.Load(image + i);
                if (color.IsZero) continue;
                if (color.IsOpaque) color.Store(target + i, T.Count);
                else brush.BlendOver(target + i, T.Count, color);
            }
        }
        for (; i < count; i += T.Count)
        {
            var color = T.Load(image + i);
            brush.DrawFiltered(target + i, count - i, T.UnpackLow(color, default) * Words<T>(127), T.UnpackHigh(color, default) * Words<T>(127));
        }
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static void Fill<T>(in Raster target, SKRectI area, SKColor color, bool isAdditive) where T : struct, IPixels<T>
    {
        var ink = T.Repeat(Premultiply(color));
        var rest = Words<T>(isAdditive ? 256 : 256 - color.Alpha);
        for (var y = area.Top; y < area.Bottom; y++)
        {
            var row = target.Row(y) + area.Left;
            for (var i = 0; i < area.Width; i += T.Count)
            {
                var there = T.Load(row + i);
                var below = T.Pack(T.UnpackLow(there, default) * rest >>> 8, T.UnpackHigh(there, default) * rest >>> 8);
                T.AddSaturate(ink, below).Store(row + i, area.Width - i);
            }
        }
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static void Mask<T>(in Raster image, in Raster shape, bool isInside) where T : struct, IPixels<T>
    {
        var full = Words<T>(isInside ? 0 : 256);
        var alphas = T.Repeat(Alphas);
        for (var y = 0; y < image.Height; y++)
        {
            var row = image.Row(y);
            var mask = shape.Row(y);
            for (var x = 0; x < image.Width; x += T.Count)
            {
                var color = T.Load(row + x);
                if (color.IsZero) continue;
                var there = T.Load(mask + x);
                T.Pack(Part(T.UnpackLow(color, default), T.UnpackLow(there, default)),
                    Part(T.UnpackHigh(color, default), T.UnpackHigh(there, default))).Store(row + x, image.Width - x);
            }
        }

        // An alpha of 255 counts as 256, so that an opaque shape either keeps colours exactly or removes them completely.
        T Part(T color, T there)
        {
            var alpha = T.Shuffle(there, alphas);
            alpha += alpha >>> 7;
            return color * (isInside ? alpha : full - alpha) >>> 8;
        }
    }

    /// <summary>
    /// Draws an image that is enlarged, or shrunk to more than half its width, but not rotated:
    /// neighbouring target pixels then need at most twice as many consecutive image pixels.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static void DrawScaled<T>(uint* target, int count, in Raster image, int u, int v, int step, in Ink ink) where T : struct, IPixels<T>
    {
        var brush = new Brush<T>(ink);
        var upper = image.Row(v >> 16);
        var lower = upper + image.Stride;
        var us = T.Steps(u, step);
        var blockStep = T.Steps(step * T.Count, 0);
        var fractionY = Words<T>(v >> 1 & 0x7fff);
        var lowWeights = T.Repeat(LowWeights);
        var highWeights = T.Repeat(HighWeights);
        var isSmaller = step > FixedOne;
        for (var i = 0; i < count; i += T.Count)
        {
            var first = u + i * step >> 16;
            if (!(All(upper + first, isSmaller) | All(lower + first, isSmaller)).IsZero)
            {
                var indices = T.Indices(us, first);
                var a = T.Pick(upper + first, indices, isSmaller);
                var b = T.Pick(upper + first + 1, indices, isSmaller);
                var c = T.Pick(lower + first, indices, isSmaller);
                var d = T.Pick(lower + first + 1, indices, isSmaller);
                var weightsX = WeightsX(us);
                brush.DrawFiltered(target + i, count - i,
                    Interpolate(T.UnpackLow(a, b), T.UnpackLow(c, d), T.Shuffle(weightsX, lowWeights), fractionY),
                    Interpolate(T.UnpackHigh(a, b), T.UnpackHigh(c, d), T.Shuffle(weightsX, highWeights), fractionY));
            }
            us = T.Advance(us, blockStep);
        }

        // Combines all image pixels that the next target pixels may need: 0 if they are all transparent.
        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        static T All(uint* pixels, bool isSmaller)
        {
            var near = T.Load(pixels) | T.Load(pixels + 1);
            return isSmaller ? near | T.Load(pixels + T.Count) | T.Load(pixels + T.Count + 1) : near;
        }
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static void DrawDoubled<T>(in Raster target, in Raster image, int left, int top, bool isAdditive, SKRectI area) where T : struct, IPixels<T>
    {
        var brush = new Brush<T>(new(uint.MaxValue, false, isAdditive));
        for (var y = area.Top; y < area.Bottom; y++)
        {
            var near = image.Row((y >> 1) - top) + (area.Left >> 1) - left;
            var far = near + ((y & 1) == 0 ? -image.Stride : image.Stride);
            var row = target.Row(y) + area.Left;
            for (var i = 0; i < area.Width; i += 2 * T.Count, near += T.Count, far += T.Count)
            {
                var before = Nearly(T.Load(near - 1), T.Load(far - 1));
                var here = Nearly(T.Load(near), T.Load(far));
                var after = Nearly(T.Load(near + 1), T.Load(far + 1));
                if ((before | here | after).IsZero) continue;
                var (first, second) = T.Alternate(Nearly(here, before), Nearly(here, after));
                brush.Blend(row + i, area.Width - i, first);
                if (area.Width - i > T.Count) brush.Blend(row + i + T.Count, area.Width - i - T.Count, second);
            }
        }

        // Three quarters of the first colour, one quarter of the other.
        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        static T Nearly(T color, T other) => T.Average(color, T.Average(color, other));
    }

    /// <summary>Draws an image that is rotated, mirrored, or shrunk to half its width or less.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static void DrawRotated<T>(uint* target, int count, in Raster image, int u, int v, int stepU, int stepV, in Ink ink) where T : struct, IPixels<T>
    {
        var brush = new Brush<T>(ink);
        var upper = image.Row(0);
        var lower = image.Row(1);
        var indices = stackalloc int[T.Count];
        var us = T.Steps(u, stepU);
        var vs = T.Steps(v, stepV);
        var blockStepU = T.Steps(stepU * T.Count, 0);
        var blockStepV = T.Steps(stepV * T.Count, 0);
        var lowWeights = T.Repeat(LowWeights);
        var highWeights = T.Repeat(HighWeights);
        var neighbours = T.Repeat(Neighbours);
        for (var i = 0; i < count; i += T.Count)
        {
            // Pixels after the last one aren't drawn, and may lie outside the image: its first pixel is read instead.
            T.Locate(us, vs, image.Stride, count - i, indices);
            var a = T.LoadPairs(upper, indices);
            var b = T.LoadPairs(lower, indices);
            var c = T.LoadPairs(upper, indices + 2);
            var d = T.LoadPairs(lower, indices + 2);
            if (!(a | b | c | d).IsZero)
            {
                var weightsX = WeightsX(us);
                var fractionY = vs >>> 1;
                brush.DrawFiltered(target + i, count - i,
                    Interpolate(T.Shuffle(a, neighbours), T.Shuffle(b, neighbours), T.Shuffle(weightsX, lowWeights), T.Shuffle(fractionY, lowWeights)),
                    Interpolate(T.Shuffle(c, neighbours), T.Shuffle(d, neighbours), T.Shuffle(weightsX, highWeights), T.Shuffle(fractionY, highWeights)));
            }
            us = T.Advance(us, blockStepU);
            vs = T.Advance(vs, blockStepV);
        }
    }

    // The following are indices for IPixels.Shuffle.

    /// <summary>Interleaves the bytes of each pixel with those of the next one.</summary>
    static Vector128<byte> Neighbours
    {
        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        get => Vector128.Create((byte)0, 4, 1, 5, 2, 6, 3, 7, 8, 12, 9, 13, 10, 14, 11, 15);
    }

    /// <summary>Copies the weights of the first two pixels to all of their colours.</summary>
    static Vector128<byte> LowWeights
    {
        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        get => Vector128.Create((byte)0, 1, 0, 1, 0, 1, 0, 1, 4, 5, 4, 5, 4, 5, 4, 5);
    }

    /// <summary>Copies the weights of the last two pixels to all of their colours.</summary>
    static Vector128<byte> HighWeights
    {
        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        get => Vector128.Create((byte)8, 9, 8, 9, 8, 9, 8, 9, 12, 13, 12, 13, 12, 13, 12, 13);
    }

    /// <summary>Copies the alphas of two unpacked pixels to all of their colours.</summary>
    static Vector128<byte> Alphas
    {
        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        get => Vector128.Create((byte)6, 7, 6, 7, 6, 7, 6, 7, 14, 15, 14, 15, 14, 15, 14, 15);
    }

    /// <summary>Fills a vector with copies of a 16-bit number.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static T Words<T>(int word) where T : struct, IPixels<T> => T.Repeat((uint)word * 0x10001);

    /// <summary>Returns the weights of pixels and their right neighbours, in the lower half of each 32-bit number.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static T WeightsX<T>(T us) where T : struct, IPixels<T> => (us >>> 9) * Words<T>(255) + Words<T>(127);

    /// <summary>Returns the filtered colours of half as many pixels, multiplied by 127.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static T Interpolate<T>(T upper, T lower, T weightsX, T fractionY) where T : struct, IPixels<T>
    {
        var above = T.MultiplyAddAdjacent(upper, weightsX);
        var below = T.MultiplyAddAdjacent(lower, weightsX);
        return above + T.MultiplyHighRoundScale(below - above, fractionY);
    }

    /// <summary>Blends colours with those of the target. All methods write as many pixels as are in a vector, or left.</summary>
    readonly struct Brush<T>(in Ink ink) where T : struct, IPixels<T>
    {
        readonly T _weights = T.Repeat(ink.Weights.AsByte());
        readonly T _source = T.Repeat(ink.ReplacesColor ? Alphas : Vector128<byte>.Indices);
        readonly bool _isAdditive = ink.IsAdditive;

        /// <summary>Tints and draws filtered colours, which are multiplied by 127.</summary>
        /// <param name="first">Those that <see cref="IPixels{T}.UnpackLow"/> takes.</param>
        /// <param name="second">Those that <see cref="IPixels{T}.UnpackHigh"/> takes.</param>
        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        public void DrawFiltered(uint* target, int left, T first, T second)
        {
            var color = T.Pack(T.MultiplyHighRoundScale(T.Shuffle(first, _source), _weights),
                T.MultiplyHighRoundScale(T.Shuffle(second, _source), _weights));
            if (!color.IsZero) Blend(target, left, color);
        }

        /// <summary>Adds colours to the target or covers it with them, depending on the ink.</summary>
        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        public void Blend(uint* target, int left, T color)
        {
            if (_isAdditive) T.AddSaturate(T.Load(target), color).Store(target, left);
            else BlendOver(target, left, color);
        }

        /// <summary>Covers the target with colours. It remains visible where these are translucent.</summary>
        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        public void BlendOver(uint* target, int left, T color)
        {
            var background = T.Load(target);
            var rest = T.Pack(RemainderOf(T.UnpackLow(background, default), T.UnpackLow(color, default)),
                RemainderOf(T.UnpackHigh(background, default), T.UnpackHigh(color, default)));
            T.AddSaturate(rest, color).Store(target, left);
        }

        /// <summary>Returns what remains visible of a colour below another one.</summary>
        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        static T RemainderOf(T background, T color)
        {
            var alpha = T.Shuffle(color, T.Repeat(Alphas));
            // An alpha of 255 counts as 256, so that nothing remains visible below an opaque colour.
            return background * (Words<T>(256) - alpha - (alpha >>> 7)) >>> 8;
        }
    }
}
