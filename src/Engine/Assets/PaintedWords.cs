using SkiaSharp;

namespace Engine;

/// <summary>
/// Text that is painted on a picture, in English. For other languages it is replaced in the
/// same place, in the same lettering or, if that lacks letters, in the style "painted".
/// </summary>
/// <param name="Place">The rectangle around the letters and their rim, without descenders, before <paramref name="Transform"/> is applied.</param>
/// <param name="Transform">Transforms <paramref name="Place"/> to the picture's pixels.</param>
/// <param name="Side">The colour of the letters' lower side.</param>
/// <param name="Light">The colour of the highlights inside the letters.</param>
/// <param name="Texts">The translations, by language code. English isn't included.</param>
public sealed record PaintedWords(SKRect Place, SKMatrix Transform, Color Side, Color Light, IReadOnlyDictionary<string, string> Texts)
{
    const string StyleName = "painted";

    // The height of capitals, and of Korean and Chinese letters with their thick rim, as a fraction of the letter size.
    const float CapitalHeightRatio = .72f, CjkHeightRatio = 1.05f;

    /// <summary>Letters that are lower than this, in pixels of the picture, count as small.</summary>
    const float SmallLetterPixels = 32;

    const char FirstCjkLetter = '\u2e80';

    /// <summary>
    /// Returns the picture with its text in this language. The text is laid out at once; the picture itself can be created later, on any thread.
    /// </summary>
    public static Lazy<SKPicture> Write(Func<SKPicture> withoutWords, IEnumerable<PaintedWords> words, string language)
    {
        var written = words.Select(word => word.LayOut(language)).ToArray();
        return new(() =>
        {
            var picture = withoutWords();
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

    (TextDrawing Drawing, SKMatrix Place) LayOut(string language)
    {
        var plain = Styles.Find<TextStyle>(StyleName) ?? new TextStyle();
        var style = Lettering.For(Texts[language], plain.Px) ?? plain;
        var isCjk = Texts[language].Any(letter => letter >= FirstCjkLetter);
        if (style.Light.Color.Alpha > 0) style = style with { Light = style.Light with { Color = Light } };
        var edge = style.Edge with { Color = isCjk ? Light : Side };
        // In small Korean and Chinese letters, the lower side would fill the gaps between the many strokes.
        if (isCjk && Place.Height < SmallLetterPixels) edge = default;
        var layout = TextLayout.Of(Texts[language], style with { Edge = edge }, float.PositiveInfinity, 0, Align.Center, Overflow.Grow);
        var height = style.Px * (isCjk ? CjkHeightRatio : CapitalHeightRatio);
        var scale = MathF.Min(Place.Height / height, Place.Width / layout.Width);
        var toMiddle = SKMatrix.CreateTranslation(Place.MidX - layout.Width * scale / 2, Place.MidY - layout.Height * scale / 2);
        var place = Transform.PreConcat(toMiddle).PreConcat(SKMatrix.CreateScale(scale, scale));
        return (new(layout, style.Color, style.Rim), place);
    }
}
