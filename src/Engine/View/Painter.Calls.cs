using SkiaSharp;

namespace Engine;

/// <summary>The methods that visuals call to add their strokes.</summary>
sealed partial class Painter
{
    /// <summary>The size of images for soft visuals, as a fraction of the size in which they are seen.</summary>
    const float SoftPart = .4f;

    /// <summary>The maximum area of a cached image, in multiples of the screen.</summary>
    const int LargestInScreens = 4;

    /// <summary>Below this part of its full size, the image of a very large drawing looks blurred.</summary>
    const float Unclear = .85f;

    /// <summary>The side of the squares in which such a drawing is shown, in pixels.</summary>
    const float Square = 512;

    /// <summary>Shows a drawing.</summary>
    /// <param name="place">From the drawing's pixels (y down) to the node's units (y up).</param>
    /// <param name="part">The part of the drawing to show, in its pixels. Null for all of it.</param>
    public void Draw(Drawing drawing, in Matrix3x2 place, Color color, SKRect? part = null)
    {
        var full = place * _thing.ToPixels;
        var exact = _thing.IsExact;
        var image = BaseOf(place, full, exact);
        if (_thing.IsSoft) image *= SoftPart;
        if (_zoom != 1 && !IsHidden(Map(part ?? drawing.Bounds, full)))
        {
            image = Zoomed(drawing, image, color);
            exact = false;
        }
        var bounded = Bounded(drawing, image);
        var isPlain = part is null && (color.Bits, _thing.Alpha, _thing.Tint) == (uint.MaxValue, 1, null);
        var isUpright = image is { M11: > 0, M12: 0, M21: 0, M22: > 0 };
        var isUnclear = bounded.M11 < image.M11 * Unclear;
        if (exact && isPlain && isUpright && isUnclear) DrawSquares(drawing, full, image, bounded);
        else Draw(drawing, full, bounded, exact, color, part);
    }

    /// <summary>
    /// Shows the visible part of a very large drawing in squares. Each has a sharp image
    /// of its own; until that is ready, the square is taken from the image of the whole.
    /// </summary>
    void DrawSquares(Drawing drawing, in Matrix3x2 full, in Matrix3x2 image, in Matrix3x2 whole)
    {
        var cover = Map(drawing.Bounds, image);
        var left = MathF.Max(cover.Left, -full.M31);
        var top = MathF.Max(cover.Top, -full.M32);
        var right = MathF.Min(cover.Right, _sheet.Width - full.M31);
        var bottom = MathF.Min(cover.Bottom, _sheet.Height - full.M32);
        for (var y = MathF.Floor(top / Square) * Square; y < bottom; y += Square)
        {
            for (var x = MathF.Floor(left / Square) * Square; x < right; x += Square)
            {
                var part = new SKRect(x / image.M11, y / image.M22, (x + Square) / image.M11, (y + Square) / image.M22);
                // The images overlap, so that no seam is visible while they move.
                var square = new PartDrawing(drawing, SKRect.Inflate(part, Seam / image.M11, Seam / image.M22));
                part.Intersect(drawing.Bounds);
                if (Still || _cache.IsAhead || _cache.IsReady(square, image, White, 1, orLater: true))
                    Draw(square, full, image, true, Color.White, part);
                else Draw(drawing, full, whole, true, Color.White, part);
            }
        }
    }

    /// <summary>Whether a drawing can be shown without holding up the frame. If not, its image is requested.</summary>
    public bool IsReady(Drawing drawing, in Matrix3x2 place)
    {
        if (Still || _cache.IsAhead) return true;
        var image = BaseOf(place, place * _thing.ToPixels, _thing.IsExact);
        return _cache.IsReady(drawing, Bounded(drawing, _thing.IsSoft ? image * SoftPart : image), White, LikeInMotion);
    }

    /// <summary>
    /// Returns the size of the image from which a drawing is shown while the camera zooms. New images in each frame would
    /// take far too long: the previous ones are scaled until the camera stops or has come a long way, and the new ones are ready.
    /// </summary>
    Matrix3x2 Zoomed(Drawing drawing, in Matrix3x2 image, Color color)
    {
        if (_next > 0 && Mix(ref color))
        {
            var next = image * _next;
            var wanted = Bounded(drawing, next);
            var isAhead = _cache.IsAhead;
            _cache.IsAhead = true;
            var cached = _cache.Get(drawing, ref wanted, _thing.TintRests ? color.Bits & White : White);
            _cache.IsAhead = isAhead;
            if (cached.StripsLeft == 0) return next;
            _isWaiting = true;
        }
        return image * (1 / _zoom);
    }

