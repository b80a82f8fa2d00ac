using SkiaSharp;

namespace Engine;

public enum ImageMode
{
    /// <summary>As large as the rectangle. Sprites with borders stretch, others keep their shape inside it.</summary>
    Simple,

    /// <summary>As wide as <see cref="Image.Fill"/> says, from the left.</summary>
    Filled,
}

/// <summary>
/// Shows a sprite in a rectangle of an interface. The sprite's body fills the rectangle; outline and shadow extend beyond it.
/// An image that never had a sprite fills the rectangle with its colour, but is invisible if that is white, the default.
/// If its sprite has been removed, nothing is shown.
/// </summary>
public sealed class Image : Visual, IContentSize, ITapTarget
{
    SpriteDrawing? _drawing;
    Sprite? _sprite;
    Vector2 _size;
    float _fill = 1;
    bool _hadSprite;

    public Sprite? Sprite
    {
        get => _sprite;
        set
        {
            if (_sprite == value) return;
            if (_sprite is { Border.IsNone: true } before && Node?.Box is { } box)
                KeepShowing(_drawing, PlaceIn(before, box.Rect.Min, box.Rect.Max));
            _sprite = value;
            _drawing = null;
            _hadSprite = true;
            if (Node?.Box is { FitsContent: true }) PendingLayouts.Invalidate(Node);
        }
    }

    public ImageMode Mode { get; set { field = value; _drawing = null; } }

    /// <summary>Whether a sprite without borders is stretched to the whole rectangle, instead of keeping its aspect ratio.</summary>
    public bool Stretch { get; set { field = value; _drawing = null; } }

    /// <summary>The part of the width that is shown in <see cref="ImageMode.Filled"/>. Values are limited to 0 to 1.</summary>
    public float Fill
    {
        get => _fill;
        set => _fill = value > 0 ? MathF.Min(value, 1) : 0;
    }

    /// <summary>Whether it keeps taps from what lies behind.</summary>
    public bool TakesTaps { get; set; } = true;

    /// <summary>Whether only taps on the sprite's visible shape count.</summary>
    public bool HitByOutline { get; set; }

    /// <summary>Makes the rectangle as large as the sprite's body.</summary>
    public void SetNativeSize()
    {
        if (_sprite is { } sprite) Box.Size = sprite.BodySize;
    }

    float IContentSize.ContentWidth => _sprite?.BodySize.X ?? 0;
    float IContentSize.ContentHeight(float width) => _sprite?.BodySize.Y ?? 0;

    protected internal override void OnCreate() => Node.MakeBox();

    internal override void Paint(Painter painter)
    {
        var (min, max) = Box.Rect;
        var size = max - min;
        if (size.X <= 0 || size.Y <= 0) return;
        if (_sprite is not { } sprite)
        {
            if (!_hadSprite && Color.WithAlpha(1) != Color.White) painter.Fill(min, max, Color);
            return;
        }
        SKRect? part = null;
        if (Mode == ImageMode.Filled && _fill < 1)
        {
            if (_fill <= 0) return;
            if (sprite.Border.IsNone)
                part = new SKRect(-sprite.Edge.Left, -sprite.Edge.Top, sprite.BodySize.X * _fill, sprite.BodySize.Y + sprite.Edge.Bottom);
            else size.X *= _fill;
        }
        if (sprite.Border.IsNone)
        {
            _drawing ??= sprite.FullSizeDrawing;
            DrawWhenReady(painter, _drawing, PlaceIn(sprite, min, max), Color, part);
            return;
        }
        var isSizeChanging = size != _size && _size != default && !painter.IsSinglePicture;
        if (size != _size) _drawing = null;
        _size = size;
        if (isSizeChanging)
        {
            // Put the parts together from the sprite's own image, instead of painting a new image for each size.
            painter.DrawParts(sprite, size, new(1, 0, 0, -1, min.X, max.Y), Color);
            return;
        }
        _drawing ??= new SpriteDrawing(sprite, size);
        painter.Draw(_drawing, new(1, 0, 0, -1, min.X, max.Y), Color);
    }

    /// <summary>Returns the matrix from the sprite's body to the rectangle.</summary>
    Matrix3x2 PlaceIn(Sprite sprite, Vector2 min, Vector2 max)
    {
        var body = sprite.BodySize;
        var scale = (max - min) / body;
        if (!Stretch) scale = new Vector2(MathF.Min(scale.X, scale.Y));
        var left = (min.X + max.X - body.X * scale.X) / 2;
        var top = (min.Y + max.Y + body.Y * scale.Y) / 2;
        return new(scale.X, 0, 0, -scale.Y, left, top);
    }

    bool ITapTarget.IsHit(Vector2 local, in Ray ray)
    {
        if (!Box.ContainsLocal(local)) return false;
        if (!HitByOutline) return true;
        if (_sprite is not { } sprite) return false;
        var (min, max) = Box.Rect;
        if (!Matrix3x2.Invert(PlaceIn(sprite, min, max), out var back)) return false;
        return sprite.IsHitAt(Vector2.Transform(local, back));
    }
}
