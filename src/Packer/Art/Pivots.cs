using System.Globalization;
using System.IO.Enumeration;
using System.Numerics;

namespace Packer.Art;

/// <summary>The points on which pictures stand where that is not their middle: feet, faces, corners of furniture.</summary>
sealed class Pivots
{
    readonly List<(string Pattern, string X, string Y)> _rows = [];

    public static Pivots Read(ContentFile table)
    {
        var pivots = new Pivots();
        foreach (var row in table.ReadTable()) pivots._rows.Add((row["pictures"], row["x"], row["y"]));
        return pivots;
    }

    /// <summary>From the lower left corner; none where the middle will do. The first row that fits counts.</summary>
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