    /// <summary>
    /// Limits the size of an image. Very large drawings, of which only a small part is seen at
    /// a time, are shown from a smaller image, and so are those longer than an image can be.
    /// </summary>
    Matrix3x2 Bounded(Drawing drawing, in Matrix3x2 image)
    {
        var cover = Map(drawing.Bounds, image);
        var excess = cover.Width * cover.Height / (LargestInScreens * (float)_sheet.Width * _sheet.Height);
        var scale = MathF.Min(1 / MathF.Sqrt(excess), ImageCache.Largest / MathF.Max(cover.Width, cover.Height));
        return scale >= 1 ? image : image * scale;
    }

    /// <summary>Shows a drawing that already has the material's colours in it.</summary>
    public void DrawPlain(Drawing drawing, in Matrix3x2 place, Color color)
    {
        _thing.Tint = null;
        Draw(drawing, place, color);
    }

    void Draw(Drawing drawing, in Matrix3x2 full, Matrix3x2 image, bool exact, Color color, SKRect? part)
    {
        if (!Mix(ref color)) return;
        var bounds = Map(part ?? drawing.Bounds, full);
        if (IsHidden(bounds)) return;
        var bits = color.Bits;
        var tint = bits & White;
        var painted = _thing.TintRests ? tint : White;
        if (IsLate(drawing, image, painted, bits >> 24, bounds))
        {
            AddMissing(bounds);
            if (painted == White) HideShadows(drawing, bounds);
            return;
        }
        var isMoving = !exact && !_thing.IsSoft && !Still;
        var cached = _cache.Get(drawing, ref image, painted, FarthestLike(bits >> 24), isMoving);
        // IsPlain comes last, as finding out whether a drawing has only one colour takes time.
        var replaces = !_thing.TintRests && tint != White && drawing.IsPlain;
        var stroke = new Stroke
        {
            Kind = Kind.Image, CachedImage = cached, Color = bits, Blend = _thing.Blend, Cut = CutFor(bounds),
            Filter = _thing.TintRests || tint == White ? null : FilterFor(tint, replaces), Replaces = replaces,
            Bounds = bounds, Soft = _thing.IsSoft,
        };
        // What grows or rotates mustn't jump when it passes the size of its image, as a courier does twice in each breath.
        var isMoved = _thing.Motion == Motion.Turns ? image == full with { Translation = default } : Fits(image, full);
        if (isMoved) Move(ref stroke, cached, image, full.Translation, part);
        else Transform(ref stroke, cached, image, full, part);
        if (!_isMasked && Covers(stroke, new(0, 0, _sheet.Width, _sheet.Height))) Cover();
        Add(stroke);
    }

    /// <summary>Places an image that is seen in its own size and rotation.</summary>
    /// <param name="image">The size and rotation in which it was made.</param>
    void Move(ref Stroke stroke, CachedImage cached, in Matrix3x2 image, Vector2 to, SKRect? part)
    {
        var isAligned = _thing.Rushes || _thing.Motion is Motion.Rests or Motion.New;
        if (isAligned || _thing.KeepsX) to.X = MathF.Floor(to.X + .501f);
        if (isAligned || _thing.KeepsY) to.Y = MathF.Floor(to.Y + .501f);
        if (IsNearlyWhole(to.X) && IsNearlyWhole(to.Y)) to = new(MathF.Round(to.X), MathF.Round(to.Y));
        stroke.Matrix = Matrix3x2.CreateTranslation(to.X + cached.Left, to.Y + cached.Top);
        stroke.IsAligned = isAligned;
        if (part is not { } inside) return;
        var shown = Map(inside, image);
        stroke.Part = SKRect.Create(MathF.Round(shown.Left) - cached.Left, MathF.Round(shown.Top) - cached.Top,
            MathF.Round(shown.Width), MathF.Round(shown.Height));
    }

