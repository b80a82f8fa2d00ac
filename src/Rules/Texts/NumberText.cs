using System.Globalization;

namespace Ostra;

/// <summary>Numbers in columns and links that may also hold something else.</summary>
public static class NumberText
{
    /// <exception cref="FormatException">It holds something else.</exception>
    public static int Int(string text) => int.Parse(text, CultureInfo.InvariantCulture);

    /// <inheritdoc cref="Int"/>
    public static float Real(string text) => float.Parse(text, CultureInfo.InvariantCulture);

    /// <summary>0 for no text, and for one that is no whole number.</summary>
    public static int OrZero(string? text) => int.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : 0;
}
