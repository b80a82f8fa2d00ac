using SkiaSharp;

namespace Engine;

/// <summary>
/// Many copies of one image, painted in one go. Skia's method takes whole arrays, which are
/// longer than needed: unused elements have an empty rectangle. Positions are in world units.
/// </summary>
sealed class ImageBatch
{
    static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear);

    /// <summary>The distance from the middle of a square with side 1 to its corners: a rotated copy reaches this far.</summary>
    const float HalfDiagonal = .71f;

    SKRotationScaleMatrix[] _transforms = [];
    SKRect[] _sourceRects = [];
    SKColor[] _colors = [];

    /// <summary>The position of each copy, and the radius of a circle around it.</summary>
    Vector3[] _circles = [];
    int _count;
    SKRect _imageRect;
    Vector2 _min, _max;

    public int Count => _count;

    /// <summary>The bounds of all copies.</summary>
    public SKRect Bounds => new(_min.X, _min.Y, _max.X, _max.Y);

    public float Alpha { get; private set; }
    public CachedImage CachedImage { get; private set; } = null!;

    public void Begin(CachedImage image, int count, float alpha)
    {
        if (count > _transforms.Length)
        {
            var size = (int)BitOperations.RoundUpToPowerOf2((uint)Math.Max(16, count));
            _transforms = new SKRotationScaleMatrix[size];
            _sourceRects = new SKRect[size];
            _colors = new SKColor[size];
            _circles = new Vector3[size];
        }
        for (var i = count; i < _count; i++) _sourceRects[i] = default;
        _count = count;
        CachedImage = image;
        Alpha = alpha;
        _imageRect = new(0, 0, image.Width, image.Height);
        _min = new(float.MaxValue);
        _max = new(float.MinValue);
    }

    public void Set(int index, Vector2 position, float diameter, float degrees, Color color)
    {
        var scale = diameter / MathF.Max(_imageRect.Width, _imageRect.Height);
        // The world's y goes up, that of pictures down; the matrix of the command turns it back.
        _transforms[index] = SKRotationScaleMatrix.Create(scale, -float.DegreesToRadians(degrees), position.X, -position.Y, _imageRect.Width / 2,
            _imageRect.Height / 2);
        _sourceRects[index] = _imageRect;
        _colors[index] = new SKColor(color.WithAlpha(color.Alpha * Alpha).Bits);
        var radius = diameter * HalfDiagonal;
        _circles[index] = new(position, radius);
        _min = Vector2.Min(_min, position - new Vector2(radius));
        _max = Vector2.Max(_max, position + new Vector2(radius));
    }

    /// <summary>Returns the bounds of one copy. Like the copies, they must be transformed by the command's matrix: y points down.</summary>
    public SKRect BoundsOf(int copy)
    {
        var circle = _circles[copy];
        return new(circle.X - circle.Z, -circle.Y - circle.Z, circle.X + circle.Z, -circle.Y + circle.Z);
    }

    public void Blit(in Blitter.Raster target, in Matrix3x2 matrix, bool isAdditive, SKRectI area)
    {
        for (var i = 0; i < _count; i++)
        {
            if (!matrix.Map(BoundsOf(i)).IntersectsWith(area)) continue;
            ref readonly var transform = ref _transforms[i];
            var matrixOfCopy = new Matrix3x2(transform.SCos, transform.SSin, -transform.SSin, transform.SCos, transform.TX, transform.TY) * matrix;
            Blitter.Draw(target, CachedImage.Raster, matrixOfCopy, new((uint)_colors[i], false, isAdditive), area);
        }
    }

    public void Paint(SKCanvas canvas, SKPaint paint)
    {
        if (CachedImage.Image is { } image) canvas.DrawAtlas(image, _sourceRects, _transforms, _colors, SKBlendMode.Modulate, Smooth, paint);
    }
}