    /// <summary>Scales and rotates an image to how it is seen.</summary>
    /// <param name="image">The size and rotation in which it was made.</param>
    static void Transform(ref Stroke stroke, CachedImage cached, in Matrix3x2 image, in Matrix3x2 full, SKRect? part)
    {
        Matrix3x2.Invert(image, out var back);
        stroke.Matrix = Matrix3x2.CreateTranslation(cached.Left, cached.Top) * back * full;
        if (part is not { } inside) return;
        var shown = Map(inside, image);
        stroke.Part = new(shown.Left - cached.Left, shown.Top - cached.Top, shown.Right - cached.Left, shown.Bottom - cached.Top);
    }

    /// <summary>Draws a stretched sprite in parts taken from the image of its usual size. This is less sharp, but needs no new image for each size.</summary>
    public void DrawParts(Sprite sprite, Vector2 body, in Matrix3x2 place, Color color)
    {
        Span<float> fromX = stackalloc float[4], toX = stackalloc float[4], fromY = stackalloc float[4], toY = stackalloc float[4];
        SpriteDrawing.Cuts(sprite, body, fromX, toX, fromY, toY);
        var drawing = sprite.FullSizeDrawing;
        var left = sprite.Edge.Left;
        var top = sprite.Edge.Top;
        var image = BaseOf(place, place * _thing.ToPixels, exact: false) * (1 / _zoom);
        for (var row = 0; row < 3; row++)
        {
            for (var column = 0; column < 3; column++)
            {
                var from = new SKRect(fromX[column] - left, fromY[row] - top, fromX[column + 1] - left, fromY[row + 1] - top);
                var width = toX[column + 1] - toX[column];
                var height = toY[row + 1] - toY[row];
                if (from.Width <= 0 || from.Height <= 0 || width <= .001f || height <= .001f) continue;
                var part = Matrix3x2.CreateTranslation(-from.Left, -from.Top)
                    * Matrix3x2.CreateScale(width / from.Width, height / from.Height)
                    * Matrix3x2.CreateTranslation(toX[column], toY[row]) * place;
                Draw(drawing, part * _thing.ToPixels, image, exact: false, color, from);
            }
        }
    }

    /// <summary>Shows a texture.</summary>
    /// <param name="place">From the texture's pixels to the node's units.</param>
    public void Draw(Texture texture, in Matrix3x2 place, Color color, SKRect? part = null)
    {
        if (texture.Image is not { } image || !Mix(ref color)) return;
        Note(texture.Version);
        var full = place * _thing.ToPixels;
        var bounds = Map(part ?? new SKRect(0, 0, image.Width, image.Height), full);
        if (IsHidden(bounds)) return;
        if (LiesOnLate(bounds))
        {
            AddMissing(bounds);
            return;
        }
        var bits = color.Bits;
        var isAligned = _thing.Motion != Motion.Slides && Fits(Matrix3x2.Identity, full);
        if (isAligned) full = Matrix3x2.CreateTranslation(MathF.Round(full.M31), MathF.Round(full.M32));
        var stroke = new Stroke
        {
            Kind = Kind.Image, Texture = texture, Matrix = full, Color = bits, Blend = _thing.Blend, Cut = CutFor(bounds), Bounds = bounds,
            Part = part ?? default, IsAligned = isAligned, IsOpaque = image.AlphaType == SKAlphaType.Opaque,
            Filter = (bits & White) == White ? null : FilterFor(bits & White, false),
        };
        if (!_isMasked && Covers(stroke, new(0, 0, _sheet.Width, _sheet.Height))) Cover();
        Add(stroke);
    }

    /// <summary>Fills a rectangle of the node's plane.</summary>
    public void Fill(Vector2 min, Vector2 max, Color color)
    {
        if (!Mix(ref color)) return;
        var local = new SKRect(min.X, min.Y, max.X, max.Y);
        var bounds = Map(local, _thing.ToPixels);
        if (IsHidden(bounds)) return;
        if (LiesOnLate(bounds))
        {
            AddMissing(bounds);
            return;
        }
        Add(new Stroke
        {
            Kind = Kind.Fill, Part = local, Matrix = _thing.ToPixels, Color = color.Bits, Blend = _thing.Blend, Cut = CutFor(bounds),
            Bounds = bounds,
        });
    }

    bool Mix(ref Color color)
    {
        if (_thing.Tint is { } tint) color *= tint;
        color = color.WithAlpha(color.Alpha * _thing.Alpha);
        return color.Alpha > .002f;
    }
}
