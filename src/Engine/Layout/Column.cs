namespace Engine;

/// <summary>One child below the other.</summary>
public sealed class Column : Layout
{
    public override float ContentWidth
    {
        get
        {
            var width = 0f;
            foreach (var child in ArrangedChildren()) width = MathF.Max(width, Layouts.WidthOf(child));
            return width + Padding.Width;
        }
    }

    public override float ContentHeight(float width)
    {
        var laid = ArrangedChildren();
        var height = Padding.Height + Spacing * Math.Max(0, laid.Count - 1);
        foreach (var child in laid) height += Layouts.HeightOf(child, WidthOf(child, width - Padding.Width));
        return height;
    }

    internal override void Arrange()
    {
        var laid = ArrangedChildren();
        var size = Node.Box!.SettledSize;
        var room = size.X - Padding.Width;
        var heights = new float[laid.Count];
        var left = size.Y - Padding.Height - Spacing * (laid.Count - 1);
        var filling = 0;
        for (var i = 0; i < laid.Count; i++)
        {
            if (laid[i].Box!.FillsHeight)
            {
                filling++;
                continue;
            }
            heights[i] = Layouts.HeightOf(laid[i], WidthOf(laid[i], room));
            left -= heights[i];
        }
        for (var i = 0; filling > 0 && i < laid.Count; i++)
            if (laid[i].Box!.FillsHeight) heights[i] = MathF.Max(0, left / filling - laid[i].Box!.FillInset.Y);
        var top = Padding.Top + Start(Align, Align.Top, Align.Bottom, size.Y - Padding.Height, heights.Sum() + Spacing * (laid.Count - 1));
        for (var i = 0; i < laid.Count; i++)
        {
            var width = WidthOf(laid[i], room);
            laid[i].Box!.Lay(Padding.Left + Start(Align, Align.Left, Align.Right, room, width), top, width, heights[i]);
            top += heights[i] + Spacing;
        }
    }

    static float WidthOf(Node child, float room) =>
        child.Box!.FillsWidth ? room - child.Box.FillInset.X : Layouts.WidthOf(child);
}
