/*
 * Load parses the XML, and the static Draw records it on a canvas through a new SvgPicture, which
 * indexes the ids before anything is drawn, because references may point forwards. The instance
 * method Draw then walks down the tree and hands each element the inherited style and the opacity
 * that is still to be applied. For images with translated words the same tree is drawn a second
 * time without them, and their place and colours are collected on the way. Errors in the drawing
 * become an InvalidDataException that starts with the line number.
 */
using System.Globalization;
using System.Xml;
using System.Xml.Linq;
using Engine;
using SkiaSharp;

namespace Packer.Art;

/// <summary>
/// Converts our SVG files to Skia pictures. It supports only what our scripts write: paths, groups, uses, clips, masks
/// and gradients. Anything else is an error, above all text: letters have to be painted as paths (Art.text in kit.py).
/// Layers are avoided where possible: a single shape with an opacity is simply drawn in a translucent colour.
/// </summary>
public sealed class SvgPicture
{
    static readonly XNamespace Svg = "http://www.w3.org/2000/svg";
    /// <summary>
    /// Draw refuses a path, group or use with an attribute that isn't listed, so that a new one
    /// causes an error instead of a wrong picture. Before adding a name here, make sure that some
    /// code reads it or that it has no effect.
    /// </summary>
    static readonly HashSet<string> KnownAttributes =
    [
        "id", "d", "href", "x", "y", "width", "height", "viewBox", "transform", "opacity", "clip-path", "mask", "maskUnits",
        "fill", "fill-rule", "clip-rule", "stroke", "stroke-width", "stroke-linecap", "stroke-linejoin", "stroke-dasharray",
        "stroke-dashoffset", "paint-order", "xmlns", "words",
    ];

    readonly Dictionary<string, XElement> _byId = [];
    /// <summary>
    /// Paths as parsed, by the element that defines them. They are shared, so they must not be
    /// changed after they are stored.
    /// </summary>
    readonly Dictionary<XElement, SKPath> _paths = [];
    readonly SKCanvas _canvas;
    /// <summary>
    /// Translations by English text and language. Elements whose words are found here aren't drawn
    /// but described in _words. Null draws everything.
    /// </summary>
    readonly IReadOnlyDictionary<string, Dictionary<string, string>>? _leftOut;
    readonly List<PaintedWords> _words = [];

    SvgPicture(XElement root, SKCanvas canvas, IReadOnlyDictionary<string, Dictionary<string, string>>? leftOut)
    {
        _canvas = canvas;
        _leftOut = leftOut;
        // Looks at all levels, so that elements in defs are found too. If an id occurs twice, the
        // first element keeps it.
        foreach (var element in root.Descendants())
            if (element.Attribute("id") is { } id) _byId.TryAdd(id.Value, element);
    }

    /// <exception cref="InvalidDataException">The file contains something that can't be drawn. The message gives the line and the reason.</exception>
    public static (SKPicture Picture, SKSize Size) Read(Stream stream)
    {
        var (picture, size, _) = Draw(Load(stream), null);
        return (picture, size);
    }

    public static void SavePng(string svg, string png, int? width = null)
    {
        using var stream = File.OpenRead(svg);
        var (picture, size) = Read(stream);
        // The height follows from the width: a drawing of 200 × 100 with a width of 50 is scaled
        // by .25 to 50 × 25. Without a width the scale is 1.
        var scale = (width ?? size.Width) / size.Width;
        using var bitmap = new SKBitmap((int)MathF.Ceiling(size.Width * scale), (int)MathF.Ceiling(size.Height * scale));
        using var canvas = new SKCanvas(bitmap);
        canvas.Scale(scale);
        canvas.DrawPicture(picture);
        using var file = File.Create(png);
        bitmap.Encode(file, SKEncodedImageFormat.Png, 100);
    }

    /// <param name="translated">The translations of painted words, by their English text and the language.</param>
    /// <returns><c>Bare</c> is the picture without the words that have translations, or null if it has none.</returns>
    public static (SKPicture Picture, SKSize Size, SKPicture? Bare, IReadOnlyList<PaintedWords> Words) Read(Stream stream,
        IReadOnlyDictionary<string, Dictionary<string, string>> translated)
    {
        var root = Load(stream);
        var (picture, size, _) = Draw(root, null);
        // The second drawing is only made if at least one of the painted words has a translation.
        if (!root.Descendants().Any(element => element.Attribute("words") is { } words && translated.ContainsKey(words.Value)))
            return (picture, size, null, []);
        var (bare, _, left) = Draw(root, translated);
        return (picture, size, bare, left);
    }

