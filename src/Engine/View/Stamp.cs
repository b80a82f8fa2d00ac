using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine;

/// <summary>A drawing as finished pixels: at one size, turn and tint.</summary>
sealed unsafe class Stamp : IDisposable
{
    const int Large = 64 << 10;

    void* _memory;
    SKImage? _image;

    /// <param name="linear">From the drawing's pixels to its own, without its place.</param>
    /// <param name="left">Left side, counted from the drawing's own (0, 0).</param>
    public Stamp(Matrix3x2 linear, int left, int top, int width, int height)
    {
        Linear = linear;
        (Left, Top, Width, Height) = (left, top, width, height);
    }

    public Matrix3x2 Linear { get; }

    /// <summary>What it shows in another colour, as a shadow does.</summary>
    public Drawing? Tinted { get; init; }
    public int Left { get; }
    public int Top { get; }
    public int Width { get; }
    public int Height { get; }
    public bool IsGone { get; private set; }
    public int Bytes => Width * Height * 4;
    public Blitter.Raster Raster { get; private set; }

    /// <summary>Covers whatever lies below. Found out for large ones alone, where it is worth it.</summary>
    public bool IsOpaque { get; private set; }

    public long LastFrame { get; set; }
    public bool IsSeen { get; set; }

    /// <summary>Parts that are still to be painted of what was ordered ahead.</summary>
    public int StripsLeft { get; set; }

    /// <summary>Something else is shown in its place until it is ready.</summary>
    public bool IsSoon { get; set; }

    /// <summary>It is shown already, though not ready.</summary>
    public bool IsWanted { get; set; }

    /// <summary>The same pixels, for the little that Skia paints. Several threads may ask at once.</summary>
    public SKImage Image
    {
        get
        {
            lock (this) return _image ??= SKImage.FromPixels(Info, Raster.Pixels, RowBytes);
        }
    }

    int RowBytes => (Width + 2 * Blitter.Margin) * 4;
    SKImageInfo Info => new(Width, Height, SKColorType.Bgra8888, IsOpaque ? SKAlphaType.Opaque : SKAlphaType.Premul);

    /// <summary>To paint on; several threads may do so at once, each in its own rows.</summary>
    public SKSurface Open()
    {
        lock (this) Allocate();
        return SKSurface.Create(Info, Raster.Pixels, RowBytes);
    }

    /// <summary>Not before it is painted: to find room for a large one can take longer than a frame has.</summary>
    void Allocate()
    {
        if (_memory is not null) return;
        _memory = NativeMemory.AllocZeroed((nuint)(RowBytes * (Height + 2 * Blitter.Margin) + Blitter.Overrun));
        Raster = new((nint)_memory + RowBytes * Blitter.Margin + Blitter.Margin * 4, Width, Height, RowBytes / 4);
    }

    /// <summary>All has been painted.</summary>
    public void Finish()
    {
        Raster = Raster.Looked();
        if (Width * Height < Large) return;
        using var pixels = new SKPixmap(Info, Raster.Pixels, RowBytes);
        IsOpaque = pixels.ComputeIsOpaque();
    }

    public void Dispose()
    {
        _image?.Dispose();
        _image = null;
        (Raster, IsGone) = (default, true);
        NativeMemory.Free(_memory);
        _memory = null;
    }
}
