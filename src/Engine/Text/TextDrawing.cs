/*
 * Draws laid-out text in layers from back to front: shadow, rim, edge, letters, highlights. Paint
 * lets Blobs turn the layout's words into positioned glyphs, and DrawBehind uses the same blobs
 * for the layers below the letters. The highlights need a second set, made from each font's Light.
 * Drawings with equal layout, color and rim count as equal, even if they are separate objects.
 */
using SkiaSharp;

namespace Engine;

/// <summary>The drawing of a text layout: its letters with rim, edge, shadow and highlights.</summary>
sealed class TextDrawing(TextLayout layout, Color color, TextRim rim) : Drawing, IEquatable<TextDrawing>
{
    readonly TextLayout _layout = layout;

    public TextLayout Layout => _layout;
    readonly Color _color = color;
    readonly TextRim _rim = rim;

    public override SKRect Bounds { get; } = BoundsOf(layout, rim);

    /// <summary>
    /// Adds up all reaches at full size, even if the letters had to shrink, so the margin is rather
    /// too wide. At 20 px, with only a rim of width 4 and drop 2, it is 6 + 4 = 10.
    /// </summary>
    static SKRect BoundsOf(TextLayout layout, TextRim rim)
    {
        var style = layout.Style;
        // Letters hang over their line a little, accents and tails most.
        var margin = style.Px * .3f + Reach(rim) + Reach(style.Edge) + Reach(style.Shadow);
        return new(-margin, -margin, layout.Width + margin, layout.Height + margin);
    }

    /// <summary>
    /// A stroke is centred on the outline, so only half its width lies outside the letter.
    /// </summary>
    static float Reach(in TextRim rim) => rim.Width / 2 + MathF.Abs(rim.Drop);

    public override void Paint(SKCanvas canvas)
    {
        var style = _layout.Style;
        using var paint = new SKPaint { IsAntialias = true, StrokeJoin = SKStrokeJoin.Round };
        var blobs = Blobs();
        var scale = _layout.Scale;
        if (style.Shadow.Color.Alpha > 0) DrawBehind(canvas, paint, blobs, style.Shadow, scale, onlyBelow: true);
        if (_rim.Color.Alpha > 0) DrawBehind(canvas, paint, blobs, _rim, scale, onlyBelow: false);
        if (style.Edge.Color.Alpha > 0) DrawBehind(canvas, paint, blobs, style.Edge, scale, onlyBelow: true);
        // The edge is a wider copy of the letters. Make the letters themselves as wide, so that it only shows below them.
        paint.Style = style.Edge.Color.Alpha > 0 && style.Edge.Width > 0 ? SKPaintStyle.StrokeAndFill : SKPaintStyle.Fill;
        paint.StrokeWidth = style.Edge.Width * scale;
        foreach (var (blob, place, run) in blobs)
        {
            // A color set inside the text replaces the drawing's own, but the two alphas multiply:
            // .5 and .5 give .25.
            paint.ColorF = run.Color is { } own ? own.WithAlpha(own.Alpha * _color.Alpha) : _color;
            canvas.DrawText(blob, place.X, place.Y, paint);
            if (!run.Struck) continue;
            // As y points down, this lies above the baseline: at 20 px and scale 1, the bar starts
            // 5.2 above it and is 1.4 thick.
            var y = place.Y - run.Px * scale * .26f;
            canvas.DrawRect(place.X, y, run.Width * scale, MathF.Max(1, run.Px * scale * .07f), paint);
        }
        foreach (var (blob, _, _) in blobs) blob.Dispose();
        if (style.Light.Color.Alpha == 0) return;
        paint.Style = SKPaintStyle.Fill;
        paint.ColorF = style.Light.Color;
        foreach (var (blob, place, _) in Blobs(isLight: true))
        {
            canvas.DrawText(blob, place.X, place.Y + style.Light.Drop * scale, paint);
            blob.Dispose();
        }
    }

    static void DrawBehind(SKCanvas canvas, SKPaint paint, List<(SKTextBlob, SKPoint, GlyphRun)> blobs, TextRim rim, float scale, bool onlyBelow)
    {
        paint.Style = rim.Width > 0 ? SKPaintStyle.StrokeAndFill : SKPaintStyle.Fill;
        paint.StrokeWidth = rim.Width * scale;
        paint.ColorF = rim.Color;
        var drop = rim.Drop * scale;
        // Edge and shadow are drawn once, moved down by their drop. The rim is drawn
        // repeatedly, in steps of 2 from 0 to its drop, so that a large drop leaves no gaps.
        var step = onlyBelow ? MathF.Max(1, MathF.Abs(drop)) : 2;
        // For edge and shadow the step is at least 1 and no shorter than the drop, so the loop
        // runs once, even for a drop of 0. A rim with a drop of 5 is drawn at 0, 2 and 4, and the
        // pass below adds 5.
        for (var y = onlyBelow ? drop : 0; MathF.Abs(y) <= MathF.Abs(drop) + .01f; y += MathF.CopySign(step, drop))
            foreach (var (blob, place, _) in blobs)
                canvas.DrawText(blob, place.X, place.Y + y, paint);
        if (!onlyBelow && drop != 0)
            foreach (var (blob, place, _) in blobs)
                canvas.DrawText(blob, place.X, place.Y + drop, paint);
    }

    /// <summary>
    /// The caller owns the blobs and must dispose them.
    /// </summary>
    List<(SKTextBlob Blob, SKPoint Place, GlyphRun Run)> Blobs(bool isLight = false)
    {
        var blobs = new List<(SKTextBlob, SKPoint, GlyphRun)>();
        var scale = _layout.Scale;
        foreach (var line in _layout.Lines)
        {
            var x = line.Left;
            for (var i = line.First; i < line.End; i++)
            {
                var word = _layout.Words[i];
                foreach (var run in word.Runs) Add(run, x + run.Start * scale, line.Baseline);
                // The line's Left and Baseline already include the scale, the widths of words
                // don't. The last word adds no space, so that an ellipsis follows it directly.
                x += (word.Width + (i < line.End - 1 ? word.SpaceWidth : 0)) * scale;
            }
            if (line == _layout.Lines[^1] && _layout.Ellipsis is { } ellipsis) Add(ellipsis, x, line.Baseline);
        }
        return blobs;

        void Add(GlyphRun run, float x, float y)
        {
            if ((isLight ? run.Font.Light : run.Font) is not { } face) return;
            using var font = face.WithSize(run.Px * scale);
            using var builder = new SKTextBlobBuilder();
            Span<SKPoint> places = run.Places.Length <= 128 ? stackalloc SKPoint[run.Places.Length] : new SKPoint[run.Places.Length];
            for (var i = 0; i < places.Length; i++) places[i] = new(run.Places[i].X * scale, run.Places[i].Y * scale);
            // The same glyph numbers serve run.Font and its Light, so both fonts must number their
            // glyphs alike.
            builder.AddPositionedRun(run.Glyphs, font, places);
            if (builder.Build() is { } blob) blobs.Add((blob, new(x, y), run));
        }
    }

    public bool Equals(TextDrawing? other) =>
        other is not null && _layout.Equals(other._layout) && _color.Equals(other._color) && _rim == other._rim;

    public override bool Equals(object? other) => Equals(other as TextDrawing);
    /// <summary>
    /// The rim's color and drop are left out, which only makes some unequal drawings share a hash;
    /// Equals tells them apart.
    /// </summary>
    public override int GetHashCode() => HashCode.Combine(_layout, _color.Bits, _rim.Width);
}
