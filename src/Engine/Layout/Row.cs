namespace Engine;

/// <summary>One child after the other, from left to right.</summary>
public sealed class Row : Layout
{
    public override float ContentWidth
    {
        get
        {
            var children = ArrangedChildren();
            var width = Padding.Width + Spacing * Math.Max(0, children.Count - 1);
            foreach (var child in children) width += PendingLayouts.WidthOf(child);
            return width;
        }
    }

    public override float ContentHeight(float width)
    {
        var children = ArrangedChildren();
        var widths = Widths(children, width);
        var height = 0f;
        for (var i = 0; i < children.Count; i++) height = MathF.Max(height, PendingLayouts.HeightOf(children[i], widths[i]));
        return height + Padding.Height;
    }

    internal override void Arrange()
    {
        var children = ArrangedChildren();
        var size = Node.Box!.RawSize;
        var widths = Widths(children, size.X);
        var left = Padding.Left + AlignedOffset(Align, Align.Left, Align.Right, size.X - Padding.Width, widths.Sum() + Spacing * (children.Count - 1));
        var availableHeight = size.Y - Padding.Height;
        for (var i = 0; i < children.Count; i++)
        {
            var box = children[i].Box!;
            var height = box.FillsHeight ? availableHeight - box.FillInset.Y : PendingLayouts.HeightOf(children[i], widths[i]);
            box.SetLayoutRect(left, Padding.Top + AlignedOffset(Align, Align.Top, Align.Bottom, availableHeight, height), widths[i], height);
            left += widths[i] + Spacing;
        }
    }

    /// <summary>Returns the widths of the children. Those that fill the row share the room that the others leave.</summary>
    float[] Widths(List<Node> children, float width)
    {
        var widths = new float[children.Count];
        var freeWidth = width - Padding.Width - Spacing * Math.Max(0, children.Count - 1);
        var fillingCount = 0;
        for (var i = 0; i < children.Count; i++)
        {
            if (children[i].Box!.FillsWidth)
            {
                fillingCount++;
                continue;
            }
            widths[i] = PendingLayouts.WidthOf(children[i]);
            freeWidth -= widths[i];
        }
        for (var i = 0; fillingCount > 0 && i < children.Count; i++)
            if (children[i].Box!.FillsWidth) widths[i] = MathF.Max(0, freeWidth / fillingCount - children[i].Box!.FillInset.X);
        if (freeWidth < 0)
        {
            // There is too little room: take it from the first text that may shrink.
            var shrinkingText = children.FindIndex(child => child.Get<Text>() is { Overflow: Overflow.Shrink });
            if (shrinkingText >= 0) widths[shrinkingText] = MathF.Max(0, widths[shrinkingText] + freeWidth);
        }
        return widths;
    }
}