    static XElement Load(Stream stream)
    {
        try
        {
            // Without SetLineInfo, the messages of Error would have no line numbers.
            return XDocument.Load(stream, LoadOptions.SetLineInfo).Root!;
        }
        catch (XmlException error)
        {
            // Has the same form as the messages of Error, so that callers can put the file's path
            // in front of either.
            throw new InvalidDataException($"({error.LineNumber}): {error.Message}", error);
        }
    }

    static (SKPicture Picture, SKSize Size, List<PaintedWords> LeftOut) Draw(XElement root,
        IReadOnlyDictionary<string, Dictionary<string, string>>? leftOut)
    {
        if (root.Name != Svg + "svg") throw Error(root, $"<{root.Name.LocalName}> is not an SVG drawing");
        // A missing viewBox gives an empty array, which the next check reports.
        var box = Numbers(root.Attribute("viewBox")?.Value ?? "");
        if (box.Length != 4) throw Error(root, "the drawing has no viewBox");
        // A drawing without a width or height takes it from the viewBox.
        var size = new SKSize(Number(root, "width", box[2]), Number(root, "height", box[3]));

        using var recorder = new SKPictureRecorder();
        var canvas = recorder.BeginRecording(SKRect.Create(size));
        canvas.ClipRect(SKRect.Create(size));
        // Maps the viewBox to the size. With the viewBox "10 0 100 50" and a width of 200, x is
        // scaled by 2 and shifted by -10, so 60 lands at (60 - 10) × 2 = 100. The scale has to
        // come first, because the shift is in units of the viewBox.
        if (size.Width != box[2] || size.Height != box[3]) canvas.Scale(size.Width / box[2], size.Height / box[3]);
        if (box[0] != 0 || box[1] != 0) canvas.Translate(-box[0], -box[1]);
        var drawing = new SvgPicture(root, canvas, leftOut);
        drawing.DrawChildren(root, Style.Start, 1);
        return (recorder.EndRecording(), size, drawing._words);
    }

    void DrawChildren(XElement parent, Style style, float alpha)
    {
        foreach (var child in parent.Elements()) Draw(child, style, alpha);
    }

    /// <summary>
    /// Draws one element with its descendants and leaves the canvas as it was. The parameter alpha
    /// is the product of the opacities above that no layer has applied yet.
    /// </summary>
    void Draw(XElement element, Style style, float alpha)
    {
        // Elements of other namespaces get an empty kind and end in the error below.
        var kind = element.Name.Namespace == Svg ? element.Name.LocalName : "";
        // Definitions draw nothing where they stand. They take effect through references.
        if (kind is "defs" or "clipPath" or "mask" or "linearGradient" or "radialGradient") return;
        if (kind == "text") throw Error(element, "<text> cannot be drawn: paint letters with Art.text");
        if (kind is not ("path" or "g" or "use")) throw Error(element, $"<{element.Name.LocalName}> cannot be drawn");
        foreach (var attribute in element.Attributes())
            if (!KnownAttributes.Contains(attribute.Name.LocalName)) throw Error(element, $"unknown attribute {attribute.Name.LocalName}");

        style = style.With(element);
        // Opacities multiply: .5 within .5 gives .25.
        alpha *= Number(element, "opacity", 1);
        // Restoring to this count undoes the transform, the clips and a layer, however many of
        // them were added.
        var saved = _canvas.Save();
        Transform(element);
        // Comes after Transform, because WordsOf stores the canvas's current matrix.
        if (element.Attribute("words") is { } words && _leftOut?.GetValueOrDefault(words.Value) is { } texts)
        {
            _words.Add(WordsOf(element, texts));
            _canvas.RestoreToCount(saved);
            return;
        }
        // Clips and masks apply after the transform, so they are in the element's own coordinates.
        if (Reference(element, "clip-path") is { } clip) _canvas.ClipPath(ClipOf(clip), SKClipOperation.Intersect, antialias: true);
        var mask = Reference(element, "mask");
        if (mask is not null && PlainMask(mask) is { } plain)
        {
            _canvas.ClipPath(plain, SKClipOperation.Intersect, antialias: true);
            mask = null;
        }
        // A mask needs a layer so that it affects only this element. Opacity needs one if there
        // are several paints: two overlapping shapes at .5 would cover .75 where they meet, while
        // a layer keeps them at .5.
        if (mask is not null || alpha < 1 && CountPaints(element, style) > 1)
        {
            using var layer = new SKPaint { Color = SKColors.White.WithAlpha(Byte(alpha)) };
            _canvas.SaveLayer(layer);
            // The layer applies the opacity when it is restored. Passing it on would apply it
            // twice.
            alpha = 1;
        }

        if (kind == "path") DrawPath(element, style, alpha);
        else if (kind == "g") DrawChildren(element, style, alpha);
        else Draw(Reference(element, "href") ?? throw Error(element, "<use> without a target"), style, alpha);

        // The element's layer must still be open here, or the mask would also erase what was drawn
        // before.
        if (mask is not null) DrawMask(mask);
        _canvas.RestoreToCount(saved);
    }

