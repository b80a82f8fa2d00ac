using System.Globalization;

namespace Ostra;

/// <summary>Parses enum members in stored texts: exact names or numbers, even numbers that have no name yet.</summary>
public static class EnumText
{
    public static bool TryParse<T>(string text, out T value) where T : struct, Enum
    {
        var word = text.Trim();
        // Enum.TryParse would also accept a list of names.
        if (!word.Contains(',') && Enum.TryParse(word, out value)) return true;
        value = default;
        return false;
    }

    /// <exception cref="ArgumentException">The text is neither a name nor a number.</exception>
    public static T Parse<T>(string text) where T : struct, Enum =>
        TryParse<T>(text, out var value) ? value : throw new ArgumentException($"\"{text}\" is not a valid {typeof(T).Name}");

    public static bool TryParseDefined<T>(string text, out T value) where T : struct, Enum =>
        TryParse(text, out value) && Enum.IsDefined(value);

    public static string Number<T>(T value) where T : struct, Enum =>
        Convert.ToInt64(value, CultureInfo.InvariantCulture).ToString(CultureInfo.InvariantCulture);
}
