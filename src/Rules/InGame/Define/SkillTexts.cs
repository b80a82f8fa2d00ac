using System.Globalization;
using System.Text.RegularExpressions;

namespace Ostra.InGame.Define.Parameter;

/// <summary>Adapts the descriptions of skills, which are written in short lines to fit beside the board.</summary>
public static partial class SkillTexts
{
    /// <summary>Joins the lines, so that a wide label can wrap them itself, but not before the punctuation marks that French sets off with a space.</summary>
    public static string JoinLines(this string text) =>
        BreakBetweenSigns().Replace(LooseBlank().Replace(text, " "), "").Replace('\n', ' ');

    [GeneratedRegex("\u00A0(?![%?!:;»])")]
    private static partial Regex LooseBlank();

    /// <summary>Matches line breaks between Chinese characters. They aren't replaced by spaces, as Chinese only has spaces beside numbers.</summary>
    [GeneratedRegex("(?<=\\p{IsCJKUnifiedIdeographs})\n(?=\\p{IsCJKUnifiedIdeographs})")]
    private static partial Regex BreakBetweenSigns();

    /// <summary>Capitalises the first letter. Words that are filled in, such as colours, are in lower case, and can come first.</summary>
    public static string AsSentence(this string text) =>
        text.Length == 0 ? text : char.ToUpper(text[0], CultureInfo.CurrentCulture) + text[1..];
}