    /// <summary>
    /// Describes painted words, so that a translation can be written in the same place and colours. The letters
    /// are one shape, used in several layers: shadow, ink, lower side, face, and usually a line of light.
    /// </summary>
    PaintedWords WordsOf(XElement element, Dictionary<string, string> texts)
    {
        // The order is that of painting. There must be at least two such layers: the second is the
        // lower side and the last the light.
        var lower = element.Elements(Svg + "use").Where(IsLower).ToArray();
        var side = lower[1];
        var light = lower[^1];
        // Half of a stroke lies outside the outline, so a width of 6 adds 3 on each side.
        var half = Number(side, "stroke-width", 0) / 2;
        var place = SKRect.Empty;
        foreach (var letter in Reference(side, "href")!.Elements())
        {
            var box = PathOf(letter, evenOdd: false).TightBounds;
            // The baseline is at 0. Descenders, as in p, don't make the translation larger.
            box.Bottom = MathF.Min(box.Bottom, 0);
            box.Inflate(half, half);
            // Comes after the stroke is added, because a letter's transform scales its stroke as
            // well.
            box = MatrixOf(letter).MapRect(box);
            // The first box replaces the empty start, which lies at the origin and would stretch
            // the place to there.
            place = place.IsEmpty ? box : SKRect.Union(place, box);
        }
        // The place is in the element's coordinates. The matrix leads from there to the picture,
        // with the transforms of the parents and the scale of the viewBox.
        return new(place, _canvas.TotalMatrix, ColorOf(side), ColorOf(light), texts);

        static bool IsLower(XElement layer) =>
            layer.Attribute("y") is not null && layer.Attribute("stroke-width") is not null && layer.Attribute("opacity") is null;
        // The layer itself must have the stroke, as a plain colour. Neither inherited colours nor
        // gradients are looked up.
        static SKColor ColorOf(XElement layer) => SKColor.Parse(layer.Attribute("stroke")!.Value);
    }

    void DrawPath(XElement element, Style style, float alpha)
    {
        var path = PathOf(element, style.EvenOdd);
        // Fill and stroke share this paint, so each sets its style and colour anew.
        using var paint = new SKPaint { IsAntialias = true };
        // With the stroke below, the fill covers its inner half and thin shapes keep their form.
        if (style.StrokeFirst) Stroke();
        if (style.Fill != "none")
        {
            paint.Style = SKPaintStyle.Fill;
            SetColor(paint, style.Fill, path, alpha, element);
            _canvas.DrawPath(path, paint);
        }
        if (!style.StrokeFirst) Stroke();

        void Stroke()
        {
            // Skia draws a hairline for a width of 0, where SVG draws nothing.
            if (style.Stroke == "none" || style.StrokeWidth <= 0) return;
            paint.Style = SKPaintStyle.Stroke;
            paint.StrokeWidth = style.StrokeWidth;
            paint.StrokeCap = style.Cap;
            paint.StrokeJoin = style.Join;
            using var dash = style.Dashes.Length == 0 ? null : SKPathEffect.CreateDash(style.Dashes, style.DashOffset);
            paint.PathEffect = dash;
            SetColor(paint, style.Stroke, path, alpha, element);
            _canvas.DrawPath(path, paint);
            // The effect is disposed at the end of this method, while the paint may still be used
            // for the fill.
            paint.PathEffect = null;
        }
    }

