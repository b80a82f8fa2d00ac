using System.Globalization;
using SkiaSharp;

namespace Packer;

/// <summary>
/// Creates a font from letters that are drawn as strokes, such as "Sign Painter". Their baseline is at 0, and they are measured
/// from the middle of the brush. The weight doesn't change the width of a letter, so that a thin line fits into a broad one.
/// </summary>
static class FontMaker
{
    /// <summary>The font size in the units of the drawings. With it, capitals are as high as in the game's other fonts.</summary>
    const float DrawnFontSize = 189;

    /// <summary>Also in the units of the drawings.</summary>
    const float BroadestBrush = 26, LetterGap = 30;

    const int UnitsPerEm = 2048, BoldWeight = 700;

    /// <param name="weight">The width of the brush.</param>
    public static byte[] Make(string name, IEnumerable<(int Letter, float Width, string Strokes)> letters, float weight)
    {
        var drawn = letters.OrderBy(letter => letter.Letter).ToArray();
        // The first glyph is shown for missing letters.
        Glyph[] glyphs = [new([], 0), .. drawn.Select(letter => Draw(letter.Width, letter.Strokes, weight))];
        var outlines = new MemoryStream();
        var offsets = new MemoryStream();
        foreach (var glyph in glyphs)
        {
            FontFile.Write(offsets, (int)outlines.Length, 4);
            glyph.Write(outlines);
        }
        FontFile.Write(offsets, (int)outlines.Length, 4);
        var points = glyphs.SelectMany(glyph => glyph.Points).ToArray();
        int[] bounds = [points.Min(point => point.X), points.Min(point => point.Y), points.Max(point => point.X), points.Max(point => point.Y)];
        var low = bounds[1];
        var high = bounds[3];
        var widest = glyphs.Max(glyph => glyph.Advance);
        return FontFile.Join(0x00010000, [
            ("OS/2", FontFile.Numbers(2, [0, UnitsPerEm / 2, BoldWeight, 5, .. new int[27], 0x20, drawn[0].Letter, drawn[^1].Letter, high, low, 0, high, -low])),
            ("cmap", FontFile.WriteCharacterMap(drawn.Select((letter, i) => (letter.Letter, (ushort)(i + 1))))),
            ("glyf", outlines.ToArray()),
            ("head", FontFile.Numbers(2, [1, 0, 1, 0, 0, 0, 0x5f0f, 0x3cf5, 0, UnitsPerEm, .. new int[8], .. bounds, 1, 8, 2, 1, 0])),
            ("hhea", FontFile.Numbers(2, [1, 0, high, low, 0, widest, 0, 0, widest, 1, .. new int[7], glyphs.Length])),
            ("hmtx", FontFile.Numbers(2, [.. glyphs.SelectMany(glyph => (int[])[glyph.Advance, glyph.Left])])),
            ("loca", offsets.ToArray()),
            ("maxp", FontFile.Numbers(2,
            [
                1, 0, glyphs.Length, glyphs.Max(glyph => glyph.Points.Count()), glyphs.Max(glyph => glyph.Outlines.Count),
                0, 0, 2, .. new int[8],
            ])),
            ("name", FontFile.WriteName(name, "Bold")),
            ("post", FontFile.Numbers(2, [3, .. new int[15]])),
        ]);
    }

    static Glyph Draw(float width, string strokes, float weight)
    {
        const float Scale = UnitsPerEm / DrawnFontSize;
        using var brush = new SKPaint { Style = SKPaintStyle.Stroke, StrokeWidth = weight, StrokeCap = SKStrokeCap.Round, StrokeJoin = SKStrokeJoin.Round };
        using var line = SKPath.ParseSvgPathData(strokes);
        using var painted = brush.GetFillPath(line, SKMatrix.CreateScale(Scale, Scale));
        using var outline = painted?.Simplify()?.ToWinding();
        return new(outline is null ? [] : [.. Outlines(outline, ToFontUnits)], (int)MathF.Round((width + LetterGap) * Scale));

        static (int X, int Y) ToFontUnits(SKPoint point) =>
            ((int)MathF.Round((point.X + LetterGap / 2) * Scale), (int)MathF.Round((BroadestBrush / 2 - point.Y) * Scale));
    }

    /// <summary>Converts a path to closed outlines. Points that aren't on the line are control points of curves.</summary>
    static IEnumerable<List<(int X, int Y, bool IsOn)>> Outlines(SKPath path, Func<SKPoint, (int X, int Y)> toFontUnits)
    {
        var outline = new List<(int X, int Y, bool IsOn)>();
        using var steps = path.CreateRawIterator();
        var points = new SKPoint[4];
        while (steps.Next(points) is var step && step != SKPathVerb.Done)
        {
            switch (step)
            {
                case SKPathVerb.Move: Add(points[0], true); break;
                case SKPathVerb.Line: Add(points[1], true); break;
                case SKPathVerb.Quad: AddCurve(points); break;
                case SKPathVerb.Conic:
                    var curves = SKPath.ConvertConicToQuads(points[0], points[1], points[2], steps.ConicWeight(), 1);
                    for (var i = 0; i + 2 < curves.Length; i += 2) AddCurve(curves.AsSpan(i));
                    break;
                case SKPathVerb.Close:
                    if (outline.Count > 2) yield return outline;
                    outline = [];
                    break;
                default: throw new InvalidDataException(string.Create(CultureInfo.InvariantCulture, $"a letter contains an unsupported {step}"));
            }
        }

        void AddCurve(ReadOnlySpan<SKPoint> curve)
        {
            Add(curve[1], false);
            Add(curve[2], true);
        }

        void Add(SKPoint point, bool isOn)
        {
            var (x, y) = toFontUnits(point);
            if (isOn && outline is [.., var last] && last.X == x && last.Y == y) return;
            outline.Add((x, y, isOn));
        }
    }

    sealed record Glyph(IReadOnlyList<List<(int X, int Y, bool IsOn)>> Outlines, int Advance)
    {
        public IEnumerable<(int X, int Y, bool IsOn)> Points => Outlines.SelectMany(outline => outline);
        public int Left => Points.Select(point => point.X).DefaultIfEmpty().Min();

        public void Write(Stream stream)
        {
            if (Outlines.Count == 0) return;
            var points = Points.ToArray();
            stream.Write(FontFile.Numbers(2, [Outlines.Count, Left, points.Min(point => point.Y), points.Max(point => point.X), points.Max(point => point.Y)]));
            var end = -1;
            foreach (var outline in Outlines)
            {
                end += outline.Count;
                FontFile.Write(stream, end, 2);
            }
            FontFile.Write(stream, 0, 2);
            foreach (var point in points) stream.WriteByte(point.IsOn ? (byte)1 : (byte)0);
            WriteSteps(points.Select(point => point.X));
            WriteSteps(points.Select(point => point.Y));
            while (stream.Length % 4 != 0) stream.WriteByte(0);

            // Coordinates are relative to the previous point.
            void WriteSteps(IEnumerable<int> coordinates)
            {
                var previous = 0;
                foreach (var coordinate in coordinates)
                {
                    FontFile.Write(stream, coordinate - previous, 2);
                    previous = coordinate;
                }
            }
        }
    }
}
