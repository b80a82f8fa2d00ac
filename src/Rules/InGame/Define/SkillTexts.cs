using System.Globalization;

namespace Ostra.InGame.Define.Parameter;

/// <summary>Skills are described in short lines that fit beside the board.</summary>
public static class SkillTexts
{
    /// <summary>For a wide place, which breaks the lines itself.</summary>
    public static string Unbroken(this string text) =>
        text.Replace('\u00A0', ' ').Replace("\n", Tables.Language == Language.TraditionalChinese ? "" : " ", StringComparison.Ordinal);

    /// <summary>What is filled in, as a colour, may stand first and is written for the middle.</summary>
    public static string AsSentence(this string text) => text.Length == 0 ? text : char.ToUpper(text[0], CultureInfo.CurrentCulture) + text[1..];
}
