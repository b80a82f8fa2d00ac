using SkiaSharp;

namespace Engine;

/// <summary>The methods that visuals call to add their draw commands.</summary>
sealed partial class Painter
{
    /// <summary>The size of images for soft visuals, as a fraction of the size in which they are seen.</summary>
    const float SoftImageScale = .4f;

    /// <summary>The maximum area of a cached image, in multiples of the screen.</summary>
    const int MaxImageAreaInScreens = 4;

    /// <summary>Below this part of its full size, the image of a very large drawing looks blurred.</summary>
    const float MinSharpScale = .85f;

    /// <summary>The side of the squares in which such a drawing is shown.</summary>
    const float SquarePixels = 512;

    /// <summary>Shows a drawing.</summary>
    /// <param name="place">From the drawing's pixels (y down) to the node's units (y up).</param>
    /// <param name="part">The part of the drawing to show, in its pixels. Null for all of it.</param>
    public void Draw(Drawing drawing, in Matrix3x2 place, Color color, SKRect? part = null)
    {
        var toPixels = place * _visual.ToPixels;
        var isExact = _visual.IsExact;
        var imageMatrix = ImageMatrixOf(place, toPixels, isExact);
        if (_visual.IsSoft) imageMatrix *= SoftImageScale;
        if (_visual.Zoom != 1 && !IsHidden(toPixels.Map(part ?? drawing.Bounds)))
        {
            imageMatrix = MatrixInZoom(drawing, imageMatrix, color);
            isExact = false;
        }
        var limitedMatrix = LimitSize(drawing, imageMatrix);
        var hasOwnColors = (color.Bits, _visual.Alpha, _visual.Tint) == (uint.MaxValue, 1, null);
        var isUpright = imageMatrix is { M11: > 0, M12: 0, M21: 0, M22: > 0 };
        var isBlurred = limitedMatrix.M11 < imageMatrix.M11 * MinSharpScale;
        var canBeDivided = isExact && part is null && hasOwnColors && isUpright;
        if (isBlurred && canBeDivided) DrawSquares(drawing, toPixels, imageMatrix, limitedMatrix);
        else Draw(drawing, toPixels, limitedMatrix, isExact, color, part);
    }

    /// <summary>
    /// Shows the visible part of a very large drawing in squares. Each has a sharp image
    /// of its own; until that is ready, the square is taken from the image of the whole.
    /// </summary>
    /// <param name="wholeMatrix">The matrix of the image of the whole.</param>
    void DrawSquares(Drawing drawing, in Matrix3x2 toPixels, in Matrix3x2 imageMatrix, in Matrix3x2 wholeMatrix)
    {
        const float Overlap = DrawCommand.MaxRoundingPixels;
        var bounds = imageMatrix.Map(drawing.Bounds);
        var left = MathF.Max(bounds.Left, -toPixels.M31);
        var top = MathF.Max(bounds.Top, -toPixels.M32);
        var right = MathF.Min(bounds.Right, _target.Width - toPixels.M31);
        var bottom = MathF.Min(bounds.Bottom, _target.Height - toPixels.M32);
        for (var y = MathF.Floor(top / SquarePixels) * SquarePixels; y < bottom; y += SquarePixels)
        {
            for (var x = MathF.Floor(left / SquarePixels) * SquarePixels; x < right; x += SquarePixels)
            {
                var part = new SKRect(x / imageMatrix.M11, y / imageMatrix.M22,
                    (x + SquarePixels) / imageMatrix.M11, (y + SquarePixels) / imageMatrix.M22);
                // The images overlap, so that no seam is visible while they move.
                var square = new PartDrawing(drawing, SKRect.Inflate(part, Overlap / imageMatrix.M11, Overlap / imageMatrix.M22));
                part.Intersect(drawing.Bounds);
                var isReady = IsSinglePicture || _cache.IsPreparing || _cache.IsReady(square, imageMatrix, White, 1, waitsForSmall: true);
                if (isReady) Draw(square, toPixels, imageMatrix, true, Color.White, part);
                else Draw(drawing, toPixels, wholeMatrix, true, Color.White, part);
            }
        }
    }

    /// <summary>Shows a drawing that already has the material's colours in it.</summary>
    public void DrawWithOwnColors(Drawing drawing, in Matrix3x2 place, Color color)
    {
        _visual.Tint = null;
        Draw(drawing, place, color);
    }

