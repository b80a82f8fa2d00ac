using System.Globalization;

namespace Ostra;

public enum NameValidationResult { Ok = 0, NoName = 1, OverMaxLetters = 2, NgWord = 3 }

/// <summary>The name that a player types.</summary>
public static class TextInputSanitizer
{
    // With the blanks that look like nothing at all: ideographic space, the Hangul fillers and empty Braille. Letters that only
    // steer others, such as those that turn the writing round, go by their kind.
    const string Removed = "-_\r\n .:;/\"'\u3000\u115F\u1160\u3164\uFFA0\u2800<>";

    public static string Sanitize(string text) => string.Concat(text.Where(Keeps)).Trim();

    /// <summary>Whether a name may have this letter: a field that takes no other shows the name as it will be.</summary>
    public static bool Keeps(char letter) => !Removed.Contains(letter) && char.GetUnicodeCategory(letter) is not
        (UnicodeCategory.Format or UnicodeCategory.Surrogate or UnicodeCategory.NonSpacingMark or UnicodeCategory.SpacingCombiningMark
            or UnicodeCategory.EnclosingMark);

    public static NameValidationResult Validate(string text) =>
        text.Length == 0 ? NameValidationResult.NoName
        : text.Length > AccountAPI.GetUserNameMaxLetterCount() ? NameValidationResult.OverMaxLetters
        : DataContainers.Instance.Outgame.NgWordList.OrEmpty().Any(row => row.Word == text) ? NameValidationResult.NgWord
        : NameValidationResult.Ok;
}
