using System.Globalization;
using System.IO.Enumeration;
using System.Numerics;

namespace Packer.Art;

/// <summary>The pivots of images whose pivot isn't their centre: feet, faces, corners of furniture.</summary>
sealed class Pivots
{
    readonly List<(string Pattern, string X, string Y)> _rows = [];

    public static Pivots Read(ContentFile table)
    {
        var pivots = new Pivots();
        foreach (var row in table.ReadTable()) pivots._rows.Add((row["pictures"], row["x"], row["y"]));
        return pivots;
    }

    /// <summary>Returns the pivot relative to the lower left corner, or null for the centre. The first matching row counts.</summary>
    public Vector2? Of(string path, Vector2 size)
    {
        foreach (var (pattern, x, y) in _rows)
            if (FileSystemName.MatchesSimpleExpression(pattern, path, ignoreCase: false))
                return x.Length == 0 ? null : new Vector2(Number(x, size.X), size.Y - Number(y, size.Y));
        return null;
    }

    // A negative number counts from the far side.
    static float Number(string text, float length)
    {
        var number = float.Parse(text, CultureInfo.InvariantCulture);
        return text.StartsWith('-') ? length + number : number;
    }
}
