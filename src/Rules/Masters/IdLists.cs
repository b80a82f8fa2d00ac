using System.Globalization;

namespace Ostra;

/// <summary>Master columns that hold several ids, with commas between them.</summary>
public static class IdLists
{
    /// <exception cref="FormatException">One of the parts is not a number.</exception>
    public static int[] Parse(string? text) =>
        string.IsNullOrEmpty(text) ? [] : [.. text.Split(',').Select(id => int.Parse(id, NumberStyles.Integer, CultureInfo.InvariantCulture))];
}