    /// <summary>Draws a stretched sprite in parts taken from the image of its usual size. This is less sharp, but needs no new image for each size.</summary>
    public void DrawParts(Sprite sprite, Vector2 body, in Matrix3x2 place, Color color)
    {
        Span<float> fromX = stackalloc float[4], toX = stackalloc float[4], fromY = stackalloc float[4], toY = stackalloc float[4];
        SpriteDrawing.GetSlices(sprite, body, fromX, toX, fromY, toY);
        var drawing = sprite.FullSizeDrawing;
        var left = sprite.Edge.Left;
        var top = sprite.Edge.Top;
        var imageMatrix = ImageMatrixOf(place, place * _visual.ToPixels, isExact: false) * (1 / _visual.Zoom);
        for (var row = 0; row < 3; row++)
        {
            for (var column = 0; column < 3; column++)
            {
                var from = new SKRect(fromX[column] - left, fromY[row] - top, fromX[column + 1] - left, fromY[row + 1] - top);
                var width = toX[column + 1] - toX[column];
                var height = toY[row + 1] - toY[row];
                if (from.Width <= 0 || from.Height <= 0 || width <= .001f || height <= .001f) continue;
                var partPlace = Matrix3x2.CreateTranslation(-from.Left, -from.Top)
                    * Matrix3x2.CreateScale(width / from.Width, height / from.Height)
                    * Matrix3x2.CreateTranslation(toX[column], toY[row]) * place;
                Draw(drawing, partPlace * _visual.ToPixels, imageMatrix, isExact: false, color, from);
            }
        }
    }

    /// <summary>Whether a drawing can be shown without holding up the frame. If not, its image is requested.</summary>
    public bool IsReady(Drawing drawing, in Matrix3x2 place)
    {
        if (IsSinglePicture || _cache.IsPreparing) return true;
        var imageMatrix = ImageMatrixOf(place, place * _visual.ToPixels, _visual.IsExact);
        if (_visual.IsSoft) imageMatrix *= SoftImageScale;
        return _cache.IsReady(drawing, LimitSize(drawing, imageMatrix), White, MaxPlaceholderScaleInMotion);
    }

    /// <summary>
    /// Returns the size and rotation in which a cached image is made: usually exactly those in which it is seen. What
    /// rotates or grows is instead transformed from an image of its normal size, so that motion needs no new images. What
    /// is turned by 90 degrees gets an image that is turned as well, as rotating it in each frame takes five times as long.
    /// </summary>
    /// <param name="toPixels">From the drawing's pixels to those of the target.</param>
    Matrix3x2 ImageMatrixOf(in Matrix3x2 place, in Matrix3x2 toPixels, bool isExact)
    {
        if (isExact) return toPixels with { M31 = 0, M32 = 0 };
        var scale = _visual.PixelsPerUnit;
        var normal = new Matrix3x2(place.M11 * scale, -place.M12 * scale, place.M21 * scale, -place.M22 * scale, 0, 0);
        if (_visual.IsSoft) return normal;
        if (normal.IsUpright() && toPixels.IsQuarterTurn())
            normal = new(0, MathF.CopySign(normal.M11, toPixels.M12), MathF.CopySign(normal.M22, toPixels.M21), 0, 0, 0);
        var growthX = new Vector2(toPixels.M11, toPixels.M12).Length() / MathF.Max(1e-6f, new Vector2(normal.M11, normal.M12).Length());
        var growthY = new Vector2(toPixels.M21, toPixels.M22).Length() / MathF.Max(1e-6f, new Vector2(normal.M21, normal.M22).Length());
        var growth = MathF.Max(growthX, growthY);
        if (growth is >= .5f and <= 1.3f) return normal;
        // If the normal size would be wasteful or blurred, use only a few other sizes.
        var step = growth < .5f ? MathF.Max(1 / 16f, NextPowerOfTwo(growth)) : MathF.Min(16, NextPowerOfTwo(growth / 1.3f));
        return normal * step;
    }

    static float NextPowerOfTwo(float value) => MathF.Pow(2, MathF.Ceiling(MathF.Log2(value)));

