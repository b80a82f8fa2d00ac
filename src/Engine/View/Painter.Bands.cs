/*
 * Paints one horizontal band of the sheet by replaying the strokes in order, so that later ones
 * land on earlier ones. PaintBand picks a route for each stroke: fills and images that pass
 * FillsWholePixels or BlitsItself are written straight into the sheet's raster, and the rest goes
 * through the band's canvas with Clip and Paint. The direct route knows nothing of the canvas's
 * clips and layers, so it gets a window to stay in and is taken only outside layers.
 */
using SkiaSharp;

namespace Engine;

/// <summary>The half that runs on all threads: it reads the strokes and changes nothing but its own rows.</summary>
sealed partial class Painter
{
    static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear), Sharp = new(SKFilterMode.Nearest);
    /// <summary>
    /// Each thread needs its own paint, because blend mode, colour and filter are changed from
    /// stroke to stroke.
    /// </summary>
    readonly ThreadLocal<SKPaint> _paints = new(() => new SKPaint { IsAntialias = false });

    void PaintBand(int band)
    {
        // A band's bottom is computed like the next one's top, so no row is missed or painted
        // twice: 100 rows in 3 bands give 0 to 33, 33 to 66 and 66 to 100.
        var top = _sheet.Height * band / _crew.Size;
        var bottom = _sheet.Height * (band + 1) / _crew.Size;
        var canvas = _sheet.CanvasOf(band);
        var paint = _paints.Value!;
        canvas.RestoreToCount(1);
        canvas.Save();
        canvas.ResetMatrix();
        canvas.ClipRect(new SKRect(0, top, _sheet.Width, bottom));
        if (_isBlank) canvas.Clear();
        // Save returns the count before it, here 2. Restoring to that drops the current cut but
        // keeps the band's clip, or the layer once one is open.
        var open = canvas.Save();
        var window = new SKRectI(0, top, _sheet.Width, bottom);
        var layers = 0;
        var cut = -1;
        for (var i = 0; i < _count; i++)
        {
            ref readonly var stroke = ref _strokes[i];
            if (stroke.Bounds.Bottom <= top || stroke.Bounds.Top >= bottom) continue;
            if (stroke is { Kind: Kind.Layer, Whole: true })
            {
                // The result is the last stroke handled there, as the loop then adds one.
                i = PaintMasked(i, window);
                continue;
            }
            if (stroke.Kind >= Kind.Layer)
            {
                canvas.RestoreToCount(open);
                cut = -1;
                layers += stroke.Kind == Kind.EndLayer ? -1 : 1;
                // Going one below the count pops the layer itself and blends it onto what lies
                // beneath. SaveLayer had raised the count from 2 to 3, so 3 - 1 leads back to 2.
                if (stroke.Kind == Kind.EndLayer) canvas.RestoreToCount(open - 1);
                else
                {
                    paint.BlendMode = stroke.Blend;
                    (paint.Color, paint.ColorFilter) = (SKColors.White, null);
                    canvas.ResetMatrix();
                    canvas.SaveLayer(stroke.Bounds, paint);
                }
                open = canvas.Save();
                continue;
            }
            // Inside a layer, writing to the raster would put the fill beneath the layer's
            // content.
            if (layers == 0 && stroke.Kind == Kind.Fill && Blitter.IsWide && FillsWholePixels(stroke, window, out var area))
            {
                if (area is { Width: > 0, Height: > 0 }) Blitter.Fill(_sheet.Raster, area, new SKColor(stroke.Color), stroke.Blend == SKBlendMode.Plus);
                continue;
            }
            if (layers == 0 && BlitsItself(stroke))
            {
                Blit(stroke, window, _sheet.Raster, 0, 0);
                continue;
            }
            // Strokes in a row with the same cut share one clip. A clip can only shrink, so a new
            // cut starts from the restored state.
            if (stroke.Cut != cut)
            {
                canvas.RestoreToCount(open);
                canvas.Save();
                cut = stroke.Cut;
                if (cut >= 0) Clip(canvas, cut);
            }
            Paint(canvas, paint, stroke);
        }
        canvas.RestoreToCount(1);
    }

    /// <summary>Whether no side of a rectangle runs through the middle of pixels.</summary>
    bool FillsWholePixels(in Stroke stroke, SKRectI window, out SKRectI area)
    {
        area = default;
        if (stroke.Matrix.M12 != 0 || stroke.Matrix.M21 != 0 || stroke.Cut >= 0 && _cuts[stroke.Cut].Turned) return false;
        var (bounds, isWhole) = (stroke.Bounds, true);
        // Sides beyond the sheet are clamped without a test, as they can't be seen. Otherwise 9.97
        // counts as 10, while 10.3 makes the fill go to the canvas, which smooths its edge.
        int Side(float at, int low, int high)
        {
            if (at <= low) return low;
            if (at >= high) return high;
            var whole = MathF.Round(at);
            isWhole &= MathF.Abs(at - whole) < .05f;
            return (int)whole;
        }
        area = new(Side(bounds.Left, 0, _sheet.Width), Side(bounds.Top, 0, _sheet.Height), Side(bounds.Right, 0, _sheet.Width), Side(bounds.Bottom, 0, _sheet.Height));
        if (stroke.Cut >= 0) window.Intersect(SKRectI.Round(_cuts[stroke.Cut].Rect));
        area.Intersect(window);
        return isWhole;
    }

    /// <summary>Images and swarms, unless a turned clip cuts them.</summary>
    bool BlitsItself(in Stroke stroke) => stroke.Kind switch
    {
        _ when stroke.Cut >= 0 && _cuts[stroke.Cut].Turned => false,
        Kind.Image => stroke is { Stamp: not null, Part.IsEmpty: true } or { Stamp: not null, IsMoved: true } && (!stroke.Whole || Blitter.IsWide),
        Kind.Swarm => stroke.Filter is null,
        _ => false,
    };

    /// <param name="left">What lies there on the sheet is the target's first column.</param>
    void Blit(in Stroke stroke, SKRectI window, in Blitter.Raster target, int left, int top)
    {
        if (stroke.Cut >= 0) window.Intersect(SKRectI.Round(_cuts[stroke.Cut].Rect));
        // Only the translation is applied to the part, which is why BlitsItself demands IsMoved
        // for images that have one.
        if (!stroke.Part.IsEmpty)
        {
            var part = stroke.Part;
            part.Offset(stroke.Matrix.M31, stroke.Matrix.M32);
            window.Intersect(SKRectI.Round(part));
        }
        if (window.Width <= 0 || window.Height <= 0) return;
        var adds = stroke.Blend == SKBlendMode.Plus;
        var matrix = stroke.Matrix;
        // Matrix and window shift together from sheet to target: with left at 100, column 130
        // becomes 30.
        matrix.Translation -= new Vector2(left, top);
        window.Offset(-left, -top);
        // Without a filter the colour bits are set to white and only alpha counts, so an image
        // already painted in its tint isn't tinted twice.
        if (stroke.Swarm is { } swarm) swarm.Blit(target, matrix, adds, window);
        else Blitter.Draw(target, stroke.Stamp!.Raster, matrix, new(stroke.Filter is null ? stroke.Color | White : stroke.Color, stroke.Filter is not null && stroke.Replaces, adds), window);
    }

    void Clip(SKCanvas canvas, int cut)
    {
        ref readonly var clip = ref _cuts[cut];
        canvas.ResetMatrix();
        canvas.ClipRect(clip.Rect);
        // Turned cuts are added up the chain of parents, each in its own matrix, until one isn't
        // turned. The matrix stays changed, so Paint sets its own.
        for (var i = cut; i >= 0 && _cuts[i].Turned; i = _cuts[i].Parent)
        {
            canvas.SetMatrix(Skia(_cuts[i].Matrix));
            canvas.ClipRect(_cuts[i].Local, SKClipOperation.Intersect, antialias: true);
        }
    }

    static void Paint(SKCanvas canvas, SKPaint paint, in Stroke stroke)
    {
        paint.BlendMode = stroke.Blend;
        switch (stroke.Kind)
        {
            case Kind.Clear:
                canvas.ResetMatrix();
                canvas.Clear(new SKColor(stroke.Color));
                break;
            case Kind.Fill:
                canvas.SetMatrix(Skia(stroke.Matrix));
                (paint.Color, paint.ColorFilter, paint.IsAntialias) = (new SKColor(stroke.Color), null, true);
                canvas.DrawRect(stroke.Part, paint);
                // The paint is reused for later strokes, which expect no smoothing.
                paint.IsAntialias = false;
                break;
            case Kind.Image:
                if ((stroke.Stamp?.Image ?? stroke.Image) is not { } image) break;
                (paint.Color, paint.ColorFilter) = (new SKColor(stroke.Color | White), stroke.Filter);
                canvas.SetMatrix(Skia(stroke.Matrix));
                var sampling = stroke.Whole ? Sharp : Smooth;
                if (stroke.Part.IsEmpty) canvas.DrawImage(image, 0, 0, sampling, paint);
                else canvas.DrawImage(image, stroke.Part, stroke.Part, sampling, paint);
                break;
            case Kind.Swarm:
                (paint.Color, paint.ColorFilter) = (SKColors.White, stroke.Filter);
                canvas.SetMatrix(Skia(stroke.Matrix));
                stroke.Swarm!.Paint(canvas, paint);
                break;
        }
    }
}
