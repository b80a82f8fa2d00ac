using System.Globalization;

namespace Ostra;

/// <summary>Numbers in columns and links that may also hold something else.</summary>
public static class NumberText
{
    /// <summary>0 for no text, and for one that is no whole number.</summary>
    public static int OrZero(string? text) => int.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : 0;
}
