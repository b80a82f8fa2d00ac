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

    readonly SKSurface?[] _surfaces;
    void* _pixels;
    Sheet? _ground;

    public Sheet(int width, int height)
    {
        (Width, Height) = (Math.Max(1, width), Math.Max(1, height));
        _pixels = NativeMemory.AlignedAlloc((nuint)(RowBytes * Height + Blitter.Overrun), 64);
        Info = new SKImageInfo(Width, Height, SKColorType.Bgra8888, SKAlphaType.Premul);
        (Columns, Rows) = ((Width + TileWidth - 1) / TileWidth, (Height + TileHeight - 1) / TileHeight);
        (_surfaces, Sums, GroundSums) = (new SKSurface?[Columns * Rows], new ulong[Columns * Rows], new ulong[Columns * Rows]);
    }

    public int Width { get; }
    public int Height { get; }
    public int RowBytes => Width * 4;
    public SKImageInfo Info { get; }
    public nint Pixels => (nint)_pixels;

    public Blitter.Raster Raster => new(Pixels, Width, Height, Width);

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
            new ReadOnlySpan<uint>((uint*)from._pixels + (nint)y * Width + area.Left, area.Width).CopyTo(
                new((uint*)_pixels + (nint)y * Width + area.Left, area.Width));
    }

    public void Clear() => new Span<byte>(_pixels, RowBytes * Height).Clear();

    /// <summary>Somebody else has painted here.</summary>
    public void Forget() => Array.Clear(Sums);

    /// <summary>The same memory as an image: it changes with the sheet and must not outlive it.</summary>
    public SKImage View() => SKImage.FromPixels(Info, Pixels, RowBytes);

    /// <summary>Of a sheet that the whole screen has been painted on: no pixel of that is transparent.</summary>
    public SKImage CopyScreen() => SKImage.FromPixelCopy(Info.WithAlphaType(SKAlphaType.Opaque), Pixels, RowBytes);

    /// <summary>The memory itself as an image, which frees it. Nobody can paint here any more.</summary>
    public SKImage Give(SKAlphaType alpha = SKAlphaType.Premul)
    {
        using var pixels = new SKPixmap(Info.WithAlphaType(alpha), Pixels, RowBytes);
        _pixels = null;
        return SKImage.FromPixels(pixels, static (memory, _) => NativeMemory.AlignedFree((void*)memory));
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
        NativeMemory.AlignedFree(_pixels);
        _pixels = null;
    }
}
