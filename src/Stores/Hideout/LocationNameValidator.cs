using System.Globalization;

namespace Ostra.Stores;

public enum LocationNameValidation { Success = 0, Empty = 1, TooLong = 2, InvalidWord = 3 }

/// <summary>
/// Names of hideouts are short and without signs: others read them too. Those that the game gives itself may have a blank.
/// </summary>
public static class LocationNameValidator
{
    public const int MaxLength = 10;
    const string Separators = "-_\r\n\t \u3000.:;/\"'><";

    public static LocationNameValidation Validate(string? name)
    {
        if (string.IsNullOrEmpty(name)) return LocationNameValidation.Empty;
        if (HideoutLocateApi.IsFirstName(name)) return LocationNameValidation.Success;
        if (name.Any(IsForbidden)
            || DataContainers.Instance.Outgame.NgWordList.OrEmpty()
                .Any(row => row.Word != "" && name.Contains(row.Word, StringComparison.Ordinal)))
            return LocationNameValidation.InvalidWord;
        return name.Length > MaxLength ? LocationNameValidation.TooLong : LocationNameValidation.Success;
    }

    static bool IsForbidden(char letter) => Separators.Contains(letter) || char.GetUnicodeCategory(letter)
        is UnicodeCategory.Surrogate or UnicodeCategory.NonSpacingMark or UnicodeCategory.SpacingCombiningMark or UnicodeCategory.EnclosingMark;
}
