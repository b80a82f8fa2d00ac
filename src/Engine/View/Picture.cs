namespace Engine;

/// <summary>A sprite in the world. Its pivot lies on the node; 100 of its pixels are a unit, unless it says otherwise.</summary>
public sealed class Picture : Visual
{
    SpriteDrawing? _drawing;
    Matrix3x2 _place;
    Sprite? _sprite;
    Vector2? _size;

    /// <summary>The sprite; if null, nothing is shown.</summary>
    public Sprite? Sprite
    {
        get => _sprite;
        set
        {
            if (_sprite == value) return;
            KeepShowing(_drawing, _place);
            _sprite = value;
            _drawing = null;
        }
    }

    /// <summary>
    /// The size in the node's units; null for the sprite's own. A sprite with
    /// borders is stretched to it, others keep their aspect ratio and fit inside.
    /// </summary>
    public Vector2? Size
    {
        get => _size;
        set
        {
            if (_size == value) return;
            _size = value;
            _drawing = null;
        }
    }

    /// <summary>The axis-aligned bounds in the world.</summary>
    public Bounds Bounds
    {
        get
        {
            if (Sprite is null) return new(Place.Position, Place.Position);
            Prepare();
            var local = _place.Map(_drawing!.Bounds);
            return Bounds.Of(new(local.Left, local.Top), new(local.Right, local.Bottom), Place.World);
        }
    }

    /// <summary>Whether a point in the world lies on the visible shape of the sprite. Doesn't work for stretched sprites.</summary>
    public bool Covers(Vector2 point)
    {
        if (_sprite is null) return false;
        Prepare();
        var local = Place.ToLocal(new(point, Place.Position.Z));
        return Matrix3x2.Invert(_place, out var toDrawing) && _sprite.IsHitAt(Vector2.Transform(new Vector2(local.X, local.Y), toDrawing));
    }

    internal override void Paint(Painter painter)
    {
        if (_sprite is null) return;
        Prepare();
        DrawWhenReady(painter, _drawing!, _place, Color);
    }

    void Prepare()
    {
        if (_drawing is null) _place = PlaceOf(_sprite!, _size, out _drawing);
    }

    /// <summary>Returns the matrix from the drawing's pixels to the node's units.</summary>
    internal static Matrix3x2 PlaceOf(Sprite sprite, Vector2? size, out SpriteDrawing drawing)
    {
        var body = sprite.BodySize;
        var scale = 1 / sprite.PixelsPerUnit;
        if (size is { } asked)
        {
            if (sprite.Border.IsNone) scale = MathF.Min(asked.X / body.X, asked.Y / body.Y);
            else body = asked * sprite.PixelsPerUnit;
        }
        drawing = new SpriteDrawing(sprite, body);
        // The pivot is a fraction of the sprite, so that it stays in the same relative position when the body is stretched.
        var pivot = (sprite.Pivot - new Vector2(sprite.Edge.Left, sprite.Edge.Bottom)) / sprite.BodySize * body;
        return new(scale, 0, 0, -scale, -pivot.X * scale, (body.Y - pivot.Y) * scale);
    }
}