    /// <summary>
    /// Limits the size of an image. Very large drawings, of which only a small part is seen at
    /// a time, are shown from a smaller image, and so are those longer than an image can be.
    /// </summary>
    Matrix3x2 LimitSize(Drawing drawing, in Matrix3x2 imageMatrix)
    {
        var bounds = imageMatrix.Map(drawing.Bounds);
        var excess = bounds.Width * bounds.Height / (MaxImageAreaInScreens * (float)_target.Width * _target.Height);
        var scale = MathF.Min(1 / MathF.Sqrt(excess), ImageCache.MaxSidePixels / MathF.Max(bounds.Width, bounds.Height));
        return scale >= 1 ? imageMatrix : imageMatrix * scale;
    }

    /// <param name="toPixels">From the drawing's pixels to those of the target.</param>
    /// <param name="imageMatrix">The size and rotation of the cached image.</param>
    /// <param name="isExact">Whether these are the size and rotation in which it is seen.</param>
    void Draw(Drawing drawing, in Matrix3x2 toPixels, Matrix3x2 imageMatrix, bool isExact, Color color, SKRect? part)
    {
        if (!ApplyVisual(ref color)) return;
        var bounds = toPixels.Map(part ?? drawing.Bounds);
        if (IsHidden(bounds)) return;
        var bits = color.Bits;
        var alpha = bits >> 24;
        var tint = bits & White;
        // While the colour changes, images with the tint in them would have to be painted in each frame.
        var imageTint = _visual.IsTintSteady ? tint : White;
        if (IsLate(drawing, imageMatrix, imageTint, alpha, bounds))
        {
            AddMissing(bounds);
            if (imageTint == White) HideShadows(drawing, bounds);
            return;
        }
        var isMoving = !isExact && !_visual.IsSoft && !IsSinglePicture;
        var image = _cache.Get(drawing, ref imageMatrix, imageTint, MaxPlaceholderScaleFor(alpha), isMoving);
        // HasOneColor comes last, as finding it out takes time.
        var replacesColor = imageTint != tint && drawing.HasOneColor;
        var command = new DrawCommand
        {
            Kind = DrawKind.Image, CachedImage = image, Color = bits, Blend = _visual.Blend, Clip = ClipFor(bounds),
            Filter = imageTint == tint ? null : _filters.Get(tint, replacesColor), ReplacesColor = replacesColor,
            Bounds = bounds, IsSoft = _visual.IsSoft,
        };
        // What grows or rotates mustn't jump when it passes the size of its image, as a courier does twice in each breath.
        var hasImageSize = _visual.Motion == Motion.Turns ? imageMatrix == toPixels with { Translation = default }
            : imageMatrix.IsNearlySameSize(toPixels);
        if (hasImageSize) Move(ref command, image, imageMatrix, toPixels.Translation, part);
        else Transform(ref command, image, imageMatrix, toPixels, part);
        AddImage(command);
    }

    /// <summary>Places an image that is seen in its own size and rotation.</summary>
    void Move(ref DrawCommand command, CachedImage image, in Matrix3x2 imageMatrix, Vector2 position, SKRect? part)
    {
        var isAligned = _visual.IsFast || _visual.Motion is Motion.Rests or Motion.New;
        if (isAligned || _visual.StaysAlignedX) position.X = MathF.Floor(position.X + .501f);
        if (isAligned || _visual.StaysAlignedY) position.Y = MathF.Floor(position.Y + .501f);
        if (IsNearlyWhole(position.X) && IsNearlyWhole(position.Y)) position = new(MathF.Round(position.X), MathF.Round(position.Y));
        command.Matrix = Matrix3x2.CreateTranslation(position.X + image.Left, position.Y + image.Top);
        command.IsAligned = isAligned;
        if (part is not { } inside) return;
        var shown = imageMatrix.Map(inside);
        command.Part = SKRect.Create(MathF.Round(shown.Left) - image.Left, MathF.Round(shown.Top) - image.Top,
            MathF.Round(shown.Width), MathF.Round(shown.Height));
    }

    /// <summary>Whether a coordinate is so close to a whole pixel that it can be rounded: drawing between pixels takes four times as long.</summary>
    static bool IsNearlyWhole(float coordinate) => MathF.Abs(coordinate - MathF.Round(coordinate)) < .12f;

