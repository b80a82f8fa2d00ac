/*
 * Stacks a node's children from top to bottom. ContentWidth and ContentHeight report the size that
 * the children need, padding included, while Arrange divides the size that the node's box already
 * has and hands each child its rectangle. Widths are settled before heights, because a child's
 * height is measured at a given width.
 */
namespace Engine;

/// <summary>One child below the other.</summary>
public sealed class Column : Layout
{
    public override float ContentWidth
    {
        get
        {
            var width = 0f;
            foreach (var child in ArrangedChildren()) width = MathF.Max(width, PendingLayouts.WidthOf(child));
            return width + Padding.Width;
        }
    }

    public override float ContentHeight(float width)
    {
        var children = ArrangedChildren();
        var height = Padding.Height + Spacing * Math.Max(0, children.Count - 1);
        foreach (var child in children) height += PendingLayouts.HeightOf(child, WidthOf(child, width - Padding.Width));
        return height;
    }

    internal override void Arrange()
    {
        var children = ArrangedChildren();
        // RawSize is the stored size; the Size getter would first call on PendingLayouts for an
        // update.
        var size = Node.Box!.RawSize;
        var availableWidth = size.X - Padding.Width;
        var heights = new float[children.Count];
        var freeHeight = size.Y - Padding.Height - Spacing * (children.Count - 1);
        var fillingCount = 0;
        for (var i = 0; i < children.Count; i++)
        {
            if (children[i].Box!.FillsHeight)
            {
                fillingCount++;
                continue;
            }
            heights[i] = PendingLayouts.HeightOf(children[i], WidthOf(children[i], availableWidth));
            freeHeight -= heights[i];
        }
        // Height 100, spacing 10, one child of 30 and two that fill leave 100 - 20 - 30 = 50, so
        // 25 for each filling child, less its own inset. Where nothing is left, they get 0.
        for (var i = 0; fillingCount > 0 && i < children.Count; i++)
            if (children[i].Box!.FillsHeight) heights[i] = MathF.Max(0, freeHeight / fillingCount - children[i].Box!.FillInset.Y);
        var top = Padding.Top + AlignedOffset(Align, Align.Top, Align.Bottom, size.Y - Padding.Height, heights.Sum() + Spacing * (children.Count - 1));
        for (var i = 0; i < children.Count; i++)
        {
            var width = WidthOf(children[i], availableWidth);
            children[i].Box!.SetLayoutRect(Padding.Left + AlignedOffset(Align, Align.Left, Align.Right, availableWidth, width), top, width, heights[i]);
            top += heights[i] + Spacing;
        }
    }

    static float WidthOf(Node child, float room) =>
        child.Box!.FillsWidth ? room - child.Box.FillInset.X : PendingLayouts.WidthOf(child);
}
