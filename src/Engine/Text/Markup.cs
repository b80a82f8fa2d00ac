/*
 * Splits a text with tags into spans in reading order, each with the color, size and strike that
 * apply to it. Read goes from one '<' to the next and lets Apply update the open colors, sizes and
 * strikes, from which Present builds the spans. Each kind is tracked on its own, so tags may also
 * close in a different order than they opened.
 */
using System.Globalization;

namespace Engine;

/// <summary>A part of a text in which all letters look alike.</summary>
readonly record struct TextSpan(string Text, Color? Color, float? Px, bool Struck);

/// <summary>
/// Reads &lt;color=#ff4352&gt;, &lt;size=16&gt; and &lt;s&gt;, also within each other. What it does not know is plain text.
/// </summary>
static class Markup
{
    public static List<TextSpan> Read(string text)
    {
        var spans = new List<TextSpan>();
        if (!text.Contains('<'))
        {
            if (text.Length > 0) spans.Add(new(text, null, null, false));
            return spans;
        }
        var colors = new Stack<Color>();
        var sizes = new Stack<float>();
        var strikeDepth = 0;
        var start = 0;
        for (var at = text.IndexOf('<'); at >= 0; at = text.IndexOf('<', at + 1))
        {
            var end = text.IndexOf('>', at);
            // Without a '>' ahead no later tag can close either, so the rest, as in "3 < 5", is
            // added below as it is.
            if (end < 0) break;
            // Must come before Apply, as these letters still have the look from before the tag. If
            // the tag is rejected, start stays put and the tag becomes part of a later span.
            var before = Present(text[start..at]);
            if (!Apply(text.AsSpan(at + 1, end - at - 1))) continue;
            if (before.Text.Length > 0) spans.Add(before);
            start = end + 1;
            at = end;
        }
        if (start < text.Length) spans.Add(Present(text[start..]));
        return spans;

        TextSpan Present(string part) =>
            new(part, colors.TryPeek(out var color) ? color : null, sizes.TryPeek(out var px) ? px : null, strikeDepth > 0);

        bool Apply(ReadOnlySpan<char> tag)
        {
            switch (tag)
            {
                case "s":
                    strikeDepth++;
                    return true;
                case "/s" when strikeDepth > 0:
                    strikeDepth--;
                    return true;
                case "/color" when colors.Count > 0:
                    colors.Pop();
                    return true;
                case "/size" when sizes.Count > 0:
                    sizes.Pop();
                    return true;
            }
            if (tag.StartsWith("color=") && Color.TryParse(tag[6..].Trim('"'), out var color))
            {
                colors.Push(color);
                return true;
            }
            // The range also rejects NaN and infinity. A rejected size, such as 0, stays visible
            // as text.
            if (tag.StartsWith("size=") && float.TryParse(tag[5..], NumberStyles.Float, CultureInfo.InvariantCulture, out var px)
                && px is > 0 and < 1000)
            {
                sizes.Push(px);
                return true;
            }
            return false;
        }
    }
}
