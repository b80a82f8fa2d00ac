using SkiaSharp;

namespace Engine;

/// <summary>
/// Many copies of one image, painted in one go. Skia's method takes whole arrays, which are
/// longer than needed: unused elements have an empty rectangle. Positions are in world units.
/// </summary>
sealed class Swarm
{
    static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear);

    SKRotationScaleMatrix[] _places = [];
    SKRect[] _parts = [];
    SKColor[] _colors = [];
    Vector3[] _spots = [];
    int _used;
    SKRect _image;
    Vector2 _min, _max;

    public int Count => _used;

    /// <summary>The bounds of all copies.</summary>
    public SKRect Bounds => new(_min.X, _min.Y, _max.X, _max.Y);

    public float Alpha { get; private set; }
    public CachedImage CachedImage { get; private set; } = null!;

    public void Begin(CachedImage cached, int count, float alpha)
    {
        if (count > _places.Length)
        {
            var size = (int)BitOperations.RoundUpToPowerOf2((uint)Math.Max(16, count));
            _places = new SKRotationScaleMatrix[size];
            _parts = new SKRect[size];
            _colors = new SKColor[size];
            _spots = new Vector3[size];
        }
        for (var i = count; i < _used; i++) _parts[i] = default;
        _used = count;
        CachedImage = cached;
        Alpha = alpha;
        _image = new(0, 0, cached.Width, cached.Height);
        _min = new(float.MaxValue);
        _max = new(float.MinValue);
    }

    public void Set(int index, Vector2 place, float diameter, float degrees, Color color)
    {
        var scale = diameter / MathF.Max(_image.Width, _image.Height);
        // The world's y goes up, that of pictures down; the matrix of the stroke turns it back.
        _places[index] = SKRotationScaleMatrix.Create(scale, -float.DegreesToRadians(degrees), place.X, -place.Y, _image.Width / 2,
            _image.Height / 2);
        _parts[index] = _image;
        _colors[index] = new SKColor(color.WithAlpha(color.Alpha * Alpha).Bits);
        _spots[index] = new(place, diameter * .71f);
        var reach = new Vector2(diameter * .71f);
        _min = Vector2.Min(_min, place - reach);
        _max = Vector2.Max(_max, place + reach);
    }

    /// <summary>Returns the bounds of one copy. Like the copies, they must be transformed by the stroke's matrix: y points down.</summary>
    public SKRect BoundsOf(int copy)
    {
        var spot = _spots[copy];
        return new(spot.X - spot.Z, -spot.Y - spot.Z, spot.X + spot.Z, -spot.Y + spot.Z);
    }

    public void Blit(in Blitter.Raster target, in Matrix3x2 matrix, bool add, SKRectI window)
    {
        for (var i = 0; i < _used; i++)
        {
            if (!Painter.Map(BoundsOf(i), matrix).IntersectsWith(window)) continue;
            ref readonly var place = ref _places[i];
            var full = new Matrix3x2(place.SCos, place.SSin, -place.SSin, place.SCos, place.TX, place.TY) * matrix;
            Blitter.Draw(target, CachedImage.Raster, full, new((uint)_colors[i], false, add), window);
        }
    }

    public void Paint(SKCanvas canvas, SKPaint paint)
    {
        if (CachedImage.Image is { } image) canvas.DrawAtlas(image, _parts, _places, _colors, SKBlendMode.Modulate, Smooth, paint);
    }
}
