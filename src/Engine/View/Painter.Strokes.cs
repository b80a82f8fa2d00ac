using System.Runtime.CompilerServices;
using SkiaSharp;

namespace Engine;

/// <summary>The strokes from which a frame is painted, in drawing order.</summary>
sealed partial class Painter
{
    enum Kind : byte { Image, Fill, Clear, Swarm, Layer, Pattern, EndLayer }

    struct Stroke
    {
        public Kind Kind;

        /// <summary>Whether an image is aligned to whole pixels.</summary>
        public bool IsAligned;

        /// <summary>Whether a masked layer can be painted without Skia.</summary>
        public bool IsBlitted;

        /// <inheritdoc cref="Visual.Soft"/>
        public bool Soft;

        /// <summary>Whether no pixel of <see cref="Texture"/> is transparent. For a cached image, see <see cref="CachedImage.IsOpaque"/>.</summary>
        public bool IsOpaque;

        /// <summary>Whether the colour replaces the image's own.</summary>
        public bool Replaces;
        public SKBlendMode Blend;
        public uint Color;
        public int Cut;
        public SKRect Bounds;
        public Matrix3x2 Matrix;
        public SKRect Part;

        /// <summary>Whether the image is neither scaled nor rotated.</summary>
        public readonly bool IsMoved => Matrix is { M11: 1, M12: 0, M21: 0, M22: 1 };

        /// <summary>The image's pixels, if they can be drawn without Skia.</summary>
        public readonly Blitter.Raster Raster => CachedImage?.Raster ?? Texture?.Raster ?? default;

        /// <summary>A hash: strokes with the same value paint the same pixels.</summary>
        public ulong Hash;
        public CachedImage? CachedImage;
        public Texture? Texture;
        public SKColorFilter? Filter;
        public Swarm? Swarm;
    }

    Stroke[] _strokes = new Stroke[512];
    int _count;
    ulong _version;

    void Add(in Stroke stroke)
    {
        if (_count == _strokes.Length) Array.Resize(ref _strokes, _count * 2);
        _strokes[_count] = stroke;
        var hash = _strokes[_count++].Hash = HashOf(stroke);
        Hash = Combine(Hash, hash);
    }

    ulong HashOf(in Stroke stroke)
    {
        var hash = _version;
        Combine(ref hash, (ulong)stroke.Kind << 40 | stroke.Color);
        Combine(ref hash, stroke.Matrix.M11, stroke.Matrix.M12);
        Combine(ref hash, stroke.Matrix.M21, stroke.Matrix.M22);
        Combine(ref hash, stroke.Matrix.M31, stroke.Matrix.M32);
        Combine(ref hash, stroke.Part.Left, stroke.Part.Right);
        Combine(ref hash, stroke.Part.Top, stroke.Part.Bottom);
        Combine(ref hash, (ulong)RuntimeHelpers.GetHashCode(stroke.CachedImage ?? (object?)stroke.Texture ?? stroke.Swarm) << 8 | (byte)stroke.Blend);
        if (stroke.Cut >= 0)
        {
            ref readonly var cut = ref _cuts[stroke.Cut];
            Combine(ref hash, cut.Rect.Left, cut.Rect.Top);
            Combine(ref hash, cut.Rect.Right, cut.Rect.Bottom);
            if (cut.Turned) Combine(ref hash, cut.Matrix.M11, cut.Matrix.M12);
        }
        return hash;
    }

    /// <summary>Adds the version of an image whose content can change to the hashes of the visual's next strokes.</summary>
    public void Note(long version) => _version = (ulong)version;

    static void Combine(ref ulong hash, float a, float b) =>
        Combine(ref hash, (ulong)BitConverter.SingleToUInt32Bits(a) << 32 | BitConverter.SingleToUInt32Bits(b));

    static void Combine(ref ulong hash, ulong more) => hash = Combine(hash, more);
    static ulong Combine(ulong hash, ulong more) => ulong.RotateLeft((hash ^ more) * 0x9E3779B97F4A7C15, 29);

    void Clear(uint color)
    {
        Cover();
        Add(new Stroke { Kind = Kind.Clear, Color = color, Cut = -1, Bounds = new(0, 0, _sheet.Width, _sheet.Height) });
    }

    /// <summary>Removes all strokes so far, as the next one fills the sheet and hides them.</summary>
    void Cover()
    {
        Array.Clear(_strokes, 0, _count);
        _count = 0;
        _isBlank = false;
    }
}
