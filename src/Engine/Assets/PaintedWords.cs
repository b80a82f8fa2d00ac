using SkiaSharp;

namespace Engine;

/// <summary>
/// Words on a picture. The pictures speak English; other languages write the same words in the same place, in the style "painted".
/// </summary>
/// <param name="Place">Around the capitals, seen by <paramref name="Turn"/>.</param>
/// <param name="Turn">To the picture's pixels.</param>
/// <param name="Side">The letters' lower side.</param>
/// <param name="Texts">By the language's code.</param>
public sealed record PaintedWords(SKRect Place, SKMatrix Turn, Color Side, IReadOnlyDictionary<string, string> Texts)
{
    const string Style = "painted";

    // Capitals are so high in a letter's size, and so are Korean and Chinese letters.
    const float Capital = .72f, Square = .9f;

    /// <summary>Pixels of the picture.</summary>
    const float Small = 32;

    const char FirstSquare = '\u2e80';

    /// <summary>The picture with its words in this language.</summary>
    public static SKPicture Write(SKPicture bare, IEnumerable<PaintedWords> words, string language)
    {
        using var recorder = new SKPictureRecorder();
        var canvas = recorder.BeginRecording(bare.CullRect);
        canvas.DrawPicture(bare);
        foreach (var word in words) word.Write(canvas, language);
        return recorder.EndRecording();
    }

    void Write(SKCanvas canvas, string language)
    {
        var style = Styles.Find<TextStyle>(Style) ?? new TextStyle();
        var isSquare = Texts[language].Any(letter => letter >= FirstSquare);
        // In small letters the lower side would fill the gaps between so many strokes.
        var edge = isSquare && Place.Height < Small ? default : style.Edge with { Color = Side };
        var layout = TextLayout.Of(Texts[language], style with { Edge = edge }, float.PositiveInfinity, 0, Align.Center, Overflow.Grow);
        var height = style.Px * (isSquare ? Square : Capital);
        var scale = MathF.Min(Place.Height / height, Place.Width / layout.Width);
        canvas.Save();
        canvas.Concat(Turn);
        canvas.Translate(Place.MidX - layout.Width * scale / 2, Place.MidY - layout.Height * scale / 2);
        canvas.Scale(scale);
        new TextDrawing(layout, style.Color, style.Rim).Paint(canvas);
        canvas.Restore();
    }
}