    /// <summary>Scales and rotates an image to how it is seen.</summary>
    static void Transform(ref DrawCommand command, CachedImage image, in Matrix3x2 imageMatrix, in Matrix3x2 toPixels, SKRect? part)
    {
        Matrix3x2.Invert(imageMatrix, out var toDrawing);
        command.Matrix = Matrix3x2.CreateTranslation(image.Left, image.Top) * toDrawing * toPixels;
        if (part is not { } inside) return;
        var shown = imageMatrix.Map(inside);
        command.Part = new(shown.Left - image.Left, shown.Top - image.Top, shown.Right - image.Left, shown.Bottom - image.Top);
    }

    /// <summary>Shows a texture.</summary>
    /// <param name="place">From the texture's pixels to the node's units.</param>
    public void Draw(Texture texture, in Matrix3x2 place, Color color, SKRect? part = null)
    {
        if (texture.Image is not { } image || !ApplyVisual(ref color)) return;
        _commands.ContentVersion = (ulong)texture.Version;
        var toPixels = place * _visual.ToPixels;
        var bounds = toPixels.Map(part ?? new SKRect(0, 0, image.Width, image.Height));
        if (IsHidden(bounds)) return;
        if (LiesOnLate(bounds))
        {
            AddMissing(bounds);
            return;
        }
        var isAligned = _visual.Motion != Motion.Slides && toPixels.IsNearlySameSize(Matrix3x2.Identity);
        if (isAligned) toPixels = Matrix3x2.CreateTranslation(MathF.Round(toPixels.M31), MathF.Round(toPixels.M32));
        var bits = color.Bits;
        var tint = bits & White;
        AddImage(new()
        {
            Kind = DrawKind.Image, Texture = texture, Matrix = toPixels, Color = bits, Blend = _visual.Blend, Clip = ClipFor(bounds), Bounds = bounds,
            Part = part ?? default, IsAligned = isAligned, IsOpaque = image.AlphaType == SKAlphaType.Opaque,
            Filter = tint == White ? null : _filters.Get(tint, hasOneColor: false),
        });
    }

    /// <summary>Adds an image. If it hides everything before it, that is removed.</summary>
    void AddImage(in DrawCommand command)
    {
        var hidesAll = !_isInMaskedLayer && command.HiddenArea().Contains(new SKRectI(0, 0, _target.Width, _target.Height));
        if (hidesAll) _commands.RemoveHidden();
        _commands.Add(command);
    }

    /// <summary>Fills a rectangle of the node's plane.</summary>
    public void Fill(Vector2 min, Vector2 max, Color color)
    {
        if (!ApplyVisual(ref color)) return;
        var rect = new SKRect(min.X, min.Y, max.X, max.Y);
        var bounds = _visual.ToPixels.Map(rect);
        if (IsHidden(bounds)) return;
        if (LiesOnLate(bounds))
        {
            AddMissing(bounds);
            return;
        }
        _commands.Add(new()
        {
            Kind = DrawKind.Fill, Part = rect, Matrix = _visual.ToPixels, Color = color.Bits, Blend = _visual.Blend, Clip = ClipFor(bounds),
            Bounds = bounds,
        });
    }

    /// <summary>Applies the visual's tint and opacity to a colour.</summary>
    /// <returns>Whether anything remains visible.</returns>
    bool ApplyVisual(ref Color color)
    {
        if (_visual.Tint is { } tint) color *= tint;
        color = color.WithAlpha(color.Alpha * _visual.Alpha);
        return color.Alpha > .002f;
    }

    /// <summary>Returns the index of the clip that applies, or -1 if the bounds lie completely inside it.</summary>
    int ClipFor(in SKRect bounds)
    {
        if (_visual.Clip < 0) return -1;
        ref readonly var clip = ref _commands.ClipAt(_visual.Clip);
        var isInside = !clip.IsRotated && clip.VisibleBounds.Contains(bounds);
        return isInside ? -1 : _visual.Clip;
    }

    bool IsHidden(in SKRect bounds)
    {
        var isOnTarget = bounds.Right > 0 && bounds.Bottom > 0 && bounds.Left < _target.Width && bounds.Top < _target.Height;
        if (!isOnTarget) return true;
        return _visual.Clip >= 0 && !bounds.IntersectsWith(_commands.ClipAt(_visual.Clip).VisibleBounds);
    }
}
