/*
 * Treats one 256-bit AVX2 vector as eight 32-bit pixels, so that generic code for IPixels can run
 * on it. To sample an image, Steps and Advance produce coordinates with 16 fractional bits, which
 * go either through Locate to LoadPairs, or through Indices to Pick. Unpacking, packing and
 * shuffling stay within each 128-bit half, so pixels 0, 1, 4 and 5 are handled together, as are 2,
 * 3, 6 and 7.
 */
using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;
using System.Runtime.Intrinsics.X86;

namespace Engine;

/// <summary>For processors with AVX2.</summary>
readonly unsafe struct EightPixels(Vector256<byte> bytes) : IPixels<EightPixels>
{
    const MethodImplOptions Inline = MethodImplOptions.AggressiveInlining;
    readonly Vector256<byte> _bytes = bytes;

    Vector256<short> Shorts { [MethodImpl(Inline)] get => _bytes.AsInt16(); }
    Vector256<int> Ints { [MethodImpl(Inline)] get => _bytes.AsInt32(); }

    public static int Count { [MethodImpl(Inline)] get => 8; }
    public bool IsZero { [MethodImpl(Inline)] get => _bytes == Vector256<byte>.Zero; }
    /// <summary>
    /// The OR fills the three lower bytes of each pixel, so a zero bit can remain only where the
    /// top byte, the alpha, is below 255.
    /// </summary>
    public bool IsOpaque { [MethodImpl(Inline)] get => (_bytes.AsUInt32() | Vector256.Create(0xffffffu)) == Vector256<uint>.AllBitsSet; }

    [MethodImpl(Inline)]
    public static EightPixels Load(uint* pixels) => new(Vector256.Load((byte*)pixels));

    /// <summary>
    /// A partial store leaves the memory after the last pixel untouched: with 3 left, the mask
    /// selects lanes 0 to 2.
    /// </summary>
    [MethodImpl(Inline)]
    public void Store(uint* target, int left)
    {
        if (left >= 8) _bytes.Store((byte*)target);
        else Avx2.MaskStore((int*)target, Vector256.LessThan(Vector256<int>.Indices, Vector256.Create(left)), Ints);
    }

    [MethodImpl(Inline)] public static EightPixels Repeat(uint bits) => new(Vector256.Create(bits).AsByte());
    [MethodImpl(Inline)] public static EightPixels Repeat(Vector128<byte> bits) => new(Vector256.Create(bits, bits));
    [MethodImpl(Inline)] public static EightPixels operator |(EightPixels a, EightPixels b) => new(a._bytes | b._bytes);
    [MethodImpl(Inline)] public static EightPixels operator +(EightPixels a, EightPixels b) => new((a.Shorts + b.Shorts).AsByte());
    [MethodImpl(Inline)] public static EightPixels operator -(EightPixels a, EightPixels b) => new((a.Shorts - b.Shorts).AsByte());
    /// <summary>
    /// Keeps the low 16 bits of each product: 255 * 255 = 65025 still fits if it is then read as
    /// unsigned, as &gt;&gt;&gt; does.
    /// </summary>
    [MethodImpl(Inline)] public static EightPixels operator *(EightPixels a, EightPixels b) => new((a.Shorts * b.Shorts).AsByte());
    [MethodImpl(Inline)] public static EightPixels operator >>>(EightPixels a, int bits) => new((a.Shorts >>> bits).AsByte());
    [MethodImpl(Inline)] public static EightPixels UnpackLow(EightPixels a, EightPixels b) => new(Avx2.UnpackLow(a._bytes, b._bytes));
    [MethodImpl(Inline)] public static EightPixels UnpackHigh(EightPixels a, EightPixels b) => new(Avx2.UnpackHigh(a._bytes, b._bytes));
    [MethodImpl(Inline)] public static EightPixels Pack(EightPixels a, EightPixels b) => new(Avx2.PackUnsignedSaturate(a.Shorts, b.Shorts));
    [MethodImpl(Inline)] public static EightPixels Shuffle(EightPixels bytes, EightPixels indices) => new(Avx2.Shuffle(bytes._bytes, indices._bytes));
    [MethodImpl(Inline)] public static EightPixels AddSaturate(EightPixels a, EightPixels b) => new(Avx2.AddSaturate(a._bytes, b._bytes));
    [MethodImpl(Inline)] public static EightPixels Average(EightPixels a, EightPixels b) => new(Avx2.Average(a._bytes, b._bytes));

    [MethodImpl(Inline)]
    public static EightPixels MultiplyAddAdjacent(EightPixels bytes, EightPixels weights) =>
        new(Avx2.MultiplyAddAdjacent(bytes._bytes, weights._bytes.AsSByte()).AsByte());

    [MethodImpl(Inline)]
    public static EightPixels MultiplyHighRoundScale(EightPixels a, EightPixels b) => new(Avx2.MultiplyHighRoundScale(a.Shorts, b.Shorts).AsByte());

    [MethodImpl(Inline)]
    public static EightPixels Steps(int start, int step) => new((Vector256.Create(start) + Vector256<int>.Indices * step).AsByte());

    [MethodImpl(Inline)] public static EightPixels Advance(EightPixels a, EightPixels b) => new((a.Ints + b.Ints).AsByte());

    /// <summary>
    /// Drops the fractions: u = 2.5 and v = 3 with a stride of 100 give 302. Surplus lanes get
    /// index 0, so LoadPairs doesn't follow coordinates beyond the last pixel.
    /// </summary>
    [MethodImpl(Inline)]
    public static void Locate(EightPixels us, EightPixels vs, int stride, int left, int* indices)
    {
        var all = (vs.Ints >> 16) * stride + (us.Ints >> 16);
        if (left < 8) all &= Vector256.LessThan(Vector256<int>.Indices, Vector256.Create(left));
        all.Store(indices);
    }

    /// <summary>
    /// Takes indices 0, 1, 4 and 5 to match UnpackLow. Each 8-byte read includes the pixel to the
    /// right, which must be readable, too.
    /// </summary>
    [MethodImpl(Inline)]
    public static EightPixels LoadPairs(uint* pixels, int* indices) => new(Vector256.Create(*(ulong*)(pixels + indices[0]),
        *(ulong*)(pixels + indices[1]), *(ulong*)(pixels + indices[4]), *(ulong*)(pixels + indices[5])).AsByte());

    [MethodImpl(Inline)] public static EightPixels Indices(EightPixels us, int first) => new(((us.Ints >> 16) - Vector256.Create(first)).AsByte());

    [MethodImpl(Inline)]
    public static EightPixels Pick(uint* pixels, EightPixels indices, bool fromTwice)
    {
        // The permutation uses only the low three bits of an index, so 11 selects lane 3 of either
        // load, and the comparison with 7 decides which load counts. Without fromTwice, indices
        // must be below 8.
        var near = Avx2.PermuteVar8x32(Load(pixels).Ints, indices.Ints);
        if (!fromTwice) return new(near.AsByte());
        return new(Vector256.ConditionalSelect(Vector256.GreaterThan(indices.Ints, Vector256.Create(7)),
            Avx2.PermuteVar8x32(Load(pixels + 8).Ints, indices.Ints), near).AsByte());
    }

    [MethodImpl(Inline)]
    public static (EightPixels First, EightPixels Second) Alternate(EightPixels even, EightPixels odd)
    {
        // This gives e0 o0 e1 o1 e4 o4 e5 o5, and the next line e2 o2 e3 o3 e6 o6 e7 o7. To
        // restore the order, 0x20 then joins the lower halves and 0x31 the upper ones.
        var low = Avx2.UnpackLow(even.Ints, odd.Ints).AsByte();
        var high = Avx2.UnpackHigh(even.Ints, odd.Ints).AsByte();
        return (new(Avx2.Permute2x128(low, high, 0x20)), new(Avx2.Permute2x128(low, high, 0x31)));
    }
}
