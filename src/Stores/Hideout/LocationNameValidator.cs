using System.Globalization;

namespace Ostra.Stores;

public enum LocationNameValidation { Success = 0, Empty = 1, TooLong = 2, InvalidWord = 3 }

/// <summary>
/// Checks the name of a hideout. It must be short; spaces, emoji, forbidden words and
/// some punctuation aren't allowed. Only the game's default names may contain a space.
/// </summary>
public static class LocationNameValidator
{
    public const int MaxLength = 10;
    const string Separators = "-_\r\n\t \u3000.:;/\"'><";

    public static LocationNameValidation Validate(string? name)
    {
        if (string.IsNullOrEmpty(name)) return LocationNameValidation.Empty;
        if (HideoutLocateApi.IsFirstName(name)) return LocationNameValidation.Success;
        if (name.Any(IsForbidden) || HasForbiddenWord(name)) return LocationNameValidation.InvalidWord;
        return name.Length > MaxLength ? LocationNameValidation.TooLong : LocationNameValidation.Success;
    }

    static bool HasForbiddenWord(string name) => DataContainers.Instance.Outgame.NgWordList.OrEmpty()
        .Any(row => row.Word != "" && name.Contains(row.Word, StringComparison.Ordinal));

    static bool IsForbidden(char letter) => Separators.Contains(letter) || char.GetUnicodeCategory(letter)
        is UnicodeCategory.Surrogate or UnicodeCategory.NonSpacingMark or UnicodeCategory.SpacingCombiningMark or UnicodeCategory.EnclosingMark;
}
