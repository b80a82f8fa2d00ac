using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine;

/// <summary>
/// Plain memory to paint into, in tiles: so little at a time stays close to the processor while all that lies there is laid on top of
/// each other, several threads can share the work, and a tile in which nothing has changed is left as it is.
/// </summary>
sealed unsafe class Sheet : IDisposable
{
    const int TileWidth = 320, TileHeight = 64;

    /// <summary>Pixels between two rows, which are the margin of both; so many that rows begin where the processor likes it.</summary>
    const int Gap = 16;

    readonly SKSurface?[] _surfaces;
    void* _memory;
    Sheet? _ground;

    public Sheet(int width, int height)
    {
        (Width, Height) = (Math.Max(1, width), Math.Max(1, height));
        _memory = NativeMemory.AlignedAlloc((nuint)(RowBytes * (Height + 2 * Blitter.Margin) + Blitter.Overrun), 64);
        Info = new SKImageInfo(Width, Height, SKColorType.Bgra8888, SKAlphaType.Premul);
        (Columns, Rows) = ((Width + TileWidth - 1) / TileWidth, (Height + TileHeight - 1) / TileHeight);
        (_surfaces, Sums, GroundSums) = (new SKSurface?[Columns * Rows], new ulong[Columns * Rows], new ulong[Columns * Rows]);
    }

    public int Width { get; }
    public int Height { get; }
    public int RowBytes => (Width + Gap) * 4;
    public SKImageInfo Info { get; }
    public nint Pixels => (nint)_memory + RowBytes * Blitter.Margin + Gap * 4;

    public Blitter.Raster Raster => new(Pixels, Width, Height, RowBytes / 4);

    public int Columns { get; }
    public int Rows { get; }

    /// <summary>
    /// Of all that was painted last into each tile, row by row: the same sum means the same pixels. 0: nobody knows what is there.
    /// </summary>
    public ulong[] Sums { get; }

    /// <summary>Of what was painted last below a veil over everything.</summary>
    public ulong[] GroundSums { get; }

    /// <summary>What lies below a veil, where it rests.</summary>
    public Sheet Ground => _ground ??= new Sheet(Width, Height);
    public bool HasGround => _ground is not null;

    /// <summary>The tiles that a rectangle touches, in columns and rows; the ends are not among them.</summary>
    public SKRectI TilesOf(in SKRect area) => new(
        (int)Math.Clamp(area.Left / TileWidth, 0, Columns), (int)Math.Clamp(area.Top / TileHeight, 0, Rows),
        (int)Math.Clamp(MathF.Ceiling(area.Right / TileWidth), 0, Columns),
        (int)Math.Clamp(MathF.Ceiling(area.Bottom / TileHeight), 0, Rows));

    /// <summary>The pixels of some tiles beside each other.</summary>
    public SKRectI AreaOf(int row, int first, int end) =>
        new(first * TileWidth, row * TileHeight, Math.Min(Width, end * TileWidth), Math.Min(Height, (row + 1) * TileHeight));

    /// <summary>The whole sheet, for whoever paints that tile.</summary>
    public SKCanvas CanvasOf(int tile) => (_surfaces[tile] ??= SKSurface.Create(Info, Pixels, RowBytes)).Canvas;

    /// <summary>The same pixels as those of another sheet of this size.</summary>
    public void Take(Sheet from, SKRectI area)
    {
        for (var y = area.Top; y < area.Bottom; y++)
            new ReadOnlySpan<uint>(from.Raster.Row(y) + area.Left, area.Width).CopyTo(new(Raster.Row(y) + area.Left, area.Width));
    }

    public void Clear() => new Span<byte>(_memory, RowBytes * (Height + 2 * Blitter.Margin)).Clear();

    /// <summary>Somebody else has painted here.</summary>
    public void Forget() => Array.Clear(Sums);

    /// <summary>The same memory as an image: it changes with the sheet and must not outlive it.</summary>
    public SKImage View() => SKImage.FromPixels(Info, Pixels, RowBytes);

    /// <summary>Of a sheet that the whole screen has been painted on: no pixel of that is transparent.</summary>
    public SKImage CopyScreen() => SKImage.FromPixelCopy(Info.WithAlphaType(SKAlphaType.Opaque), Pixels, RowBytes);

    /// <summary>The memory itself as a texture, which frees it. Nobody can paint here any more.</summary>
    public Texture Give(SKAlphaType alpha = SKAlphaType.Premul)
    {
        ClearMargin();
        using var pixels = new SKPixmap(Info.WithAlphaType(alpha), Pixels, RowBytes);
        var (raster, memory) = (Raster, (nint)_memory);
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

    // For targets that nobody released.
    ~Sheet() => Free();

    void Free()
    {
        NativeMemory.AlignedFree(_memory);
        _memory = null;
    }
}
