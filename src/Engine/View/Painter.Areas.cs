using SkiaSharp;

namespace Engine;

/// <summary>The part that runs on several threads: it only reads the strokes, and each call writes only to its own area.</summary>
sealed partial class Painter
{
    /// <summary>The maximum number of rotated clips within each other.</summary>
    const int DeepestCut = 4;

    static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear), Sharp = new(SKFilterMode.Nearest),
        Shrunk = new(SKFilterMode.Linear, SKMipmapMode.Nearest);
    readonly ThreadLocal<Scratch> _halves = new(static () => new());
    readonly ThreadLocal<SKPaint> _paints = new(() => new SKPaint { IsAntialias = false });

    void PaintArea(int number)
    {
        var (tile, window, below) = _changes[number];
        if (below == Below.Rests) PaintArea(tile, window, 0, _veil);
        if (below == Below.Kept) _sheet.Take(_sheet.Ground, window);
        else if (below != Below.Changes) _sheet.Ground.Take(_sheet, window);
        PaintArea(tile, window, below == Below.Changes ? 0 : _veil, _count);
    }

    void PaintArea(int tile, SKRectI window, int from, int end)
    {
        var paint = _paints.Value!;
        var first = FirstSeen(window, from, end, out var beside);
        if (!beside.IsEmpty) PaintArea(tile, beside, from, first);
        if (first < 0 && from == 0 && _isBlank) Blitter.Wash(_sheet.Raster, window, default);
        SKCanvas? canvas = null;    // opened for the first stroke that needs Skia
        var open = 0;               // the number of the canvas's saved states, without the current clip
        var cut = -1;               // the index of the current clip, or -1
        var layers = 0;             // the number of open layers
        for (var i = Math.Max(from, first); i < end; i++)
        {
            ref readonly var stroke = ref _strokes[i];
            if (!Touches(stroke, window))
            {
                // Skip the whole layer, as its content may reach beyond the masks and into this area.
                if (stroke.Kind == Kind.Layer) i = EndOf(PatternOf(i));
                continue;
            }
            if (stroke.Kind == Kind.Clear)
            {
                Blitter.Wash(_sheet.Raster, window, new SKColor(stroke.Color));
                continue;
            }
            if (stroke is { Kind: Kind.Layer, IsBlitted: true })
            {
                i = PaintMasked(i, window);
                continue;
            }
            if (layers == 0 && stroke.Kind == Kind.Fill && FillsWholePixels(stroke, window, out var area))
            {
                if (area is { Width: > 0, Height: > 0 })
                    Blitter.Fill(_sheet.Raster, area, new SKColor(stroke.Color), stroke.Blend == SKBlendMode.Plus);
                continue;
            }
            if (layers == 0 && stroke.Kind < Kind.Layer && BlitsItself(stroke))
            {
                Blit(stroke, window, _sheet.Raster, 0, 0);
                continue;
            }
            canvas ??= Open(tile, window, out open);
            if (stroke.Kind >= Kind.Layer)
            {
                canvas.RestoreToCount(open);
                cut = -1;
                layers += stroke.Kind == Kind.EndLayer ? -1 : 1;
                if (stroke.Kind == Kind.EndLayer) canvas.RestoreToCount(open - 1);
                else
                {
                    paint.BlendMode = stroke.Blend;
                    paint.Color = SKColors.White;
                    paint.ColorFilter = null;
                    canvas.ResetMatrix();
                    canvas.SaveLayer(stroke.Bounds, paint);
                }
                open = canvas.Save();
                continue;
            }
            if (stroke.Cut != cut)
            {
                canvas.RestoreToCount(open);
                canvas.Save();
                cut = stroke.Cut;
                if (cut >= 0) Clip(canvas, cut);
            }
            Paint(canvas, paint, stroke);
        }
        canvas?.RestoreToCount(1);
    }

    /// <summary>Returns the index of the last stroke that fills an area, and so hides all strokes before it; -1 if there is none.</summary>
    /// <param name="beside">
    /// The strip at the left or right of the area that this stroke doesn't cover, as when scenery shakes. Empty if it covers everything.
    /// </param>
    int FirstSeen(SKRectI window, int from, int end, out SKRectI beside)
    {
        beside = default;
        var layers = 0;
        for (var i = end - 1; i >= from; i--)
        {
            ref readonly var stroke = ref _strokes[i];
            if (stroke.Kind >= Kind.Layer) layers += stroke.Kind == Kind.EndLayer ? 1 : -1;
            if (layers > 0 || stroke.Kind >= Kind.Layer) continue;
            var hidden = HiddenBy(stroke);
            if (hidden.Top > window.Top || hidden.Bottom < window.Bottom) continue;
            var left = hidden.Left - window.Left;
            var right = window.Right - hidden.Right;
            if (left > 0 && right > 0 || Math.Max(left, right) > window.Width / 4) continue;
            if (left > 0) beside = window with { Right = hidden.Left };
            else if (right > 0) beside = window with { Left = hidden.Right };
            return i;
        }
        return -1;
    }

    static bool Covers(in Stroke stroke, SKRectI window) => HiddenBy(stroke).Contains(window);

    /// <summary>Returns the area in which a stroke hides everything below it.</summary>
    static SKRectI HiddenBy(in Stroke stroke)
    {
        if (stroke.Kind == Kind.Clear) return SKRectI.Ceiling(stroke.Bounds);
        if (stroke is not { Cut: < 0, Blend: SKBlendMode.SrcOver, Color: >= 0xff000000, Part.IsEmpty: true, IsMoved: true }) return default;
        var cached = stroke.CachedImage;
        var isOpaque = cached?.IsOpaque ?? stroke.IsOpaque;
        if (!isOpaque) return default;
        var width = cached?.Width ?? MathF.Round(stroke.Bounds.Width);
        var height = cached?.Height ?? MathF.Round(stroke.Bounds.Height);
        // If the image isn't aligned to whole pixels, its edges are partly transparent.
        var side = stroke.IsAligned ? 0 : 1;
        var left = stroke.Matrix.M31 + side;
        var top = stroke.Matrix.M32 + side;
        return new((int)MathF.Ceiling(left), (int)MathF.Ceiling(top),
            (int)MathF.Floor(left + width - 2 * side), (int)MathF.Floor(top + height - 2 * side));
    }

    static bool Touches(in Stroke stroke, SKRectI window) =>
        stroke.Bounds.Bottom + Seam > window.Top && stroke.Bounds.Top - Seam < window.Bottom && stroke.Bounds.Right + Seam > window.Left
        && stroke.Bounds.Left - Seam < window.Right;

    /// <summary>Returns a canvas for the strokes that Skia paints.</summary>
    SKCanvas Open(int tile, SKRectI window, out int open)
    {
        var canvas = _sheet.CanvasOf(tile);
        canvas.RestoreToCount(1);
        canvas.Save();
        canvas.ResetMatrix();
        canvas.ClipRect(window);
        open = canvas.Save();
        return canvas;
    }

    /// <summary>Whether a rectangle covers only whole pixels.</summary>
    bool FillsWholePixels(in Stroke stroke, SKRectI window, out SKRectI area)
    {
        area = default;
        if (!IsUpright(stroke.Matrix) || IsTurned(stroke.Cut)) return false;
        var bounds = stroke.Bounds;
        var isWhole = true;
        int Side(float at, int low, int high)
        {
            if (at <= low) return low;
            if (at >= high) return high;
            var whole = MathF.Round(at);
            isWhole &= MathF.Abs(at - whole) < .05f;
            return (int)whole;
        }
        area = new(Side(bounds.Left, 0, _sheet.Width), Side(bounds.Top, 0, _sheet.Height), Side(bounds.Right, 0, _sheet.Width),
            Side(bounds.Bottom, 0, _sheet.Height));
        if (stroke.Cut >= 0) window.Intersect(SKRectI.Round(_cuts[stroke.Cut].Rect));
        area.Intersect(window);
        return isWhole;
    }

    /// <summary>Whether <see cref="Blitter"/> draws a stroke, instead of Skia.</summary>
    bool BlitsItself(in Stroke stroke) => stroke.Kind switch
    {
        _ when IsTurned(stroke.Cut) && stroke.Kind != Kind.Image => false,
        // The edges of an unrotated texture must stay sharp, which only Skia does. For cached images this isn't necessary.
        Kind.Image when stroke.CachedImage is null => stroke is { Part.IsEmpty: true, Matrix.M12: not 0, Raster.Pixels: not 0 },
        Kind.Image => stroke.Part.IsEmpty || stroke.Matrix is { M12: 0, M21: 0 },
        Kind.Swarm => stroke.Filter is null,
        _ => false,
    };

    /// <param name="left">The column of the sheet that is the target's first one.</param>
    void Blit(in Stroke stroke, SKRectI window, in Blitter.Raster target, int left, int top)
    {
        if (stroke.Cut >= 0) window.Intersect(SKRectI.Round(_cuts[stroke.Cut].Rect));
        if (!stroke.Part.IsEmpty) window.Intersect(SKRectI.Round(Map(stroke.Part, stroke.Matrix)));
        if (window.Width <= 0 || window.Height <= 0) return;
        var adds = stroke.Blend == SKBlendMode.Plus;
        var matrix = stroke.Matrix;
        matrix.Translation -= new Vector2(left, top);
        window.Offset(-left, -top);
        if (stroke.Swarm is { } swarm)
        {
            swarm.Blit(target, matrix, adds, window);
            return;
        }
        var color = stroke.Filter is null ? stroke.Color | White : stroke.Color;
        var ink = new Ink(color, stroke.Replaces, adds);
        if (IsTurned(stroke.Cut)) BlitRotated(stroke, target, matrix, window, left, top);
        else if (stroke.Soft && matrix.M12 != 0) BlitHalf(target, stroke.Raster, matrix, ink, window);
        else Blitter.Draw(target, stroke.Raster, matrix, ink, window);
    }

    /// <summary>Draws an image within rotated clips, row by row. Pixels that lie partly inside are drawn with that part of the opacity.</summary>
    void BlitRotated(in Stroke stroke, in Blitter.Raster target, in Matrix3x2 matrix, SKRectI window, int left, int top)
    {
        Span<Vector3> sides = stackalloc Vector3[4 * DeepestCut];
        var count = 0;
        for (var cut = stroke.Cut; IsTurned(cut) && count < sides.Length; cut = _cuts[cut].Parent)
            count = AddSides(_cuts[cut], sides, count, left, top);
        sides = sides[..count];
        var color = stroke.Filter is null ? stroke.Color | White : stroke.Color;
        var adds = stroke.Blend == SKBlendMode.Plus;
        var ink = new Ink(color, stroke.Replaces, adds);
        for (var y = window.Top; y < window.Bottom; y++)
        {
            var (outerLeft, outerRight) = Between(sides, y, -.5f, window);
            var (innerLeft, innerRight) = Between(sides, y, .5f, window);
            if (innerLeft < innerRight) Blitter.Draw(target, stroke.Raster, matrix, ink, new(innerLeft, y, innerRight, y + 1));
            else
            {
                innerLeft = outerRight;
                innerRight = outerRight;
            }
            // The pixels on either side of the inner ones lie only partly inside.
            foreach (var (from, to) in (ReadOnlySpan<(int, int)>)[(outerLeft, innerLeft), (innerRight, outerRight)])
                for (var x = from; x < to; x++)
                {
                    var alpha = (uint)MathF.Round((color >> 24) * PartInside(sides, x, y));
                    Blitter.Draw(target, stroke.Raster, matrix, new(alpha << 24 | color & White, stroke.Replaces, adds), new(x, y, x + 1, y + 1));
                }
        }
    }

    /// <summary>Returns how much of a pixel lies inside all sides, from 0 to 1.</summary>
    static float PartInside(ReadOnlySpan<Vector3> sides, int x, int y)
    {
        var part = 1f;
        foreach (var side in sides) part *= Math.Clamp(side.X * (x + .5f) + side.Y * (y + .5f) + side.Z + .5f, 0, 1);
        return part;
    }

    /// <summary>Adds the sides of a clip. For each side, x * X + y * Y + Z is how far inside a point (x, y) lies.</summary>
    static int AddSides(in Cut cut, Span<Vector3> sides, int count, int left, int top)
    {
        ReadOnlySpan<Vector2> corners = [new(cut.Local.Left, cut.Local.Top), new(cut.Local.Right, cut.Local.Top),
            new(cut.Local.Right, cut.Local.Bottom), new(cut.Local.Left, cut.Local.Bottom)];
        var middle = Vector2.Transform((corners[0] + corners[2]) / 2, cut.Matrix);
        for (var i = 0; i < 4; i++)
        {
            var from = Vector2.Transform(corners[i], cut.Matrix);
            var to = Vector2.Transform(corners[(i + 1) % 4], cut.Matrix);
            var along = to - from;
            var across = new Vector2(-along.Y, along.X) / MathF.Max(along.Length(), 1e-6f);
            if (Vector2.Dot(across, middle - from) < 0) across = -across;
            sides[count++] = new(across, Vector2.Dot(across, new Vector2(left, top) - from));
        }
        return count;
    }

    /// <summary>Returns the range of pixels in a row whose centres lie at least this far inside all sides.</summary>
    static (int Left, int Right) Between(ReadOnlySpan<Vector3> sides, int y, float inside, SKRectI window)
    {
        var left = window.Left + .5f;
        var right = window.Right - .5f;
        foreach (var side in sides)
        {
            var rest = inside - side.Y * (y + .5f) - side.Z;
            if (side.X > 1e-5f) left = MathF.Max(left, rest / side.X);
            else if (side.X < -1e-5f) right = MathF.Min(right, rest / side.X);
            else if (rest > 0) return (window.Left, window.Left);
        }
        var first = (int)MathF.Ceiling(left - .5f);
        var end = (int)MathF.Floor(right - .5f) + 1;
        return first < end ? (first, end) : (window.Left, window.Left);
    }

    /// <summary>
    /// Draws a soft image rotated at half its size, and then enlarges it, as rotating takes three times as long
    /// as enlarging. The half-size pixels have the same positions in all areas, so that these fit together.
    /// </summary>
    void BlitHalf(in Blitter.Raster target, in Blitter.Raster image, in Matrix3x2 matrix, in Ink ink, SKRectI window)
    {
        var left = (window.Left >> 1) - 1;
        var top = (window.Top >> 1) - 1;
        var half = _halves.Value!.Open((window.Right + 1 >> 1) + 1 - left, (window.Bottom + 1 >> 1) + 1 - top);
        Blitter.Draw(half, image, matrix * Matrix3x2.CreateScale(.5f) * Matrix3x2.CreateTranslation(-left, -top), ink.OnTransparent,
            new(0, 0, half.Width, half.Height));
        if ((window.Left & 1) == 0) Blitter.Double(target, half, left, top, ink.Adds, window);
        else Blitter.Draw(target, half, Matrix3x2.CreateTranslation(left, top) * Matrix3x2.CreateScale(2),
            new(uint.MaxValue, false, ink.Adds), window);
    }

    void Clip(SKCanvas canvas, int cut)
    {
        ref readonly var clip = ref _cuts[cut];
        canvas.ResetMatrix();
        canvas.ClipRect(clip.Rect);
        for (var i = cut; IsTurned(i); i = _cuts[i].Parent)
        {
            canvas.SetMatrix(Skia(_cuts[i].Matrix));
            canvas.ClipRect(_cuts[i].Local, SKClipOperation.Intersect, antialias: true);
        }
    }

    /// <summary>
    /// Whether a texture is shown at less than half its size, which would leave out pixels and make edges jagged. Skia then
    /// shrinks it in steps. It keeps the result, so this can't be used for textures that change.
    /// </summary>
    static bool LeavesOutPixels(in Stroke stroke) => stroke.Texture is not (null or RenderTarget)
        && MathF.Abs(stroke.Matrix.GetDeterminant()) < .25f;

    static SKSamplingOptions SamplingOf(in Stroke stroke)
    {
        if (stroke.IsAligned) return Sharp;
        return LeavesOutPixels(stroke) ? Shrunk : Smooth;
    }

    static void Paint(SKCanvas canvas, SKPaint paint, in Stroke stroke)
    {
        paint.BlendMode = stroke.Blend;
        switch (stroke.Kind)
        {
            case Kind.Fill:
                canvas.SetMatrix(Skia(stroke.Matrix));
                paint.Color = new SKColor(stroke.Color);
                paint.ColorFilter = null;
                paint.IsAntialias = true;
                canvas.DrawRect(stroke.Part, paint);
                paint.IsAntialias = false;
                break;
            case Kind.Image:
                if ((stroke.CachedImage?.Image ?? stroke.Texture?.Image) is not { } image) break;
                paint.Color = new SKColor(stroke.Color | White);
                paint.ColorFilter = stroke.Filter;
                canvas.SetMatrix(Skia(stroke.Matrix));
                var sampling = SamplingOf(stroke);
                if (stroke.Part.IsEmpty) canvas.DrawImage(image, 0, 0, sampling, paint);
                else canvas.DrawImage(image, stroke.Part, stroke.Part, sampling, paint);
                break;
            case Kind.Swarm:
                paint.Color = SKColors.White;
                paint.ColorFilter = stroke.Filter;
                canvas.SetMatrix(Skia(stroke.Matrix));
                stroke.Swarm!.Paint(canvas, paint);
                break;
        }
    }
}
