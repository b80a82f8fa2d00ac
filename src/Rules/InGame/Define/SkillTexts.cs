using System.Globalization;
using System.Text.RegularExpressions;

namespace Ostra.InGame.Define.Parameter;

/// <summary>Skills are described in short lines that fit beside the board.</summary>
public static partial class SkillTexts
{
    /// <summary>For a wide place, which breaks the lines itself, though not before the marks that French sets apart.</summary>
    public static string Unbroken(this string text) =>
        BreakBetweenSigns().Replace(LooseBlank().Replace(text, " "), "").Replace('\n', ' ');

    [GeneratedRegex("\u00A0(?![%?!:;»])")]
    private static partial Regex LooseBlank();

    /// <summary>Chinese has no blanks, but beside numbers.</summary>
    [GeneratedRegex("(?<=\\p{IsCJKUnifiedIdeographs})\n(?=\\p{IsCJKUnifiedIdeographs})")]
    private static partial Regex BreakBetweenSigns();

    /// <summary>What is filled in, as a colour, may stand first and is written for the middle.</summary>
    public static string AsSentence(this string text) =>
        text.Length == 0 ? text : char.ToUpper(text[0], CultureInfo.CurrentCulture) + text[1..];
}
