using SkiaSharp;

namespace Engine;

/// <summary>A picture of pixels: captured, rendered, read from a file or drawn from a sprite.</summary>
public class Texture : IDisposable
{
    public Texture(SKImage image) : this(image.Width, image.Height) => Image = image;

    /// <param name="raster">The image's own pixels.</param>
    internal Texture(SKImage image, Blitter.Raster raster) : this(image) => Raster = raster;

    protected Texture(int width, int height)
    {
        Width = width;
        Height = height;
    }

    /// <summary>Creates a texture that has a size, but shows nothing.</summary>
    internal static Texture Empty(int width, int height) => new(width, height);

    public int Width { get; protected set; }
    public int Height { get; protected set; }

    /// <summary>Increases whenever the pixels change.</summary>
    internal virtual long Version => 0;

    /// <summary>The image to draw; null if the texture is empty or has been disposed.</summary>
    public SKImage? Image { get; protected set; }

    /// <summary>The pixels, if they are in memory with the margin that the blitter needs.</summary>
    internal virtual Blitter.Raster Raster { get; private set; }

    /// <summary>Four bytes for each pixel: alpha, red, green, blue, not premultiplied; rows from the top.</summary>
    public byte[] Pixels
    {
        get
        {
            var pixels = new byte[Width * Height * 4];
            CopyPixels(pixels);
            return pixels;
        }
    }

    /// <summary>Writes <see cref="Pixels"/> to the caller's buffer.</summary>
    public unsafe void CopyPixels(Span<byte> target)
    {
        ArgumentOutOfRangeException.ThrowIfNotEqual(target.Length, Width * Height * 4);
        fixed (byte* start = target) Image?.ReadPixels(UnpremultipliedInfo(Width, Height), (nint)start, Width * 4, 0, 0);
        ReverseBytes(target);
    }

    static SKImageInfo UnpremultipliedInfo(int width, int height) => new(width, height, SKColorType.Bgra8888, SKAlphaType.Unpremul);

    /// <summary>Creates a texture from pixels in the format of <see cref="Pixels"/>.</summary>
    public static Texture From(int width, int height, ReadOnlySpan<byte> pixels)
    {
        ArgumentOutOfRangeException.ThrowIfLessThan(width, 1);
        ArgumentOutOfRangeException.ThrowIfLessThan(height, 1);
        if (pixels.Length != (long)width * height * 4)
            throw new ArgumentException($"{width} x {height} pixels take {(long)width * height * 4} bytes, not {pixels.Length}", nameof(pixels));
        using var bitmap = new SKBitmap(UnpremultipliedInfo(width, height));
        var reversed = bitmap.GetPixelSpan();
        pixels.CopyTo(reversed);
        ReverseBytes(reversed);
        using var unpremultiplied = bitmap.PeekPixels();
        // Premultiply alpha once, not each time that the texture is drawn.
        using var buffer = new PixelBuffer(width, height);
        unpremultiplied.ReadPixels(buffer.Info, buffer.Pixels, buffer.RowBytes);
        return buffer.MoveToTexture();
    }

    /// <summary>Draws a sprite into a new texture, at its own size or scaled.</summary>
    public static Texture Of(Sprite sprite, float scale = 1)
    {
        var width = Math.Max(1, (int)MathF.Ceiling(sprite.Size.X * scale));
        var height = Math.Max(1, (int)MathF.Ceiling(sprite.Size.Y * scale));
        using var surface = SKSurface.Create(new SKImageInfo(width, height));
        surface.Canvas.Clear();
        surface.Canvas.Scale(scale);
        surface.Canvas.DrawPicture(sprite.Picture);
        return new Texture(surface.Snapshot());
    }

    /// <summary>Releases the pixels. Components that show the texture show nothing from now on.</summary>
    public virtual void Dispose()
    {
        Image?.Dispose();
        Image = null;
        Raster = default;
        GC.SuppressFinalize(this);
    }

    // "Alpha first" and "blue first" are the same bytes in reverse order, so one method converts both ways.
    static void ReverseBytes(Span<byte> pixels)
    {
        var words = System.Runtime.InteropServices.MemoryMarshal.Cast<byte, uint>(pixels);
        System.Buffers.Binary.BinaryPrimitives.ReverseEndianness(words, words);
    }
}
