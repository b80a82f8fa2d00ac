using System.Globalization;
using SkiaSharp;

namespace Shared.Extension;

public static class ColorExtension
{
    public static Color ChangeAlpha(this Color color, float alpha) => color.WithAlpha(alpha);
}

public static class GameObjectExtension
{
    /// <summary>Sets the layer of everything below a node, but not of the node itself.</summary>
    public static void SetAllChildrenLayer(this Node obj, int layer)
    {
        foreach (var child in obj.Children) child.SetLayer(layer);
    }
}

public static class IntegerExtension
{
    /// <summary>Whether the bit is set, counted from 0.</summary>
    public static bool HasFlag(this int filter, int index)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(index);
        return index < 32 && (filter >> index & 1) == 1;
    }
}

public static class StringExtensions
{
    /// <summary>Returns 0 for null and for an empty string. Throws if the string isn't an integer.</summary>
    public static int ToInt(this string? str) => string.IsNullOrEmpty(str) ? 0 : int.Parse(str, CultureInfo.InvariantCulture);
}

public static class TransformExtension
{
    public static Box SetAnchoredPosition(this Box rect, Vector2 pos)
    {
        rect.Anchored = pos;
        return rect;
    }

    public static Box SetAnchoredPositionX(this Box rect, float x) => rect.SetAnchoredPosition(rect.Anchored with { X = x });

    public static bool FillsScreen(this Box rect)
    {
        var size = rect.Size;
        return size.X >= Camera.Screen.X && size.Y >= Camera.Screen.Y;
    }

    /// <summary>The active nodes below, parents before children.</summary>
    public static IEnumerable<Node> EnumChildrenRecursive(this Node parent) =>
        parent.IsActive ? parent.Children.Where(child => child.Active).SelectMany(child => child.EnumChildrenRecursive().Prepend(child)) : [];
}

public static class Vector3Extension
{
    public static Vector2 ToVector2(this Vector3 v) => new(v.X, v.Y);
    public static (int X, int Y) ToVector2Int(this Vector3 v) => ((int)v.X, (int)v.Y);
}

public static class ZQColorUtility
{
    /// <summary>"#" with 3, 4, 6 or 8 digits, alpha last; anything else is white.</summary>
    public static Color GetColorFromCode(string code)
    {
        var digits = code.TrimStart('#');
        if (digits.Length is 3 or 4) digits = string.Concat(digits.Select(digit => new string(digit, 2)));
        if (digits.Length == 8) digits = digits[6..] + digits[..6];     // the parser wants alpha first
        return SKColor.TryParse(digits, out var color) ? color : Color.White;
    }

    public static Color CopyColor(Color color, float? r = null, float? g = null, float? b = null, float? a = null) =>
        new(r ?? color.Red, g ?? color.Green, b ?? color.Blue, a ?? color.Alpha);
}