    void DrawMask(XElement mask)
    {
        // Turns brightness into alpha. DstIn then multiplies the layer below by it: white keeps
        // the content, black and unpainted parts remove it.
        using var toAlpha = SKColorFilter.CreateLumaColor();
        using var paint = new SKPaint { BlendMode = SKBlendMode.DstIn, ColorFilter = toAlpha };
        _canvas.SaveLayer(paint);
        // Set inside the mask's layer, so that the mask is empty outside the area and the content
        // there disappears. A clip around the layer would leave that content untouched.
        if (MaskArea(mask) is { } area) _canvas.ClipRect(area);
        // A mask doesn't inherit the style or opacity of the element that it is applied to.
        DrawChildren(mask, Style.Start, 1);
        _canvas.Restore();
    }

    // Most masks are a single white shape. Clipping to it has the same effect without two layers.
    SKPath? PlainMask(XElement mask)
    {
        // Null sends the caller to DrawMask, which can handle the general case.
        if (mask.Elements().ToArray() is not [var shape] || shape.Name != Svg + "path") return null;
        var style = Style.Start.With(shape);
        // Only full white keeps content unchanged. Any other colour, an outline or an opacity
        // would need real blending.
        if (style.Fill is not ("#fff" or "#ffffff") || style.Stroke != "none" || Number(shape, "opacity", 1) < 1) return null;
        if (shape.Attribute("transform") is not null || shape.Attribute("clip-path") is not null) return null;
        var path = PathOf(shape, style.EvenOdd);
        // Without an area, or if the shape lies within it, nothing has to be cut off.
        if (MaskArea(mask) is not { } area || area.Contains(path.TightBounds)) return path;
        using var inside = new SKPathBuilder();
        inside.AddRect(area);
        return path.Op(inside.Detach(), SKPathOp.Intersect);
    }

    /// <summary>
    /// Null means that the mask isn't limited to an area.
    /// </summary>
    static SKRect? MaskArea(XElement mask) => mask.Attribute("maskUnits")?.Value == "userSpaceOnUse"
        ? SKRect.Create(Number(mask, "x", 0), Number(mask, "y", 0), Number(mask, "width", 0), Number(mask, "height", 0))
        : null;

    /// <summary>
    /// Unites the shapes of a clip in the coordinates of the clipped element.
    /// </summary>
    SKPath ClipOf(XElement clip)
    {
        SKPath? all = null;
        foreach (var child in clip.Elements())
        {
            var shape = child.Name == Svg + "use" ? Reference(child, "href")! : child;
            if (shape.Name != Svg + "path") throw Error(shape, $"<{shape.Name.LocalName}> cannot clip");
            // The rule on the use comes before that of its target.
            var path = PathOf(shape, (child.Attribute("clip-rule") ?? shape.Attribute("clip-rule"))?.Value == "evenodd");
            // The target's own transform acts first, then that of the use.
            var matrix = child == shape ? MatrixOf(child) : MatrixOf(child).PreConcat(MatrixOf(shape));
            if (!matrix.IsIdentity)
            {
                // PathOf may return the shared path, and transforming that one would move the
                // shape everywhere else.
                path = new SKPath(path);
                path.Transform(matrix);
            }
            all = all is null ? path : all.Op(path, SKPathOp.Union);
        }
        // A clip without shapes hides everything.
        all ??= new SKPath();
        // A clip can be clipped itself. Then only the part that lies in both remains.
        return Reference(clip, "clip-path") is { } outer ? all.Op(ClipOf(outer), SKPathOp.Intersect) : all;
    }

    /// <summary>Counts the strokes and fills that an element draws, but stops as soon as there is more than one.</summary>
    int CountPaints(XElement element, Style style)
    {
        // The style must already include the element's own attributes. A path with fill and stroke
        // counts as 2 and so gets a layer when it is translucent, one with only a fill counts as
        // 1.
        if (element.Name == Svg + "path") return (style.Fill == "none" ? 0 : 1) + (style.Stroke == "none" ? 0 : 1);
        if (element.Name == Svg + "use") return Reference(element, "href") is { } target ? CountPaints(target, style.With(target)) : 0;
        if (element.Name != Svg + "g") return 0;
        var count = 0;
        foreach (var child in element.Elements())
        {
            count += CountPaints(child, style.With(child));
            if (count > 1) break;
        }
        return count;
    }

