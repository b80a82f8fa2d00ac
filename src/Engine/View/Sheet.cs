using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine;

/// <summary>Plain memory to paint into, with a canvas for each thread: every thread paints rows of its own.</summary>
sealed unsafe class Sheet : IDisposable
{
    readonly SKSurface[] _surfaces;
    void* _pixels;

    public Sheet(int width, int height, int threads)
    {
        (Width, Height) = (Math.Max(1, width), Math.Max(1, height));
        _pixels = NativeMemory.AlignedAlloc((nuint)(RowBytes * Height + Blitter.Overrun), 64);
        Info = new SKImageInfo(Width, Height, SKColorType.Bgra8888, SKAlphaType.Premul);
        _surfaces = new SKSurface[threads];
        for (var i = 0; i < threads; i++) _surfaces[i] = SKSurface.Create(Info, Pixels, RowBytes);
    }

    public int Width { get; }
    public int Height { get; }
    public int RowBytes => Width * 4;
    public SKImageInfo Info { get; }
    public nint Pixels => (nint)_pixels;

    public Blitter.Raster Raster => new(Pixels, Width, Height, Width);

    public SKCanvas CanvasOf(int thread) => _surfaces[thread].Canvas;

    /// <summary>The same memory as an image: it changes with the sheet and must not outlive it.</summary>
    public SKImage View() => SKImage.FromPixels(Info, Pixels, RowBytes);

    public SKImage Copy() => SKImage.FromPixelCopy(Info, Pixels, RowBytes);

    public void Dispose()
    {
        foreach (var surface in _surfaces) surface.Dispose();
        Free();
        GC.SuppressFinalize(this);
    }

    // For targets that nobody released.
    ~Sheet() => Free();

    void Free()
    {
        NativeMemory.AlignedFree(_pixels);
        _pixels = null;
    }
}
