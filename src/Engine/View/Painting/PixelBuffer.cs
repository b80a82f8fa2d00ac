using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine;

/// <summary>
/// Memory to paint into, divided into tiles. Each is small enough to stay in the processor's cache while everything
/// in it is painted. Several threads can share the work, and tiles in which nothing has changed are left as they are.
/// </summary>
sealed unsafe class PixelBuffer : IDisposable
{
    const int TileWidth = 320, TileHeight = 64;

    /// <summary>Pixels between two rows, which serve as the margin of both. They are 64 bytes, so rows are aligned if the width is a multiple of 16.</summary>
    const int RowGapPixels = 16;

    readonly SKSurface?[] _surfaces;
    void* _memory;
    PixelBuffer? _background;

    public PixelBuffer(int width, int height)
    {
        Width = Math.Max(1, width);
        Height = Math.Max(1, height);
        _memory = NativeMemory.AlignedAlloc((nuint)(RowBytes * (Height + 2 * Blitter.MarginPixels) + Blitter.OverrunBytes), 64);
        Info = new SKImageInfo(Width, Height, SKColorType.Bgra8888, SKAlphaType.Premul);
        Columns = (Width + TileWidth - 1) / TileWidth;
        Rows = (Height + TileHeight - 1) / TileHeight;
        _surfaces = new SKSurface?[Columns * Rows];
        Hashes = new ulong[Columns * Rows];
        BackgroundHashes = new ulong[Columns * Rows];
    }

    public int Width { get; }
    public int Height { get; }
    public int RowBytes => (Width + RowGapPixels) * 4;
    public SKImageInfo Info { get; }
    public nint Pixels => (nint)_memory + RowBytes * Blitter.MarginPixels + RowGapPixels * 4;

    public Blitter.Raster Raster => new(Pixels, Width, Height, RowBytes / 4);

    public int Columns { get; }
    public int Rows { get; }

    /// <summary>For each tile, row by row, a hash of what was painted there last: the same value means the same pixels. 0 if its content is unknown.</summary>
    public ulong[] Hashes { get; }

    /// <summary>
    /// For each tile, a hash of what was painted there last below the overlay, a translucent
    /// layer that covers the whole buffer. If there was no overlay, a hash of everything.
    /// </summary>
    public ulong[] BackgroundHashes { get; }

    /// <summary>A copy of what lies below an overlay, where that doesn't change.</summary>
    public PixelBuffer Background => _background ??= new PixelBuffer(Width, Height);
    public bool HasBackground => _background is not null;

    /// <summary>Returns the tiles that a rectangle touches, as columns and rows. The right and bottom ends are exclusive.</summary>
    public SKRectI TilesOf(in SKRect area) => new(
        (int)Math.Clamp(area.Left / TileWidth, 0, Columns), (int)Math.Clamp(area.Top / TileHeight, 0, Rows),
        (int)Math.Clamp(MathF.Ceiling(area.Right / TileWidth), 0, Columns),
        (int)Math.Clamp(MathF.Ceiling(area.Bottom / TileHeight), 0, Rows));

    /// <summary>Returns the area of adjacent tiles in a row, in pixels.</summary>
    public SKRectI AreaOf(int row, int first, int end) =>
        new(first * TileWidth, row * TileHeight, Math.Min(Width, end * TileWidth), Math.Min(Height, (row + 1) * TileHeight));

    /// <summary>Returns a canvas of the whole buffer, for the thread that paints this tile.</summary>
    public SKCanvas CanvasOf(int tile) => (_surfaces[tile] ??= SKSurface.Create(Info, Pixels, RowBytes)).Canvas;

    /// <summary>Copies an area from another buffer of the same size.</summary>
    public void CopyFrom(PixelBuffer from, SKRectI area)
    {
        for (var y = area.Top; y < area.Bottom; y++)
            new ReadOnlySpan<uint>(from.Raster.Row(y) + area.Left, area.Width).CopyTo(new(Raster.Row(y) + area.Left, area.Width));
    }

    public void Clear() => new Span<byte>(_memory, RowBytes * (Height + 2 * Blitter.MarginPixels)).Clear();

    /// <summary>Marks the content of all tiles as unknown, because something else was painted here.</summary>
    public void ForgetHashes() => Array.Clear(Hashes);

    /// <summary>Returns an image that shares this memory: it changes with the buffer and must not outlive it.</summary>
    public SKImage AsImage() => SKImage.FromPixels(Info, Pixels, RowBytes);

    /// <summary>Returns a copy as an opaque image. Only for buffers on which the whole screen was painted, as these have no transparent pixels.</summary>
    public SKImage CopyScreen() => SKImage.FromPixelCopy(Info.WithAlphaType(SKAlphaType.Opaque), Pixels, RowBytes);

    /// <summary>Hands the memory over to a texture, which will free it. Afterwards, the buffer can't be used any more.</summary>
    public Texture MoveToTexture(SKAlphaType alpha = SKAlphaType.Premul)
    {
        ClearMargin();
        using var pixels = new SKPixmap(Info.WithAlphaType(alpha), Pixels, RowBytes);
        var raster = Raster;
        var memory = (nint)_memory;
        _memory = null;
        return new(SKImage.FromPixels(pixels, (_, _) => NativeMemory.AlignedFree((void*)memory)), raster);
    }

    void ClearMargin()
    {
        var raster = Raster;
        for (var y = -Blitter.MarginPixels; y < Height + Blitter.MarginPixels; y++)
            new Span<uint>(raster.Row(y) - RowGapPixels, y < 0 || y >= Height ? raster.Stride : RowGapPixels).Clear();
    }

    public void Dispose()
    {
        foreach (var surface in _surfaces) surface?.Dispose();
        _background?.Dispose();
        Free();
        GC.SuppressFinalize(this);
    }

    // For render targets that were never disposed.
    ~PixelBuffer() => Free();

    void Free()
    {
        NativeMemory.AlignedFree(_memory);
        _memory = null;
    }
}
