using System.Globalization;

namespace Ostra;

public enum NameValidationResult { Ok = 0, NoName = 1, OverMaxLetters = 2, NgWord = 3 }

/// <summary>Cleans and validates the name that a player types.</summary>
public static class TextInputSanitizer
{
    // Includes invisible characters: the ideographic space, the Hangul fillers and the empty Braille pattern.
    // Format characters, such as those that change the writing direction, are recognised by their category.
    const string Removed = "-_\r\n .:;/\"'\u3000\u115F\u1160\u3164\uFFA0\u2800<>";

    public static string Sanitize(string text) => string.Concat(text.Where(Keeps)).Trim();

    /// <summary>Whether a name can contain this character. Input fields reject the others, so that they show the name as it will be.</summary>
    public static bool Keeps(char letter) => !Removed.Contains(letter) && char.GetUnicodeCategory(letter) is not
        (UnicodeCategory.Format or UnicodeCategory.Surrogate or UnicodeCategory.NonSpacingMark or UnicodeCategory.SpacingCombiningMark
            or UnicodeCategory.EnclosingMark);

    public static NameValidationResult Validate(string text)
    {
        if (text.Length == 0) return NameValidationResult.NoName;
        if (text.Length > AccountAPI.GetUserNameMaxLetterCount()) return NameValidationResult.OverMaxLetters;
        var isForbidden = DataContainers.Instance.Outgame.NgWordList.OrEmpty().Any(row => row.Word == text);
        return isForbidden ? NameValidationResult.NgWord : NameValidationResult.Ok;
    }
}
