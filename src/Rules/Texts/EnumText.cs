using System.Globalization;

namespace Ostra;

/// <summary>Members as stored texts name them: by their exact name or by a number, also one that has no name yet.</summary>
public static class EnumText
{
    public static bool TryParse<T>(string text, out T value) where T : struct, Enum
    {
        var word = text.Trim();
        // The platform also takes lists of names, which no stored text has.
        if (!word.Contains(',') && Enum.TryParse(word, out value)) return true;
        value = default;
        return false;
    }

    /// <exception cref="ArgumentException">It is neither.</exception>
    public static T Parse<T>(string text) where T : struct, Enum =>
        TryParse<T>(text, out var value) ? value : throw new ArgumentException($"\"{text}\" is no {typeof(T).Name}");

    public static bool TryParseDefined<T>(string text, out T value) where T : struct, Enum =>
        TryParse(text, out value) && Enum.IsDefined(value);

    public static string Number<T>(T value) where T : struct, Enum =>
        Convert.ToInt64(value, CultureInfo.InvariantCulture).ToString(CultureInfo.InvariantCulture);
}
