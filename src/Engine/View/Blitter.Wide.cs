using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;
using System.Runtime.Intrinsics.X86;
using SkiaSharp;

namespace Engine;

/// <summary>
/// The version for processors with AVX2, which draws eight pixels at a time. One instruction multiplies the bytes of two
/// neighbouring pixels by their weights and adds the results. Weights are signed bytes, so the two add up to 127, the largest value.
/// </summary>
static unsafe partial class Blitter
{
    /// <summary>Draws an image that is neither scaled nor rotated: all pixels are mixed with their neighbours by the same weights.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static void Move(uint* target, int count, in Raster image, int u, int v, in Ink ink)
    {
        var upper = image.Row(v >> 16) + (u >> 16);
        // Weights are 128ths of a pixel. With a smaller offset, the image lies exactly on the target's pixels.
        if (((u | v) & 0xfe00) == 0)
        {
            Lay(target, count, upper, ink);
            return;
        }
        var lower = upper + image.Stride;
        var brush = new Brush(ink);
        var partX = Vector256.Create((ushort)(127 + 255 * (u >> 9 & 127))).AsSByte();
        var partY = Vector256.Create((short)(v >> 1 & 0x7fff));
        for (var i = 0; i < count; i += 8)
        {
            var (a, b) = (Load(upper + i), Load(upper + i + 1));
            var (c, d) = (Load(lower + i), Load(lower + i + 1));
            if ((a | b | c | d) == Vector256<byte>.Zero) continue;
            brush.Put(target + i, count - i,
                Mix(Avx2.UnpackLow(a, b), Avx2.UnpackLow(c, d), partX, partY),
                Mix(Avx2.UnpackHigh(a, b), Avx2.UnpackHigh(c, d), partX, partY));
        }
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static void Lay(uint* target, int count, uint* image, in Ink ink)
    {
        var brush = new Brush(ink);
        var i = 0;
        if (ink.IsPlain)
        {
            for (; i + 8 <= count; i += 8)
            {
                var color = Load(image + i);
                if (color == Vector256<byte>.Zero) continue;
                if ((color.AsUInt32() | Vector256.Create(0xffffffu)) == Vector256<uint>.AllBitsSet) color.Store((byte*)(target + i));
                else brush.Cover(target + i, 8, color);
            }
        }
        for (; i < count; i += 8)
        {
            var color = Load(image + i);
            brush.Put(target + i, count - i,
                Avx2.UnpackLow(color, Vector256<byte>.Zero).AsInt16() * 127,
                Avx2.UnpackHigh(color, Vector256<byte>.Zero).AsInt16() * 127);
        }
    }

    /// <summary>Blends one colour over a rectangle.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static void Fill(in Raster target, SKRectI area, SKColor color, bool adds)
    {
        var alpha = color.Alpha;
        if (alpha == 255 && !adds)
        {
            Wash(target, area, color);
            return;
        }
        var ink = Vector256.Create(Multiplied(color)).AsByte();
        var rest = Vector256.Create((ushort)(adds ? 256 : 256 - alpha));
        for (var y = area.Top; y < area.Bottom; y++)
        {
            var row = target.Row(y) + area.Left;
            var i = 0;
            for (; i + 8 <= area.Width; i += 8) Over(Load(row + i), ink, rest).Store((byte*)(row + i));
            if (i == area.Width) continue;
            var left = Vector256.LessThan(Vector256<int>.Indices, Vector256.Create(area.Width - i));
            Avx2.MaskStore((int*)(row + i), left, Over(Load(row + i), ink, rest).AsInt32());
        }

        static Vector256<byte> Over(Vector256<byte> there, Vector256<byte> ink, Vector256<ushort> rest) => Avx2.AddSaturate(ink, Avx2.PackUnsignedSaturate(
            (Avx2.UnpackLow(there, Vector256<byte>.Zero).AsUInt16() * rest >>> 8).AsInt16(),
            (Avx2.UnpackHigh(there, Vector256<byte>.Zero).AsUInt16() * rest >>> 8).AsInt16()));
    }

    /// <summary>
    /// Masks an image: keeps only what lies inside, or outside, the shape in another image.
    /// Both have the same size, and room for whole steps of eight pixels in each row.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static void Cut(in Raster image, in Raster shape, bool isInside)
    {
        var full = Vector256.Create((ushort)(isInside ? 0 : 256));
        for (var y = 0; y < image.Height; y++)
        {
            var row = image.Row(y);
            var mask = shape.Row(y);
            for (var x = 0; x < image.Width; x += 8)
            {
                var color = Load(row + x);
                if (color == Vector256<byte>.Zero) continue;
                var there = Load(mask + x);
                Avx2.PackUnsignedSaturate(
                    Part(Avx2.UnpackLow(color, Vector256<byte>.Zero), Avx2.UnpackLow(there, Vector256<byte>.Zero)),
                    Part(Avx2.UnpackHigh(color, Vector256<byte>.Zero), Avx2.UnpackHigh(there, Vector256<byte>.Zero)))
                        .Store((byte*)(row + x));
            }
        }

        // An alpha of 255 counts as 256, so that an opaque shape either keeps colours exactly or removes them completely.
        Vector256<short> Part(Vector256<byte> color, Vector256<byte> there)
        {
            var alpha = Avx2.Shuffle(there, Alphas).AsUInt16();
            alpha += alpha >>> 7;
            return (color.AsUInt16() * (isInside ? alpha : full - alpha) >>> 8).AsInt16();
        }
    }

    /// <summary>
    /// Draws an image that is enlarged, or shrunk to more than half its width, but not
    /// rotated: eight target pixels then need at most sixteen consecutive image pixels.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static void Scale(uint* target, int count, in Raster image, int u, int v, int step, in Ink ink)
    {
        var brush = new Brush(ink);
        var upper = image.Row(v >> 16);
        var lower = upper + image.Stride;
        var us = Vector256.Create(u) + Vector256<int>.Indices * step;
        var partY = Vector256.Create((short)(v >> 1 & 0x7fff));
        var isSmaller = step > One;
        for (var i = 0; i < count; i += 8)
        {
            var first = u + i * step >> 16;
            if ((All(upper + first, isSmaller) | All(lower + first, isSmaller)) != Vector256<byte>.Zero)
            {
                var places = (us >> 16) - Vector256.Create(first);
                var (a, b) = (Pick(upper + first, places, isSmaller), Pick(upper + first + 1, places, isSmaller));
                var (c, d) = (Pick(lower + first, places, isSmaller), Pick(lower + first + 1, places, isSmaller));
                var partX = ((us >>> 9 & Vector256.Create(127)) * 255 + Vector256.Create(127)).AsByte();
                brush.Put(target + i, count - i,
                    Mix(Avx2.UnpackLow(a, b), Avx2.UnpackLow(c, d), Avx2.Shuffle(partX, Even).AsSByte(), partY),
                    Mix(Avx2.UnpackHigh(a, b), Avx2.UnpackHigh(c, d), Avx2.Shuffle(partX, Odd).AsSByte(), partY));
            }
            us += Vector256.Create(step * 8);
        }

        // Combines all image pixels that the next eight target pixels may need: 0 if they are all transparent.
        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        static Vector256<byte> All(uint* pixels, bool isSmaller)
        {
            var near = Load(pixels) | Load(pixels + 1);
            return isSmaller ? near | Load(pixels + 8) | Load(pixels + 9) : near;
        }

        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        static Vector256<byte> Pick(uint* pixels, Vector256<int> places, bool isSmaller)
        {
            var near = Avx2.PermuteVar8x32(Load(pixels).AsInt32(), places);
            if (!isSmaller) return near.AsByte();
            return Vector256.ConditionalSelect(Vector256.GreaterThan(places, Vector256.Create(7)),
                Avx2.PermuteVar8x32(Load(pixels + 8).AsInt32(), places), near).AsByte();
        }
    }

    /// <summary>Draws an image over the target at twice its size.</summary>
    /// <param name="left">The number of the target's column at which the image begins, divided by 2.</param>
    /// <param name="window">Must begin in an even column.</param>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static void Double(in Raster target, in Raster image, int left, int top, bool adds, SKRectI window)
    {
        var brush = new Brush(new(uint.MaxValue, false, adds));
        for (var y = window.Top; y < window.Bottom; y++)
        {
            var near = image.Row((y >> 1) - top) + (window.Left >> 1) - left;
            var far = near + ((y & 1) == 0 ? -image.Stride : image.Stride);
            var row = target.Row(y) + window.Left;
            for (var i = 0; i < window.Width; i += 16, near += 8, far += 8)
            {
                var (before, here, after) = (Nearly(Load(near - 1), Load(far - 1)), Nearly(Load(near), Load(far)),
                    Nearly(Load(near + 1), Load(far + 1)));
                if ((before | here | after) == Vector256<byte>.Zero) continue;
                var (even, odd) = (Nearly(here, before).AsInt32(), Nearly(here, after).AsInt32());
                var (low, high) = (Avx2.UnpackLow(even, odd), Avx2.UnpackHigh(even, odd));
                brush.Set(row + i, window.Width - i, Avx2.Permute2x128(low, high, 0x20).AsByte());
                if (window.Width - i > 8) brush.Set(row + i + 8, window.Width - i - 8, Avx2.Permute2x128(low, high, 0x31).AsByte());
            }
        }

        // Three quarters of the first colour, one quarter of the other.
        static Vector256<byte> Nearly(Vector256<byte> color, Vector256<byte> other) => Avx2.Average(color, Avx2.Average(color, other));
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static void Turn(uint* target, int count, in Raster image, int u, int v, int stepU, int stepV, in Ink ink)
    {
        var brush = new Brush(ink);
        var upper = image.Row(0);
        var lower = image.Row(1);
        var numbers = Vector256<int>.Indices;
        var at = stackalloc int[8];
        var us = Vector256.Create(u) + numbers * stepU;
        var vs = Vector256.Create(v) + numbers * stepV;
        for (var i = 0; i < count; i += 8)
        {
            var places = (vs >> 16) * image.Stride + (us >> 16);
            // Pixels after the last one aren't drawn, and may lie outside the image: read its first pixel instead.
            if (count - i < 8) places &= Vector256.LessThan(numbers, Vector256.Create(count - i));
            places.Store(at);
            var partX = ((us >>> 9 & Vector256.Create(127)) * 255 + Vector256.Create(127)).AsByte();
            var partY = (vs >>> 1 & Vector256.Create(0x7fff)).AsByte();
            var (a, b, c, d) = (Pairs(upper, at), Pairs(lower, at), Pairs(upper, at + 2), Pairs(lower, at + 2));
            if ((a | b | c | d) != Vector256<byte>.Zero)
            {
                brush.Put(target + i, count - i,
                    Mix(a, b, Avx2.Shuffle(partX, Even).AsSByte(), Avx2.Shuffle(partY, Even).AsInt16()),
                    Mix(c, d, Avx2.Shuffle(partX, Odd).AsSByte(), Avx2.Shuffle(partY, Odd).AsInt16()));
            }
            us += Vector256.Create(stepU * 8);
            vs += Vector256.Create(stepV * 8);
        }
    }

    // Masks for Avx2.Shuffle: for each byte of the result, the index of the source byte in the same half of the vector.
    static Vector256<byte> Neighbours
    {
        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        get => Twice(Vector128.Create((byte)0, 4, 1, 5, 2, 6, 3, 7, 8, 12, 9, 13, 10, 14, 11, 15));
    }

    static Vector256<byte> Even
    {
        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        get => Twice(Vector128.Create((byte)0, 1, 0, 1, 0, 1, 0, 1, 4, 5, 4, 5, 4, 5, 4, 5));
    }

    static Vector256<byte> Odd
    {
        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        get => Twice(Vector128.Create((byte)8, 9, 8, 9, 8, 9, 8, 9, 12, 13, 12, 13, 12, 13, 12, 13));
    }

    static Vector256<byte> Alphas
    {
        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        get => Twice(Vector128.Create((byte)6, 7, 6, 7, 6, 7, 6, 7, 14, 15, 14, 15, 14, 15, 14, 15));
    }

    static Vector256<byte> Same
    {
        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        get => Twice(Vector128.Create((byte)0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15));
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector256<T> Twice<T>(Vector128<T> half) => Vector256.Create(half, half);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector256<byte> Load(uint* pixels) => Vector256.Load((byte*)pixels);

    /// <summary>Loads four pixels, each interleaved with its right neighbour: blue, blue, green, green and so on.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector256<byte> Pairs(uint* pixels, int* places) => Avx2.Shuffle(Vector256.Create(
        *(ulong*)(pixels + places[0]), *(ulong*)(pixels + places[1]), *(ulong*)(pixels + places[4]),
        *(ulong*)(pixels + places[5])).AsByte(), Neighbours);

    /// <summary>Returns the filtered colours of four pixels, multiplied by 127.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector256<short> Mix(Vector256<byte> upper, Vector256<byte> lower, Vector256<sbyte> partX, Vector256<short> partY)
    {
        var (above, below) = (Avx2.MultiplyAddAdjacent(upper, partX), Avx2.MultiplyAddAdjacent(lower, partX));
        return above + Avx2.MultiplyHighRoundScale(below - above, partY);
    }

    readonly struct Brush(in Ink ink)
    {
        readonly Vector256<short> _weights = Twice(ink.Weights);
        readonly Vector256<byte> _source = ink.Replaces ? Alphas : Same;
        readonly bool _adds = ink.Adds;

        /// <summary>
        /// Draws eight pixels, or as many as are left, from colours multiplied by 127.
        /// <paramref name="first"/> holds the pixels 0, 1, 4 and 5, <paramref name="second"/> the others.
        /// </summary>
        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        public void Put(uint* target, int left, Vector256<short> first, Vector256<short> second)
        {
            var color = Avx2.PackUnsignedSaturate(
                Avx2.MultiplyHighRoundScale(Avx2.Shuffle(first.AsByte(), _source).AsInt16(), _weights),
                Avx2.MultiplyHighRoundScale(Avx2.Shuffle(second.AsByte(), _source).AsInt16(), _weights));
            if (color != Vector256<byte>.Zero) Set(target, left, color);
        }

        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        public void Set(uint* target, int left, Vector256<byte> color)
        {
            if (_adds) Store(target, left, Avx2.AddSaturate(Load(target), color));
            else Cover(target, left, color);
        }

        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        public void Cover(uint* target, int left, Vector256<byte> color)
        {
            var there = Load(target);
            var rest = Avx2.PackUnsignedSaturate(
                Under(Avx2.UnpackLow(there, Vector256<byte>.Zero).AsUInt16(), Avx2.UnpackLow(color, Vector256<byte>.Zero)),
                Under(Avx2.UnpackHigh(there, Vector256<byte>.Zero).AsUInt16(), Avx2.UnpackHigh(color, Vector256<byte>.Zero)));
            Store(target, left, Avx2.AddSaturate(rest, color));
        }

        /// <summary>Returns what remains visible of a colour below another one.</summary>
        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        static Vector256<short> Under(Vector256<ushort> there, Vector256<byte> color)
        {
            var alpha = Avx2.Shuffle(color, Alphas).AsUInt16();
            // An alpha of 255 counts as 256, so that nothing remains visible below an opaque colour.
            return (there * (Vector256.Create((ushort)256) - alpha - (alpha >>> 7)) >>> 8).AsInt16();
        }

        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        static void Store(uint* target, int left, Vector256<byte> colors)
        {
            if (left >= 8) colors.Store((byte*)target);
            else Avx2.MaskStore((int*)target, Vector256.LessThan(Vector256<int>.Indices, Vector256.Create(left)), colors.AsInt32());
        }
    }
}
