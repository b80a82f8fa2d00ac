using System.Globalization;

namespace Ostra;

/// <summary>Formats numbers and texts for labels.</summary>
public static class TextFormat
{
    /// <summary>Whether the character is Chinese, Japanese or Korean, and so about twice as wide as a Latin letter.</summary>
    public static bool IsWideCharacter(char letter) =>
        letter is >= '\u1100' and <= '\u115F' or >= '\u2E80' and <= '\u9FFF' or >= '\uAC00' and <= '\uD7AF'
            or >= '\uF900' and <= '\uFAFF' or >= '\uFE30' and <= '\uFE4F';

    /// <summary>Cuts the text off at the maximum width and appends three dots, whose own width isn't counted.</summary>
    public static string FitToWidth(string text, int maximum, float wideWidth, float otherWidth)
    {
        var width = 0f;
        for (var i = 0; i < text.Length; i++)
        {
            width += IsWideCharacter(text[i]) ? wideWidth : otherWidth;
            if (width > maximum) return text[..i] + "...";
        }
        return text;
    }

    public static string FormatNumber(long number) => number.ToString("#,0", CultureInfo.CurrentCulture);

    /// <summary>Uses the decimal separator of the player's language.</summary>
    public static string FormatDecimal(float number, string format) =>
        number.ToString(format, CultureInfo.GetCultureInfo(TextTables.Language.Code()));

    /// <summary>Localized, because French has a space before the percent sign.</summary>
    public static string Percent(string number) => LocalizedText.Format("text-format-percent", number);

    public static string Level(int level) => LocalizedText.Format("text-format-level", level);
    public static string Level(int level, int highest) => $"{Level(level)}/{highest}";

    /// <exception cref="FormatException">A part is no number.</exception>
    public static List<int> ParseIntList(string text) => [.. text.Split(',').Select(part => int.Parse(part, CultureInfo.InvariantCulture))];

    /// <summary>Returns the name of a thing for use in the middle of a sentence: with a lower-case first letter.</summary>
    public static string InSentence(string name) => name.Length == 0 ? name : char.ToLower(name[0], CultureInfo.CurrentCulture) + name[1..];

    public static string ToNonBreakingSpaces(string text) => text.Replace(' ', '\u00A0');
}
