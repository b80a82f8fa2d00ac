using SkiaSharp;

namespace Engine;

/// <summary>
/// A picture with the measurements that drawing, layouts and taps need. The drawing itself is read when it is first needed.
/// Sprites that show the same file share it. Caches of pixels use <see cref="PictureKey"/> as their key.
/// </summary>
public sealed class Sprite
{
    readonly Lazy<SKPicture> _picture;

    public Sprite(string name, Vector2 size, SKPicture picture) : this(name, size, new Lazy<SKPicture>(picture)) { }

    internal Sprite(string name, Vector2 size, Lazy<SKPicture> picture)
    {
        Name = name;
        Size = size;
        Pivot = size / 2;
        _picture = picture;
    }

    public string Name { get; }

    /// <summary>The path that the picture was loaded from; empty if it was created by code.</summary>
    public string Path { get; init; } = "";

    /// <summary>The size in pixels, including outline and shadow.</summary>
    public Vector2 Size { get; }

    /// <summary>The point that lies on the node, in pixels from the lower left corner.</summary>
    public Vector2 Pivot { get; init; }

    public float PixelsPerUnit { get; init; } = 100;

    /// <summary>
    /// The size of the corners, which keep their shape when the sprite is stretched (nine-slice scaling). If all are 0, the sprite scales as a whole.
    /// </summary>
    public Edges Border { get; init; }

    /// <summary>The room that outline and shadow take outside of the body. The size of a node is that of the body.</summary>
    public Edges Edge { get; init; }

    /// <summary>Closed polygons around what is visible, in units from the sprite's middle, y up. For taps on the shape alone.</summary>
    public Vector2[][] Outline { get; init; } = [];

    /// <summary>The drawing, from (0, 0) in the upper left to <see cref="Size"/>, y down.</summary>
    public SKPicture Picture => _picture.Value;

    /// <summary>A key that is the same for all sprites that show the same file, whether or not it has been read yet.</summary>
    internal object PictureKey => _picture;

    /// <summary>The size without outline and shadow: what an image takes as its own size.</summary>
    public Vector2 BodySize => Size - new Vector2(Edge.Width, Edge.Height);

    /// <summary>The drawing of this sprite at its own size.</summary>
    internal SpriteDrawing FullSizeDrawing => field ??= SpriteDrawing.Of(this);

    /// <summary>Returns the same sprite under another name.</summary>
    public Sprite Named(string name) => Copy(name, Pivot, _picture);

    public Sprite WithPivot(Vector2 pivot) => Copy(Name, pivot, _picture);

    /// <summary>Returns a sprite with the same measurements, but another drawing.</summary>
    internal Sprite WithPicture(Lazy<SKPicture> picture) => Copy(Name, Pivot, picture);

    Sprite Copy(string name, Vector2 pivot, Lazy<SKPicture> picture) => new(name, Size, picture)
    {
        Path = Path, Pivot = pivot, PixelsPerUnit = PixelsPerUnit, Border = Border, Edge = Edge, Outline = Outline,
    };

    /// <summary>Whether a point lies inside <see cref="Outline"/>. Both use the same units.</summary>
    public bool IsHit(Vector2 point)
    {
        foreach (var shape in Outline)
            if (Crossings(shape, point) % 2 == 1) return true;
        return false;
    }

    /// <summary>Whether a pixel of the body, counted from its upper left corner, lies inside the outline.</summary>
    internal bool IsHitAt(Vector2 pixel) =>
        IsHit(new Vector2(pixel.X + Edge.Left - Size.X / 2, Size.Y / 2 - pixel.Y - Edge.Top) / PixelsPerUnit);

    // Counts the edges that a ray to the right crosses. An edge includes its lower end but not its upper one, so that no corner counts twice.
    static int Crossings(Vector2[] shape, Vector2 point)
    {
        var count = 0;
        for (var i = 0; i < shape.Length; i++)
        {
            var low = shape[i] - point;
            var high = shape[(i + 1) % shape.Length] - point;
            if (low.Y > high.Y) (low, high) = (high, low);
            if (low.Y <= 0 && high.Y > 0 && low.X * high.Y - low.Y * high.X > 0) count++;
        }
        return count;
    }

    public override string ToString() => Name;
}
