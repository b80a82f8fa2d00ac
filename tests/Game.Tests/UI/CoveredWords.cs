using System.Numerics;

namespace Ostra.Tests.UI;

/// <summary>Words that lie over each other, so that nobody can read either.</summary>
static class CoveredWords
{
    /// <summary>So much of two rectangles may touch: letters rarely fill theirs.</summary>
    static readonly Vector2 Spare = new(4, 5);

    /// <param name="roots">What lies over another scene covers it on purpose: each scene counts by itself.</param>
    public static IEnumerable<string> Find(IEnumerable<Node> roots)
    {
        var words = roots.SelectMany(root => root.All<Text>()).Where(IsSeen).Select(text => (Text: text, Area: AreaOf(text))).ToList();
        foreach (var (i, (text, area)) in words.Index())
            foreach (var (other, place) in words.Skip(i + 1))
            {
                var common = Vector2.Min(area.Max, place.Max) - Vector2.Max(area.Min, place.Min);
                if (common.X > Spare.X && common.Y > Spare.Y && text.Node.Scene == other.Node.Scene)
                    yield return $"{text.Node.Name} \"{text.Value}\" and {other.Node.Name} \"{other.Value}\"";
            }
    }

    static bool IsSeen(Text text)
    {
        if (!text.Node.IsActive || text.Value.Length == 0 || text.Color.Alpha < .1f || text.Node.ShownBy is null) return false;
        for (var node = text.Node; node is not null; node = node.Parent)
            if (node.Get<CanvasGroup>() is { Alpha: < .1f }) return false;
        return true;
    }

    /// <summary>Of the letters, on the screen, as far as the lists around it show them.</summary>
    static (Vector2 Min, Vector2 Max) AreaOf(Text text)
    {
        var ((min, max), size) = (text.Box.Rect, text.Laid.Size);
        var left = text.Align.HasFlag(Align.Left) ? min.X : text.Align.HasFlag(Align.Right) ? max.X - size.X : (min.X + max.X - size.X) / 2;
        var bottom = text.Align.HasFlag(Align.Top) ? max.Y - size.Y : text.Align.HasFlag(Align.Bottom) ? min.Y : (min.Y + max.Y - size.Y) / 2;
        var camera = text.Node.ShownBy!;
        var (corner, opposite) = OnScreen(text.Box, camera);
        var scale = (opposite - corner) / (max - min);
        var area = (Min: corner + (new Vector2(left, bottom) - min) * scale, Max: corner + (new Vector2(left, bottom) + size - min) * scale);
        for (var node = text.Node.Parent; node is not null; node = node.Parent)
            if (node.Get<ScrollArea>() is not null && OnScreen(node.Box!, camera) is var view) area = (Vector2.Max(area.Min, view.Min), Vector2.Min(area.Max, view.Max));
        return (Vector2.Max(area.Min, default), Vector2.Min(area.Max, Camera.Screen));
    }

    static (Vector2 Min, Vector2 Max) OnScreen(Box box, Camera camera)
    {
        var corners = box.Corners();
        return (camera.ToScreen(corners[0]), camera.ToScreen(corners[2]));
    }
}
