using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Memory that is reused for temporary images of any size.</summary>
sealed unsafe class ScratchImage
{
    uint* _pixels;
    int _size;

    /// <summary>Returns a transparent image. It is valid until the next call.</summary>
    public Blitter.Raster Open(int width, int height)
    {
        var stride = width + 2 * Blitter.MarginPixels;
        var size = stride * (height + 2 * Blitter.MarginPixels) + Blitter.OverrunBytes / 4;
        if (size > _size)
        {
            NativeMemory.Free(_pixels);
            _pixels = (uint*)NativeMemory.Alloc((nuint)size, 4);
            _size = size;
        }
        NativeMemory.Clear(_pixels, (nuint)size * 4);
        return new((nint)(_pixels + stride * Blitter.MarginPixels + Blitter.MarginPixels), width, height, stride);
    }

    ~ScratchImage() => NativeMemory.Free(_pixels);
}
