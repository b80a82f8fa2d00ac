using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;
using SkiaSharp;

namespace Engine;

/// <summary>
/// Lays a turned or scaled image over plain memory: what Skia does in 15 nanoseconds a pixel takes about 2 here, and
/// everything that moves goes this way. Two pixels at a time, each mixed from its four neighbours; around the image all is
/// transparent, so its sides come out smooth. Pixels are blue, green, red and alpha, multiplied.
/// </summary>
static unsafe class Blitter
{
    /// <summary>Pixels in memory.</summary>
    public readonly record struct Raster(nint Pixels, int Width, int Height)
    {
        public uint* Row(int y) => (uint*)Pixels + (nint)y * Width;
    }

    const int One = 1 << 16;

    // Puts a number into each of four lanes.
    const ulong FourTimes = 0x0001_0001_0001_0001;

    /// <param name="matrix">From the image's pixels to those of the target.</param>
    /// <param name="color">Multiplies: alpha, red, green, blue.</param>
    /// <param name="window">Nothing outside of it is touched.</param>
    public static void Draw(in Raster target, in Raster image, in Matrix3x2 matrix, uint color, bool add, SKRectI window)
    {
        if (!Matrix3x2.Invert(matrix, out var back)) return;
        var bounds = Painter.Map(new SKRect(-.5f, -.5f, image.Width + .5f, image.Height + .5f), matrix);
        var top = Math.Max(window.Top, (int)MathF.Floor(bounds.Top));
        var bottom = Math.Min(window.Bottom, (int)MathF.Ceiling(bounds.Bottom));
        var left = Math.Max(window.Left, (int)MathF.Floor(bounds.Left));
        var right = Math.Min(window.Right, (int)MathF.Ceiling(bounds.Right));
        if (left >= right || top >= bottom) return;
        var weights = Weights(color);
        var (stepU, stepV) = ((int)(back.M11 * One), (int)(back.M12 * One));
        // Steps are whole numbers of a 65536th; their error adds up along a row and must not lead out of the image.
        var margin = .01f + (right - left) * 2f / One;
        for (var y = top; y < bottom; y++)
        {
            // Middles of pixels: what lies exactly on one of the image takes that alone.
            var u = (left + .5f) * back.M11 + (y + .5f) * back.M21 + back.M31 - .5f;
            var v = (left + .5f) * back.M12 + (y + .5f) * back.M22 + back.M32 - .5f;
            // Where the row meets the image at all, and where all four neighbours lie in it.
            var (from, to) = (0f, (float)(right - left));
            Narrow(u, back.M11, -1, image.Width, ref from, ref to);
            Narrow(v, back.M12, -1, image.Height, ref from, ref to);
            var (first, last) = ((int)MathF.Ceiling(from), (int)MathF.Ceiling(to));
            if (first >= last) continue;
            var (inFrom, inTo) = (from, to);
            Narrow(u, back.M11, margin, image.Width - 1 - margin, ref inFrom, ref inTo);
            Narrow(v, back.M12, margin, image.Height - 1 - margin, ref inFrom, ref inTo);
            var inFirst = Math.Clamp((int)MathF.Ceiling(inFrom), first, last);
            var inLast = Math.Clamp((int)MathF.Floor(inTo), inFirst, last);
            var row = target.Row(y) + left;
            Edge(row, image, u, v, back, first, inFirst, weights, add);
            Inside(row + inFirst, inLast - inFirst, image, Fix(u + inFirst * back.M11), Fix(v + inFirst * back.M12), stepU, stepV, weights, add);
            Edge(row, image, u, v, back, inLast, last, weights, add);
        }
    }

    static int Fix(float value) => (int)(value * One);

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

    static Vector128<ushort> Weights(uint color)
    {
        var alpha = Whole(color >> 24);
        var (red, green, blue) = (Whole(color >> 16 & 0xff), Whole(color >> 8 & 0xff), Whole(color & 0xff));
        var (r, g, b) = ((ushort)(red * alpha >> 8), (ushort)(green * alpha >> 8), (ushort)(blue * alpha >> 8));
        return Vector128.Create(b, g, r, (ushort)alpha, b, g, r, (ushort)alpha);
    }

    // 255 becomes 256, so that full colours lose nothing.
    static int Whole(uint part) => (int)(part + (part >> 7));

