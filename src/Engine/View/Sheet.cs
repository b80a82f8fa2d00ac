using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine;

/// <summary>
/// Memory to paint into, divided into tiles. Each is small enough to stay in the processor's cache while everything
/// in it is painted. Several threads can share the work, and tiles in which nothing has changed are left as they are.
/// </summary>
sealed unsafe class Sheet : IDisposable
{
    const int TileWidth = 320, TileHeight = 64;

    /// <summary>Pixels between two rows, which serve as the margin of both. They are 64 bytes, so rows are aligned if the width is a multiple of 16.</summary>
    const int Gap = 16;

    readonly SKSurface?[] _surfaces;
    void* _memory;
    Sheet? _ground;

    public Sheet(int width, int height)
    {
        Width = Math.Max(1, width);
        Height = Math.Max(1, height);
        _memory = NativeMemory.AlignedAlloc((nuint)(RowBytes * (Height + 2 * Blitter.Margin) + Blitter.Overrun), 64);
        Info = new SKImageInfo(Width, Height, SKColorType.Bgra8888, SKAlphaType.Premul);
        Columns = (Width + TileWidth - 1) / TileWidth;
        Rows = (Height + TileHeight - 1) / TileHeight;
        _surfaces = new SKSurface?[Columns * Rows];
        Hashes = new ulong[Columns * Rows];
        GroundHashes = new ulong[Columns * Rows];
    }

    public int Width { get; }
    public int Height { get; }
    public int RowBytes => (Width + Gap) * 4;
    public SKImageInfo Info { get; }
    public nint Pixels => (nint)_memory + RowBytes * Blitter.Margin + Gap * 4;

    public Blitter.Raster Raster => new(Pixels, Width, Height, RowBytes / 4);

    public int Columns { get; }
    public int Rows { get; }

    /// <summary>For each tile, row by row, a hash of what was painted there last: the same value means the same pixels. 0 if its content is unknown.</summary>
    public ulong[] Hashes { get; }

    /// <summary>
    /// For each tile, a hash of what was painted there last below the veil, a translucent
    /// layer that covers the whole sheet. If there was no veil, a hash of everything.
    /// </summary>
    public ulong[] GroundHashes { get; }

    /// <summary>A copy of what lies below a veil, where that doesn't change.</summary>
    public Sheet Ground => _ground ??= new Sheet(Width, Height);
    public bool HasGround => _ground is not null;

    /// <summary>Returns the tiles that a rectangle touches, as columns and rows. The right and bottom ends are exclusive.</summary>
    public SKRectI TilesOf(in SKRect area) => new(
        (int)Math.Clamp(area.Left / TileWidth, 0, Columns), (int)Math.Clamp(area.Top / TileHeight, 0, Rows),
        (int)Math.Clamp(MathF.Ceiling(area.Right / TileWidth), 0, Columns),
        (int)Math.Clamp(MathF.Ceiling(area.Bottom / TileHeight), 0, Rows));

    /// <summary>Returns the area of adjacent tiles in a row, in pixels.</summary>
    public SKRectI AreaOf(int row, int first, int end) =>
        new(first * TileWidth, row * TileHeight, Math.Min(Width, end * TileWidth), Math.Min(Height, (row + 1) * TileHeight));

    /// <summary>Returns a canvas of the whole sheet, for the thread that paints this tile.</summary>
    public SKCanvas CanvasOf(int tile) => (_surfaces[tile] ??= SKSurface.Create(Info, Pixels, RowBytes)).Canvas;

    /// <summary>Copies an area from another sheet of the same size.</summary>
    public void Take(Sheet from, SKRectI area)
    {
        for (var y = area.Top; y < area.Bottom; y++)
            new ReadOnlySpan<uint>(from.Raster.Row(y) + area.Left, area.Width).CopyTo(new(Raster.Row(y) + area.Left, area.Width));
    }

    public void Clear() => new Span<byte>(_memory, RowBytes * (Height + 2 * Blitter.Margin)).Clear();

    /// <summary>Marks the content of all tiles as unknown, because something else was painted here.</summary>
    public void Forget() => Array.Clear(Hashes);

    /// <summary>Returns an image that shares this memory: it changes with the sheet and must not outlive it.</summary>
    public SKImage View() => SKImage.FromPixels(Info, Pixels, RowBytes);

    /// <summary>Returns a copy as an opaque image. Only for sheets on which the whole screen was painted, as these have no transparent pixels.</summary>
    public SKImage CopyScreen() => SKImage.FromPixelCopy(Info.WithAlphaType(SKAlphaType.Opaque), Pixels, RowBytes);

    /// <summary>Hands the memory over to a texture, which will free it. Afterwards, the sheet can't be used any more.</summary>
    public Texture Give(SKAlphaType alpha = SKAlphaType.Premul)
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
        for (var y = -Blitter.Margin; y < Height + Blitter.Margin; y++)
            new Span<uint>(raster.Row(y) - Gap, y < 0 || y >= Height ? raster.Stride : Gap).Clear();
    }

    public void Dispose()
    {
        foreach (var surface in _surfaces) surface?.Dispose();
        _ground?.Dispose();
        Free();
        GC.SuppressFinalize(this);
    }

    // For render targets that were never disposed.
    ~Sheet() => Free();

    void Free()
    {
        NativeMemory.AlignedFree(_memory);
        _memory = null;
    }
}
