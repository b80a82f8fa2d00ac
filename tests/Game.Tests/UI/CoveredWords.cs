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
                var (min, max) = (Vector2.Max(area.Min, place.Min), Vector2.Min(area.Max, place.Max));
                if (max.X - min.X > Spare.X && max.Y - min.Y > Spare.Y && text.Node.Scene == other.Node.Scene && !IsOnPlate(other, text, (min + max) / 2))
                    yield return $"{text.Node.Name} \"{text.Value}\" and {other.Node.Name} \"{other.Value}\"";
            }
    }

    /// <summary>A balloon or a pane lies between them, which covers what is below on purpose.</summary>
    static bool IsOnPlate(Text upper, Text lower, Vector2 at)
    {
        var common = Above(lower.Node).ToHashSet();
        var branch = Above(upper.Node).TakeWhile(node => !common.Contains(node)).LastOrDefault(upper.Node);
        return branch.All<Image>().Any(image => image.Node.IsActive && image.Sprite is not null && image.Box.Contains(at, upper.Node.ShownBy!));
    }

    static bool IsSeen(Text text)
    {
        if (!text.Node.IsActive || text.Value.Length == 0 || text.Color.Alpha < .1f || text.Node.ShownBy is null) return false;
        return !Above(text.Node).Prepend(text.Node).Any(node => node.Get<CanvasGroup>() is { Alpha: < .1f });
    }

    static IEnumerable<Node> Above(Node node)
    {
        for (var above = node.Parent; above is not null; above = above.Parent) yield return above;
    }

    /// <summary>Of the letters, on the screen, as far as the lists around it show them.</summary>
    static (Vector2 Min, Vector2 Max) AreaOf(Text text)
    {
        var area = OnScreen(text.Node, text.Words);
        foreach (var view in Above(text.Node).Where(node => node.Get<ScrollArea>() is not null).Select(node => OnScreen(node, node.Box!.Rect)))
            area = (Vector2.Max(area.Min, view.Min), Vector2.Min(area.Max, view.Max));
        return (Vector2.Max(area.Min, default), Vector2.Min(area.Max, Camera.Screen));
    }

    /// <param name="part">Of the node, in its own measure.</param>
    public static (Vector2 Min, Vector2 Max) OnScreen(Node node, (Vector2 Min, Vector2 Max) part)
    {
        return (Place(part.Min), Place(part.Max));

        Vector2 Place(Vector2 at) => node.ShownBy!.ToScreen(node.Place.ToWorld(new(at, 0)));
    }
}
