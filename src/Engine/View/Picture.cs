namespace Engine;

/// <summary>A sprite in the world. Its pivot lies on the node; 100 of its pixels are a unit, unless it says otherwise.</summary>
public sealed class Picture : Visual
{
    SpriteDrawing? _drawing;
    Matrix3x2 _place;
    Sprite? _sprite;
    Vector2? _size;

    /// <summary>None: nothing is shown.</summary>
    public Sprite? Sprite
    {
        get => _sprite;
        set
        {
            if (_sprite == value) return;
            Leave(_drawing, _place);
            (_sprite, _drawing) = (value, null);
        }
    }

    /// <summary>
    /// In world units; none: the sprite's own. A sprite with borders stretches to it, any other keeps its shape and is as
    /// large as fits.
    /// </summary>
    public Vector2? Size
    {
        get => _size;
        set
        {
            if (_size == value) return;
            (_size, _drawing) = (value, null);
        }
    }

    /// <summary>In the world, along its axes.</summary>
    public Bounds Bounds
    {
        get
        {
            if (Sprite is null) return new(Place.Position, Place.Position);
            Prepare();
            var local = Painter.Map(_drawing!.Bounds, _place);
            return Bounds.Of(new(local.Left, local.Top), new(local.Right, local.Bottom), Place.World);
        }
    }

    /// <summary>Whether a point of the world lies on what is painted. For pictures that keep their shape.</summary>
    public bool Covers(Vector2 point)
    {
        if (_sprite is null) return false;
        Prepare();
        var local = Place.ToLocal(new(point, Place.Position.Z));
        return Matrix3x2.Invert(_place, out var back) && _sprite.IsHitAt(Vector2.Transform(new Vector2(local.X, local.Y), back));
    }

    internal override void Paint(Painter painter)
    {
        if (_sprite is null) return;
        Prepare();
        Show(painter, _drawing!, _place, Color);
    }

    void Prepare()
    {
        if (_drawing is null) _place = PlaceOf(_sprite!, _size, out _drawing);
    }

    /// <summary>From the pixels of the drawing to units around the node.</summary>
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
        // The pivot as a part of the sprite, so that it keeps its meaning when the body is stretched.
        var pivot = (sprite.Pivot - new Vector2(sprite.Edge.Left, sprite.Edge.Bottom)) / sprite.BodySize * body;
        return new(scale, 0, 0, -scale, -pivot.X * scale, (body.Y - pivot.Y) * scale);
    }
}
