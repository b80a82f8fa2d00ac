using SkiaSharp;

namespace Engine;

/// <summary>
/// Words on a picture. The pictures speak English; other languages write the same words in the same place, in the same hand or, where
/// its alphabet lacks letters, in the style "painted".
/// </summary>
/// <param name="Place">Around the capitals, seen by <paramref name="Turn"/>.</param>
/// <param name="Turn">To the picture's pixels.</param>
/// <param name="Side">The letters' lower side.</param>
/// <param name="Light">The line within them.</param>
/// <param name="Texts">By the language's code.</param>
public sealed record PaintedWords(SKRect Place, SKMatrix Turn, Color Side, Color Light, IReadOnlyDictionary<string, string> Texts)
{
    const string Style = "painted";

    // Capitals are so high in a letter's size, and so are Korean and Chinese letters with their thick rim.
    const float Capital = .72f, Square = 1.05f;

    /// <summary>Pixels of the picture.</summary>
    const float Small = 32;

    const char FirstSquare = '\u2e80';

    /// <summary>
    /// The picture with its words in this language. They are laid out now; the picture may be wanted on any thread, and several at once.
    /// </summary>
    public static Lazy<SKPicture> Write(Func<SKPicture> bare, IEnumerable<PaintedWords> words, string language)
    {
        var written = words.Select(word => word.Lay(language)).ToArray();
        return new(() =>
        {
            var picture = bare();
            using var recorder = new SKPictureRecorder();
            var canvas = recorder.BeginRecording(picture.CullRect);
            canvas.DrawPicture(picture);
            foreach (var (drawing, place) in written)
            {
                canvas.Save();
                canvas.Concat(place);
                drawing.Paint(canvas);
                canvas.Restore();
            }
            return recorder.EndRecording();
        });
    }

    (TextDrawing Drawing, SKMatrix Place) Lay(string language)
    {
        var plain = Styles.Find<TextStyle>(Style) ?? new TextStyle();
        var style = Lettering.For(Texts[language], plain.Px) ?? plain;
        var isSquare = Texts[language].Any(letter => letter >= FirstSquare);
        if (style.Light.Color.Alpha > 0) style = style with { Light = style.Light with { Color = Light } };
        // In small letters the lower side would fill the gaps between so many strokes.
        var edge = isSquare && Place.Height < Small ? default : style.Edge with { Color = isSquare ? Light : Side };
        var layout = TextLayout.Of(Texts[language], style with { Edge = edge }, float.PositiveInfinity, 0, Align.Center, Overflow.Grow);
        var height = style.Px * (isSquare ? Square : Capital);
        var scale = MathF.Min(Place.Height / height, Place.Width / layout.Width);
        var place = Turn.PreConcat(SKMatrix.CreateTranslation(Place.MidX - layout.Width * scale / 2, Place.MidY - layout.Height * scale / 2))
            .PreConcat(SKMatrix.CreateScale(scale, scale));
        return (new(layout, style.Color, style.Rim), place);
    }
}
