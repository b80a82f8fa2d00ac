using SkiaSharp;

namespace Engine;

/// <summary>
/// What a <see cref="DrawCommand"/> does. The commands of masked things are in a layer: BeginLayer,
/// the masked things, BeginMask, the images of the masks, and EndLayer twice, for the masks and for the layer.
/// </summary>
enum DrawKind : byte { Image, Fill, Clear, Batch, BeginLayer, BeginMask, EndLayer }

/// <summary>One step of painting a frame, such as "this image at this position".</summary>
struct DrawCommand
{
    /// <summary>How many pixels rounding can move things beyond their bounds.</summary>
    public const float MaxRoundingPixels = 1;

    public DrawKind Kind;

    /// <summary>Whether an image is aligned to whole pixels.</summary>
    public bool IsAligned;

    /// <summary>Whether a masked layer can be painted without Skia.</summary>
    public bool IsLayerBlitted;

    /// <inheritdoc cref="Visual.Soft"/>
    public bool IsSoft;

    /// <summary>Whether no pixel of <see cref="Texture"/> is transparent. For a cached image, see <see cref="CachedImage.IsOpaque"/>.</summary>
    public bool IsOpaque;

    /// <summary>Whether the colour replaces the image's own.</summary>
    public bool ReplacesColor;
    public SKBlendMode Blend;

    /// <summary>Alpha, red, green and blue.</summary>
    public uint Color;

    /// <summary>The index of the clip that applies, or -1.</summary>
    public int Clip;

    /// <summary>The axis-aligned bounds in the pixels of the target.</summary>
    public SKRect Bounds;

    /// <summary>From the pixels of the image, or the units of <see cref="Part"/>, to those of the target.</summary>
    public Matrix3x2 Matrix;

    /// <summary>The part of the image to show, empty for all of it; or the rectangle to fill.</summary>
    public SKRect Part;

    /// <summary>A hash: commands with the same value paint the same pixels.</summary>
    public ulong Hash;
    public CachedImage? CachedImage;
    public Texture? Texture;
    public SKColorFilter? Filter;
    public ImageBatch? Batch;

    /// <summary>Whether the image is neither scaled nor rotated.</summary>
    public readonly bool IsOnlyMoved => Matrix is { M11: 1, M12: 0, M21: 0, M22: 1 };

    /// <summary>The image's pixels, if they can be drawn without Skia.</summary>
    public readonly Blitter.Raster Raster => CachedImage?.Raster ?? Texture?.Raster ?? default;

    public readonly bool Touches(SKRectI area) =>
        Bounds.Bottom + MaxRoundingPixels > area.Top && Bounds.Top - MaxRoundingPixels < area.Bottom
        && Bounds.Right + MaxRoundingPixels > area.Left && Bounds.Left - MaxRoundingPixels < area.Right;

    /// <summary>Returns the area in which this command hides everything below it.</summary>
    public readonly SKRectI HiddenArea()
    {
        if (Kind == DrawKind.Clear) return SKRectI.Ceiling(Bounds);
        if (this is not { Clip: < 0, Blend: SKBlendMode.SrcOver, Color: >= 0xff000000, Part.IsEmpty: true, IsOnlyMoved: true }) return default;
        var isOpaque = CachedImage?.IsOpaque ?? IsOpaque;
        if (!isOpaque) return default;
        var width = CachedImage?.Width ?? MathF.Round(Bounds.Width);
        var height = CachedImage?.Height ?? MathF.Round(Bounds.Height);
        // If the image isn't aligned to whole pixels, its edges are partly transparent.
        var edge = IsAligned ? 0 : 1;
        var left = Matrix.M31 + edge;
        var top = Matrix.M32 + edge;
        return new((int)MathF.Ceiling(left), (int)MathF.Ceiling(top),
            (int)MathF.Floor(left + width - 2 * edge), (int)MathF.Floor(top + height - 2 * edge));
    }
}