    /// <summary>
    /// Sets a plain colour or a gradient. The element is only needed for error messages.
    /// </summary>
    void SetColor(SKPaint paint, string value, SKPath path, float alpha, XElement element)
    {
        // The paint may still have the gradient of the fill or stroke before.
        paint.Shader = null;
        if (!value.StartsWith("url(#", StringComparison.Ordinal))
        {
            if (!SKColor.TryParse(value, out var color)) throw Error(element, $"\"{value}\" is not a colour");
            paint.Color = color.WithAlpha(Byte(alpha));
            return;
        }
        // With a shader, only the alpha of this colour has an effect.
        paint.Color = SKColors.Black.WithAlpha(Byte(alpha));
        // Cuts the id out of the value: url(#sky) becomes sky.
        var gradient = _byId.GetValueOrDefault(value[5..^1]) ?? throw Error(element, $"there is no element {value}");
        var stops = gradient.Elements(Svg + "stop").ToArray();
        var colors = stops.Select(stop => SKColor.Parse(stop.Attribute("stop-color")!.Value)
            .WithAlpha(Byte(Number(stop, "stop-opacity", 1)))).ToArray();
        var places = stops.Select(stop => Number(stop, "offset", 0)).ToArray();
        var matrix = SKMatrix.Identity;
        // By default, gradients are given in fractions of the shape's box. If that starts at x =
        // 10 and is 20 wide, .5 means 10 + .5 × 20 = 20.
        if (gradient.Attribute("gradientUnits")?.Value != "userSpaceOnUse")
        {
            var bounds = path.TightBounds;
            matrix = SKMatrix.CreateScaleTranslation(bounds.Width, bounds.Height, bounds.Left, bounds.Top);
        }
        // Without coordinates, a linear gradient runs from the left to the right edge, and a
        // radial one from the centre of the box.
        paint.Shader = gradient.Name == Svg + "linearGradient"
            ? SKShader.CreateLinearGradient(Point("x1", 0, "y1", 0), Point("x2", 1, "y2", 0), colors, places, SKShaderTileMode.Clamp, matrix)
            : SKShader.CreateRadialGradient(Point("cx", .5f, "cy", .5f), Number(gradient, "r", .5f), colors, places, SKShaderTileMode.Clamp, matrix);

        SKPoint Point(string x, float defaultX, string y, float defaultY) =>
            new(Number(gradient, x, defaultX), Number(gradient, y, defaultY));
    }

    // Returns the same object each time, so that the picture stores a shape only once, however often it is used.
    SKPath PathOf(XElement element, bool evenOdd)
    {
        if (!_paths.TryGetValue(element, out var path))
        {
            // An element without d gives an empty path, not an error.
            path = SKPath.ParseSvgPathData(element.Attribute("d")?.Value ?? "") ?? throw Error(element, "a path that cannot be read");
            _paths[element] = path;
        }
        var fill = evenOdd ? SKPathFillType.EvenOdd : SKPathFillType.Winding;
        // A request for the other fill rule gets a copy, because changing the shared path would
        // affect its other uses.
        return path.FillType == fill ? path : new SKPath(path) { FillType = fill };
    }

    /// <summary>
    /// Accepts both url(#a) and #a. Null means that the attribute is missing, while an unknown id
    /// is an error.
    /// </summary>
    XElement? Reference(XElement element, string attribute)
    {
        if (element.Attribute(attribute)?.Value is not { } value) return null;
        var id = value.StartsWith("url(#", StringComparison.Ordinal) ? value[5..^1] : value.TrimStart('#');
        return _byId.GetValueOrDefault(id) ?? throw Error(element, $"there is no element {value}");
    }

    void Transform(XElement element)
    {
        var matrix = MatrixOf(element);
        if (!matrix.IsIdentity) _canvas.Concat(matrix);
    }

