/*
 * Gives generic IPixels code four 32-bit pixels in one 128-bit vector. Where no portable vector
 * operation is used, a method tests for an x86 instruction set and otherwise takes ARM
 * instructions or computes the result in simpler steps. Sampling starts with coordinates from
 * Steps and Advance, which have 16 fractional bits, and goes through Locate to LoadPairs or
 * through Indices to Pick. The latter two belong together, since an index here names a byte, not a
 * pixel.
 */
using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;
using System.Runtime.Intrinsics.Arm;
using System.Runtime.Intrinsics.X86;

namespace Engine;

/// <summary>For ARM processors, and for x64 processors without AVX2. Without SSE4.2, shuffling is slow.</summary>
readonly unsafe struct FourPixels(Vector128<byte> bytes) : IPixels<FourPixels>
{
    const MethodImplOptions Inline = MethodImplOptions.AggressiveInlining;
    readonly Vector128<byte> _bytes = bytes;

    Vector128<short> Shorts { [MethodImpl(Inline)] get => _bytes.AsInt16(); }
    Vector128<int> Ints { [MethodImpl(Inline)] get => _bytes.AsInt32(); }

    public static int Count { [MethodImpl(Inline)] get => 4; }
    public bool IsZero { [MethodImpl(Inline)] get => _bytes == Vector128<byte>.Zero; }
    public bool IsOpaque { [MethodImpl(Inline)] get => (_bytes.AsUInt32() | Vector128.Create(0xffffffu)) == Vector128<uint>.AllBitsSet; }

    [MethodImpl(Inline)]
    public static FourPixels Load(uint* pixels) => new(Vector128.Load((byte*)pixels));

    /// <summary>
    /// Leaves the memory after the last pixel untouched. The first pixel is written without a test,
    /// so left must be at least 1.
    /// </summary>
    [MethodImpl(Inline)]
    public void Store(uint* target, int left)
    {
        if (left >= 4)
        {
            _bytes.Store((byte*)target);
            return;
        }
        var pixels = _bytes.AsUInt32();
        target[0] = pixels[0];
        if (left > 1) target[1] = pixels[1];
        if (left > 2) target[2] = pixels[2];
    }

    [MethodImpl(Inline)] public static FourPixels Repeat(uint bits) => new(Vector128.Create(bits).AsByte());
    [MethodImpl(Inline)] public static FourPixels Repeat(Vector128<byte> bits) => new(bits);
    [MethodImpl(Inline)] public static FourPixels operator |(FourPixels a, FourPixels b) => new(a._bytes | b._bytes);
    [MethodImpl(Inline)] public static FourPixels operator +(FourPixels a, FourPixels b) => new((a.Shorts + b.Shorts).AsByte());
    [MethodImpl(Inline)] public static FourPixels operator -(FourPixels a, FourPixels b) => new((a.Shorts - b.Shorts).AsByte());
    [MethodImpl(Inline)] public static FourPixels operator *(FourPixels a, FourPixels b) => new((a.Shorts * b.Shorts).AsByte());
    [MethodImpl(Inline)] public static FourPixels operator >>>(FourPixels a, int bits) => new((a.Shorts >>> bits).AsByte());

    [MethodImpl(Inline)]
    public static FourPixels UnpackLow(FourPixels a, FourPixels b) =>
        new(Sse2.IsSupported ? Sse2.UnpackLow(a._bytes, b._bytes) : AdvSimd.Arm64.ZipLow(a._bytes, b._bytes));

    [MethodImpl(Inline)]
    public static FourPixels UnpackHigh(FourPixels a, FourPixels b) =>
        new(Sse2.IsSupported ? Sse2.UnpackHigh(a._bytes, b._bytes) : AdvSimd.Arm64.ZipHigh(a._bytes, b._bytes));

    /// <summary>
    /// Both branches read the inputs as signed: 300 becomes 255, and -1 becomes 0. On ARM, a is
    /// narrowed into the lower eight bytes, then b into the upper eight.
    /// </summary>
    [MethodImpl(Inline)]
    public static FourPixels Pack(FourPixels a, FourPixels b) => new(Sse2.IsSupported ? Sse2.PackUnsignedSaturate(a.Shorts, b.Shorts)
        : AdvSimd.ExtractNarrowingSaturateUnsignedUpper(AdvSimd.ExtractNarrowingSaturateUnsignedLower(a.Shorts), b.Shorts));

    /// <summary>
    /// What ShuffleNative returns for indices above 15 depends on the processor, so they must stay
    /// below 16.
    /// </summary>
    [MethodImpl(Inline)]
    public static FourPixels Shuffle(FourPixels bytes, FourPixels indices) => new(Vector128.ShuffleNative(bytes._bytes, indices._bytes));

    [MethodImpl(Inline)] public static FourPixels AddSaturate(FourPixels a, FourPixels b) => new(Vector128.AddSaturate(a._bytes, b._bytes));

    [MethodImpl(Inline)]
    public static FourPixels Average(FourPixels a, FourPixels b) =>
        new(Sse2.IsSupported ? Sse2.Average(a._bytes, b._bytes) : AdvSimd.FusedAddRoundedHalving(a._bytes, b._bytes));

    [MethodImpl(Inline)]
    public static FourPixels MultiplyAddAdjacent(FourPixels bytes, FourPixels weights)
    {
        if (Ssse3.IsSupported) return new(Ssse3.MultiplyAddAdjacent(bytes._bytes, weights._bytes.AsSByte()).AsByte());
        // Multiplies the even and the odd bytes separately: bytes 200 and 50 with weights 100 and
        // 27 give 20000 + 1350 = 21350. Weights are widened as unsigned here but are signed for
        // SSSE3, so the results agree only for weights from 0 to 127.
        var even = Repeat(0x00ff00ff);
        return new FourPixels(bytes._bytes & even._bytes) * new FourPixels(weights._bytes & even._bytes) + (bytes >>> 8) * (weights >>> 8);
    }

    [MethodImpl(Inline)]
    public static FourPixels MultiplyHighRoundScale(FourPixels a, FourPixels b)
    {
        if (Ssse3.IsSupported) return new(Ssse3.MultiplyHighRoundScale(a.Shorts, b.Shorts).AsByte());
        if (AdvSimd.IsSupported) return new(AdvSimd.MultiplyRoundedDoublingSaturateHigh(a.Shorts, b.Shorts).AsByte());
        // Half of the divisor 32768, added before the shift to round to the nearest number: 255 *
        // 16384 / 32768 = 127.5 becomes 128. The products need 32 bits, hence the widening.
        var half = Vector128.Create(1 << 14);
        return new(Vector128.Narrow(
            Vector128.WidenLower(a.Shorts) * Vector128.WidenLower(b.Shorts) + half >> 15,
            Vector128.WidenUpper(a.Shorts) * Vector128.WidenUpper(b.Shorts) + half >> 15).AsByte());
    }

    [MethodImpl(Inline)]
    public static FourPixels Steps(int start, int step) => new((Vector128.Create(start) + Vector128<int>.Indices * step).AsByte());

    [MethodImpl(Inline)] public static FourPixels Advance(FourPixels a, FourPixels b) => new((a.Ints + b.Ints).AsByte());

    [MethodImpl(Inline)]
    public static void Locate(FourPixels us, FourPixels vs, int stride, int left, int* indices)
    {
        var all = (vs.Ints >> 16) * stride + (us.Ints >> 16);
        // The store below writes four indices even if fewer pixels are left, so the surplus ones
        // are set to 0, which keeps LoadPairs from following coordinates beyond the last pixel.
        if (left < 4) all &= Vector128.LessThan(Vector128<int>.Indices, Vector128.Create(left));
        all.Store(indices);
    }

    [MethodImpl(Inline)]
    public static FourPixels LoadPairs(uint* pixels, int* indices) =>
        new(Vector128.Create(*(ulong*)(pixels + indices[0]), *(ulong*)(pixels + indices[1])).AsByte());

    // Returns indices of bytes: four for each pixel.
    [MethodImpl(Inline)]
    public static FourPixels Indices(FourPixels us, int first) =>
        new((((us.Ints >> 16) - Vector128.Create(first)) * 0x04040404 + Vector128.Create(0x03020100)).AsByte());

    /// <summary>
    /// With fromTwice, column first + 5 has the byte indices 20 to 23: the first shuffle yields 0
    /// for them, and the second sees 4 to 7, which is pixel 1 of the second load. Indices below 16
    /// wrap around to 240 or more in the subtraction, so there the second shuffle yields 0 and the
    /// OR keeps the first.
    /// </summary>
    [MethodImpl(Inline)]
    public static FourPixels Pick(uint* pixels, FourPixels indices, bool fromTwice)
    {
        if (!fromTwice) return Shuffle(Load(pixels), indices);
        // Unlike ShuffleNative, Shuffle always returns 0 for indices above 15.
        return new(Vector128.Shuffle(Load(pixels)._bytes, indices._bytes)
            | Vector128.Shuffle(Load(pixels + 4)._bytes, indices._bytes - Vector128.Create((byte)16)));
    }

    /// <summary>
    /// Returns e0 o0 e1 o1 and e2 o2 e3 o3. As there is only one block of 128 bits, interleaving
    /// alone gives the right order.
    /// </summary>
    [MethodImpl(Inline)]
    public static (FourPixels First, FourPixels Second) Alternate(FourPixels even, FourPixels odd) => Sse2.IsSupported
        ? (new(Sse2.UnpackLow(even.Ints, odd.Ints).AsByte()), new(Sse2.UnpackHigh(even.Ints, odd.Ints).AsByte()))
        : (new(AdvSimd.Arm64.ZipLow(even.Ints, odd.Ints).AsByte()), new(AdvSimd.Arm64.ZipHigh(even.Ints, odd.Ints).AsByte()));
}
