namespace Engine;

/// <summary>
/// Finds what doesn't fit in the current language: text that shrinks a lot or runs over an
/// edge, buttons that reach beyond the screen, and columns that are too low for their content.
/// </summary>
static class Misfits
{
    const float SmallestTextScale = .7f, ToleratedUnits = 4;

    public static IEnumerable<string> Check(Node root)
    {
        for (var round = 0; round < 4; round++)
        {
            // The root is in no scene, so its layouts aren't updated automatically.
            PendingLayouts.Invalidate(root);
            PendingLayouts.UpdateBelow(root);
        }
        var canvas = (root.Parent ?? root).Box;
        foreach (var node in All(root))
            if (Fault(node, canvas) is { } fault) yield return fault;
    }

    static string? Fault(Node node, Box? canvas)
    {
        if (node.Get<Text>() is { Value.Length: > 0 } text && Fault(text) is { } fault)
            return $"{node.Path}: \"{text.Value.ReplaceLineEndings(" ")}\" {fault}";
        if (node.Get<Button>() is { } button && node.Get<Image>() is not null)
        {
            var overhang = UnitsOverSide(button.Box, button.Box.Size.X, canvas);
            if (overhang > ToleratedUnits) return $"{node.Path} reaches {overhang:0} over the side of the screen";
        }
        if (node.Get<Column>() is { Padding.Height: > 0 } sheet)
        {
            var missingHeight = sheet.ContentHeight(sheet.Box.Size.X) - sheet.Box.Size.Y;
            if (missingHeight > ToleratedUnits) return $"{node.Path} is {missingHeight:0} too low for what stands on it";
        }
        return null;
    }

    static string? Fault(Text text)
    {
        var (scale, size) = text.LayoutResult;
        if (scale < SmallestTextScale) return $"shrinks to {scale:P0}";
        var room = text.Box.Size;
        var isLarger = size.X > room.X + ToleratedUnits || size.Y > room.Y + ToleratedUnits;
        if (text.Overflow == Overflow.Grow && room != default && isLarger) return $"is {size.X:0} x {size.Y:0} in {room.X:0} x {room.Y:0}";
        for (var above = text.Node.Parent; above is not null; above = above.Parent)
        {
            if (above.Get<Canvas>() is null && above.Get<Image>()?.Sprite is null) continue;
            var overhang = UnitsOverSide(text.Box, size.X, above.Box);
            return overhang > ToleratedUnits ? $"runs {overhang:0} over the side of {above.Name}" : null;
        }
        return null;
    }

    /// <summary>How far something of this width, in the middle of its box, reaches beyond another box.</summary>
    static float UnitsOverSide(Box box, float width, Box? around)
    {
        if (around is null || around.Size.X <= 0) return 0;
        var (left, right) = Sides(box, width);
        var (from, to) = Sides(around, around.Size.X);
        return MathF.Max(from - left, right - to);
    }

    static (float Left, float Right) Sides(Box box, float width)
    {
        var (min, max) = box.Rect;
        var middle = (min.X + max.X) / 2;
        return (box.Place.ToWorld(new(middle - width / 2, 0, 0)).X, box.Place.ToWorld(new(middle + width / 2, 0, 0)).X);
    }

    static IEnumerable<Node> All(Node root)
    {
        yield return root;
        foreach (var child in root.Children)
            foreach (var below in All(child)) yield return below;
    }
}
