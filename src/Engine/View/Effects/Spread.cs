/*
 * Gives particle settings their range: a float converts to equal ends, text is parsed into one or
 * two numbers, and Particles rolls a value from it for each new particle.
 */
using System.Diagnostics.CodeAnalysis;

namespace Engine;

/// <summary>A fixed number, or a random one between two: ".4" or ".4 .8".</summary>
public readonly record struct Spread(float Min, float Max) : IParsable<Spread>
{
    public static implicit operator Spread(float value) => new(value, value);

    public static Spread Parse(string text, IFormatProvider? provider) =>
        TryParse(text, provider, out var spread) ? spread : throw new FormatException($"\"{text}\" is neither a number nor two numbers");

    public static bool TryParse([NotNullWhen(true)] string? text, IFormatProvider? provider, out Spread spread)
    {
        spread = default;
        var words = (text ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries);
        // For a single word, words[^1] is words[0], so ".4" gives .4 to .4. Null or blank text has
        // no words and fails.
        if (words.Length is not (1 or 2) || !ValueParser.TryParseNumber(words[0], out var min) || !ValueParser.TryParseNumber(words[^1], out var max)) return false;
        spread = new(min, max);
        return true;
    }

    /// <summary>
    /// Equal ends return at once, without using up a random number.
    /// </summary>
    internal float Roll(Dice dice) => Min == Max ? Min : dice.Range(Min, Max);
}
