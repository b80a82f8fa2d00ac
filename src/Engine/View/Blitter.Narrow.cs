/*
 * Mix walks along a target row two pixels at a time, tracking the image position in 16.16 fixed
 * point. Column blends vertically, Mix blends those results horizontally and applies the ink's
 * weights, and Lay combines the colour with the target. Channels stay in 16-bit lanes and blending
 * factors add up to 256, so sums reach at most 255 * 256 = 65280.
 */
using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;

namespace Engine;

/// <summary>For x64 processors without SSE4.2, on which <see cref="IPixels{T}.Shuffle"/> is slow: draws two pixels at a time.</summary>
static unsafe partial class Blitter
{
    // Multiplying a 16-bit number by this copies it into four lanes.
    const ulong FourTimes = 0x0001_0001_0001_0001;

    static void Mix(uint* target, int count, in Raster image, int u, int v, int stepU, int stepV, in Ink ink)
    {
        var pixels = (uint*)image.Pixels;
        // A weight above 257 could overflow a lane holding 255; 256 keeps a colour exactly.
        var weights = Vector128.Min(ink.Weights, Vector128.Create((short)256)).AsUInt16();
        for (var i = 0; i < count; i += 2)
        {
            var a = Column(pixels + (nint)(v >> 16) * image.Stride + (u >> 16), image.Stride, v);
            var partA = (ulong)(u >> 8 & 0xff);
            u += stepU;
            v += stepV;
            // With an odd count, the last step has one pixel: a stands in for b, so nothing is
            // read at a position beyond the row's end.
            var isLast = i + 1 == count;
            var b = isLast ? a : Column(pixels + (nint)(v >> 16) * image.Stride + (u >> 16), image.Stride, v);
            var partB = (ulong)(u >> 8 & 0xff);
            u += stepU;
            v += stepV;
            // Regroups by side: a and b each hold a left pixel and its right neighbour.
            var left = Vector128.Create(a.AsUInt64().ToScalar(), b.AsUInt64().ToScalar()).AsUInt16();
            var right = Vector128.Create(a.AsUInt64().GetElement(1), b.AsUInt64().GetElement(1)).AsUInt16();
            var parts = Vector128.Create(partA * FourTimes, partB * FourTimes).AsUInt16();
            var color = (left * (Vector128.Create((ushort)256) - parts) + right * parts) >>> 8;
            if (ink.Replaces) color = Spread(color);
            color = (color * weights) >>> 8;
            // Adding or covering with zero leaves the target unchanged.
            if (color == Vector128<ushort>.Zero) continue;
            if (isLast) *(target + i) = Lay(color, *(target + i), ink.Adds).AsUInt32().ToScalar();
            else *(ulong*)(target + i) = Lay(color, *(ulong*)(target + i), ink.Adds).AsUInt64().ToScalar();
        }
    }

    /// <summary>Loads two neighbouring pixels, each mixed with the one below it.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector128<ushort> Column(uint* at, int stride, int v)
    {
        var part = (ushort)(v >> 8 & 0xff);
        var upper = Vector128.WidenLower(Vector128.CreateScalarUnsafe(*(ulong*)at).AsByte());
        var lower = Vector128.WidenLower(Vector128.CreateScalarUnsafe(*(ulong*)(at + stride)).AsByte());
        return (upper * (ushort)(256 - part) + lower * part) >>> 8;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector128<byte> Lay(Vector128<ushort> color, ulong target, bool adds)
    {
        var there = Vector128.WidenLower(Vector128.CreateScalarUnsafe(target).AsByte());
        if (!adds)
        {
            var alpha = Spread(color);
            // Alpha 255 counts as 256, leaving 0 of the target; alpha 0 leaves all 256 parts.
            there = (there * (Vector128.Create((ushort)256) - alpha - (alpha >>> 7))) >>> 8;
        }
        // Narrow drops the high byte, so without the limit 300 would become 44.
        return Vector128.Narrow(Vector128.Min(there + color, Vector128.Create((ushort)255)), Vector128<ushort>.Zero);
    }

    /// <summary>
    /// Lanes 3 and 7 hold the two pixels' alphas.
    /// </summary>
    static Vector128<ushort> Spread(Vector128<ushort> color) => Vector128.Shuffle(color, Vector128.Create((ushort)3, 3, 3, 3, 7, 7, 7, 7));
}
