using System.Numerics;

namespace Ostra.Tests.UI;

/// <summary>Finds texts that overlap, so that neither can be read.</summary>
static class OverlappingTexts
{
    /// <summary>How far two rectangles may overlap, as letters rarely fill theirs.</summary>
    static readonly Vector2 Spare = new(4, 5);

    /// <param name="roots">Only texts of the same scene are compared: one that lies on top of another covers it on purpose.</param>
    public static IEnumerable<string> Find(IEnumerable<Node> roots)
    {
        var words = roots.SelectMany(root => root.All<Text>()).Where(IsSeen).Select(text => (Text: text, Area: AreaOf(text))).ToList();
        foreach (var (i, (text, area)) in words.Index())
            foreach (var (other, place) in words.Skip(i + 1))
            {
                var min = Vector2.Max(area.Min, place.Min);
                var max = Vector2.Min(area.Max, place.Max);
                if (max.X - min.X > Spare.X && max.Y - min.Y > Spare.Y && text.Node.Scene == other.Node.Scene && !IsOnPlate(other, text, (min + max) / 2))
                    yield return $"{text.Node.Name} \"{text.Value}\" and {other.Node.Name} \"{other.Value}\"";
            }
    }

    /// <summary>Whether the upper text has a background, such as a speech balloon, that covers the lower one on purpose.</summary>
    static bool IsOnPlate(Text upper, Text lower, Vector2 at)
    {
        var common = Above(lower.Node).ToHashSet();
        var branch = Above(upper.Node).TakeWhile(node => !common.Contains(node)).LastOrDefault(upper.Node);
        return branch.All<Image>().Any(image => image.Node.IsActive && image.Sprite is not null && image.Box.Contains(at, upper.Node.ShownBy!));
    }

    static bool IsSeen(Text text) => text.Value.Length > 0 && text.Node.ShownBy is not null && IsSeen((Visual)text);

    public static bool IsSeen(Visual visual) => visual.Node.IsActive && visual.Enabled && visual.Color.Alpha >= .1f
        && !Above(visual.Node).Prepend(visual.Node).Any(node => node.Get<CanvasGroup>() is { Alpha: < .1f });

    static IEnumerable<Node> Above(Node node)
    {
        for (var above = node.Parent; above is not null; above = above.Parent) yield return above;
    }

    /// <summary>The rectangle of a text's letters on the screen, clipped to the lists around it.</summary>
    static (Vector2 Min, Vector2 Max) AreaOf(Text text)
    {
        var area = OnScreen(text.Node, text.CoveredArea);
        foreach (var view in Above(text.Node).Where(node => node.Get<ScrollArea>() is not null).Select(node => OnScreen(node, node.Box!.Rect)))
            area = (Vector2.Max(area.Min, view.Min), Vector2.Min(area.Max, view.Max));
        return (Vector2.Max(area.Min, default), Vector2.Min(area.Max, Camera.Screen));
    }

    /// <param name="part">A rectangle in the node's own coordinates.</param>
    public static (Vector2 Min, Vector2 Max) OnScreen(Node node, (Vector2 Min, Vector2 Max) part)
    {
        return (Place(part.Min), Place(part.Max));

        Vector2 Place(Vector2 at) => node.ShownBy!.ToScreen(node.Place.ToWorld(new(at, 0)));
    }
}