    static void Inside(uint* target, int count, in Raster image, int u, int v, int stepU, int stepV, Vector128<ushort> weights, bool add)
    {
        var pixels = (uint*)image.Pixels;
        var width = image.Width;
        var i = 0;
        for (; i + 1 < count; i += 2)
        {
            var a = Column(pixels + (nint)(v >> 16) * width + (u >> 16), width, v);
            var partA = (ulong)(u >> 8 & 0xff);
            u += stepU;
            v += stepV;
            var b = Column(pixels + (nint)(v >> 16) * width + (u >> 16), width, v);
            var partB = (ulong)(u >> 8 & 0xff);
            u += stepU;
            v += stepV;
            var left = Vector128.Create(a.AsUInt64().ToScalar(), b.AsUInt64().ToScalar()).AsUInt16();
            var right = Vector128.Create(a.AsUInt64().GetElement(1), b.AsUInt64().GetElement(1)).AsUInt16();
            var parts = Vector128.Create(partA * FourTimes, partB * FourTimes).AsUInt16();
            var mixed = (left * (Vector128.Create((ushort)256) - parts) + right * parts) >>> 8;
            Blend((ulong*)(target + i), (mixed * weights) >>> 8, add);
        }
        if (i < count)
        {
            var a = Column(pixels + (nint)(v >> 16) * width + (u >> 16), width, v);
            var part = (ushort)(u >> 8 & 0xff);
            var right = Vector128.CreateScalar(a.AsUInt64().GetElement(1)).AsUInt16();
            var mixed = (a * (ushort)(256 - part) + right * part) >>> 8;
            BlendOne(target + i, (mixed * weights) >>> 8, add);
        }
    }

    /// <summary>Two neighbours, each mixed with the one below it.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector128<ushort> Column(uint* at, int width, int v)
    {
        var part = (ushort)(v >> 8 & 0xff);
        var upper = Vector128.WidenLower(Vector128.CreateScalarUnsafe(*(ulong*)at).AsByte());
        var lower = Vector128.WidenLower(Vector128.CreateScalarUnsafe(*(ulong*)(at + width)).AsByte());
        return (upper * (ushort)(256 - part) + lower * part) >>> 8;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static void Blend(ulong* target, Vector128<ushort> color, bool add)
    {
        if (color == Vector128<ushort>.Zero) return;
        var there = Vector128.WidenLower(Vector128.CreateScalarUnsafe(*target).AsByte());
        *target = Vector128.Narrow(Mix(there, color, add), Vector128<ushort>.Zero).AsUInt64().ToScalar();
    }

    static void BlendOne(uint* target, Vector128<ushort> color, bool add)
    {
        var there = Vector128.WidenLower(Vector128.CreateScalarUnsafe(*target).AsByte());
        *target = Vector128.Narrow(Mix(there, color, add), Vector128<ushort>.Zero).AsUInt32().ToScalar();
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector128<ushort> Mix(Vector128<ushort> there, Vector128<ushort> color, bool add)
    {
        if (add) return Vector128.Min(there + color, Vector128.Create((ushort)255));
        var alpha = Vector128.Shuffle(color, Vector128.Create((ushort)3, 3, 3, 3, 7, 7, 7, 7));
        alpha += alpha >>> 7;
        return Vector128.Min(color + ((there * (Vector128.Create((ushort)256) - alpha)) >>> 8), Vector128.Create((ushort)255));
    }

    /// <summary>Pixels at the image's sides, where some neighbours are missing.</summary>
    static void Edge(uint* row, in Raster image, float u, float v, in Matrix3x2 back, int from, int to, Vector128<ushort> weights, bool add)
    {
        for (var i = from; i < to; i++)
        {
            var (x, y) = (u + i * back.M11, v + i * back.M12);
            var (left, top) = ((int)MathF.Floor(x), (int)MathF.Floor(y));
            var (partX, partY) = ((ushort)((x - left) * 255.99f), (ushort)((y - top) * 255.99f));
            var upper = At(image, left, top) * (ushort)(256 - partX) + At(image, left + 1, top) * partX;
            var lower = At(image, left, top + 1) * (ushort)(256 - partX) + At(image, left + 1, top + 1) * partX;
            var mixed = ((upper >>> 8) * (ushort)(256 - partY) + (lower >>> 8) * partY) >>> 8;
            BlendOne(row + i, (mixed * weights) >>> 8, add);
        }
    }

    static Vector128<ushort> At(in Raster image, int x, int y) =>
        (uint)x < (uint)image.Width && (uint)y < (uint)image.Height
            ? Vector128.WidenLower(Vector128.CreateScalarUnsafe(image.Row(y)[x]).AsByte())
            : Vector128<ushort>.Zero;
}