    /// <summary>
    /// Transforms act from right to left, so each part goes in front. For "translate(10,0)
    /// scale(2)", x = 3 is first doubled to 6 and then moved to 16.
    /// </summary>
    static SKMatrix MatrixOf(XElement element)
    {
        var matrix = SKMatrix.Identity;
        foreach (var part in (element.Attribute("transform")?.Value ?? "").Split(')', StringSplitOptions.RemoveEmptyEntries))
        {
            var open = part.IndexOf('(');
            // Skips what is left after the last bracket, such as a space.
            if (open < 0) continue;
            var n = Numbers(part[(open + 1)..]);
            // Scale with one number applies to both axes, and rotate with three turns around a
            // point. SVG lists a matrix by columns but SKMatrix takes rows, hence the order 0, 2,
            // 4, 1, 3, 5.
            matrix = matrix.PreConcat(part[..open].Trim(' ', ',') switch
            {
                "translate" => SKMatrix.CreateTranslation(n[0], n.Length > 1 ? n[1] : 0),
                "scale" => SKMatrix.CreateScale(n[0], n.Length > 1 ? n[1] : n[0]),
                "rotate" => n.Length > 1 ? SKMatrix.CreateRotationDegrees(n[0], n[1], n[2]) : SKMatrix.CreateRotationDegrees(n[0]),
                "matrix" => new SKMatrix(n[0], n[2], n[4], n[1], n[3], n[5], 0, 0, 1),
                var other => throw Error(element, $"unknown transform {other}"),
            });
        }
        // The position of a use acts like a translation at the end of its transform list, so the
        // other transforms affect it too.
        if (element.Name == Svg + "use" && (element.Attribute("x") ?? element.Attribute("y")) is not null)
            matrix = matrix.PreConcat(SKMatrix.CreateTranslation(Number(element, "x", 0), Number(element, "y", 0)));
        return matrix;
    }

    /// <summary>
    /// Numbers must be separated by spaces or commas. Empty text gives an empty array.
    /// </summary>
    static float[] Numbers(string text) =>
        [.. text.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries).Select(word => float.Parse(word, CultureInfo.InvariantCulture))];

    /// <summary>
    /// The default replaces only a missing attribute. Text such as 50% or 2px is an error.
    /// </summary>
    static float Number(XElement element, string attribute, float otherwise)
    {
        if (element.Attribute(attribute)?.Value is not { } text) return otherwise;
        return float.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number
            : throw Error(element, $"{attribute}=\"{text}\" is not a number");
    }

    /// <summary>
    /// Limits alpha to 0 to 1 first, as the cast needs a value that fits a byte. An alpha of .5
    /// gives 128.
    /// </summary>
    static byte Byte(float alpha) => (byte)MathF.Round(Math.Clamp(alpha, 0, 1) * 255);

    static InvalidDataException Error(XElement element, string what) => new($"({((IXmlLineInfo)element).LineNumber}): {what}");

    /// <summary>The attributes that elements inherit.</summary>
    readonly record struct Style(string Fill, string Stroke, float StrokeWidth, SKStrokeCap Cap, SKStrokeJoin Join, float[] Dashes,
        float DashOffset, bool EvenOdd, bool StrokeFirst)
    {
        /// <summary>
        /// The initial values of SVG: black fill, no stroke. Drawings and masks both start from
        /// them.
        /// </summary>
        public static readonly Style Start = new("#000", "none", 1, SKStrokeCap.Butt, SKStrokeJoin.Miter, [], 0, false, false);

        /// <summary>
        /// Returns a copy in which the element's attributes replace inherited ones, so siblings
        /// don't affect each other. Opacity isn't part of it, because it multiplies instead of
        /// being replaced.
        /// </summary>
        public Style With(XElement element)
        {
            var style = this;
            foreach (var attribute in element.Attributes())
            {
                var value = attribute.Value;
                style = attribute.Name.LocalName switch
                {
                    "fill" => style with { Fill = value },
                    "stroke" => style with { Stroke = value },
                    "stroke-width" => style with { StrokeWidth = Number(element, "stroke-width", 1) },
                    "stroke-linecap" => style with { Cap = Enum.Parse<SKStrokeCap>(value, ignoreCase: true) },
                    "stroke-linejoin" => style with { Join = Enum.Parse<SKStrokeJoin>(value, ignoreCase: true) },
                    "stroke-dasharray" => style with { Dashes = Dashed(Numbers(value)) },
                    "stroke-dashoffset" => style with { DashOffset = Number(element, "stroke-dashoffset", 0) },
                    "fill-rule" => style with { EvenOdd = value == "evenodd" },
                    "paint-order" => style with { StrokeFirst = value.StartsWith("stroke", StringComparison.Ordinal) },
                    _ => style,
                };
            }
            return style;
        }

        // In SVG, an odd number of lengths is repeated, so that dashes and gaps alternate.
        static float[] Dashed(float[] lengths) => lengths.Length % 2 == 0 ? lengths : [.. lengths, .. lengths];
    }
}
