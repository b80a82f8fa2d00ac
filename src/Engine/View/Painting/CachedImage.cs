using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine;

/// <summary>The cached image of a drawing, in one size, rotation and tint.</summary>
sealed unsafe class CachedImage : IDisposable
{
    /// <summary>The area from which on it is worth finding out whether the image is opaque.</summary>
    const int MinOpacityCheckPixels = 64 << 10;

    void* _memory;
    SKImage? _image;

    /// <param name="left">The image's left side, relative to the drawing's own (0, 0).</param>
    public CachedImage(Matrix3x2 matrix, int left, int top, int width, int height)
    {
        Matrix = matrix;
        Left = left;
        Top = top;
        Width = width;
        Height = height;
    }

    /// <summary>The image's size and rotation: the matrix from the drawing's pixels to those of the image, without the position.</summary>
    public Matrix3x2 Matrix { get; }

    /// <summary>The drawing, if the image shows it in another colour, as shadows do.</summary>
    public Drawing? TintedDrawing { get; init; }
    public int Left { get; }
    public int Top { get; }
    public int Width { get; }
    public int Height { get; }
    public bool IsDisposed { get; private set; }
    public int Bytes => Width * Height * 4;
    public Blitter.Raster Raster { get; private set; }

    /// <summary>Whether no pixel is transparent. Only determined for large images.</summary>
    public bool IsOpaque { get; private set; }

    /// <summary>The frame in which the image was last requested, counted by the cache.</summary>
    public long LastRequestFrame { get; set; }

    /// <summary>Whether the last request was made in advance. The image is then kept longer, as it is yet to be shown.</summary>
    public bool IsForLater { get; set; } = true;

    /// <summary>The number of strips that still have to be painted, if it was requested in advance.</summary>
    public int StripsLeft { get; set; }

    /// <summary>Whether the screen is waiting for this image. Until it is ready, another one is shown instead, or nothing.</summary>
    public bool IsAwaited { get; set; }

    /// <summary>Whether it is already being shown, so that the rest of it must be painted in this frame.</summary>
    public bool IsDue { get; set; }

    /// <summary>The pixels as an image, for the few commands that Skia paints. Several threads can use it at once.</summary>
    public SKImage Image
    {
        get
        {
            lock (this) return _image ??= SKImage.FromPixels(Info, Raster.Pixels, RowBytes);
        }
    }

    int RowBytes => (Width + 2 * Blitter.MarginPixels) * 4;
    SKImageInfo Info => new(Width, Height, SKColorType.Bgra8888, IsOpaque ? SKAlphaType.Opaque : SKAlphaType.Premul);

    /// <summary>Returns a surface to paint on. Several threads can paint at once, each in its own rows.</summary>
    public SKSurface Open()
    {
        lock (this) Allocate();
        return SKSurface.Create(Info, Raster.Pixels, RowBytes);
    }

    /// <summary>Allocates the memory only when painting starts, as this can take longer than a frame for a large image.</summary>
    void Allocate()
    {
        if (_memory is not null) return;
        _memory = NativeMemory.AllocZeroed((nuint)(RowBytes * (Height + 2 * Blitter.MarginPixels) + Blitter.OverrunBytes));
        Raster = new((nint)_memory + RowBytes * Blitter.MarginPixels + Blitter.MarginPixels * 4, Width, Height, RowBytes / 4);
    }

    /// <summary>Must be called once everything has been painted. Finds the transparent and opaque areas.</summary>
    public void Finish()
    {
        Raster = Raster.WithAreas();
        if (Width * Height < MinOpacityCheckPixels) return;
        using var pixels = new SKPixmap(Info, Raster.Pixels, RowBytes);
        IsOpaque = pixels.ComputeIsOpaque();
    }

    public void Dispose()
    {
        _image?.Dispose();
        _image = null;
        Raster = default;
        IsDisposed = true;
        NativeMemory.Free(_memory);
        _memory = null;
    }
}
