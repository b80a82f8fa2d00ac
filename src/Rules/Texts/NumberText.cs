using System.Globalization;

namespace Ostra;

/// <summary>Parses numbers in columns and links that can also hold other texts.</summary>
public static class NumberText
{
    /// <exception cref="FormatException">The text is not a number.</exception>
    public static int Int(string text) => int.Parse(text, CultureInfo.InvariantCulture);

    /// <inheritdoc cref="Int"/>
    public static float Real(string text) => float.Parse(text, CultureInfo.InvariantCulture);

    /// <summary>Returns 0 if the text is null or not a whole number.</summary>
    public static int OrZero(string? text) => int.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : 0;
}
