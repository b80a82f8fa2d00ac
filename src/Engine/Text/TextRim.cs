using System.Diagnostics.CodeAnalysis;

namespace Engine;

/// <summary>
/// A wider copy of the letters, drawn behind them in one colour: it shows as an outline. With a drop it reaches that much
/// further down, which makes the letters look solid. Templates write it as "width colour drop", such as "6 EMBER 1".
/// </summary>
public readonly record struct TextRim(float Width, Color Color, float Drop = 0) : IParsable<TextRim>
{
    public static TextRim Parse(string text, IFormatProvider? provider) =>
        TryParse(text, provider, out var rim) ? rim : throw new FormatException($"\"{text}\" is no rim");

    public static bool TryParse([NotNullWhen(true)] string? text, IFormatProvider? provider, out TextRim rim)
    {
        rim = default;
        var words = (text ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var drop = 0f;
        if (words.Length is not (2 or 3) || !ValueParser.TryParseNumber(words[0], out var width)) return false;
        if (Styles.Color(words[1]) is not { } color) return false;
        if (words.Length == 3 && !ValueParser.TryParseNumber(words[2], out drop)) return false;
        rim = new(width, color, drop);
        return true;
    }
}
